/*
 * Stands between one event and the game. A step is asked for with `needUpdate`, announced to the
 * map by `needDoWhileMapIsReady` and run by `doWhileMapIsReady`; if the map is left before the
 * step has ended, `passEnded` asks for it again. Rewards change the player's data and are saved at
 * once, while coins and silently given lives are also recorded under the event's source. The
 * event's name is the key to its place, its order and its statistics, so it has to be set before
 * those are used.
 */
#include "events/ActBaseDelegateImpl.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Rewards/Amounts.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "config/ActivityConf.h"
#include "config/GameConf.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Settings.h"
#include "events/ActivityManager.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "map/MapUIController.h"
#include "map/MapView.h"
#include "player/LifeSystem.h"
#include "player/Player.h"
#include "vorn_utils/QCore/Platform.h"

using engine::Node;
using gtuser2::GTUser;

namespace {

constexpr int CoinKinds[] = {10, 11}, LifeKind = 13, EventAction = 20;

}  // namespace

// ---- Steps on the map

void ActBaseDelegateImpl::needUpdate(bool quiet) {
    // One request that isn't quiet makes the whole step blocking: after `needUpdate(false)`, a
    // later `needUpdate(true)` doesn't soften it. Only running or skipping the step resets this.
    _nonBlocking = _nonBlocking && quiet;
    _stepPending = true;
}

bool ActBaseDelegateImpl::needDoWhileMapIsReady(bool& nonBlocking) const {
    nonBlocking = _nonBlocking;
    return _stepPending;
}

void ActBaseDelegateImpl::doWhileMapIsReady(std::function<void()> done) {
    _interrupted = false;
    _nonBlocking = true;
    // Takes the request back before the work starts. Without a request or a system there is
    // nothing to wait for, and `done` is called right away so that the map can go on.
    if (!std::exchange(_stepPending, false) || !system) return done();
    _atWork = true;
    const engine::StoredTogether together;
    // The update may end after this call has returned, so the delegate has to live until then;
    // `_atWork` stays true in between.
    system->update([this, done] {
        _atWork = _stepPending = false;  // what was asked for meanwhile has been shown, too
        _nonBlocking = true;
        done();
    });
}

void ActBaseDelegateImpl::skip() {
    if (system) system->skipCollectingRes();
    _nonBlocking = true;
    _stepPending = false;
}

void ActBaseDelegateImpl::passEnded() {
    // `_atWork` is still set only if the step began and its callback hasn't come.
    if (std::exchange(_atWork, false)) _interrupted = true;
    // Asks again at each end of a pass until a new step starts. The system is there, since a step
    // can't begin without one. The repeated step is quiet unless a page is still owed.
    if (_interrupted) needUpdate(!system->owesPage());
}

// ---- The icon

std::string ActBaseDelegateImpl::position() const {
    return ActivityConf::_instance->getPosition4Act(name);
}

/// Answers what it is given, and says once which event stays off a map that does offer places.
bool ActBaseDelegateImpl::checkPlace(bool hasPlace) {
    // The exchange comes last, so the single warning isn't used up while there are no anchors or
    // when a place was found.
    if (!hasPlace && ActivityManager::getInstance()->hasAnchors() && !std::exchange(_toldOfPlace, true))
        base::log::warning("events", "%s has no place on the map: the column \"%s\" is full", name.c_str(),
                           position().c_str());
    return hasPlace;
}

bool ActBaseDelegateImpl::addEntry(Node* layer) {
    vornutils::Platform::getInstance()->reportLog("add entry: " + name);
    const int order = ActivityConf::_instance->getOrder4Act(name);
    return checkPlace(ActivityManager::getInstance()->addActEntry(layer, position(), order));
}

void ActBaseDelegateImpl::entryRemoved(Node* layer) {
    vornutils::Platform::getInstance()->reportLog("rm entry: " + name);
    ActivityManager::getInstance()->rmActEntry(layer, position());
}

bool ActBaseDelegateImpl::canBeginNewCircle() {
    return checkPlace(ActivityManager::getInstance()->canAddNewAct(position()));
}

// ---- Rewards

Node* ActBaseDelegateImpl::getNd4Reward(const std::string& reward) {
    MapUIController& map = *MapUIController::getInstance();
    if (reward == "life") return map.getNode4LifeColl();
    if (reward == "coin") return map.getNode4CoinColl();
    // Names with this prefix lead to the node for cards; any other name, even an unknown one,
    // leads to the one for the meta game.
    return reward.starts_with("卡片_") ? map.getNode4CardColl() : map.getNode4MetaGame();
}

