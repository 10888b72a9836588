#include "hollix_sdk/HolliXClass/player/HollixFile.h"

#include <algorithm>

#include "base/Texts.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace {

constexpr int UserIdLength = 50;
constexpr int StateReached = 99;

}  // namespace

HollixFile* HollixFile::getInstance() {
    static auto* file = new HollixFile;
    return file;
}

// ---- The store itself

void HollixFile::setPlatformStringForKey(Text key, Text value) {
    HollixPlatform::setStringForKey(key, value);
}

std::string HollixFile::getPlatformStringForKey(Text key) {
    return HollixPlatform::getStringForKey(key);
}

void HollixFile::setPlatformIntForKey(Text key, int value) {
    HollixPlatform::setIntForKey(key, value);
}

int HollixFile::getPlatformIntForKey(Text key, int missing) {
    return HollixPlatform::getIntForKey(key, missing);
}

void HollixFile::setPlatformBoolForKey(Text key, bool value) {
    HollixPlatform::setBoolForKey(key, value);
}

bool HollixFile::getPlatformBoolForKey(Text key) {
    return HollixPlatform::getBoolForKey(key);
}

// ---- What is remembered. Where another thread was faster while the host answered, its value holds.

int HollixFile::read(const Key& key) {
    std::unique_lock guard(_mutex);
    auto entry = _numbers.find(key.name);
    if (entry == _numbers.end()) entry = _numbers.emplace(key.name, key.unknown).first;
    if (entry->second != key.unknown) return entry->second;
    guard.unlock();
    const int stored = getPlatformIntForKey(entry->first, key.missing);
    guard.lock();
    if (entry->second == key.unknown) entry->second = stored;
    return entry->second;
}

int HollixFile::readOrFix(const Key& key, void (HollixFile::*fix)()) {
    if (read(key) == 0) (this->*fix)();
    return read(key);
}

void HollixFile::write(const Key& key, int value) {
    const std::string name(key.name);
    {
        const std::lock_guard guard(_mutex);
        _numbers[name] = value;
    }
    setPlatformIntForKey(name, value);
}

std::string HollixFile::readText(std::string& remembered, Text key) {
    std::unique_lock guard(_mutex);
    if (!remembered.empty()) return remembered;
    guard.unlock();
    std::string stored = getPlatformStringForKey(key);
    guard.lock();
    if (remembered.empty()) remembered = std::move(stored);
    return remembered;
}

// ---- Who plays, and since when

std::string HollixFile::getRandomUUID() {
    if (std::string id = readText(_userId, Keys::UserId); !id.empty()) return id;
    std::unique_lock guard(_mutex);
    if (_userId.empty()) _userId = HollixTool::uniqueString(UserIdLength);
    const std::string id = _userId;
    guard.unlock();
    setPlatformStringForKey(Keys::UserId, id);
    return id;
}

std::string HollixFile::getDeviceId() {
    return readText(_deviceId, Keys::DeviceId);
}

void HollixFile::setDeviceId(Text id) {
    {
        const std::lock_guard guard(_mutex);
        _deviceId = id;
    }
    setPlatformStringForKey(Keys::DeviceId, id);
}

bool HollixFile::isFirstLaunchGame() {
    if (read(Keys::NewUser) != 0) return false;
    // Only the store learns of it, so the answer stays until the next launch.
    if (!_isMarkedAsKnown.exchange(true)) setPlatformIntForKey(std::string(Keys::NewUser.name), 1);
    return true;
}

void HollixFile::saveCurTimeToFirstLaunchMin() {
    setFirstLaunchMin(int(HollixTool::getCurTimeSec() / 60));
}

void HollixFile::saveCurTimeToFirstLaunchSec() {
    setFirstLaunchSec(int(HollixTool::getCurTimeSec()));
}

void HollixFile::saveFirstVersionCode() {
    write(Keys::FirstVersion, HollixPlatform::getAppVersion());
}

int64_t HollixFile::getFirstInstallTime() {
    return HollixPlatform::getInstallTime();
}

void HollixFile::addCrashRecord() {
    engine::Settings::get().set(Keys::Crashes, engine::Value(base::addClamped(getCrashTimes(), 1)));
    engine::Settings::get().flush();
}

int HollixFile::getCrashTimes() {
    return engine::Settings::get().getInt(Keys::Crashes);
}

// ---- Levels, and other keys with a number in them

void HollixFile::setMaxLevel(int level) {
    if (getMaxLevel() < level) write(Keys::MaxLevel, level);
}

void HollixFile::addPlayNumForLevel(int level) {
    write({keyFor(Keys::LevelPlays, level)}, base::addClamped(getPlayNumForLevel(level), 1));
}

int HollixFile::getPlayNumForLevel(int level) {
    return read({.name = keyFor(Keys::LevelPlays, level), .unknown = 0});
}

bool HollixFile::getFirstLevelState(int type, int level, int state) {
    return getPlatformIntForKey(base::format(Keys::LevelState, type, level, state)) == 0;
}

void HollixFile::setFirstLevelState(int type, int level, int state) {
    setPlatformIntForKey(base::format(Keys::LevelState, type, level, state), StateReached);
}

std::string HollixFile::keyFor(const char* pattern, int number) {
    return base::format(pattern, number);
}

void HollixFile::setFor(const char* pattern, int number, int value) {
    setPlatformIntForKey(keyFor(pattern, number), value);
}

// ---- Texts of the servers

std::string HollixFile::serverConfigKey() {
    return keyFor(Keys::ServerConfig, HollixPlatform::getAppVersion());
}

void HollixFile::addAdPackage(Text name) {
    json::List packages = json::parse(getAdPackageSet()).asList();
    if (std::ranges::any_of(packages, [&](const json::Value& package) { return package.asText() == name; })) return;
    packages.emplace_back(name);
    setAdPackageSet(json::Value(std::move(packages)).toText(json::Spacing::Blanks));
}

void HollixFile::setScrambled(Text key, Text text) {
    setPlatformStringForKey(key, HollixTool::encrypt(text));
}

std::string HollixFile::getScrambled(Text key) {
    return HollixTool::decrypt(getPlatformStringForKey(key));
}
