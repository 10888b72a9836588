/*
 * Runs the kitchen's scene, its input, its tips and the new player's guide. initQuiverVars puts
 * the stored potions in order, then doAfterDisplayed builds the shelves and opens input, or judges
 * a row that was stored full. Reports from the scene go to the base page, the pot and a table of
 * reactions. The guide lends the bar and the first shelf to its own layer and must put them back
 * as its steps advance.
 */
#include "ActivityLib/MagicCauldron/MagicCtlDetailPage.h"

#include "ActivityLib/StepGames/StepRewardListPage.h"
#include "base/Numbers.h"
#include "engine/stage/Director.h"

namespace actlib {

using namespace engine;

namespace {

constexpr int GuidePotions = 5;
constexpr char LiftJob[] = "SCH_newUserGuideUporder";

}  // namespace

void MagicCtlDetailPage::initQuiverVars() {
    _pot.init(&kitchen());
    // A player who is still new begins with empty stored rows, whatever an earlier visit left
    // there.
    if (isNewUser()) {
        data().someResourcesGot(GuidePotions);
        data().saveRows({});
    }
    // These potions belong to a try whose judgement was cut short. If three were in it, three come
    // back. The count is cleared first so that they are returned once, and all this precedes the
    // display of the tokens below.
    if (const int unjudged = data().getIsSettlingCnt(); unjudged > 0) {
        data().setIsSettling(0);
        data().someResourcesGot(unjudged);
    }
    scene().set("P-resGot", game().tokens());

    _tipLayer = addScene("textPage", 0, [this](const QuiverNotifyData& told) {
        if (told.name == "绑定奖励") _pot.bindChestReward(told);
    });
    SceneHandle(_tipLayer.get()).play("奖励物详情初始化");
}

void MagicCtlDetailPage::doAfterDisplayed() {
    if (!_gameArea) return closeFor("place for the shelves");
    _shelves.showIn(_gameArea.get(), game().steps().getStepInfoPageSize(2).height,
                    guarded(this, [this] { hideTip(); }));
    if (game().areAllStepsDone()) return goToNextStep();

    generateCorrectSort(kitchen().bottleCnt());
    // Input stays held while the list scrolls; the job below takes the same half second.
    holdInput(true);
    constructTableData();
    _shelves.scrollToCurrent(0.5f);
    later("SCH_newUserGuideInput", 0.5f, [this] {
        // A row can be stored full but unjudged. It goes straight to the verdict with input still
        // held, since there is no free place to play.
        if (_rows.isFull()) return _shelves.last()->settleBottls();
        holdInput(false);
        setUserCanInput(true);
        if (isNewUser()) newUserGuide();
    });
    if (runtime->isRoundTimeout()) showTip("最后的机会", placeOf(_lastTipNode.get()));
}

void MagicCtlDetailPage::refreshUI() {
    scene().set("P-resGot", game().tokens()).play("刷新");
    showGuidePotions();
}

void MagicCtlDetailPage::setUserCanInput(bool can) {
    _canInput = can;
    // Passes on the combined answer and not the argument: a held or closing page keeps the shelves
    // still even when asked to allow input.
    _shelves.allowTouch(userCanInput());
}

// Both taking and releasing the hold turn input off. After a release, setUserCanInput(true) has to
// follow before the player can act.
void MagicCtlDetailPage::holdInput(bool held) {
    _inputHeld = held;
    setUserCanInput(false);
}

void MagicCtlDetailPage::leave(Exit exit) {
    setUserCanInput(false);
    // The rows are stored before the settlement page or the end of the round takes over.
    saveUserData();
    if (exit == Exit::WithSettlement) game().showSetlePage();
    if (exit == Exit::RoundEnds) game().finishRound();
}

// ---- What the scene tells

void MagicCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    StepsDetailPage::onNotifyDevelopment(told);
    _pot.onNotifyDevelopment(told);
    react(reactions(), *this, told);
}

const Reactions<MagicCtlDetailPage>& MagicCtlDetailPage::reactions() {
    // clang-format off
    static const Reactions<MagicCtlDetailPage> table = {
        {"绑定游戏区", [](auto& page, auto& told) {
            constexpr float Taken = 550;  // of the room that it shares with the bar
            page._gameArea = told.node;
            // The area takes the height of the node two levels up, less the bar's part: a room of
            // 1500 leaves 950 for the shelves.
            if (const Node* room = told.node ? told.node->getParent()->getParent() : nullptr)
                told.node->setContentSize({told.node->getContentSize().width, room->getContentSize().height - Taken});
        }},
        {"绑定药瓶放置区", [](auto& page, auto& told) { page._placeArea = told.node; }},
        {"绑定药瓶入场位置", [](auto& page, auto& told) {
            // The parameter is the number of bottles that the layout is for, and its places are
            // kept in the order of the reports.
            if (told.node) page._entrySlots[size_t(base::leadingInteger(told.param))].push_back(told.node);
        }},
        {"绑定魔法锅提示节点", [](auto& page, auto& told) { page._potTipNode = told.node; }},
        {"绑定最后的提示位置", [](auto& page, auto& told) { page._lastTipNode = told.node; }},
        {"点击魔法锅", [](auto& page, auto&) { page.showTip("魔法坩锅", placeOf(page._potTipNode.get())); }},
        {"点击宝箱奖励物详情", [](auto& page, auto& told) { page.showTip("宝箱奖励物详情", placeOf(told.node)); }},
        {"点击次数指示牌", [](auto& page, auto& told) { page.showTip("次数指示牌", placeOf(told.node)); }},
    };
    // clang-format on
    return table;
}

