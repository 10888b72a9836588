#pragma once

#include <functional>
#include <string>

namespace Vellora {

/// The popup of a won level: the finished picture's reward flies into the bars.
class ISettlementPopupView {
public:
    using Callback = std::function<void()>;

    struct Data {
        int levelId = 1;
        int reserved1 = 3;
        int reserved2 = 0;
        int coinReward = 0;
        int lifeReward = 0;
        std::string levelImage;
        std::string levelAtlas;
        bool reservedFlag = true;
    };

    virtual ~ISettlementPopupView() = default;

    virtual void show(const Data& data) = 0;
    /// With its exit animation when it has one; `setOnCloseComplete` then hears the end.
    virtual void removeUI() = 0;
    /// At once, and nobody hears of it.
    virtual void forceCleanup() = 0;

    virtual void setOnNextLevelClick(Callback callback) = 0;
    virtual void setOnDoubleClaimClick(Callback callback) = 0;
    virtual void setOnHomeClick(Callback callback) = 0;
    virtual void setOnCloseComplete(Callback callback) = 0;

    /// The whole reward, or these amounts. `setOnRewardFlyComplete` hears what has landed.
    virtual void playRewardFly() = 0;
    virtual void playRewardFly(int coins, int lives) = 0;
    virtual void updateRewardDouble(int coins, int lives) = 0;
    virtual void setOnRewardFlyComplete(std::function<void(int coins, int lives)> callback) = 0;
    virtual void updateCoinsDisplay(int coins) = 0;
    virtual void updateLifeDisplay(int lives) = 0;
};

}  // namespace Vellora
