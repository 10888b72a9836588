#ifdef HAS_PUZZLE_DEBUG

#include <imgui.h>
#include <imgui_internal.h>

#include "GameStage.h"
#include "deruvo/flow/GameDebugController.h"
#include "overlay/DebugOverlay.h"

namespace {

struct DebugPanelTest : GameStage {
    DebugPanelTest() {
        shell->play(6);
        engine::DebugOverlay::get().setShown(true);
        frames(2);
        if (ImGuiWindow* window = panel()) ImGui::SetWindowCollapsed(window, false);
        frames(2);
    }
    ~DebugPanelTest() override { engine::DebugOverlay::get().setShown(false); }

    static ImGuiWindow* panel() { return ImGui::FindWindowByName("Game Debug Tools"); }

    /// The buttons say nothing of where they are, so they are pressed by their name.
    void press(const char* button, ImGuiWindow* window = panel()) {
        ImGui::GetCurrentContext()->NavNextActivateId = window->GetID(button);
        frames(3);
    }
    int level() const { return shell->game().getLevelIdentity().levelId; }
};

TEST_F(DebugPanelTest, JumpsBetweenLevels) {
    press("+1关");
    EXPECT_EQ(level(), 7);
    press("-10关");
    EXPECT_EQ(level(), 1);
    press("-1关");
    EXPECT_EQ(level(), 1);
    press("重进当前关卡");
    EXPECT_EQ(level(), 1);
    EXPECT_FALSE(shell->game().isGameEnded());
}

TEST_F(DebugPanelTest, WinsAtOnce) {
    press("一键胜利");
    EXPECT_TRUE(shell->game().isGameEnded());
    tapOnceThere("next");
}

TEST_F(DebugPanelTest, LeavesOneGemToTheEnd) {
    Vellora::GameDebugController tools(shell->game());
    engine::DebugOverlay::get().add("boards", [&] {
        ImGui::Begin("Boards");
        tools._drawBoardSetupSection();
        ImGui::End();
    });
    frames(2);
    press("一键接近胜利", ImGui::FindWindowByName("Boards"));
    engine::DebugOverlay::get().remove("boards");
    EXPECT_FALSE(shell->game().isGameEnded());
    engine::DebugOverlay::get().setShown(false);  // It lies over the board.
    playOn(2);                                    // Up from the strip, and home.
    seconds(1);
    EXPECT_TRUE(shell->game().isGameEnded());
}

}  // namespace

#endif
