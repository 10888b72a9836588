#pragma once

#include <functional>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsFormat.h"

namespace ad {

/// What interstitials and videos share: one at a time covers the game, and its show, clicks and end are counted.
class AdUtilsFullScreen : public AdUtilsFormat {
public:
    using Callback = std::function<void()>;

    void init(json::Value section) { readSection(std::move(section)); }
    /// Of the ad that is showing, or the last one; "Unknown" before the first.
    std::string getCurrentShowingPageName() const { return _currentPage ? _currentPage->getName() : "Unknown"; }

protected:
    using AdUtilsFormat::AdUtilsFormat;

    void logRequest(const std::string& page) const;
    void beginShow(AdPage* page);
    void endShow() { setShowing(false); }
    void countShown(const AdAdapter* adapter);
    void countClick();
    /// A click is valid when the player stayed away for 5 s. It counts once; answers whether it did so now.
    bool countValidClick();
    void forgetClick();
    /// Tell the game, and stop or start its music.
    void coverGame();
    void uncoverGame();

    bool _isShowing = false;

private:
    void setShowing(bool showing);

    engine::RefPtr<AdPage> _currentPage;
};

}  // namespace ad
