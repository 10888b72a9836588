/*
 * Turns the JSON of the rounds and of the goals into plain records. `readDailyRounds` hands each
 * element of a file's array to one RoundReader, whose methods nest as the JSON does, from a round
 * through its resources and their conditions down to single replacements. The reader doesn't stop
 * at a missing key but notes it in `fault`, so the verdict falls once, after the last round, and
 * one bad round discards the whole list. Goals take a shorter way, through `byDay` alone.
 */
#include "ActivityLib/Daily/DailyRounds.h"

#include <rapidjson/document.h>

#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/files/Files.h"
#include "json/Members.h"

namespace actlib {

namespace {

using json::Members;
using Json = rapidjson::Value;

/// By the days that the members' names begin with. The first of a day counts.
template <class Read>
auto byDay(const Json* object, Read read) {
    // The value type follows from what `read` returns, so one helper builds the maps of plots,
    // snapshots and goals. A null object gives an empty map, which makes these sections optional.
    std::map<int, decltype(read(*object))> days;
    if (!object) return days;
    // `read` runs for a repeated day too, although `emplace` then drops its result. A fault in the
    // dropped one therefore still counts.
    for (const auto& member : object->GetObject())
        days.emplace(int(base::leadingInteger(member.name.GetString())), read(member.value));
    return days;
}

/// A kind of plot takes over the lines of the kinds before it in the same element.
_plotdata4Day readPlots(const Json& elements) {
    _plotdata4Day day;
    if (!elements.IsArray()) return day;
    for (const Json& element : elements.GetArray()) {
        // Lives outside the loop over the kinds, so the lines add up. With "enter" [a] and
        // "reward" [b], "enter" holds a and "reward" holds a, b; the absent "finish" gets no
        // entry.
        _plotdata plot;
        for (const char* kind : {"enter", "finish", "reward"}) {
            const Json* lines = Members::findArray(element, kind);
            if (!lines) continue;
            for (const Json& line : lines->GetArray())
                if (line.IsString()) plot.lines.emplace_back(line.GetString());
            // Stores a copy of the lines so far. When two elements give the same kind, the first
            // one's entry stays.
            day.plots.emplace(kind, plot);
        }
    }
    return day;
}

/// Reads rounds, and remembers a key that one of them can't do without.
class RoundReader {
public:
    // Empty while nothing is wrong. A later fault overwrites an earlier one, so the log names the
    // last.
    std::string fault;

    _dailyConfig round(const Json& source) {
        _dailyConfig round;
        Members::take(source, "period", round.period);
        Members::take(source, "triLevel", round.triLevel);
        Members::take(source, "finishAllDays", round.finishAllDays);
        Members::take(source, "firstDayFinished_OffsetCenterItem", round.offsetCenterItem);
        Members::take(source, "eventConfig", round.eventConfig);
        round.hiddenReward = required(source, "hiddenReward");
        round.awardDays = awardDays(source);
        round.plotTasks = byDay(Members::findObject(source, "plotTasks"), readPlots);
        round.snapshots = byDay(Members::findObject(source, "snapshots"), [this](const Json& each) {
            return SnapshotInfo{required(each, "res"), required(each, "snap_big"), required(each, "snap_small")};
        });
        round.uiResources = list(source, "UIResource", &RoundReader::resource);
        return round;
    }

private:
    std::string required(const Json& object, const char* key) {
        // Reading goes on with "" in place of the text, so callers need no check of their own.
        if (!Members::findText(object, key)) fault = key;
        return Members::getStringOrDefault(object, key, "");
    }

    // Takes a member function, so that nested records report to the same `fault`. A missing array
    // gives an empty list and is no fault.
    template <class Record>
    std::vector<Record> list(const Json& object, const char* key, Record (RoundReader::*read)(const Json&)) {
        const Json* array = Members::findArray(object, key);
        if (!array) return {};
        return Members::objectsOf(*array, [=, this](const Json& each) { return (this->*read)(each); });
    }

    std::vector<int> awardDays(const Json& source) {
        const Json* array = Members::findArray(source, "awardDays");
        const std::vector<int> days = array ? Members::integersOf(*array) : std::vector<int>();
        // Looks for a neighbour that is not greater, so the days must rise strictly from 1. 1, 3,
        // 7 passes, as does an empty list; 1, 3, 3 and 2, 5 are faults.
        // DailyTaskData::getCntAwardUntilDay counts on this order.
        const bool rises = std::ranges::adjacent_find(days, std::greater_equal()) == days.end();
        if (!days.empty() && (days.front() != 1 || !rises)) fault = "awardDays";
        return days;
    }

    _uiresourse resource(const Json& source) {
        _uiresourse resource{required(source, "className"), list(source, "ccbiArray", &RoundReader::condition)};
        // DailyTaskConfig::condition does a binary search by day and needs this order. Being
        // stable, the sort lets the later of two conditions for the same day win there.
        std::ranges::stable_sort(resource.conditions, {}, &_uicondition::effectDay);
        return resource;
    }

    _uicondition condition(const Json& source) {
        _uicondition condition;
        Members::take(source, "effectDay", condition.effectDay);
        Members::take(source, "ccbiName", condition.ccbiName);
        Members::take(source, "scale", condition.scale);
        condition.replaceArray = list(source, "replaceArray", &RoundReader::replacement);
        const Json* offset = Members::findArray(source, "offset");
        // Anything but exactly two numbers leaves the offset as it was constructed.
        if (offset && offset->Size() == 2 && (*offset)[0].IsNumber() && (*offset)[1].IsNumber())
            condition.offset = {(*offset)[0].GetFloat(), (*offset)[1].GetFloat()};
        return condition;
    }

    // Both names are required, so a single incomplete replacement turns the whole file away.
    _uiReplace replacement(const Json& source) { return {required(source, "nodeName"), required(source, "resName")}; }
};

}  // namespace

std::vector<_dailyConfig> readDailyRounds(const std::string& file) {
    rapidjson::Document document;
    if (!Members::parseAny(engine::Files::get().readText(file), document) || !document.IsArray()) {
        base::log::warning("events", "The file \"%s\" can't be read. Its event stays off.", file.c_str());
        return {};
    }
    // Shared by all rounds, so that a fault in any of them is still known after the loop.
    RoundReader reader;
    std::vector<_dailyConfig> rounds;
    for (const Json& round : document.GetArray()) rounds.push_back(reader.round(round));
    if (reader.fault.empty()) return rounds;
    base::log::warning("events", "\"%s\" in the file \"%s\" can't work. Its event stays off.", reader.fault.c_str(),
                       file.c_str());
    return {};
}

std::map<int, int> readDailyGoals(const std::string& text) {
    rapidjson::Document document;
    if (!Members::parse(text, document)) return {};
    // The root itself is the map of days.
    return byDay(&document, [](const Json& day) { return Members::getIntOrDefault(day, "num", 0); });
}

}  // namespace actlib
