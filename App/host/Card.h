#pragma once

#include <functional>
#include <string>
#include <vector>

namespace desktop {

class CardView;

/// What a phone would show over the game. Steps find it as "host_card", with "title", "text" and a node for each button
/// that is named as it reads: `tap "host_card/OK"`.
struct Card {
    std::string title;
    std::string text;
    std::vector<std::string> buttons{"OK"};  ///< The first three are shown.

    /// On the host's thread, when the card has gone. May be empty.
    std::function<void(int button)> onChoice;

    /// For a look of its own, such as an ad's: fills the view in place of the white panel, on the main thread.
    std::function<void(CardView&)> draw;

    /// The game sleeps beneath it, as beneath a page of another program.
    bool stopsGame = false;
};

}  // namespace desktop
