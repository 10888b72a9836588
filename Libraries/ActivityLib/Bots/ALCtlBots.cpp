/*
 * Keeps a round's opponents in step with the clock. They come from the stored user data, or are
 * made with names, pictures and perhaps a timeline of scores, and then stored. Later updates look
 * up the score for the elapsed time, so it doesn't matter how often they run. The runtime is held
 * as a bare pointer and must outlive the object.
 */
#include "ActivityLib/Bots/ALCtlBots.h"

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/Bots/BotNamePool.h"
#include "ActivityLib/Bots/BotTimelines.h"
#include "vorn_utils/QCore/Draws.h"

namespace actlib {

ALCtlBots* ALCtlBots::create(ALBaseRuntime* runtime, int count) {
    auto* bots = new ALCtlBots;
    bots->init(runtime, count);
    return bots;
}

void ALCtlBots::init(ALBaseRuntime* runtime, int count) {
    _runtime = runtime;
    runtime->userData->getBotsData(_bots);
    if (!_bots.empty()) return;
    createBots(count);
    saveBots();
}

void ALCtlBots::createBots(int count) {
    std::vector<std::string> names;
    // The pool appends nothing when asked for more than it holds, so a large count goes in
    // portions: 200 is 155 and then 45.
    while (int(names.size()) < count)
        BotNamePool::getInstance()->getBotName(std::min(count - int(names.size()), BotNamePool::Size), names);
    std::vector<int> pictures;
    if (_runtime->delegate) _runtime->delegate->fetchPictureIds(pictures);
    // Keeps the range of the random index below from being empty.
    if (pictures.empty()) pictures.push_back(0);

    _bots.clear();
    for (const std::string& name : names)
        _bots.push_back({name, pictures[size_t(vornutils::randomInt(0, int(pictures.size()) - 1))], 0, {}});

    const ALBaseConf& conf = *_runtime->conf;
    const RoundPace pace{conf.getDurOfRound(), conf.getResCollectedByLv(), conf.getResCollectedByMins()};
    if (pace.perLevel != 0 || pace.perMinute != 0) drawTimelines(_bots, pace);
}

void ALCtlBots::initBots4SpaceLike(int, int target, int stageType) {
    drawRace(_bots, target, stageType, _runtime->conf->getDurOfRound());
    saveBots();
}

void ALCtlBots::updateBotsData(int elapsed) {
    if (elapsed <= 0) return;
    moveTo(elapsed);
    saveBots();
}

void ALCtlBots::moveTo(int elapsed) {
    for (ALBotData& bot : _bots) {
        // The timeline is replayed from its beginning; a bot without one keeps its score. As times
        // rise, the last match wins: with (90, 4) and (200, 8), 150 seconds give 4.
        if (!bot.progress.empty()) bot.score = 0;
        for (const auto& [time, score] : bot.progress)
            if (time <= elapsed) bot.score = score;
    }
}

void ALCtlBots::saveBots() {
    if (!_bots.empty()) _runtime->userData->saveBotsData(_bots);
}

int ALCtlBots::rankOf(int score) const {
    // A score of 20 against 30, 20 and 20 is rank 2.
    return 1 + int(std::ranges::count_if(_bots, [score](const ALBotData& bot) { return bot.score > score; }));
}

}  // namespace actlib
