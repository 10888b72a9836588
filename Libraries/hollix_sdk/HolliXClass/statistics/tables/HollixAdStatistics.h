#pragma once

#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

/// A row for every ad that was shown, and what ad rules and floor prices ask about them. Days are those of UTC. When
/// the database fails, a count is -1 and a worth 0.
class HollixAdStatistics {
    using Type = ad::AdShowType;

public:
    static HollixAdStatistics* getInstance();

    /// A key that `ad::AdWorthStatistic` doesn't know leaves no row.
    void recordAdShow(const std::string& adKey, bool bid, float worth);

    // ---- How many

    /// Both ends count.
    int queryInterVideoShowCount(int from, int to) const;
    int queryAdShowCount(Type type) const;
    int queryAdShowCountInDay(Type type) const;
    /// Counts local dates.
    int queryAdShowDays() const;

    // ---- The worth of the newest `n` shows, of the oldest, and of all

    float getAvgPriceOfAdShow(Type type, int n) const;
    float getMaxPriceOfAdShow(Type type, int n) const;
    float getAvgPriceOfAdShowAfterRegister(Type type, int n) const;
    float getMaxPriceOfBeginAdShow(Type type, int n) const;
    float getHistoryMaxPriceOfAdShow(Type type) const;
    /// Of each day's first `n`, over the first `days` that have any.
    float getAvgPriceOfAdShowAfterRegisterInDays(Type type, int n, int days) const;

    // ---- Here only shows that were worth something take part

    float getAvgPriceOfTodayBeginAdSHow(Type type, int n) const;
    float getMaxPriceOfTodayBeginAdShow(Type type, int n) const;
    float getAvgPriceOfTodayRecentAdShow(Type type, int n) const;
    float getMaxPriceOfTodayRecentAdShow(Type type, int n) const;
    /// The best of each day's first `n`, averaged over the last `days` that have any.
    float getAvgInitialEcpmOfRecentDays(Type type, int n, int days) const;
    /// Of the first `n` of the last day before today that has any.
    float getAvgEcpmOfPreviousActiveDay(Type type, int n) const;

    // ---- Reports

    void setOpenAdPositionShowAdStatistics() { _openAdPositionShow = true; }
    /// Once switched on: where an ad was shown, and on a new day how many the last reported one had.
    void sendAdPositionShow(const std::string& page);
    /// Tells of a player who has clicked ten interstitials, until the gateway has accepted that.
    void sendAdVipUser();

private:
    void _init();
    static std::string _makeInsertAdShowSqlString(const std::string& adKey, bool bid, float worth);

    bool _openAdPositionShow = false;
    std::map<std::string, int> _adPositionShowCounts;
};