void ActBaseDelegateImpl::giveReward2Coin(engine::Vec2 from, int amount, actlib::Continuation done) {
    // The coins are added and saved before they fly, so leaving the map during the flight doesn't
    // lose them. Without a map, the event goes on at once.
    addCoins(amount);
    if (MapView* map = MapView::current()) return map->flyCoins(from, amount, std::move(done));
    actlib::run(done);
}

void ActBaseDelegateImpl::giveReward(const std::string& reward, const std::string& count) {
    // Coins return early because `addCoins` has already saved; the timed rewards share the save at
    // the end. An unknown name is logged and changes nothing.
    if (reward == "coin") {
        const int amount = int(base::leadingInteger(count));
        addCoins(amount);
        MapUIController::getInstance()->refreshCoin();
        return GTUser::getInstance()->userGotGem(amount);
    }
    if (reward == "life")
        LifeSystem::getInstance()->addInfiniteTime(actlib::minutesOf(count));
    else if (reward == "reward_double")
        WL::currentPlayer->addRewardDoubleTime(actlib::minutesOf(count));
    else
        return base::log::info("events", "The game has no reward \"%s\".", reward.c_str());
    WL::currentPlayer->saveDataNoDelay();
}

void ActBaseDelegateImpl::giveRewardSilently(const std::string& reward, const std::string& count) {
    giveReward(reward, count);
    // Recorded as one piece, whatever its minutes. Coins need no line here, as `addCoins` has
    // recorded them.
    if (reward == "life") record(LifeKind, 1);
}

void ActBaseDelegateImpl::addCoins(int amount) {
    // The sum is clamped, so a very large gain can't overflow the balance.
    WL::currentPlayer->setCoin(base::addClamped(WL::currentPlayer->getCoin(), amount));
    WL::currentPlayer->saveDataNoDelay();
    // Each gain is recorded once per kind: 50 coins make two records of 50.
    for (const int kind : CoinKinds) record(kind, amount);
}

void ActBaseDelegateImpl::record(int kind, int amount) const {
    GTUser::getInstance()->updatePropNum(sourceId, kind, amount, WL::currentPlayer->getNextLevel(), {}, 0, 0);
}

// ---- The player

int ActBaseDelegateImpl::getMaxLvId() {
    return WL::currentPlayer->getLevel();
}

void ActBaseDelegateImpl::playMetaGame() {
    if (MapView* map = MapView::current()) map->onClickBtnLv();
}

void ActBaseDelegateImpl::fetchPictureIds(std::vector<int>& ids) {
    GameConf::getInstance()->fetchAllPictureIds(ids);
}

std::string ActBaseDelegateImpl::getPictureName(int id) {
    return GameConf::getInstance()->getPictureName(id);
}

// All pictures share one plist, so the id isn't needed.
std::string ActBaseDelegateImpl::getPicturesPlist(int) {
    return GameConf::getInstance()->getPicturePlist();
}

void ActBaseDelegateImpl::behavStat(const std::string&, int code, int value) {
    // Goes by the delegate's own name, not by the one passed in. A negative number means that
    // nothing is counted for this event.
    const int first = ActivityConf::_instance->getId4Stat(name);
    if (first < 0) return;
    // If the event starts at 100 and the general offset is 5000, code 3 becomes 5103, which is
    // also the end of the settings key.
    const int id = code + first + GameConf::getInstance()->getStatID4Act();
    const std::string key = "manor.act.stat.dict." + std::to_string(id);
    engine::Settings& settings = engine::Settings::get();
    const int count = base::addClamped(settings.getInt(key), 1);
    settings.set(key, count);
    settings.flush();
    // Sends the running total, not the step of 1, so the count has to be stored across launches.
    GTUser::getInstance()->updateCustomIntDic(id, count, false);
    // A win moves all events at once: one upload in the next frame serves them.
    const auto upload = [](float) { GTUser::getInstance()->packToServer(); };
    engine::Scheduler::get().scheduleOnce(upload, GTUser::getInstance(), "SCH_UploadEventCounts", 0);
    std::vector<int> action{EventAction, id, value};
    // Listeners get the address of a local vector and must copy what they want to keep.
    engine::EventDispatcher::get().dispatchCustomEvent("EVT_USER_BEHAV", &action);
}
