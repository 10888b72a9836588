/*
 * Builds two wide cards of buttons that post sound events or flip sound settings. Keys keeps a
 * running count of the buttons and derives each one's cell from it, so the order of the add calls
 * is the order on the card. Taps end in VornWise: straight with an event, through a timer for a
 * burst of gems, or through a switch that also renames its own button.
 */
#include "Gallery/Page.h"
#include "engine/files/Files.h"
#include "engine/widgets/ControlButton.h"
#include "sound/VornWise.h"

namespace gallery {
namespace {

using Act = std::function<void(ControlButton& button)>;

/// Lays buttons out in rows that fill a wide card.
class Keys {
public:
    // The cells share 500 by 150 units: 5 columns and 2 rows give 100 by 75, 4 and 3 give 125 by
    // 50.
    Keys(Node& card, int columns, int rows)
        : _card(card), _columns(columns), _cell(500.0f / float(columns), 150.0f / float(rows)) {}

    void add(const std::string& title, const Act& act) {
        ControlButton* button = ControlButton::create();
        button->setBackgroundSpriteFrameForState(frame("button"), StateNormal);
        button->setTitleForState(title, StateNormal);
        button->setTitleTTFForState("Helvetica:bold", StateNormal);
        button->setTitleTTFSizeForState(14, StateNormal);
        button->setPreferredSize({_cell.width - 8, std::min(_cell.height - 6, 46.0f)});
        // Rows fill from the left and from the top, about the card's centre. In a grid of 5 by 2
        // the seventh button has a count of 6, so column 1 and row 1, and stands at -100, -37.5.
        button->setPosition(_cell.width * (float(_count % _columns) + 0.5f) - 250,
                            75 - _cell.height * (float(_count / _columns) + 0.5f));
        // The action is copied, since act and the Keys object are gone by the time of a tap.
        button->addTarget(
            button, [act](Ref* sender, int) { act(*static_cast<ControlButton*>(sender)); }, TouchUpInside);
        _card.addChild(button, 0, title);
        ++_count;
    }

    void addEvents(std::initializer_list<std::pair<const char*, const char*>> events) {
        // The list's pairs end with the call, so the pointer to the text is copied; the text must
        // outlive the button, as literals do.
        for (const auto& [title, event] : events)
            add(title, [event = event](ControlButton&) { VornWise::getInstance()->postEvent(event, true); });
    }

private:
    Node& _card;
    int _columns;
    Size _cell;
    int _count = 0;
};

/// What a group of gems sounds like on its way.
void sendGems(ControlButton& button) {
    const auto send = [](float) {
        VornWise::getInstance()->postEvent("Gem_othregion_place_single", true);
        VornWise::getInstance()->postEvent("Gem_store_place", true);
    };
    // The repeats come on top of the first run: 1 + 19 makes the 20 gems, in about 1.6 seconds.
    button.schedule(send, "gems", {.interval = 0.08f, .repeat = 19});
}

void addSwitch(Keys& keys, const std::string& name, bool (VornWise::*isOn)() const, void (VornWise::*turn)()) {
    const auto title = [=] { return name + ((VornWise::getInstance()->*isOn)() ? ": on" : ": off"); };
    keys.add(title(), [=](ControlButton& button) {
        (VornWise::getInstance()->*turn)();
        // The title asks for the setting again, so it shows the state after the turn.
        button.setTitleForState(title(), StateNormal);
    });
}

const Page effects({
    .order = 90,
    .title = "Sounds",
    .wide = true,
    .build =
        [](Node& card) {
            Keys keys(card, 5, 2);
            keys.addEvents({{"Click", "Click"},
                            {"Popup", "Common_popup"},
                            {"Quit", "Common_quit"},
                            {"Pick up", "Gem_pickup"},
                            {"Note", "Gem_othregion_place_single"},
                            {"Thud", "Gem_store_place"},
                            {"Land", "Gem_othregion_place"},
                            {"Move", "Gem_store_move"},
                            {"Success", "Gem_success"}});
            keys.add("20 gems", sendGems);
        },
    .probes = {{{-234, 34}, {250, 180, 90}, 60}},
});

const Page music({
    .order = 91,
    .title = "Music and switches",
    .wide = true,
    .build =
        [](Node& card) {
            Files::get().addSearchPath("bin/res_sound");
            Keys keys(card, 4, 3);
            keys.addEvents({{"Map's tune", "BGM_dy_reset"},
                            {"Level's tune", "Gem_Bgm_ingame_play"},
                            {"No tune", "Gem_Bgm_ingame_stop"},
                            {"muteBGM", "muteBGM"},
                            {"Play", "Bgm_play"},
                            {"Stop", "Bgm_stop"},
                            {"muteSFX", "muteSFX"},
                            {"unmuteBGM", "unmuteBGM"}});
            addSwitch(keys, "Music", &VornWise::isBGMEnable, &VornWise::switchBGMStatus);
            addSwitch(keys, "Effects", &VornWise::isSFXEnable, &VornWise::switchSFXStatus);
            addSwitch(keys, "Shake", &VornWise::isVibrateEnable, &VornWise::switchVibrateStatus);
            // Twelfth of twelve buttons, so it lands in the last cell, right below unmuteBGM.
            keys.addEvents({{"unmuteSFX", "unmuteSFX"}});
            VornWise::getInstance()->postEvent("Bgm_play", true);
        },
    .probes = {{{-238, 46}, {250, 180, 90}, 60}},
});

}  // namespace
}  // namespace gallery
