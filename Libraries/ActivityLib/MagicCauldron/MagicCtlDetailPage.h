#pragma once

#include "ActivityLib/MagicCauldron/MagicPot.h"
#include "ActivityLib/MagicCauldron/ShelfList.h"
#include "ActivityLib/StepGames/StepsDetailPage.h"

namespace actlib {

/// The witch's kitchen: the shelves of a step's tries, the bar of bottles, and the pot.
///
/// What is stored makes sense at every frame: potions change together with the rows, and a try that is being judged is
/// stored as not begun, with its potions in the settling count.
///
/// Its scene, tips and guide stand in `MagicCtlDetailPage.cpp`, the tries in `MagicTries.cpp`.
class MagicCtlDetailPage : public StepsDetailPage {
public:
    using Row = BottleRows::Row;

    /// It holds itself until it is closed.
    static MagicCtlDetailPage* create() { return new MagicCtlDetailPage; }

    void initQuiverVars() override;
    void doAfterDisplayed() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;
    void refreshUI();

    // ---- Input and tips

    bool userCanInput() const override { return _canInput && !_inputHeld && !isClosing(); }
    void setUserCanInput(bool can);
    /// While it is held, nothing turns input on.
    void holdInput(bool held);
    void showTip(const std::string& text, engine::Vec2 worldPos);
    void hideTip() override;
    void showLackOfPotions();

    // ---- The rows

    BottleRows& rows() { return _rows; }
    const std::vector<Row>& getOperates() const { return _rows.operates; }
    const Row& getCorrectSort() const { return _rows.correctSort; }
    Row getCurShelfDefData() const { return _rows.defaults(); }
    /// Takes potions, or gives them back, for a change of the rows. Stores both.
    void spend(int potions);
    void saveUserData() { data().saveRows(_rows); }

    // ---- A step, in order

    /// Takes up the stored rows when they fit, and else draws a new order.
    void generateCorrectSort(int bottleCnt);
    void constructTableData();
    void generateBottle(bool withAnim);
    /// `done` comes when the bottle has left the bar; the shelves may have to scroll back first.
    void clickOneBottle(int barIndex, Continuation done);
    void rebackBottle(int color, engine::Vec2 fromWorldPos, float fromScale);
    void beginJudgement();
    const std::vector<BoundNode>& getBottleDumpingPosInPot() const { return _pot.brim(); }
    void afterSettleBottle(bool correct);
    /// Pays, and stores the next step; after the last one it pays the chest too.
    void claimReward();
    void goToNextStep();

    // ---- The guide

    void newUserGuide();
    void updateGuideStep();
    engine::Node* getNd4ShelfParentUp() const { return _guideLayer.get(); }

private:
    static const Reactions<MagicCtlDetailPage>& reactions();
    MagicCtlRuntime& kitchen() const { return static_cast<MagicCtlRuntime&>(*runtime); }
    MagicUserData& data() const { return kitchen().data(); }
    void leave(Exit exit) override;

    engine::Node* barSlot(size_t index);
    MagicBottleCtl* putOnBar(size_t index);
    void collect(size_t barIndex);
    void addShelf(const Row& colors, bool isHistoryRow);
    void openNextTry();
    void finishStep();
    /// Scrolls to the current shelf, and lets the player go on then.
    void resumeAfter(float seconds, const char* logged);

    void hearGuide(const QuiverNotifyData& told);
    void showGuidePotions() const;

    BottleRows _rows;
    bool _canInput = false, _inputHeld = false;

    MagicPot _pot;
    ShelfList _shelves;
    BoundNode _gameArea, _placeArea, _potTipNode, _lastTipNode;
    std::map<size_t, std::vector<BoundNode>> _entrySlots;  ///< By the number of bottles on the bar.
    std::vector<BoundNode> _barBottles;
    engine::WeakPtr<Page> _tipLayer, _tipsLayer;
    BoundNode _placeAreaParent, _guideShelfParent, _resGotLabel1, _resGotLabel2;
};

}  // namespace actlib
