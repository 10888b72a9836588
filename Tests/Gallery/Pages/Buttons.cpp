/*
 * Shows two cards that answer to touch: push buttons, one of them disabled, and a menu of three
 * gems. Their callbacks work on the sender and keep no reference to the building function, which
 * has returned long before a tap.
 */
#include "Gallery/Page.h"
#include "engine/text/Label.h"
#include "engine/widgets/ControlButton.h"
#include "engine/widgets/Menu.h"

namespace gallery {

static const Page buttons({
    .order = 40,
    .title = "Buttons",
    .build =
        [](Node& card) {
            // Gives both buttons the same looks for their states, so the disabled one differs just
            // by its state. The button is returned for what is special about it.
            const auto add = [&](const char* name, const char* title, Vec2 place) {
                ControlButton* button = ControlButton::create();
                button->setBackgroundSpriteFrameForState(frame("button"), StateNormal);
                button->setBackgroundSpriteFrameForState(frame("well"), StateDisabled);
                button->setTitleForState(title, StateNormal);
                button->setTitleTTFForState("Helvetica:bold", StateNormal);
                button->setTitleTTFSizeForState(20, StateNormal);
                button->setTitleColorForState({140, 63, 14}, StateHighlighted);
                button->setTitleColorForState({176, 156, 128}, StateDisabled);
                button->setPreferredSize({180, 56});
                button->setPosition(place);
                card.addChild(button, 0, name);
                return button;
            };
            ControlButton* button = add("press", "Press me", {0, 28});
            button->addTarget(
                button,
                [times = 0](Ref* sender, int) mutable {
                    static_cast<ControlButton*>(sender)->setTitleForState("Pressed " + std::to_string(++times),
                                                                          StateNormal);
                },
                TouchUpInside);
            // Being disabled switches to the picture "well" and the paler title set above.
            add("disabled", "Disabled", {0, -40})->setEnabled(false);
        },
    .probes = {{{-60, 18}, {250, 180, 90}, 30}},
});

static const Page menu({
    .order = 41,
    .title = "Menu",
    .build =
        [](Node& card) {
            Menu* menu = Menu::create();
            card.addChild(menu);
            // The gems stand at -72, 0 and 72, so the leaf is in the middle, where the probe looks
            // for its green.
            float x = -72;
            for (const char* gem : {"coral", "leaf", "violet"}) {
                MenuItemImage* item = MenuItemImage::create();
                item->setNormalSpriteFrame(frame(gem));
                item->setSelectedSpriteFrame(frame("amber"));
                item->setPosition(x, 0);
                item->setScale(0.62f);
                item->setCallback([](Ref* sender) {
                    auto* item = static_cast<MenuItemImage*>(sender);
                    // The turn adds up over the taps: six of them make a full circle.
                    item->setRotation(item->getRotation() + 60);
                });
                menu->addChild(item, 0, gem);
                x += 72;
            }
        },
    .probes = {{{0, 0}, {124, 195, 90}, 50}},
});

}  // namespace gallery
