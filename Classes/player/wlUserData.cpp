#include "player/wlUserData.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/scheduler/Scheduler.h"
#include "vorn_utils/QCore/texts/Texts.h"

namespace WL {

namespace {

constexpr char SaveJob[] = "wareloom_savedata";

int now() {
    return int(base::clock::wallSeconds());
}

void read(ririr::DataDefault& store, const char* key, int& value) {
    value = store.getIntegerForKey(key, value);
}
void read(ririr::DataDefault& store, const char* key, bool& value) {
    value = store.getBoolForKey(key, value);
}
void read(ririr::DataDefault& store, const char* key, double& value) {
    value = store.getDoubleForKey(key, value);
}
void read(ririr::DataDefault& store, const char* key, std::string& value) {
    value = store.getStringForKey(key, value);
}
void read(ririr::DataDefault& store, const char* key, std::set<int>& value) {
    if (!store.getJsonForKey(key).isList()) return;
    value.clear();
    store.getIntSetForKey(key, value);
}

void write(ririr::DataDefault& store, const char* key, int value) {
    store.setIntegerForKey(key, value);
}
void write(ririr::DataDefault& store, const char* key, bool value) {
    store.setBoolForKey(key, value);
}
void write(ririr::DataDefault& store, const char* key, double value) {
    store.setDoubleForKey(key, value);
}
void write(ririr::DataDefault& store, const char* key, const std::string& value) {
    store.setStringForKey(key, value);
}

}  // namespace

wlUserData::wlUserData() {
    setMainDataKey("wareloom_user_data_20240223180211", false);
    setBackEvent("appEnterBackground");
    readData();
}

wlUserData::~wlUserData() {
    engine::Scheduler::get().unschedule(this, SaveJob);
}

// ---- Saving

void wlUserData::readData() {
#define FIELD(type, Name, key, initial) read(*this, key, _fields.Name);
#include "player/UserDataFields.inc"
#undef FIELD
    read(*this, "a2", _fields.storyId);
    read(*this, "b9", _fields.first);
    read(*this, "b10", _fields.second);
    getMap_IntIntForKey("d9", _fields.custom);
    getMap_IntIntForKey("j0", _fields.others);
    if (_fields.Level >= 1) return;
    base::log::warning("shell", "The saved level %d is none; the player goes on with level 1", _fields.Level);
    _fields.Level = 1;
}

void wlUserData::saveDataNoDelay() {
#define FIELD(type, Name, key, initial) write(*this, key, _fields.Name);
#include "player/UserDataFields.inc"
#undef FIELD
    write(*this, "a2", _fields.storyId);
    setIntSetForKey("b9", _fields.first);
    setIntSetForKey("b10", _fields.second);
    setMap_IntIntForKey("d9", _fields.custom);
    setMap_IntIntForKey("j0", _fields.others);
    flush();
}

void wlUserData::saveData(float delay) {
    auto& scheduler = engine::Scheduler::get();
    if (delay <= 0) return saveDataNoDelay();
    if (scheduler.isScheduled(this, SaveJob)) return;
    scheduler.scheduleOnce([this](float) { saveDataNoDelay(); }, this, SaveJob, delay);
}

void wlUserData::progressChanged(bool isReplaced) {
    DataDefault::progressChanged(isReplaced);
    if (!isReplaced) return;
    engine::Scheduler::get().unschedule(this, SaveJob);
    _fields = {};
    readData();
}

// ---- What is more than a value

void wlUserData::finishCurStoryAndSetPlayFinishAnimStoryId() {
    setCurStoryNeedShowHelpAnim(true);
    setPlayFinishAnimStoryId(_fields.storyId);
    _fields.storyId = base::addClamped(_fields.storyId, 1);
    setPlayUnlockAnimStoryId(_fields.storyId);
    saveData(0.5f);
}

int wlUserData::getCustomIntDic(int key, int otherwise) const {
    const auto found = _fields.custom.find(key);
    return found == _fields.custom.end() ? otherwise : found->second;
}

int wlUserData::getTimeLeft4RewardDouble() {
    const int left = base::addClamped(getDoubleRewardInfiniteMins(), -now());
    if (left > 0) return left;
    setDoubleRewardInfiniteMins(0);
    return 0;
}

void wlUserData::addRewardDoubleTime(int minutes) {
    setDoubleRewardInfiniteMins(base::addClamped(std::max(getDoubleRewardInfiniteMins(), now()), minutes * 60));
    saveData(0.5f);
}

bool wlUserData::addSearchPath(const std::string& path) {
    if (path.empty() || _fields.SearchPathAdded.find(path) != std::string::npos) return false;
    _fields.SearchPathAdded += path + ";";
    saveData(0.5f);
    return true;
}

void wlUserData::getSearchPathAdded(std::vector<std::string>& paths) const {
    vornutils::splitString(_fields.SearchPathAdded, paths, ";");
}

}  // namespace WL
