/*
 * Keeps one list of trophies, which starts as the configuration and takes in progress from the
 * save and from wins. Both ways meet in `takeProgress`, but only `updateTrophyProgress` tells
 * observers. The configuration has to come before the save, because it replaces the whole list.
 */
#include "daily_sign_in/models/ActivityTrophyModel.h"

#include "daily_sign_in/data/DateUtils.h"

namespace dsi_activity {

TrophyData* ActivityTrophyModel::find(const TrophyData& record) {
    // The result points into the vector, so it must be used before anything is added there.
    for (TrophyData& trophy : _trophies)
        if (trophy.isOf(record.year, record.month)) return &trophy;
    return nullptr;
}

void ActivityTrophyModel::takeProgress(const TrophyData& record) {
    if (TrophyData* entry = find(record)) {
        entry->trophyProgress = record.trophyProgress;
    } else if (record.isWon()) {
        TrophyData won{record.year, record.month, record.trophyProgress};
        won.takeLookOf(getTrophyData(record.year, record.month));
        _trophies.push_back(won);
    }
}

void ActivityTrophyModel::setTrophyData(std::vector<TrophyData> saved) {
    for (auto record = saved.begin(); record != saved.end(); ++record) {
        const auto isSameMonth = [&](const TrophyData& other) { return other.isOf(record->year, record->month); };
        // The first saved entry of a month counts, as in `find`: of two entries for one month with
        // progress 1 and then 0, the 0 is skipped.
        if (std::none_of(saved.begin(), record, isSameMonth)) takeProgress(*record);
    }
}

void ActivityTrophyModel::updateTrophyProgress(const TrophyData& record) {
    // A copy from before the change; read afterwards, it would look won already and the completion
    // would never be told.
    const TrophyData before = getTrophyData(record.year, record.month);
    // Equal progress passes, so an update can be told again, but a completion is not.
    if (before.trophyProgress > record.trophyProgress) return;
    takeProgress(record);
    tell(&IActivityTrophyModelObserver::onTrophyUpdated, record);
    if (record.isWon() && !before.isWon()) tell(&IActivityTrophyModelObserver::onTrophyCompleted, record);
}

void ActivityTrophyModel::updateTrophyPictureName(const TrophyData& record) {
    if (TrophyData* entry = find(record)) entry->takeLookOf(record);
}

void ActivityTrophyModel::updateTrophyData(const TrophyData& record) {
    if (TrophyData* entry = find(record)) *entry = record;
}

TrophyData ActivityTrophyModel::getTrophyDataThisMonth() const {
    const auto [year, month] = DateUtils::getCurrentYearMonth();
    return getTrophyData(year, month);
}

TrophyData ActivityTrophyModel::getTrophyData(const int& year, const int& month) const {
    return trophyOfMonth(_trophies, year, month);
}

}  // namespace dsi_activity
