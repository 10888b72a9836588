#pragma once

#include "engine/nodes/Node.h"
#include "host/ads/AdLook.h"

namespace engine {
class TouchListener;
}

namespace desktop {

/// The banner along the lower edge, "host_banner": over every scene and behind the cards. It swallows only touches on
/// itself, and belongs to the main thread.
class BannerView : public engine::Node {
public:
    /// In the place of the last one.
    static void show(Ad ad);
    /// Nothing happens unless the banner is that unit's.
    static void setShown(const std::string& unit, bool shown);

    explicit BannerView(Ad ad);

    void onEnter() override;
    void onExit() override;

private:
    bool isAt(engine::Vec2 place) const;

    Ad _ad;
    engine::RefPtr<engine::TouchListener> _fingers;
};

}  // namespace desktop
