#pragma once

#include "ActivityLib/Base/ALBaseUserData.h"

namespace actlib {

/// The race's stage, which outlasts a round, and where the page has left each rocket.
class SpaceMUserData : public ALBaseUserData {
public:
    using ALBaseUserData::ALBaseUserData;
    /// The caller holds one reference.
    static SpaceMUserData* create(const std::string& eventKey) { return new SpaceMUserData(eventKey); }

    int getStageIdx() const { return number(".competeStageIdx", 1); }
    void setStageIdx(int stage) { store(".competeStageIdx", stage); }
    /// Track 1 is the player's.
    int getProgressDisplayedInTrack(int track) const { return number(keyOfTrack(track)); }
    void setProgressDisplayedInTrack(int track, int count) { store(keyOfTrack(track), count); }
    bool isCompetitionFinished() const { return flag(".competitionFinished"); }
    void setCompetitionFinished() { store(".competitionFinished", true); }

    void reset() override {
        for (int track = 0; track < 10; ++track) setProgressDisplayedInTrack(track, 0);
        store(".competitionFinished", false);
        ALBaseUserData::reset();
    }

private:
    static std::string keyOfTrack(int track) { return ".progDisplayedInTrack." + std::to_string(track); }
};

}  // namespace actlib
