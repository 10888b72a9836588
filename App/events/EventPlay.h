#pragma once

#include <span>
#include <string>
#include <vector>

/// The real game with one event on, and with levels and days that pass at a word: `./play event NAME`.
namespace eventplay {

/// The program's arguments. `--event` without `--data` gets a folder for a fresh player, which goes with this.
class Arguments {
public:
    explicit Arguments(std::span<char*> words);
    ~Arguments();

    /// False when the event or the date is unknown; the events are listed then, or the mistake is named.
    bool areSound() const { return _sound; }
    int count() const { return int(_words.size()); }
    char** words() { return _words.data(); }

private:
    std::vector<char*> _words;
    std::string _option = "--data", _folder;
    bool _sound = true;
};

// ---- Before the launch

/// Does what `--event` and `--at` say, and adds the verbs below to the steps.
void prepare(const std::vector<std::string>& arguments);
/// Only this event is on. A player below its level starts there, and has won it when the map comes.
void open(const std::string& event);
/// Noon of Wednesday, 4 March 2026; of the Friday after it for an event of weekends.
std::string usualDate(const std::string& event);
/// "2026-03-04", which means noon, or "2026-03-04 18:30". False for another text.
bool setDate(const std::string& date);

/// Plays frames until the map is built, however long the loading takes. As a step it is `map`.
std::string waitUntilMapIsBuilt();

// ---- On the map. Each answers why it can't, or "".

/// The saved level with its real gems, unplayed.
std::string win();
std::string lose();
/// Into the background, a jump of the clock, and back.
std::string hour();
std::string day();

}  // namespace eventplay
