#include "ActivityLib/SpaceMission/SpaceMConf.h"

namespace actlib {

std::string SpaceMConf::findFault() const {
    if (getPlayersCnt() < 2) return "playersCnt";
    if (getStagesCnt() < 1) return "stages";
    if (!text("global", "resStrategy").empty()) return "resStrategy";
    for (int stage = 1; stage <= getStagesCnt(); ++stage) {
        if (getPlayersAtStage(stage) < 3) return keyOf(stage, "playersCnt");
        if (getTotalProgressAtStep(stage) < 1) return keyOf(stage, "progTotal");
    }
    return "";
}

}  // namespace actlib
