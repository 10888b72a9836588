/*
 * Checks the small language of steps that plays on the stage by text. A step answers an empty
 * string when it worked and a message otherwise, and a file of steps puts its path and line before
 * the message. The fixture builds a panel with a button that counts its taps.
 */
#include "Support/Stage.h"
#include "base/SafeFile.h"
#include "engine/nodes/ShowsText.h"
#include "engine/widgets/Button.h"

namespace {

using namespace engine;

// Placed inside the button, it lets the step "text" find "5" under the name "close".
struct Sign : Node, ShowsText {
    std::string shown = "5";
    const std::string& getString() const override { return shown; }
};

struct StepsTest : tests::Stage {
    StepsTest() {
        Node* panel = add(Node::create(), "panel");
        Button* close = Button::create();
        close->setPreferredSize({100, 100});
        close->setPosition(500, 500);
        close->addTarget(
            this, [this](Ref*, int) { ++taps; }, TouchUpInside);
        panel->addChild(close, 0, "close");
        close->addChild(make<Sign>().get());
    }
    Steps steps;
    int taps = 0;
};

TEST_F(StepsTest, LinesDoWhatTheySay) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"  # a remark", ""},
        {"tap 500 500", ""},
        {"tap \"panel/close\"  # by path", ""},
        {"see \"close\"", ""},
        {"see \"open\"", "There is no \"open\"."},
        {"text \"close\" \"5\"", ""},
        {"text \"close\" \"6\"", "\"close\" shows \"5\", not \"6\"."},
        {"type \"a\"", "No edit box listens."},
        {"dance", "There is no step \"dance\"."},
    };
    for (const auto& [line, result] : cases) EXPECT_EQ(steps.play(line), result) << line;
    // Two of the lines tap the button, one by its position and one by its path.
    EXPECT_EQ(taps, 2);
    // Hiding the panel hides the button within it, so the step refuses to tap.
    find("panel")->setVisible(false);
    EXPECT_EQ(steps.play("tap \"close\""), "\"close\" can't be seen.");
}

TEST_F(StepsTest, AFileEndsAtTheFirstFailureAndNamesItsLine) {
    const std::string file = dataFolder() + "/steps";
    ASSERT_TRUE(base::replaceFile(file, "tap \"close\"\n\nsee \"nothing\"\ntap \"close\"\n"));
    EXPECT_EQ(steps.playFile(file), file + ":3: There is no \"nothing\".");
    EXPECT_EQ(taps, 1);
}

}  // namespace
