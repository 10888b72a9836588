#include "Gallery/Page.h"
#include "engine/files/Files.h"
#include "engine/widgets/ControlButton.h"
#include "sound/VornWise.h"

namespace {

using namespace gallery;
using Act = std::function<void(ControlButton& button)>;

/// Lays buttons out in rows of three.
class Keys {
public:
    explicit Keys(Node& card) : _card(card) {}

    void add(const std::string& title, const Act& act) {
        ControlButton* button = ControlButton::create();
        button->setBackgroundSpriteFrameForState(frame("button"), StateNormal);
        button->setTitleForState(title, StateNormal);
        button->setTitleTTFForState("Helvetica", StateNormal);
        button->setTitleTTFSizeForState(11.5f, StateNormal);
        button->setPreferredSize({162, 34});
        button->setPosition(166.0f * float(_count % 3 - 1), 57 - 38.0f * float(_count / 3));
        button->addTarget(
            button, [act](Ref* sender, int) { act(*static_cast<ControlButton*>(sender)); }, TouchUpInside);
        _card.addChild(button, 0, title);
        ++_count;
    }

    void addEvent(const std::string& event) {
        add(event, [event](ControlButton&) { VornWise::getInstance()->postEvent(event, true); });
    }

private:
    Node& _card;
    int _count = 0;
};

/// What a group of gems sounds like on its way.
void sendGems(ControlButton& button) {
    const auto send = [](float) {
        VornWise::getInstance()->postEvent("Gem_othregion_place_single", true);
        VornWise::getInstance()->postEvent("Gem_store_place", true);
    };
    button.schedule(send, "gems", {.interval = 0.08f, .repeat = 19});
}

void addSwitch(Keys& keys, const std::string& name, bool (VornWise::*isOn)() const, void (VornWise::*turn)()) {
    const auto title = [=] { return name + ((VornWise::getInstance()->*isOn)() ? ": on" : ": off"); };
    keys.add(title(), [=](ControlButton& button) {
        (VornWise::getInstance()->*turn)();
        button.setTitleForState(title(), StateNormal);
    });
}

const Page effects({
    .order = 90,
    .title = "Sounds",
    .wide = true,
    .build =
        [](Node& card) {
            Keys keys(card);
            for (const char* event :
                 {"Click", "Common_popup", "Common_quit", "Gem_pickup", "Gem_othregion_place_single", "Gem_store_place",
                  "Gem_othregion_place", "Gem_store_move", "Gem_success"})
                keys.addEvent(event);
            keys.add("Twenty gems", sendGems);
        },
    .probes = {{{-240, 57}, {250, 180, 90}, 60}},
});

const Page music({
    .order = 91,
    .title = "Music and switches",
    .wide = true,
    .build =
        [](Node& card) {
            Files::get().addSearchPath("bin/res_sound");
            Keys keys(card);
            for (const char* event : {"Gem_Bgm_ingame_play", "Gem_Bgm_ingame_stop", "BGM_dy_reset", "Bgm_play",
                                      "Bgm_stop", "muteBGM", "unmuteBGM", "muteSFX", "unmuteSFX"})
                keys.addEvent(event);
            addSwitch(keys, "Music", &VornWise::isBGMEnable, &VornWise::switchBGMStatus);
            addSwitch(keys, "Effects", &VornWise::isSFXEnable, &VornWise::switchSFXStatus);
            addSwitch(keys, "Vibration", &VornWise::isVibrateEnable, &VornWise::switchVibrateStatus);
            VornWise::getInstance()->postEvent("Bgm_play", true);
        },
    .probes = {{{-240, 57}, {250, 180, 90}, 60}},
});

}  // namespace