// ---- Tips

void MagicCtlDetailPage::showTip(const std::string& text, Vec2 worldPos) {
    if (!_tipLayer) return;
    // These two tips have fixed places, so the position passed in is ignored and callers may leave
    // it empty. The second one stands in the middle of the visible screen.
    if (text == "最后的机会") worldPos = placeOf(_lastTipNode.get());
    if (text == "提示重复尝试")
        worldPos = Director::get().getVisibleOrigin() + Director::get().getVisibleSize().asPoint() / 2;
    _tipLayer->setVisible(true);
    _tipLayer->setPosition(layer->convertToNodeSpace(worldPos));
    SceneHandle(_tipLayer.get()).set("P-TipName", text).play("播放Tip");
}

void MagicCtlDetailPage::hideTip() {
    if (_tipLayer) _tipLayer->setVisible(false);
}

void MagicCtlDetailPage::showLackOfPotions() {
    // Made on first need and dropped when its scene reports the exit, so the next call builds a
    // new one.
    if (!_tipsLayer)
        _tipsLayer = addScene("tipsPage", 1003, [this](const QuiverNotifyData& told) {
            if (told.name == "退出" && _tipsLayer) std::exchange(_tipsLayer, nullptr)->removeFromParent();
        });
    if (!_tipsLayer) return;
    _tipsLayer->setPosition({0, -50});
    _tipsLayer->runBehaviacWhitFunName("数量不足");
}

// ---- The guide: the first try (0), its right bottle (1), its wrong ones (2), the list of steps (3), the potions (4)

void MagicCtlDetailPage::newUserGuide() {
    if (isClosing() || !openGuide([this](const QuiverNotifyData& told) { hearGuide(told); })) return;
    showGuideStep();
    // The bar's parent is noted before the bar moves to the guide's layer; afterwards it would be
    // the guide itself, and updateGuideStep couldn't return it.
    _placeAreaParent = _placeArea ? _placeArea->getParent() : nullptr;
    moveNode(_placeArea.get(), _guideLayer.get());
    moveNode(_shelves.first()->getShelfLayer(), _guideShelfParent.get());
}

void MagicCtlDetailPage::updateGuideStep() {
    if (!isNewUser()) return;
    MagicBottleStepInfo* firstTry = _shelves.first();
    // Lifted bottles go home before the step changes. At step 0 it is the bar and the whole shelf
    // that return, and the shelf's layer is set back to its parent's origin.
    if (_guideStep == 2) firstTry->recoverOrder();
    if (_guideStep == 0) {
        moveNode(_placeArea.get(), _placeAreaParent.get());
        moveNode(firstTry->getShelfLayer(), firstTry);
        firstTry->getShelfLayer()->setPosition(Vec2());
    }
    ++_guideStep;
    showGuideStep();
    // A lift that is still waiting would act on a step that has passed, so it is cancelled before
    // a new one is planned.
    layer->unschedule(LiftJob);
    if (_guideStep == 1) later(LiftJob, 0.7f, [this] { _shelves.first()->upOrder(1); });
    if (_guideStep == 2) firstTry->upOrder(2);
}

void MagicCtlDetailPage::hearGuide(const QuiverNotifyData& told) {
    if (told.name == "点击按钮") {
        // The job's name carries the step, so the waits of different steps don't share one name.
        later("newUserGuide_btnOn" + std::to_string(_guideStep), 2, [this] { guide().play("启用按钮"); });
        if (_guideStep == 4) return endGuide();
        if (_guideStep == 1 || _guideStep == 2) updateGuideStep();
    } else if (told.name == "点击进度条按钮") {
        // The list opens at step 3 only, and updateGuideStep moves on to 4 right away.
        if (_guideStep != 3) return;  // a second finger
        MagicRewardListPage::create(runtime);
        updateGuideStep();
    } else if (told.name == "绑定架子父节点" && !_guideShelfParent) {
        _guideShelfParent = told.node;
    } else if (told.name == "绑定lbResGot1" || told.name == "绑定lbResGot2") {
        BoundNode& label = told.name.back() == '1' ? _resGotLabel1 : _resGotLabel2;
        if (!label) label = told.node;
        showGuidePotions();
    }
}

void MagicCtlDetailPage::showGuidePotions() const {
    for (Node* label : {_resGotLabel1.get(), _resGotLabel2.get()}) showText(label, std::to_string(game().tokens()));
}

}  // namespace actlib
