#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategy.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/RunReport.h"

/// "Grouping": requests the layers of the rules' set piece, or else of the player's user group, until one loads. A
/// "high_mid_low" run never gives up: it asks for its last layer again and again, ever more rarely.
class PreloadStrategyGroupping : public ad::PreloadStrategy {
public:
    /// The list must outlive the strategy.
    static PreloadStrategyGroupping* create(ad::AdShowType showType, std::string poolName, const AdKeys& adKeys);

    void start(float price) override;
    std::string getCurrentAdKey() override;
    void onAdPreloadSuccess(const std::string& adKey) override;
    void onAdPreloadFailed(const std::string& adKey) override;

private:
    using Entries = std::vector<std::string>;

    bool _init(ad::AdShowType showType, const std::string& poolName, const AdKeys& adKeys);
    void _resetState();
    void chooseLayers();
    AdKeys _convertAdIdsToAdKeys(const Entries& entries) const;
    Entries getRequestedEntries() const;
    void _sendAdRequestAnalyticsEvent(bool success) const;

    const AdKeys* _adKeys = nullptr;
    Entries _adIdList;    ///< As the rules gave them.
    AdKeys _groupAdKeys;  ///< Of those that name a unit.
    int _currentIdx = 0;
    std::string _layerType;
    ad::RunReport _report;
};
