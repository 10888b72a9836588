/*
 * Shows tips on a drawn stage and looks them up by node name to see where they stand and whether
 * they are open. The list test sends touches through a `CtlTableViewTip`, which decides whether a
 * touch opens a tip, closes it or counts as a blank tap.
 */
#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/Tips/CtlTableViewTip.h"
#include "Libraries/ActivityLib/Base/EventStage.h"
#include "engine/drawing/Unseen.h"
#include "engine/widgets/ControlButton.h"

using namespace actlib;
using namespace engine;

struct Tips : tests::DrawnStage {
    Tips() : DrawnStage({1080, 1200}) {
        useScriptedContent();
        isScreenUnseen = true;
    }
};

TEST_F(Tips, ABubbleStaysOnTheScreen) {
    // Both anchors stand 10 from a side edge of the 1080 wide screen. The bubble has to move
    // inwards until its body is 20 from that edge.
    for (const float x : {10.f, 1070.f}) {
        Node* anchor = add(Node::create());
        anchor->setPosition({x, 500});
        CtlTip* tip = CtlTip::showBubble({}, "Win levels to get here", anchor, TipPos::OnScreen);
        seconds(0.5f);
        const Node* body = find("tip_body");
        const Rect area = body->getParent()->convertToWorldSpace(body->getBoundingBox());
        EXPECT_NEAR(x < 540 ? area.minX() : 1080 - area.maxX(), 20, 0.5f);
        tip->disappear(true);
    }
}

TEST_F(Tips, InAListATapOpensAndAnyOtherTouchCloses) {
    Node* area = add(Node::create());
    area->setContentSize({1080, 1000});
    auto* button = ControlButton::create();
    button->setPreferredSize({200, 200});
    button->setName("box");
    RowList list;
    // Two rows of 900 in an area of 1000 leave the list room to scroll, which the drag below
    // needs.
    list.add({1080, 900}, button);
    list.add({1080, 900});

    const auto tips = make<CtlTableViewTip>();
    int blankTaps = 0;
    tips->blankClickCallback = [&] { ++blankTaps; };
    tips->setTableView(list.showIn(area));
    tips->addItemClickable(button, [button] { return CtlTip::showBubble({}, "Hi", button, {}); });
    const auto isOpenAfter = [this](auto touch) {
        touch();
        seconds(1.5f);
        return Steps::find("tip_text") != nullptr;
    };
    const auto tapBox = [this] { tap("box"); };
    const auto tapBlank = [this] { tap(Vec2(100, 500)); };

    EXPECT_TRUE(isOpenAfter(tapBox));
    EXPECT_FALSE(isOpenAfter(tapBox));
    EXPECT_TRUE(isOpenAfter(tapBox));
    EXPECT_FALSE(isOpenAfter([this] { drag("box", {0, 60}, 1); }));
    EXPECT_FALSE(isOpenAfter(tapBlank));
    EXPECT_TRUE(isOpenAfter(tapBox));
    EXPECT_FALSE(isOpenAfter(tapBlank));
    // The first blank tap came when the drag had already closed the tip, so blank taps count with
    // or without an open tip; the drag itself does not.
    EXPECT_EQ(blankTaps, 2);
    tips->tipsEnabled = false;
    EXPECT_FALSE(isOpenAfter(tapBox));
}
