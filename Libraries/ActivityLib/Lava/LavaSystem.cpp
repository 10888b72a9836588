#include "ActivityLib/Lava/LavaSystem.h"

#include "ActivityLib/Lava/LavaCtlRuntime.h"
#include "base/Numbers.h"
#include "vorn_utils/QCore/time/NetTime.h"

namespace actlib {

namespace {

constexpr int Won = 5, Lost = 6;

/// Opponents score by the stage alone.
struct LavaConf : ALBaseConf {
    using ALBaseConf::ALBaseConf;
    std::string findFault() const override {
        if (getStagesCnt() < 1 || getStagesCnt() > LavaSystem::MostStages) return "stages";
        return text("global", "resStrategy").empty() ? "" : "resStrategy";
    }
};

}  // namespace

LavaSystem* LavaSystem::create(const std::string& configFile) {
    return assemble<LavaSystem, LavaCtlRuntime, LavaConf, LavaUserData>(configFile);
}

LavaCtlRuntime& LavaSystem::lava() const {
    return static_cast<LavaCtlRuntime&>(*runtime);
}

bool LavaSystem::isRaceOver() const {
    return runtime->userData->isWon() || runtime->userData->isFailed();
}

void LavaSystem::init(bool entryOnLeft) {
    ALBaseSystem::init(entryOnLeft);
    if (runtime->delegate && isActive() && runtime->roundIsValid() && isRaceOver())
        runtime->askFor(runtime->detailPagePending);
}

void LavaSystem::levelFinished(int level, bool won, bool, const Collected& collected) {
    ALBaseSystem::levelFinished(level, won, false, collected);
    if (!isActive()) return;
    if (runtime->roundIsValid()) {
        if (!isRaceOver()) advance(won);
        return;
    }
    const bool cooledDown = vornutils::NetTime::getInstance()->getUserDeviceTime() > lava().endOfCooldown();
    if (cooledDown && !runtime->userData->isPopupShowed()) runtime->askFor(runtime->startupPagePending);
}

void LavaSystem::advance(bool won) {
    LavaUserData& data = lava().race();
    data.setCurrentStage(base::addClamped(data.getCurrentStage(), 1));
    lava().updateBots2NextStage();
    if (!won) {
        data.setFailed(true);
        runtime->report(Lost);
    } else if (data.getCurrentStage() >= runtime->conf->getStagesCnt()) {
        data.setWon(true);
        runtime->report(Won);
    }
    runtime->askFor(runtime->detailPagePending);
}

int LavaSystem::getCurrentStep() {
    return runtime && participated() && !hasFinished() ? lava().race().getCurrentStage() : -1;
}

}  // namespace actlib
