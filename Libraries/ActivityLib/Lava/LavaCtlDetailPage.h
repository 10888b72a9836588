#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/Lava/LavaCtlRuntime.h"
#include "vorn_utils/QCore/scripts/QuiverCompt.h"

namespace actlib {

/// The pillars and their figures. Each opening plays one stage that hasn't been shown; after the last comes the prize.
class LavaCtlDetailPage : public ALBaseDetailPage {
public:
    using Points = std::vector<engine::RefPtr<engine::Node>>;

    static LavaCtlDetailPage* create() { return new LavaCtlDetailPage; }

    void initQuiverVars() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void doAfterDisplayed() override;

    /// Answers the seconds that they need to appear.
    float showPlayersAtStage(int count, bool withUser, Points& points);
    /// The next figure, and after it the others.
    void jump2NextStage(int stage, const Points& points);
    /// The place is in the figure's parent.
    void playerJump(engine::Node* figure, engine::Vec2 target, Continuation onLanded);
    void checkAndDropFailedPlayer();
    /// Without a point it melts where it stands.
    void dropPlayer(vornutils::QuiverCompt* figure, engine::Node* dropPoint, Continuation done);
    void refreshNums(int stage, int players);

    /// Shows the winners. Only the first claim pays.
    void claimReward(Continuation then);
    void enableClose() { layer->setCoderDataVar("P-禁止关闭", "No"); }
    void quitPage();
    void doWhileTimeOut() override;
    /// A round whose time is over ends as lost.
    void closed() override;

private:
    LavaCtlRuntime& lava() const { return static_cast<LavaCtlRuntime&>(*runtime); }
    LavaUserData& race() const { return lava().race(); }
    bool hasLost() const { return race().isFailed() || runtime->isRoundTimeout(); }
    bool isPrizeOwed() const { return runtime->roundIsValid() && race().isWon() && !race().isRewardClaimed(); }
    /// With the player, unless fallen. At the end, the winners.
    int playersLeft() const { return lava().countBotsFrom(race().getCurrentStage()) + !race().isFailed(); }
    int prizeShare() const;
    /// Ends the round and marks the prize as paid. Pay it in the same call.
    int takePrize();
    void showWinners(Page& settlement) const;

    void planAdvance(int from, int shown);
    void cutAdvance(int figures);
    void addFigure(engine::Node* point, int pictureId, bool falling, float scale, float delay);
    void advanceFrom(int stage);
    void finishStage();

    std::vector<Points> _stagePoints;  ///< The start, then each pillar.
    Points _dropPoints;
    std::vector<engine::RefPtr<vornutils::QuiverCompt>> _figures;  ///< The player's first.
    int _cntDropping = 0, _cntJumping = 0, _jumpIdx = 0, _cntJumped = 0;
    engine::WeakPtr<engine::Node> _lblStage, _lblPlayers, _btnClose;
    engine::Vec2 _posCoinFrom;
};

}  // namespace actlib
