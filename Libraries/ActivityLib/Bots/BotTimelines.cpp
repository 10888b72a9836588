/*
 * Draws in advance what opponents will score during a round, as lists of times and totals. For a
 * ranking, the list is split into groups from keen to lazy, and a bot walks through the round
 * alone, resting or playing by the idle chance of the current segment. For a race, the bots share
 * one clock, because the first to reach the target ends it for the others. Times are added in
 * rising order, which a reader of the progress may rely on.
 */
#include "ActivityLib/Bots/BotTimelines.h"

#include <algorithm>
#include <random>

#include "base/Chance.h"
#include "vorn_utils/QCore/Draws.h"

namespace actlib {

using vornutils::randomInt;

namespace {

/// For each segment of a round, the chance in percent that an opponent rests.
using IdleChances = std::vector<int>;
using Bots = std::span<ALBotData>;

constexpr int LongRound = 7200, ShortSegment = 600, LongSegment = 3600;
// Indexed by hours since the round began, not by the hour of the day.
constexpr int HourlyChances[] = {99,  99,  99,  99, 99,  100, 100, 99, 100, 100, 100, 100,
                                 100, 100, 100, 99, 100, 100, 99,  99, 99,  99,  99,  99};

/// Takes the first off the list, as far as there are any.
Bots take(Bots& bots, int count) {
    // Clamped because the group sizes can be negative or too large for a short list. The caller's
    // span shrinks, so the order of the calls decides who lands in which group.
    const Bots first = bots.first(std::min(bots.size(), size_t(std::max(count, 0))));
    bots = bots.subspan(first.size());
    return first;
}

/// Leaves `fixed` entries at each end where they are.
void shuffle(IdleChances& chances, size_t fixed, std::mt19937& twister) {
    // With six entries and `fixed` 1, the places 1 to 4 are mixed and 0 and 5 stay. The list must
    // be longer than `fixed`, or this unsigned subtraction wraps around.
    const size_t last = chances.size() - 1 - fixed;
    for (size_t i = fixed; i < last; ++i)
        std::swap(chances[i], chances[i + std::uniform_int_distribution<size_t>(0, last - i)(twister)]);
}

void drawTimeline(ALBotData& bot, const IdleChances& chances, int segmentSeconds, const RoundPace& pace) {
    for (int time = 0, total = 0; time < pace.seconds;) {
        const size_t segment = size_t(time / segmentSeconds);
        // Past the end of the table the bot gains nothing more: short rounds have six segments of
        // ten minutes, long ones 48 of an hour.
        if (segment >= chances.size()) return;
        if (randomInt(0, 100) < chances[segment]) {
            time += randomInt(100, 300);
            continue;
        }
        const int played = randomInt(60, 180);
        time += played;
        // Rounded down to a multiple of 3: 100 seconds at 5 per minute are 8, which becomes 6.
        total += pace.perMinute >= 1 ? played * pace.perMinute / 60 / 3 * 3 : pace.perLevel;
        // A play that would end after the round isn't recorded.
        if (time <= pace.seconds) bot.progress.emplace_back(time, total);
    }
}

void drawShortRound(Bots group, IdleChances chances, size_t fixed, const RoundPace& pace, std::mt19937& twister) {
    for (ALBotData& bot : group) {
        // Mixed again for each bot, so the group's busy segments differ. In a long round the whole
        // group shares one table.
        shuffle(chances, fixed, twister);
        drawTimeline(bot, chances, ShortSegment, pace);
    }
}

/// The group is keener than the day's table by `low` to `high`.
void drawLongRound(Bots group, int low, int high, const RoundPace& pace, std::mt19937& twister) {
    IdleChances chances;
    // An entry of 100 is kept as it is. A negative bound makes the group lazier: 99 less -10 is
    // 109, which no draw reaches, so the bot rests through that hour.
    for (int day = 0; day < 2; ++day)
        for (const int chance : HourlyChances) chances.push_back(chance >= 100 ? 100 : chance - randomInt(low, high));
    if (randomInt(0, 100) < 60) shuffle(chances, 1, twister);
    for (ALBotData& bot : group) drawTimeline(bot, chances, LongSegment, pace);
}

struct Racer {
    int success, idle;
};

Racer drawRacer(int stageType) {
    if (stageType == 2) return {randomInt(40, 90), randomInt(15, 20)};
    if (stageType == 1) return {randomInt(20, 70), randomInt(20, 50)};
    return {randomInt(80, 95), randomInt(5, 10)};
}

}  // namespace

void drawTimelines(Bots bots, const RoundPace& pace) {
    std::mt19937 twister(base::chance::bits());
    const int all = int(bots.size()), top = randomInt(0, 100) < 50 ? 1 : 2;
    // Of 10 bots with 2 at the top, 5 are in the middle and 3 remain for the last group. For a
    // single bot this can be -1, which `take` treats as 0.
    const int middle = all - int(all * 0.3) - top;
    if (pace.seconds < LongRound) {
        drawShortRound(take(bots, top), {10, 30, 40, 40, 30, 30}, 1, pace, twister);
        drawShortRound(take(bots, middle), {50, 60, 80, 80, 80, 50}, 1, pace, twister);
        drawShortRound(bots, {50, 80, 80, 90, 90, 90}, 0, pace, twister);
    } else {
        const int upperMiddle = std::max(int(middle * 0.3), 1);
        drawLongRound(take(bots, top), 10, 30, pace, twister);
        drawLongRound(take(bots, upperMiddle), 5, 15, pace, twister);
        drawLongRound(take(bots, middle - upperMiddle), -5, 5, pace, twister);
        drawLongRound(bots, -10, 0, pace, twister);
    }
}

void drawRace(Bots bots, int target, int stageType, int seconds) {
    std::vector<Racer> racers;
    for (size_t i = 0; i < bots.size(); ++i) racers.push_back(drawRacer(stageType));
    for (int time = randomInt(60, 200); time <= seconds && !bots.empty(); time += randomInt(60, 200)) {
        int best = 0;
        for (size_t i = 0; i < bots.size(); ++i) {
            // A resting bot gets no entry and so keeps its score, while a failed attempt records a
            // 0.
            if (randomInt(0, 100) <= racers[i].idle) continue;
            auto& progress = bots[i].progress;
            const int before = progress.empty() ? 0 : progress.back().second;
            progress.emplace_back(time, randomInt(0, 100) < racers[i].success ? before + 1 : 0);
            best = std::max(best, progress.back().second);
        }
        // Checked after the whole step, so several bots can reach the target at the same time.
        // Those that rested can't have reached it earlier in this race, or it would have ended
        // then.
        if (best >= target) return;
    }
}

}  // namespace actlib
