#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyByPosition.h"

namespace ad {

/// "Binary": halves an interval, upwards after a load and downwards after a failure. It leaves out both ends, but for
/// the lower of two neighbours.
class PreloadStrategyBinary : public PreloadStrategyByPosition {
public:
    /// An upper bound of -1 is the last position.
    static PreloadStrategyBinary* create(AdShowType showType, std::string poolName, const AdKeys& adKeys, int low,
                                         int high);

    void start(float price) override;
    std::string getCurrentAdKey() override;
    void onAdPreloadSuccess(const std::string& adKey) override;
    void onAdPreloadFailed(const std::string& adKey) override;

private:
    bool _init(AdShowType showType, const std::string& poolName, const AdKeys& adKeys, int low, int high);
    void requestMiddleIf(bool hasRoom);

    int _lowIdx = 0, _highIdx = 0;
    int _configLowIdx = 0, _configHighIdx = 0;
};

}  // namespace ad
