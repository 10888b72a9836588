#pragma once

#include <map>
#include <string>

#include "engine/values/Geometry.h"

/// What a new player does in the first ten levels, move by move. Records go out only while the SDK's switch for them is
/// on and the level type is 6. Nothing here is stored.
class UserBehaviorData {
public:
    static UserBehaviorData* getInstance();

    void sendUserInfo();
    /// The start of a launch arms it, if the player is new; later calls send only then.
    void sendGameOutInfo(bool arm);
    /// Only while a level runs.
    void sendPlayLevelInfo();

    // ---- Before the game

    /// -1 until it is pressed. Only the first press counts, and only the taps before it.
    int getSrartButtonTimeMsec() const { return _startButtonTimeMsec; }
    void setStartButtonTimeMsec(int time);
    int getClickNumBeforeStartButton() const { return _clickNumBeforeStartButton; }
    void addClickNumBeforeStartButton() { _clickNumBeforeStartButton += _startButtonTimeMsec == -1; }
    int getSkipStartAnimPosition() const { return _skipStartAnimPosition; }
    /// Also takes the time.
    void setSkipStartAnimPosition(int position);
    int getSkipStartAnimTimeMsec() const { return _skipStartAnimTimeMsec; }
    void setSkipStartAnimTimeMsec(int time) { _skipStartAnimTimeMsec = time; }

    // ---- The level

    int getGameLevelType() const { return _gameLevelType; }
    void setGameLevelType(int type) { _gameLevelType = type; }
    int getCurGameState() const { return _gameState; }
    void setCurGameState(int state) { _gameState = state; }
    void resetCurGameState() { _gameState = 0; }
    int getCurPlayLevelTimeSec() const { return _playLevelTimeSec; }
    void setCurPlayLevelTimeSec(int seconds) { _playLevelTimeSec = seconds; }
    int getCurLevelStar() const { return _levelStar; }
    void setCurLevelStar(int stars) { _levelStar = stars; }
    int getCurShootBubbleNum() const { return _bubbles; }
    void setCurShootBubbleNum(int count) { _bubbles = count; }
    int getCurRemainShootBubbleNum() const { return _bubblesLeft; }
    void setCurRemainShootBubbleNum(int count) { _bubblesLeft = count; }
    int getCurShootStepNum() const { return _step; }
    void addCurShootStepNum() { ++_step; }
    void resetCurShootStepNum() { _step = 0; }
    void addLevelInfoForShootStep(int level, int playNum, const std::string& line) { shots(level, playNum) += line; }
    /// The lines of that attempt, and "@".
    std::string getLevelInfoForShootStep(int level, int playNum) { return shots(level, playNum) + "@"; }

    // ---- One shot

    int getCurClickSwapNum() const { return _swaps; }
    void addCurClickSwapNum() { ++_swaps; }
    void resetCurClickSwapNum() { _swaps = 0; }
    int getCurShootCollisionNum() const { return _collisions; }
    void setCurShootCollisionNum(int count) { _collisions = count; }
    void resetCurShootCollisionNum() { _collisions = 0; }
    int getCurShootExplodeNum() const { return _explosions; }
    void setCurShootExplodeNum(int count) { _explosions = count; }
    void resetCurShootExplodeNum() { _explosions = 0; }
    int getCurShootDropNum() const { return _drops; }
    void setCurShootDropNum(int count) { _drops = count; }
    void resetCurShootDropNum() { _drops = 0; }
    int getCurContinueShootNum() const { return _shotsInARow; }
    void setCurContinueShootNum(int count) { _shotsInARow = count; }
    void resetCurContinueShootNum() { _shotsInARow = 0; }
    int getCurShootScoreNum() const { return _score; }
    void setCurShootScoreNum(int score) { _score = score; }
    void resetCurShootScoreNum() { _score = 0; }
    /// Each time is followed by a comma.
    std::string getCurMoveTimeMsecString() const { return _moveTimes; }
    void addCurMoveTimeMsecString(int time) { _moveTimes += std::to_string(time) + ","; }
    void resetCurMoveTimeMsecString() { _moveTimes.clear(); }
    /// The corners of what was touched. Each point widens it.
    engine::Vec2 getCurAreaMinVec2() const { return _areaMin; }
    engine::Vec2 getCurAreaMaxVec2() const { return _areaMax; }
    void setCurAreaVec2(engine::Vec2 point);
    void resetCurAreaVer2();

private:
    static constexpr int ReportedLevelType = 6;

    bool isOn() const;
    std::string& shots(int level, int playNum) { return _levelInfoForShootStep[level + playNum * 10000LL]; }

    bool _gameOutArmed = false;
    int _startButtonTimeMsec = -1, _clickNumBeforeStartButton = 0;
    int _skipStartAnimPosition = 0, _skipStartAnimTimeMsec = 0;
    int _gameLevelType = ReportedLevelType;
    int _gameState = 0, _playLevelTimeSec = 0, _levelStar = 0, _bubbles = 0, _bubblesLeft = 0, _step = 0;
    int _swaps = 0, _collisions = 0, _explosions = 0, _drops = 0, _shotsInARow = 0, _score = 0;
    std::string _moveTimes;
    engine::Vec2 _areaMin{}, _areaMax{};
    std::map<long long, std::string> _levelInfoForShootStep;
};
