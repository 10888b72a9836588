#pragma once

#include <map>
#include <set>

#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategy.h"

namespace ad {

/// One unit, and where a run goes from it.
struct Preload_Strategy_Item {
    std::string adKey;
    bool hasNextOnSuccess = false, hasNextOnFailure = false;
    std::string nextAdKeyOnSuccess, nextAdKeyOnFailure;
};

/// "Static": begins in the middle of the list, and goes up while units load or down while they fail. It never asks for
/// a key twice in one run.
class PreloadStrategyStatic : public PreloadStrategy {
public:
    static PreloadStrategyStatic* create(AdShowType showType, std::string poolName, const AdKeys& adKeys);

    void start(float price) override;
    std::string getCurrentAdKey() override { return _currentItem.adKey; }
    void onAdPreloadSuccess(const std::string& adKey) override;
    void onAdPreloadFailed(const std::string& adKey) override;

private:
    bool _init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys);
    bool moveTo(std::string adKey);

    std::string _startAdKey;
    Preload_Strategy_Item _currentItem;
    std::map<std::string, Preload_Strategy_Item> _items;
    std::set<std::string> _requested;
};

}  // namespace ad
