/*
 * Turns the text of a bank into events with their deeds, line by line. Each line is split into
 * words; the third picks a row of the verb table, and the rest become options, flags, a time or
 * names. A line with a mistake adds nothing, but reading goes on after it, so one bad line doesn't
 * cost the other events.
 */
#include "sound/Events.h"

#include <algorithm>
#include <array>

#include "base/Numbers.h"

namespace sound {

namespace {

using Words = std::vector<std::string_view>;

struct VerbRow {
    std::string_view word;
    Deed::Verb verb;
    size_t fewest, most;  ///< Names.
};

// The largest size_t, so that the check against `most` can't fail.
constexpr size_t Any = ~size_t(0);
constexpr std::array<VerbRow, 8> verbs = {{
    {"play", Deed::Verb::Play, 1, Any},
    {"stop", Deed::Verb::Stop, 1, Any},
    {"mute", Deed::Verb::Mute, 1, Any},
    {"unmute", Deed::Verb::Unmute, 1, Any},
    {"tune", Deed::Verb::Tune, 1, 1},
    {"endtune", Deed::Verb::EndTune, 0, 0},
    {"stoptune", Deed::Verb::StopTune, 0, 0},
    {"playtune", Deed::Verb::PlayTune, 0, 1},
}};

Words split(std::string_view line) {
    constexpr std::string_view blanks = " \t\r";
    // Without a "#", find gives npos and substr keeps the whole line. A "#" inside a word cuts
    // that word too.
    line = line.substr(0, line.find('#'));
    Words words;
    while (true) {
        const size_t start = line.find_first_not_of(blanks);
        if (start == line.npos) return words;
        line.remove_prefix(start);
        // The words are views into the text, so they must not outlive it.
        words.push_back(line.substr(0, line.find_first_of(blanks)));
        line.remove_prefix(words.back().size());
    }
}

bool readCondition(std::string_view text, Deed::Condition& condition) {
    const size_t colon = text.find(':');
    // Both sides of the first colon need text: "Mood:Calm" is accepted, ":Calm" and "Mood:" are
    // not. Further colons belong to the value.
    if (colon == text.npos || colon == 0 || colon + 1 == text.size()) return false;
    condition = {std::string(text.substr(0, colon)), std::string(text.substr(colon + 1))};
    return true;
}

bool readOption(std::string_view name, std::string_view value, Deed& deed) {
    if (value.empty()) return false;
    if (name == "bus")
        deed.bus = value;
    else if (name == "volume")
        deed.volume = std::clamp(float(base::leadingNumber(value)), 0.0f, 4.0f);
    else if (name == "parameter")
        deed.parameter = value;
    else if (name == "most")
        deed.most = int(base::leadingInteger(value));
    else if (name == "restart")
        deed.restart = float(base::leadingNumber(value));
    else if (name == "switch")
        return readCondition(value, deed.whenSwitch);
    else if (name == "state")
        return readCondition(value, deed.whenState);
    else
        return false;
    return true;
}

bool isNumber(std::string_view word) {
    // This is also true of an empty word, but split yields none.
    return std::ranges::all_of(word, [](char letter) { return letter >= '0' && letter <= '9'; });
}

/// Answers what is wrong, or nothing.
std::string readDeed(const Words& words, Deed& deed) {
    // The caller has made sure that there are at least three words.
    const auto row = std::ranges::find(verbs, words[2], &VerbRow::word);
    if (row == verbs.end()) return "unknown deed \"" + std::string(words[2]) + "\"";
    deed.verb = row->verb;
    // The order of these tests decides what can be a name: a word with "=", "turn", "loop" or
    // digits alone doesn't get that far. Flags and the time may stand anywhere after the verb.
    for (const std::string_view word : Words(words.begin() + 3, words.end())) {
        const size_t equals = word.find('=');
        if (equals != word.npos) {
            if (!readOption(word.substr(0, equals), word.substr(equals + 1), deed))
                return "unknown option \"" + std::string(word) + "\"";
        } else if (word == "turn") {
            deed.inTurn = true;
        } else if (word == "loop") {
            deed.loop = true;
        } else if (isNumber(word)) {
            // 200 becomes 0.2 seconds. If there are several numbers, the last one counts.
            deed.seconds = float(base::leadingInteger(word)) / 1000;
        } else {
            deed.names.emplace_back(word);
        }
    }
    if (deed.names.size() < row->fewest || deed.names.size() > row->most) return "wrong number of names";
    return {};
}

}  // namespace

Events parseEvents(std::string_view text) {
    Events events;
    for (int number = 1; !text.empty(); ++number) {
        const std::string_view line = text.substr(0, text.find('\n'));
        // One more than the line's length takes the line break along. The last line may have none,
        // and remove_prefix must not go past the end.
        text.remove_prefix(std::min(text.size(), line.size() + 1));
        const Words words = split(line);
        if (words.empty()) continue;

        Deed deed;
        const std::string error =
            words[0] != "event" || words.size() < 3 ? "expected: event NAME DEED" : readDeed(words, deed);
        if (!error.empty()) {
            // Later mistakes don't replace the first one.
            if (events.error.empty()) events.error = "line " + std::to_string(number) + ": " + error;
            continue;
        }
        // The event is added only once its deed has been read, so a bad line leaves no empty event
        // behind. Names are compared with their case here, while Bank::find ignores it.
        auto event = std::ranges::find(events.list, words[1], &Event::name);
        if (event == events.list.end()) event = events.list.insert(event, {std::string(words[1]), {}});
        event->deeds.push_back(std::move(deed));
    }
    return events;
}

}  // namespace sound
