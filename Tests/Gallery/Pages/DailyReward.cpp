// The calendar's reward page, which the sample game has switched off.
#include "Gallery/Page.h"
#include "daily_sign_in/views/ActivityRewardPage.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/nodes/Scene.h"
#include "engine/text/Label.h"
#include "vorn_utils/QCore/scenes/QCoreBtn.h"

namespace gallery {

namespace {

/// Opens the page over the gallery. Every video counts as watched.
struct Offer : Ref {
    void open(Node* parent, Label* result) {
        behaviac::quiverBtLoader::addMetaToVornLader();
        BTManger::getInstance()->startGame();
        const auto claim = [result](int rate) { result->setString(std::to_string(20 * rate) + " coins"); };
        page.reset(dsi_activity::ActivityRewardPage::create());
        page->setParentNode(parent);
        page->setClaimResponseCallback(claim);
        page->setClaimByAdResponseCallback([claim](int rate, auto done) { claim(rate), done(true); });
        page->setCloseResponseCallback([this] { page.reset(); });
        page->handlePopupRewardPageEvent({{{"coin", "20"}}, {2, 3, 4, 5, 4, 3, 2}});
    }

    std::unique_ptr<dsi_activity::ActivityRewardPage> page;
};

}  // namespace

static const Page dailyReward({
    .order = 122,
    .title = "Daily reward",
    .build =
        [](Node& card) {
            vornutils::QCoreBtn* button = vornutils::QCoreBtn::Layer("demo/button");
            if (!button) return;
            auto* result = static_cast<Label*>(note("Opens a page", {0, -44}, 18));
            button->setPosition(0, 18);
            button->clickCallback = [result](vornutils::QCoreBtn* button, int) {
                button->needAttachment<Offer>().open(button->getScene(), result);
                button->ResetButton();
            };
            card.addChild(button, 0, "daily reward");
            card.addChild(result, 0, "claimed");
        },
});

}  // namespace gallery
