/*
 * Checks how buttons, check boxes, scroll views and edit boxes answer to touches and typing.
 * Touches come either as whole taps and drags or step by step through the dispatcher, and the
 * fixtures write down what the controls report. Comparing the complete list shows missing calls as
 * well as surplus ones. Several tests change a control in the middle of a touch, since a control
 * must not stay pressed or be used after it has gone.
 */
#include <SDL2/SDL.h>
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/events/EventDispatcher.h"
#include "engine/widgets/CheckBox.h"
#include "engine/widgets/ControlButton.h"
#include "engine/widgets/EditBox.h"
#include "engine/widgets/ScrollView.h"

namespace {

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

struct ControlTest : tests::Stage {
    ControlTest() {
        button = add(Button::create(), "button", {100, 100});
        button->setPreferredSize({100, 40});
        // The mask has the lowest nine bits set, so the target hears each event whose flag is
        // among them.
        button->addTarget(
            this, [this](Ref*, int event) { events.push_back(event); }, 511);
    }
    std::vector<int> heard() { return std::exchange(events, {}); }

    Button* button;
    EventDispatcher& fingers = EventDispatcher::get();
    std::vector<int> events;
};

TEST_F(ControlTest, TellsOfEveryStepOfAPress) {
    tap("button");
    EXPECT_THAT(heard(), ElementsAre(TouchDown, TouchUpInside));

    fingers.touchBegan(0, {100, 100});
    // The button covers x from 50 to 150. So 110 drags inside, 200 leaves, 210 drags outside and
    // 100 enters again. The finger is then lifted at 300, and that place decides for
    // TouchUpOutside, not the last move.
    for (const float x : {110.f, 200.f, 210.f, 100.f}) fingers.touchMoved(0, {x, 100});
    fingers.touchEnded(0, {300, 100});
    EXPECT_THAT(heard(), ElementsAre(TouchDown, DragInside, DragExit, DragOutside, DragEnter, TouchUpOutside));

    // Takes one event out of the target's mask and leaves the others, so the press itself is still
    // heard.
    button->removeTarget(this, TouchUpInside);
    tap("button");
    EXPECT_THAT(heard(), ElementsAre(TouchDown));
    button->removeTarget(this, 255);
    tap("button");
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(ControlTest, GrowsWhilePressed) {
    fingers.touchBegan(0, {100, 100});
    frames(5);
    EXPECT_FLOAT_EQ(button->getScale(), 1.1f);
    // A cancelled touch must shrink the button again just as a lifted finger does.
    fingers.touchCancelled(0);
    frames(5);
    EXPECT_FLOAT_EQ(button->getScale(), 1);
}

TEST_F(ControlTest, SwitchedOffUnderAFingerItWorksLater) {
    CheckBox* box = add(CheckBox::create(), "box", {300, 300});
    box->setContentSize({50, 50});
    for (Layer* pressed : {static_cast<Layer*>(button), static_cast<Layer*>(box)}) {
        fingers.touchBegan(0, pressed->getPosition());
        frames(5);
        // The touch is switched off between its beginning and its end. The control has to let go
        // of the finger by itself, or it would stay enlarged and miss the next tap.
        pressed->setTouchEnabled(false);
        fingers.touchEnded(0, pressed->getPosition());
        pressed->setTouchEnabled(true);
    }
    frames(5);
    EXPECT_FLOAT_EQ(button->getScale(), 1);
    tap("box");
    EXPECT_TRUE(box->isSelected());
}

TEST_F(ControlTest, HiddenAndDisabledButtonsFeelNothing) {
    button->setEnabled(false);
    tap({100, 100});
    button->setEnabled(true);
    // Hiding the scene is enough; the button itself is still visible and enabled.
    scene()->setVisible(false);
    tap({100, 100});
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(ControlTest, AHandlerMayRemoveItsControl) {
    // Uses another address as its target, apart from the fixture's own. The handler removes the
    // button while the button is still telling its targets.
    button->addTarget(
        &events, [this](Ref*, int) { button->removeFromParent(); }, TouchUpInside);
    tap("button");
    // Looks by name, because the pointer may no longer lead to a living button.
    EXPECT_FALSE(Steps::find("button"));
}

TEST_F(ControlTest, AListUnderAButtonScrollsWhenTheButtonLetsItFeelTheFinger) {
    ScrollView* list = add(ScrollView::create({300, 300}));
    // The content is twice as high as the view, which gives the drag room to scroll.
    list->setContentSize({300, 600});
    list->addChild(Node::create());
    button->setLocalZOrder(1);
    // The button lies above the list and keeps the finger to itself, so the list stays where it
    // was.
    drag("button", {0, 60});
    EXPECT_EQ(list->getContentOffset(), Vec2());
    button->setControlSwallowTouches(false);
    drag("button", {0, -60});
    EXPECT_NE(list->getContentOffset(), Vec2());
}

TEST_F(ControlTest, AStateWithoutALookShowsTheNormalOne) {
    ControlButton* titled = add(ControlButton::create());
    titled->setTitleForState("play", StateNormal);
    titled->setTitleForState("wait", StateDisabled);
    // No title was set for this state, so the normal one answers.
    EXPECT_EQ(titled->getTitleForState(StateHighlighted), "play");
    EXPECT_EQ(titled->getTitleForState(StateDisabled), "wait");
}

// The fixture is the box's delegate and writes the calls in their order, with the whole text after
// each change.
struct EditBoxTest : tests::Stage, EditBoxDelegate {
    EditBoxTest() {
        box = add(EditBox::create(), "box", {200, 200});
        box->setDelegate(this);
    }
    void editBoxEditingDidBegin(EditBox*) override { told.push_back("began"); }
    void editBoxTextChanged(EditBox*, const std::string& text) override { told.push_back(text); }
    void editBoxEditingDidEnd(EditBox*) override { told.push_back("ended"); }
    void editBoxReturn(EditBox*) override { told.push_back("return"); }

    EditBox* box;
    std::vector<std::string> told;
};

TEST_F(EditBoxTest, TakesWhatModeAndLengthAllow) {
    box->setInputMode(EditBox::InputMode::Digits);
    box->setMaxLength(2);
    tap("box");
    // The mode refuses "a" and the length of 2 refuses "7"; neither is reported as a change. The
    // line break ends the typing first and then reports the return.
    type("4a27\n");
    EXPECT_THAT(told, ElementsAre("began", "4", "42", "ended", "return"));
    EXPECT_EQ(EditBox::getActive(), nullptr);
}

TEST_F(EditBoxTest, ATapElsewhereEndsTheTyping) {
    tap("box");
    type("né");
    // Takes away a whole letter, although "é" has two bytes in UTF-8.
    box->deleteBackward();
    tap({500, 500});
    // Ending by a tap elsewhere gives no "return".
    EXPECT_THAT(told, ElementsAre("began", "n", "né", "n", "ended"));
    text("box", "n");
}

struct PhoneKeyboardTest : tests::DrawnStage {
    PhoneKeyboardTest() : DrawnStage({100, 100}) {}
};

TEST_F(PhoneKeyboardTest, ComesWithTheTypingAndEndsIt) {
    SDL_StopTextInput();  // a phone begins without
    EditBox* box = add(EditBox::create(), "box", {50, 50});
    tap("box");
    EXPECT_TRUE(SDL_IsTextInputActive());
    EXPECT_EQ(EditBox::getActive(), box);

    SDL_StopTextInput();  // as SDL does when Back hides the keyboard
    // The box learns in the next frame that the text input has stopped, and ends its typing.
    frames();
    EXPECT_EQ(EditBox::getActive(), nullptr);
}

}  // namespace
