#pragma once

#include <array>

#include "daily_sign_in/views/Events.h"
#include "daily_sign_in/views/Lifetime.h"
#include "daily_sign_in/views/Screen.h"

namespace dsi_activity {

/// Offers the daily reward: as it is, or after a video times the factor under a sweeping pointer. It gives nothing
/// itself, and claims once.
class IActivityRewardPage : public Page {
public:
    using ClaimCallback = std::function<void(int rate)>;
    /// `done` hears whether the video was watched. Until then the page ignores its buttons.
    using ClaimByAdCallback = std::function<void(int rate, std::function<void(bool watched)> done)>;

    void setClaimResponseCallback(const ClaimCallback& callback) { _claim = callback; }
    void setClaimByAdResponseCallback(const ClaimByAdCallback& callback) { _claimByAd = callback; }

    /// Nothing while it is open.
    virtual void handlePopupRewardPageEvent(const PopupRewardPageEvent& event) = 0;

protected:
    ClaimCallback _claim;
    ClaimByAdCallback _claimByAd;
};

/// Its buttons must be the inner scene "按钮组", without which it closes at once.
class ActivityRewardPage : public IActivityRewardPage {
public:
    static ActivityRewardPage* create() { return new ActivityRewardPage; }

    void handlePopupRewardPageEvent(const PopupRewardPageEvent& event) override;

private:
    using Scripts = drovik::QuiverVornManager;

    void _createPage();
    void _onNotifyDevelopment(const vornutils::QuiverNotifyData& told);
    void _onNotifyUpdateSubQuiverVariables(const std::string& name, Scripts* scene);
    void bind(const std::string& name, engine::Node* node);

    void _scheduleRefreshMultFactor();
    void followPointer();
    void stopPointer();
    /// 1 for a zone without a factor.
    int rateOf(int zone) const { return size_t(zone) < _rates.size() ? _rates[size_t(zone)] : 1; }
    void showRate(int zone);

    void claim();
    void claimByAd();
    void _closePage();

    std::vector<DailyRewardItem> _items;
    std::vector<int> _rates;
    vornutils::ScenePopup _scene;
    engine::WeakPtr<Scripts> _buttons, _slider;
    engine::WeakPtr<engine::Node> _pointer;
    std::array<engine::WeakPtr<engine::Node>, 6> _boundaries;  ///< Between the seven zones, from the left.
    int _previousZone = -1, _zone = 0;
    bool _isOffering = true;
    Lifetime _lifetime;
};

}  // namespace dsi_activity
