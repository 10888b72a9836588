#pragma once

#include <map>
#include <string>

#include "base/Ref.h"

namespace ad {

/// How many ads the player has seen and what they were worth, for each unit and in all. Every change is stored.
class AdWorthDataUtils : public base::Ref {
public:
    static AdWorthDataUtils* getInstance();

    /// One show. Conversions and the revenue events hear of it.
    void addUserTotalAdWorthForAdType(const std::string& adKey, float worth);

    float getUserTotalAdWorth() const { return _totalWorth; }
    float getUserTotalAdWorthForAdKey(const std::string& adKey) const;
    int getUserTotalAdShow() const { return _totalShows; }
    int getUserTotalAdShowForKey(const std::string& adKey) const;

private:
    AdWorthDataUtils() { _readLocalData(); }
    void _readLocalData();

    float _totalWorth = 0;
    std::map<std::string, float> _worth;
    int _totalShows = 0;
    std::map<std::string, int> _shows;
};

}  // namespace ad
