#ifdef HAS_DEBUG_OVERLAY
#include <imgui.h>

#include "Support/Stage.h"
#include "engine/widgets/Button.h"
#include "overlay/DebugOverlay.h"

namespace {

using namespace engine;

struct DebugOverlayTest : tests::DrawnStage {
    DebugOverlayTest() : DrawnStage({600, 400}) {
        Button* button = add(Button::create(), "game", {300, 200});
        button->setPreferredSize({600, 400});
        button->addTarget(
            this, [this](Ref*, int) { ++gameTaps; }, TouchUpInside);
        overlay.add("test", [this] {
            ImGui::SetNextWindowPos({20, 20});
            ImGui::SetNextWindowSize({300, 200});
            ImGui::Begin("工具 Tools");
            if (ImGui::Button("Win", {200, 80})) overlay.remove("test"), ++windowTaps;
            const ImVec2 corner = ImGui::GetItemRectMin();
            place = {corner.x + 100, 400 - corner.y - 40};
            ImGui::End();
        });
    }
    ~DebugOverlayTest() override { overlay.setShown(false); }

    DebugOverlay& overlay = DebugOverlay::get();
    Vec2 place{100, 300};
    int gameTaps = 0, windowTaps = 0;
};

TEST_F(DebugOverlayTest, TakesTapsOnItsWindowsAndLeavesTheRestToTheGame) {
    tap(place);
    EXPECT_EQ(gameTaps, 1);

    overlay.setShown(true);
    frames(2);
    expectColor({310, 205}, {15, 15, 15}, 24);  // the window's ground
    tap({500, 50});
    EXPECT_EQ(gameTaps, 2);
    tap(place);
    frames(2);
    EXPECT_EQ(gameTaps, 2);
    EXPECT_EQ(windowTaps, 1);
    tap(place);
    EXPECT_EQ(gameTaps, 3) << "the window is gone";
}

}  // namespace
#endif
