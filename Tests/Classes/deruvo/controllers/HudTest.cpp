#include "Play.h"
#include "base/Clock.h"
#include "deruvo/controllers/screens/GameHUDController.h"

using namespace Vellora;

namespace {

/// Notes what is shown, as "1002=3" for a stock and "1002:Empty" for a state.
class FakeHud : public IGameHUDView {
public:
    std::string shown;
    Data data;

    void press(const std::string& propId) { _onProp(propId); }

    void show(const Data& all) override { data = all; }
    void removeUI() override {}
    void hideAllUI() override {}
    void updateCoins(int now, int before) override { note(std::to_string(before) + "->" + std::to_string(now)); }
    void updateLives(int) override {}
    void updateProp(const std::string& id, int count) override { note(id + "=" + std::to_string(count)); }
    void updatePropState(const std::string& id, PropState state) override {
        constexpr const char* names[] = {"Locked", "Empty", "Available", "Aiming"};
        note(id + ":" + names[int(state)]);
    }
    void setCallbackClickPause(Callback) override {}
    void setCallbackClickShop(Callback) override {}
    void setCallbackClickProp(std::function<void(const std::string&)> callback) override { _onProp = callback; }
    void setCallbackClickSlotUnlock(Callback) override {}
    engine::Node* getBoardParentNode() override { return nullptr; }
    engine::Node* getPropUseLayer() override { return nullptr; }
    engine::Node* getElementFlyLayer() override { return nullptr; }
    engine::Node* getPropNode(const std::string&) override { return nullptr; }
    engine::Node* getBufferZoneNode() override { return nullptr; }
    drovik::QuiverVornManager* getCacheAreaQuiver() override { return nullptr; }
    drovik::QuiverVornManager* getBroomAnimQuiver() override { return nullptr; }
    SlotAnchors getSlotAnchors() override { return {}; }
    void clearSlotAnchorCache() override {}

private:
    void note(const std::string& word) { shown += (shown.empty() ? "" : " ") + word; }
    std::function<void(const std::string&)> _onProp;
};

struct HudTest : testing::Test {
    HudTest() {
        base::clock::step(0);
        play.hud.board = &play.controller;
        hud.init(&play.game, &play.hud, &view);
        hud.showView({.wandCount = 2, .broomCount = 0, .magnetCount = 3, .magnetConfig = {false, 9, 100}});
    }
    ~HudTest() override { base::clock::run(); }

    /// What it has shown since this was asked last.
    std::string take() { return std::exchange(view.shown, ""); }

    Play play{{"12"}, {"21"}};
    FakeHud view;
    GameHUDController hud;
};

TEST_F(HudTest, StockAndLevelSayWhatAButtonOffers) {
    EXPECT_EQ(hud.getPropState("1001"), PropState::Available);
    EXPECT_EQ(hud.getPropState("1002"), PropState::Empty);
    EXPECT_EQ(hud.getPropState("1003"), PropState::Locked);
    EXPECT_EQ(hud.getPropState("1004"), PropState::Locked);

    hud.onMsgPropChanged("wand", -5);
    EXPECT_EQ(take(), "1001=0 1001:Empty");
    hud.onMsgPropChanged("1002", 1);
    EXPECT_EQ(take(), "1002=1 1002:Available");
    hud.onMsgPropChanged("magnet", 1);
    EXPECT_EQ(take(), "1003=4");
    hud.onMsgCoinChanged(-7);
    EXPECT_EQ(take(), "0->0");
}

TEST_F(HudTest, AWandStaysInHandUntilItIsUsedOrPutBack) {
    view.press("1001");
    EXPECT_EQ(play.view.calls, "wand");
    view.press("1002");  // Only one at a time.
    EXPECT_EQ(hud.getAimingPropId(), "1001");
    view.press("1001");
    EXPECT_EQ(take(), "1001:Aiming 1001:Available");
    EXPECT_EQ(play.view.calls, "wand no wand");

    play.controller.enterPropMode(1);  // as a scene may do
    hud.exitAimingState();
    EXPECT_EQ(play.view.calls, "wand no wand wand no wand");

    view.press("1001");
    take();
    play.game.getPropModel()->useProp("wand");
    EXPECT_EQ(take(), "1001=1 1001:Available");
    EXPECT_EQ(hud.getAimingPropId(), "");
}

TEST_F(HudTest, AfterAUseTheButtonRests) {
    view.press("1001");
    play.game.getPropModel()->useProp("wand");
    base::clock::advance(0.15);
    view.press("1001");
    EXPECT_EQ(hud.getAimingPropId(), "");
    base::clock::advance(0.1);
    view.press("1001");
    EXPECT_EQ(hud.getAimingPropId(), "1001");
}

TEST_F(HudTest, AVideoBringsWhatHasRunOut) {
    play.game.getPropModel()->restorePropCount("broom", 0);
    view.press("1002");
    EXPECT_EQ(play.hud.placements, "prop_1002 ");
    play.hud.videos[0](true);
    EXPECT_EQ(take(), "1002=1 1002:Available");
    EXPECT_EQ(play.props("broom"), 1);
}

TEST_F(HudTest, WithoutAModelThereAreNumbersToLookAt) {
    GameHUDController alone;
    alone.init(nullptr, nullptr, &view);
    alone.showView();
    EXPECT_EQ(view.data.coins, 1000);
    EXPECT_EQ(view.data.magnetCount, 1);
}

}  // namespace
