#pragma once

#include <map>
#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPoolPreloader.h"

namespace ad {

/// One entry of a pool's list.
class AdPoolItem : public engine::Ref {
public:
    AdPoolItem(std::string adId, std::string poolName, int position)
        : _adId(std::move(adId)), _poolName(std::move(poolName)), _position(position) {}

    std::string _adId, _poolName;
    int _position;  ///< From 0.
};

/// The units of one format and one network, cheapest first as a rule.
class AdPool : public engine::Ref {
public:
    /// Sorts the units by their worth. Strategies count on the file's order, so not once there is one.
    void init();
    /// Takes every unit out of service until it loads again.
    void resestAdapterState();
    bool isPreloading() const { return _preloader && _preloader->isPreloading(); }

    std::string _name;  ///< Also that of its network.
    AdShowType _showType = AdShowType::Unknown;
    std::vector<std::string> _adIds;             ///< A strategy may keep this list's address.
    engine::RefPtr<AdPoolPreloader> _preloader;  ///< None when the file names no known strategy.
    int _showCount = 0;                          ///< The format's shows since the last one from this pool.
};

using AdPools = std::map<std::string, engine::RefPtr<AdPool>>;

}  // namespace ad
