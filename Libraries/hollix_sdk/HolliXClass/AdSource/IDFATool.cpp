#include "hollix_sdk/HolliXClass/AdSource/IDFATool.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

std::string adsource::readAdvertisingId(const char* key) {
    const std::string id = engine::Settings::get().getText(key);
    return id.empty() ? host::call<std::string>(host::NativeUtils, "readFromSharedPreferences", key).value : id;
}

IDFATool* IDFATool::getInstance() {
    static auto* instance = new IDFATool;
    return instance;
}

template <class Answer>
void IDFATool::start(Poll<Answer>& poll, void (IDFATool::*look)()) {
    if (engine::Scheduler::get().isScheduled(this, poll.job)) return;
    hollix::statistics::scheduleEvery(1, this, poll.job, [this, look] { (this->*look)(); });
}

template <class Answer>
void IDFATool::answer(Poll<Answer>& poll, const Answer& value) {
    engine::Scheduler::get().unschedule(this, poll.job);
    for (const auto& waiter : std::exchange(poll.waiters, {}))
        if (waiter) waiter(value);
}

// ---- The advertising id

std::string IDFATool::getIDFAForUnity() const {
    return adsource::readAdvertisingId(adsource::RealIdKey);
}

void IDFATool::getIdfa(std::function<void(std::string)> callback) {
    _id.waiters.push_back(std::move(callback));
    const std::string id = getIDFAForUnity();
    id.empty() ? start(_id, &IDFATool::check) : answer(_id, id);
}

void IDFATool::askAnew() {
    _id.misses = 0;
    getIdfa(nullptr);
}

void IDFATool::check() {
    if (const std::string id = getIDFAForUnity(); !id.empty()) return answer(_id, id);
    if (++_id.misses >= _id.mostMisses) engine::Scheduler::get().unschedule(this, _id.job);
}

// ---- The referrer's level

int IDFATool::getReferrerMaxLevelSync() const {
    return HollixPlatform::getReferrerMaxLevel();
}

void IDFATool::getReferrerMaxLevel(std::function<void(int)> callback) {
    _referrer.waiters.push_back(std::move(callback));
    const int level = getReferrerMaxLevelSync();
    level < 0 ? start(_referrer, &IDFATool::checkReferrer) : answer(_referrer, level);
}

void IDFATool::checkReferrer() {
    if (const int level = getReferrerMaxLevelSync(); level >= 0) return answer(_referrer, level);
    if (++_referrer.misses >= _referrer.mostMisses) answer(_referrer, -1);
}
