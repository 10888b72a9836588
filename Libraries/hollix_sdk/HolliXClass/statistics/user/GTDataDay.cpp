/*
 * Turns a day's counts into one line of text and back. Commas part the items, bars the entries of
 * a list and asterisks the pieces of an entry. Reading and writing go by position alone, so both
 * must name the fields in the same order. Counting for a placement goes through one method, which
 * marks the day played, cleans the name and keeps the counter from falling below 0.
 */
#include "hollix_sdk/HolliXClass/statistics/user/GTDataDay.h"

#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace gtuser2 {

using namespace hollix::statistics;

namespace {

// The played mark, seven numbers, the amount paid, two more numbers and three lists: 1 + 7 + 1 + 2
// + 3. A new item has to be added here, in the reading and in the writing.
constexpr size_t ItemCount = 14;

// The "N" keeps an empty list visible in the line. Read back, it is a single piece, fewer than any
// list asks for, and so gives no entry.
std::string listOf(const auto& entries, auto describe) {
    return entries.empty() ? "N" : join(entries, '|', describe);
}

/// The pieces of each part that has enough of them.
std::vector<std::vector<std::string>> partsOf(const std::string& list, size_t leastPieces) {
    std::vector<std::vector<std::string>> parts;
    for (const std::string& part : split1(list, "|"))
        if (auto pieces = split1(part, "*"); pieces.size() >= leastPieces) parts.push_back(std::move(pieces));
    return parts;
}

}  // namespace

GTDataDay* GTDataDay::create() {
    auto* day = new GTDataDay;
    day->autorelease();
    return day;
}

// Never null: a line that can't be used still gives a day, just not a played one.
GTDataDay* GTDataDay::create(Text line) {
    GTDataDay* day = create();
    day->init(line);
    return day;
}

bool GTDataDay::init() {
    played = false;
    gameTime = useCount = payCount = costGem = 0;
    startLevelCount = winLevelCount = failLevelCount = replayLevelCount = quitLevelCount = 0;
    payAmount = 0;
    return true;
}

bool GTDataDay::init(Text line) {
    const auto items = split1(line, ",");
    // Exactly 13 commas are needed. A line with more or fewer isn't read in part, since its items
    // could no longer be told apart by position.
    if (items.size() != ItemCount) {
        levelList.clear();
        interruptedLevel.clear();
        return init();
    }
    auto item = items.begin();
    played = string2Int(*item++) == 1;
    for (int* number :
         {&gameTime, &useCount, &startLevelCount, &winLevelCount, &failLevelCount, &replayLevelCount, &quitLevelCount})
        *number = string2Int(*item++);
    payAmount = finiteOrZero(string2Float(*item++));
    for (int* number : {&payCount, &costGem}) *number = string2Int(*item++);

    // The seconds are optional: "12*1" is read as level 12, won, with 0 seconds.
    for (const auto& level : partsOf(*item++, 2))
        levelList.push_back({string2Int(level[0]), string2Int(level[1]), level.size() == 3 ? string2Int(level[2]) : 0});
    for (const auto& placement : partsOf(*item++, 5)) {
        // Five pieces are enough; the sixth, for house ads, is 0 when it is missing, as in
        // "p1*2*2*1*0".
        const auto at = [&](size_t piece) { return piece < placement.size() ? string2Int(placement[piece]) : 0; };
        // If a name comes twice, the later entry replaces the earlier one.
        placementMap[placement[0]] = {placement[0], at(1), at(2), at(3), at(4), at(5)};
    }
    for (const auto& level : partsOf(*item, 2))
        interruptedLevel.push_back({string2Int(level[0]), string2Int(level[1])});
    return true;
}

std::string GTDataDay::toJsonString() const {
    // An empty line is skipped on loading, so a day that exists but wasn't played is gone after a
    // restart.
    if (!played) return "";
    // The leading 1 is the played mark, which is certain at this point.
    return GTFormat("1,%d,%d,%d,%d,%d,%d,%d,%s,%d,%d,%s,%s,%s", gameTime, useCount, startLevelCount, winLevelCount,
                    failLevelCount, replayLevelCount, quitLevelCount, threeDecimals(payAmount).c_str(), payCount,
                    costGem, _levelListToString().c_str(), _placementMapToString().c_str(),
                    _interruptedLeveltoString().c_str());
}

std::string GTDataDay::_levelListToString() const {
    return listOf(levelList, [](const LevelEntry& level) {
        return GTFormat("%d*%d*%d", level.levelId, level.finishState, level.seconds);
    });
}

std::string GTDataDay::_placementMapToString() const {
    return listOf(placementMap, [](const auto& entry) {
        const AdPlacement& ads = entry.second;
        return GTFormat("%s*%d*%d*%d*%d*%d", ads.name.c_str(), ads.shouldDisplayCount, ads.netShouldDisplayCount,
                        ads.hasDisplayCount, ads.clickCount, ads.hollixDisplayCount);
    });
}

std::string GTDataDay::_interruptedLeveltoString() const {
    return listOf(interruptedLevel,
                  [](const InterruptedEntry& level) { return GTFormat("%d*%d", level.levelId, level.finishState); });
}

GTDataDay* GTDataDay::loginGame() {
    played = true;
    return this;
}

std::string GTDataDay::_checkPlacementName(std::string name) {
    // Any of these in a name would shift the pieces when the line is read. Names that differ only
    // in them share one entry: "a,b" counts as "ab".
    std::erase_if(name, [](char letter) { return letter == '*' || letter == '|' || letter == ','; });
    return name;
}

void GTDataDay::count(Text name, int AdPlacement::*counter, int step) {
    played = true;
    const std::string key = _checkPlacementName(name);
    AdPlacement& placement = placementMap[key];
    placement.name = key;
    // A step down is taken only from a counter above 0: 2 becomes 1, and 0 stays 0. The entry for
    // the name is made in either case.
    if (step > 0 || placement.*counter > 0) placement.*counter = base::addClamped(placement.*counter, step);
}

}  // namespace gtuser2
