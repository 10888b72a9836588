#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace actlib {

/// One opponent, or the player in a ranking.
struct ALBotData {
    std::string name;
    int pictureId = 0;
    int score = 0;
    /// Seconds since the opponents were made, and the score from then on. Times rise.
    std::vector<std::pair<int, int>> progress;
    bool isMe = false;  ///< Never stored.

    /// The order of a ranking: the higher score comes first.
    bool operator<(const ALBotData& other) const { return score > other.score; }
};

/// As they are stored: "name:picture:score:time:score:…:," for each.
std::string writeBots(const std::vector<ALBotData>& bots);
/// As far as the pieces are whole.
std::vector<ALBotData> readBots(std::string_view text);

}  // namespace actlib
