#include <gtest/gtest.h>

#include "Support/Stage.h"
#include "engine/events/EventDispatcher.h"
#include "engine/widgets/Menu.h"

namespace {

using namespace engine;

struct MenuTest : tests::Stage {
    MenuItem* addItem(Vec2 place) {
        MenuItem* item = MenuItem::create();
        item->setContentSize({50, 50});
        item->setPosition(place);
        item->setCallback([this](Ref* sender) { pressed.push_back(sender); });
        menu->addChild(item);
        return item;
    }

    Menu* menu = add(Menu::create());
    std::vector<Ref*> pressed;
    MenuItem *first = addItem({100, 100}), *second = addItem({200, 100});
    EventDispatcher& fingers = EventDispatcher::get();
};

TEST_F(MenuTest, AFingerMayChangeItsMindAndASecondOneIsIgnored) {
    fingers.touchBegan(0, {100, 100});
    EXPECT_TRUE(first->isSelected());
    fingers.touchMoved(0, {150, 300});
    EXPECT_FALSE(first->isSelected());
    fingers.touchBegan(1, {100, 100});
    EXPECT_FALSE(first->isSelected());
    fingers.touchMoved(0, {200, 100});
    fingers.touchEnded(1, {100, 100});
    EXPECT_TRUE(pressed.empty());
    fingers.touchEnded(0, {200, 100});
    EXPECT_EQ(pressed, std::vector<Ref*>{second});
}

TEST_F(MenuTest, WhatLeavesUnderAFingerIsNotPressed) {
    const RefPtr<Node> held = first, heldMenu = menu;
    fingers.touchBegan(0, {100, 100});
    first->removeFromParent();
    fingers.touchEnded(0, {100, 100});
    EXPECT_TRUE(pressed.empty());

    fingers.touchBegan(0, {200, 100});
    menu->removeFromParent(false);
    EXPECT_FALSE(second->isSelected());
    fingers.touchEnded(0, {200, 100});
    scene()->addChild(menu);
    tap({200, 100});
    EXPECT_EQ(pressed, std::vector<Ref*>{second}) << "a menu that comes back can be pressed again";
}

}  // namespace
