#pragma once

#include <map>
#include <string>

#include "engine/values/Geometry.h"

/// Stand-in: what the player does in a level, move by move.
class UserBehaviorData {
public:
    static UserBehaviorData* getInstance() {
        static UserBehaviorData instance;
        return &instance;
    }

    void sendUserInfo() {}
    void sendGameOutInfo(bool arm) {}
    void sendPlayLevelInfo() {}

    void setCurLevelStar(int stars) {}
    void setCurGameState(int state) {}
    void setCurPlayLevelTimeSec(int seconds) {}

    void addCurShootStepNum() { ++_step; }
    void resetCurShootStepNum() { _step = 0; }
    int getCurShootStepNum() const { return _step; }
    void addLevelInfoForShootStep(int level, int playNum, const std::string& line) { _shots[{level, playNum}] += line; }
    std::string getLevelInfoForShootStep(int level, int playNum) { return _shots[{level, playNum}] + "@"; }

    void resetCurMoveTimeMsecString() {}
    std::string getCurMoveTimeMsecString() const { return ""; }
    void resetCurAreaVer2() {}
    engine::Vec2 getCurAreaMinVec2() const { return {10000, 10000}; }
    engine::Vec2 getCurAreaMaxVec2() const { return {}; }
    void resetCurClickSwapNum() {}
    int getCurClickSwapNum() const { return 0; }
    void resetCurShootCollisionNum() {}
    int getCurShootCollisionNum() const { return 0; }
    void resetCurShootExplodeNum() {}
    int getCurShootExplodeNum() const { return 0; }
    void resetCurShootDropNum() {}
    int getCurShootDropNum() const { return 0; }
    void resetCurContinueShootNum() {}
    int getCurContinueShootNum() const { return 0; }
    void resetCurShootScoreNum() {}

private:
    int _step = 0;
    std::map<std::pair<int, int>, std::string> _shots;
};
