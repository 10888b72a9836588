#include "player/LifeSystem.h"

#include "base/Clock.h"
#include "base/Numbers.h"
#include "config/GameConf.h"
#include "engine/scheduler/Scheduler.h"
#include "player/wlUserData.h"

namespace {

constexpr float SaveDelay = 0.5f;

double now() {
    return std::floor(base::clock::wallSeconds());
}

void showLives() {
    if (LifeSystem::whenChanged) LifeSystem::whenChanged();
}

}  // namespace

LifeSystem* LifeSystem::getInstance() {
    static LifeSystem* instance = new LifeSystem;
    return instance;
}

void LifeSystem::initWith(WL::wlUserData* userData) {
    _userData = userData;
    checkLife();
    engine::Scheduler::get().schedule([this](float) { checkLife(); }, this, "SCH_CheckLife",
                                      {.interval = 0.3f, .repeat = 100'000'000, .delay = 0.1f});
}

LifeSystem::Rules LifeSystem::rules(double now) const {
    if (_userData->getMaxLifePlusEndTime() > now)
        return {_userData->getMaxLifeInPlus(), _userData->getLifeCDInPlus() * 60};
    return {GameConf::getInstance()->getMaxLifeCnt(), GameConf::getInstance()->getLifeCooldown() * 60};
}

bool LifeSystem::endLifePlus(double now) {
    const double end = _userData->getMaxLifePlusEndTime();
    if (end <= 0 || end >= now) return false;
    _userData->setMaxLifePlusEndTime(0);
    return true;
}

void LifeSystem::checkLife() {
    const double time = now();
    bool changed = endLifePlus(time);
    const auto [maximum, step] = rules(time);
    const int lives = _userData->getLife();
    if (lives < maximum && step > 0) {
        const double due = std::trunc((time - _userData->getLastLifeCD()) / step);
        if (due >= 1) {
            if (lives + due <= maximum) _userData->setLastLifeCD(_userData->getLastLifeCD() + step * due);
            _userData->setLife(int(std::min<double>(lives + due, maximum)));
            changed = true;
        }
    }
    const double infinite = _userData->getInfinityLifeTime();
    if (infinite > 0 && infinite < time) {
        _userData->setInfinityLifeTime(0);
        changed = true;
    }
    if (changed) _userData->saveData(SaveDelay);
}

int LifeSystem::getCnt() const {
    return _userData->getLife();
}

int LifeSystem::getMaxCnt() const {
    return rules(now()).maximum;
}

void LifeSystem::addLife(int count) {
    if (count < 0 && getInfiniteTimeLeft() > 0) return;
    const int lives = _userData->getLife(), maximum = getMaxCnt();
    _userData->setLife(std::max(0, std::min(base::addClamped(lives, count), maximum)));
    if (count < 0 && lives == maximum) _userData->setLastLifeCD(now());
    _userData->saveData(SaveDelay);
    showLives();
}

int LifeSystem::getCD4NextLife() {
    const double time = now();
    const bool ended = endLifePlus(time);
    const auto [maximum, step] = rules(time);
    const bool isFull = _userData->getLife() >= maximum;
    if (ended && isFull) _userData->saveData(SaveDelay);
    return isFull ? 0 : int(_userData->getLastLifeCD() - time + step);
}

int LifeSystem::getNextLifeTime() {
    return int(now()) + getCD4NextLife();
}

void LifeSystem::addInfiniteTime(int minutes) {
    const double time = now(), end = std::max(_userData->getInfinityLifeTime(), time) + minutes * 60.0;
    _userData->setInfinityLifeTime(end);
    if (end > time) addLife(getMaxCnt());
    _userData->saveData(SaveDelay);
    showLives();
}

int LifeSystem::getInfiniteTimeLeft() const {
    return std::max(0, int(_userData->getInfinityLifeTime() - now()));
}

void LifeSystem::setLifePlus(int maximum, int minutesPerLife, int endTime) {
    _userData->setMaxLifeInPlus(maximum);
    _userData->setLifeCDInPlus(minutesPerLife);
    _userData->setMaxLifePlusEndTime(endTime);
}
