#pragma once

#include "ActivityLib/Base/ALBaseRuntime.h"
#include "ActivityLib/SpaceMission/SpaceMConf.h"
#include "ActivityLib/SpaceMission/SpaceMUserData.h"

namespace actlib {

/// The race's clock and referee. Each round races one stage; a new cycle begins at the first.
class SpaceMCtlRuntime : public ALBaseRuntime {
public:
    bool raceDecided = false;  ///< Somebody has reached the finish in this round.
    bool playerWon = false;

    SpaceMConf& stages() const { return static_cast<SpaceMConf&>(*conf); }
    SpaceMUserData& race() const { return static_cast<SpaceMUserData&>(*userData); }
    /// The stored one, as far as the file reaches.
    int stage() const { return std::min(race().getStageIdx(), conf->getStagesCnt()); }
    int finishCount() const { return stages().getTotalProgressAtStep(stage()); }

    void doAfterInit() override;
    bool startANewCycle() override;
    bool startANewRound() override;
    int getBotsCnt() override { return stages().getPlayersAtStage(stage()) - 1; }

    /// Moves the opponents on while the race is open, and decides it. A tie goes to the player.
    void checkBots();
    /// Asks for the page of a decided race, until it has been open.
    void askForResult();
    /// Goes on to the next stage, when there is one.
    void playerWin();

    ALBaseEntry* createEntry() override;
    /// When the cycle is over it makes way for the next one, and `done` comes at once.
    void showStartupPage(Continuation done) override;
    void setQuiver4StartupPage(vornutils::QUQuiverLayer* page) override;
    void showDetailPage(Continuation done) override;
    std::string getDetailPageResName() override;
};

}  // namespace actlib
