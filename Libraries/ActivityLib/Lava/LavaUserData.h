#pragma once

#include "ActivityLib/Base/ALBaseUserData.h"

namespace actlib {

/// How far the player has come over the lava, and how much of that the page has shown.
class LavaUserData : public ALBaseUserData {
public:
    using ALBaseUserData::ALBaseUserData;
    /// The caller holds one reference.
    static LavaUserData* create(const std::string& eventKey) { return new LavaUserData(eventKey); }

    /// 0 is the start. A lost level counts too.
    void setCurrentStage(int stage) { store(".currentStage", stage); }
    int getCurrentStage() const { return number(".currentStage"); }
    void setTS4LastProgress(int time) { store(".ts4LastProgress", time); }
    int getTS4LastProgress() const { return number(".ts4LastProgress"); }

    // ---- What has been shown in this round

    void setFindingPageShowed() { store(".findingPageShowed", true); }
    bool isFindingPageShowed() const { return flag(".findingPageShowed"); }
    void setAlreayAppeared() { store(".appeared", true); }
    bool alreadyAppeared() const { return flag(".appeared"); }
    void setProgressUpdated(int stage) { store(".progressUpdated", stage); }
    int getProgressUpdated() const { return number(".progressUpdated"); }
    void setBotsShowedLastTime(int figures) { store(".cntBotsShowed", figures); }
    int getBotsShowedLastTime() const {
        const int figures = number(".cntBotsShowed");
        return figures != 0 ? figures : FiguresAtStart;
    }

    void reset() override {
        store({{".findingPageShowed", false},
               {".progressUpdated", 0},
               {".ts4LastProgress", 0},
               {".cntBotsShowed", 0},
               {".appeared", false},
               {".currentStage", 0}});
        ALBaseUserData::reset();
    }

private:
    static constexpr int FiguresAtStart = 15;
};

}  // namespace actlib
