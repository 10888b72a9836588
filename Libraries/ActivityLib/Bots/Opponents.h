#pragma once

#include <span>

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/Bots/ALCtlBots.h"

namespace actlib {

/// In the order in which they were made. Empty for an event that has none.
inline std::span<ALBotData> opponentsOf(const ALBaseRuntime& runtime) {
    return runtime.bots ? runtime.bots->getBotsData() : std::span<ALBotData>();
}

/// The player as one of them, with the round's count.
inline ALBotData playerOf(const ALBaseRuntime& runtime) {
    ALBaseDelegate& game = *runtime.delegate;
    return {game.getUserName(), game.getUserPictureId(), runtime.userData->getCntResourcesGot(), {}, true};
}

}  // namespace actlib
