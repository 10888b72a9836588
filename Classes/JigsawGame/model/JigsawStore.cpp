/*
 * Keeps progress and dates in memory, reading them from the settings at the first request and
 * writing them back at each save and on destruction. `_loaded` tells whether the memory holds real
 * values, and guards both directions.
 */
#include "JigsawGame/model/JigsawStore.h"

#include <sstream>

#include "engine/files/Settings.h"
#include "engine/files/StoredTogether.h"

namespace ns_JigsawPlay {

JigsawStore::~JigsawStore() {
    // If nothing was read or saved, writing would replace the stored progress with the initial
    // values.
    if (_loaded) saveToUserDefault();
}

const JigsawUserInfo& JigsawStore::getJigsawProgress() {
    if (!_loaded) loadFromUserDefault();
    return _userInfo;
}

const std::vector<std::string>& JigsawStore::getRewardTimes() {
    if (!_loaded) loadFromUserDefault();
    return _rewardTimes;
}

void JigsawStore::saveJigsawProgress(const JigsawUserInfo& info, const std::vector<std::string>& rewardTimes) {
    _userInfo = info;
    _rewardTimes = rewardTimes;
    // Keeps a later getter from reading again, which would append the stored dates to those
    // already held.
    _loaded = true;
    saveToUserDefault();
}

void JigsawStore::loadFromUserDefault() {
    const auto& settings = engine::Settings::get();
    _userInfo = {settings.getInt(KEY_CURRENT_INDEX), settings.getInt(KEY_PROGRESS)};
    std::istringstream dates(settings.getText(KEY_REWARD_TIMES));
    // Empty parts are skipped, so an empty setting gives no dates instead of one blank.
    for (std::string date; std::getline(dates, date, '|');)
        if (!date.empty()) _rewardTimes.push_back(date);
    _loaded = true;
}

void JigsawStore::saveToUserDefault() const {
    std::string dates;
    // The bar separates the dates, so a date must not contain one.
    for (const std::string& date : _rewardTimes) dates += date + '|';
    if (!dates.empty()) dates.pop_back();

    // Lives to the end of the function, so it spans all three values and the flush.
    const engine::StoredTogether together;
    auto& settings = engine::Settings::get();
    settings.set(KEY_CURRENT_INDEX, _userInfo.currentIndex);
    settings.set(KEY_PROGRESS, _userInfo.progress);
    settings.set(KEY_REWARD_TIMES, dates);
    settings.flush();
}

}  // namespace ns_JigsawPlay
