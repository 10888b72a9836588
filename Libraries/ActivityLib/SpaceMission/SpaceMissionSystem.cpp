#include "ActivityLib/SpaceMission/SpaceMissionSystem.h"

#include "ActivityLib/SpaceMission/SpaceMCtlRuntime.h"

namespace actlib {

SpaceMissionSystem* SpaceMissionSystem::create(const std::string& configFile) {
    return assemble<SpaceMissionSystem, SpaceMCtlRuntime, SpaceMConf, SpaceMUserData>(configFile);
}

void SpaceMissionSystem::levelFinished(int level, bool won, bool, const Collected& collected) {
    if (!runtime->delegate) return;
    if (!runtime->roundIsValid()) return ALBaseSystem::levelFinished(level, won, false, collected);

    auto& referee = static_cast<SpaceMCtlRuntime&>(*runtime);
    if (!referee.raceDecided) {
        ALBaseSystem::levelFinished(level, won, false, collected);
        referee.checkBots();
    }
    if (!referee.raceDecided) {
        ALBaseUserData& data = *runtime->userData;
        if (!won) data.someResourcesGot(-data.getCntResourcesGot());
    } else {
        referee.askForResult();
    }
}

}  // namespace actlib
