// What `HollixTool` leaves to chance.

#include <algorithm>

#include "base/Chance.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace {

constexpr std::string_view Alphabet = "abcdefghijklmnopqrstuvwxyz0123456789";
constexpr char WrongRange[] = "----------ERROR:随机值范围不对";

std::string spell(int length, auto drawIndex) {
    std::string text;
    for (int i = 0; i < length; ++i) text += Alphabet[drawIndex()];
    return text;
}

int drawFrom(const std::set<int>& values) {
    return *std::next(values.begin(), HollixTool::randomInt(0, int(values.size()) - 1));
}

int drawnAtFirstLaunch(const std::string& key, auto draw) {
    if (!HollixFile::getInstance()->isFirstLaunchGame()) return HollixFile::getPlatformIntForKey(key);
    const int group = draw();
    HollixFile::setPlatformIntForKey(key, group);
    return group;
}

}  // namespace

int HollixTool::randomInt(int min, int max) {
    HXASSERT(max >= min, WrongRange);
    return int(base::chance::integer(min, max));
}

float HollixTool::randomFloat(float min, float max) {
    return base::chance::between(min, max);
}

std::vector<int> HollixTool::randomIntVector(int min, int max, int count) {
    std::mt19937 generator(base::chance::bits());
    return randomIntVector(min, max, count, generator);
}

std::vector<int> HollixTool::randomIntVector(int min, int max, int count, std::mt19937& generator) {
    std::vector<int> values;
    for (int64_t value = min; value <= std::max(min, max); ++value) values.push_back(int(value));
    HXASSERT(max >= min && std::ssize(values) >= count, WrongRange);
    std::ranges::shuffle(values, generator);
    values.resize(std::max(count, 0));
    return values;
}

std::string HollixTool::randomString(int length) {
    return spell(length, [] { return base::chance::integer(0, Alphabet.size() - 1); });
}

std::string HollixTool::uniqueString(int length) {
    std::random_device source;
    std::uniform_int_distribution<size_t> index(0, Alphabet.size() - 1);
    return spell(length, [&] { return index(source); });
}

// ---- A player's group in a test

int HollixTool::getABTestForFirstLaunchRandom(const std::string& key, int min, int max) {
    return drawnAtFirstLaunch(key, [=] { return randomInt(min, max); });
}

int HollixTool::getABTestForFirstLaunchRandom(const std::string& key, const std::set<int>& values) {
    return values.empty() ? 0 : drawnAtFirstLaunch(key, [&] { return drawFrom(values); });
}

int HollixTool::getABCTestForFirstLaunchRandom(const std::string& key, const int* values, int count) {
    return !values || count < 1 ? 0 : drawnAtFirstLaunch(key, [=] { return values[randomInt(0, count - 1)]; });
}

int HollixTool::getABTestRandomValue(const std::string& key, const std::set<int>& values) {
    if (values.empty()) return 0;
    HXASSERT(!values.contains(0), "集合中不可以包含0!");
    engine::Settings& settings = engine::Settings::get();
    if (const int stored = settings.getInt(key); values.contains(stored)) return stored;
    const int group = drawFrom(values);
    settings.set(key, engine::Value(group));
    settings.flush();
    return group;
}

int HollixTool::getABTestRandomInt(const std::string& key, int start, int end) {
    HXASSERT(start <= end && (start > 0 || end < 0), "集合中不可以包含0且start必须小于等于end");
    if (const int stored = HollixFile::getPlatformIntForKey(key); start <= stored && stored <= end) return stored;
    const int group = randomInt(start, end);
    HollixFile::setPlatformIntForKey(key, group);
    return group;
}
