#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsFormat.h"

namespace ad {

/// What interstitials and videos share: one at a time covers the game, and its show, clicks and end are counted. Only
/// the unit that was told to show ends that show.
class AdUtilsFullScreen : public AdUtilsFormat {
public:
    using Callback = std::function<void()>;

    void init(json::Value section) { readSection(std::move(section)); }
    /// Of the ad that is showing, or the last one; "Unknown" before the first.
    std::string getCurrentShowingPageName() const { return _currentPage ? _currentPage->getName() : "Unknown"; }
    /// For somebody who wants to show one: false while another is open. One that is still open `LatestEndSeconds` after
    /// the player's return to the game has lost its end on the way, and fails here.
    bool makeRoom();
    void onResume() override;

protected:
    /// Every ad ends with a return to the game, and its last answers may come a little later.
    static constexpr float LatestEndSeconds = 3;

    using AdUtilsFormat::AdUtilsFormat;

    void logRequest(const std::string& page) const;
    void beginShow(AdPage* page);
    void endShow() { setShowing(false); }
    void giveUpLostShow();
    /// Whether what is said of this unit concerns the last request. Null stands for this object itself.
    bool isAsked(const AdAdapter* unit) const { return !unit || unit == _unit; }
    void countShown(const AdAdapter* adapter);
    void countClick();
    /// A click is valid when the player stayed away for 5 s. It counts once; answers whether it did so now.
    bool countValidClick();
    void forgetClick();
    /// Tell the game, and stop or start its music.
    void coverGame();
    void uncoverGame();

    bool _isShowing = false;
    AdAdapter* _unit = nullptr;  ///< Was told to show for the last request. The registry's.

private:
    void setShowing(bool showing);

    std::optional<base::clock::Moment> _returned;  ///< Since the show has begun.
    engine::RefPtr<AdPage> _currentPage;
};

}  // namespace ad
