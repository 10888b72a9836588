// The tally of shows that `AdWorthEventDataUtils` keeps for the analytics hub.

#include <sstream>

#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace ad::event {

using namespace worth;
using hollix::statistics::threeDecimals;

namespace {

/// Such as "201_2_12.500,318_1_3.000": the type, its shows and their worth.
constexpr char TallyKey[] = "adwedu_adshow_info_in_mins";

}  // namespace

void AdWorthEventDataUtils::_initAdShowInfoMap() {
    std::vector<std::string> entries;
    string2Vector(entries, settings().getText(TallyKey), ',');
    for (const std::string& text : entries) {
        int type = 0;
        AdShowInfoEntry entry;
        char first = 0, second = 0;
        std::istringstream fields(text);
        fields >> type >> first >> entry.count >> second >> entry.worth;
        if (fields.fail() || !fields.eof() || first != '_' || second != '_') continue;
        adShowInfo[AdType(type)] = entry;
        increase(adShowNumInMins, entry.count);
    }
}

void AdWorthEventDataUtils::_saveAdShowInfoMap() const {
    const auto describe = [](const auto& item) {
        const auto& [type, entry] = item;
        return std::to_string(int(type)) + "_" + std::to_string(entry.count) + "_" + threeDecimals(entry.worth);
    };
    settings().set(TallyKey, join(adShowInfo, ',', describe));
}

void AdWorthEventDataUtils::addAdShowInfoInMins(AdType type, float ecpm) {
    AdShowInfoEntry& entry = adShowInfo[type];
    increase(entry.count);
    entry.worth += ecpm;
    increase(adShowNumInMins);
    _saveAdShowInfoMap();
}

std::map<std::string, std::string> AdWorthEventDataUtils::getAdShowInfoInMins() {
    std::map<std::string, std::string> lists;
    for (const auto& [type, entry] : adShowInfo) {
        const std::string initial(1, getAdshowTypeString(type)[0]);
        const auto append = [&](const char* name, Text item) {
            std::string& list = lists[initial + name];
            list = _appendAdShowInfo(list, item);
        };
        append("_type", std::to_string(int(type)));
        append("_count", std::to_string(entry.count));
        append("_value", threeDecimals(entry.worth));
    }
    clearAdShowInfoInMins();
    return lists;
}

void AdWorthEventDataUtils::clearAdShowInfoInMins() {
    adShowInfo.clear();
    adShowNumInMins = 0;
    _saveAdShowInfoMap();
}

}  // namespace ad::event
