#include "ActivityLib/Lava/LavaCtlDetailPage.h"

#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/Bots/Opponents.h"
#include "ActivityLib/Lava/LavaMoves.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "vorn_utils/QCore/Draws.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

using namespace engine;
using vornutils::QuiverCompt;
using vornutils::randomInt;

namespace {

constexpr float OwnFigureSize = 229 * 0.7f, FigureScale = 0.6f;

void sortFromBelow(LavaCtlDetailPage::Points& points) {
    std::ranges::stable_sort(points, {}, [](const auto& point) { return point->getPosition().y; });
}

void fadeIn(Node* node, float delay, float seconds) {
    cascadeBelow(node);
    node->setOpacity(0);
    node->runAction(Sequence::create(Delay::create(delay), FadeTo::create(seconds, 255)));
}

}  // namespace

void LavaCtlDetailPage::initQuiverVars() {
    _stagePoints.resize(size_t(runtime->conf->getStagesCnt()) + 1);
    layer->setCoderDataVar("P-当前阶段", std::to_string(race().getProgressUpdated()));
    layer->setCoderDataVar("P-是否立即出现", yesOrNo(race().getProgressUpdated() != race().getCurrentStage()));
    layer->setCoderDataVar("P-是否失败", yesOrNo(hasLost()));
    layer->setCoderDataVar("P-禁止关闭", yesOrNo(runtime->roundIsValid() && (race().isWon() || race().isFailed())));
}

void LavaCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseDetailPage::onNotifyDevelopment(told);
    if (!told.node) return;
    for (size_t stage = 0; stage < _stagePoints.size(); ++stage)
        if (told.name == (stage == 0 ? "绑定初始点" : "绑定石柱" + std::to_string(stage) + "站立点"))
            _stagePoints[stage].emplace_back(told.node);
    if (told.name == "绑定掉落点") _dropPoints.emplace_back(told.node);
    if (told.name == "绑定背景图")
        vornutils::smartScaleHeight(told.node, runtime->delegate->getDesignResolutionSize(), {});
    if (told.name == "绑定玩家数字") _lblPlayers = told.node;
    if (told.name == "绑定阶段数字") _lblStage = told.node;
    if (told.name == "绑定底部关闭按钮") _btnClose = told.node;
}

// ---- Who stands where

void LavaCtlDetailPage::doAfterDisplayed() {
    const int stages = runtime->conf->getStagesCnt(), stage = std::clamp(race().getProgressUpdated(), 0, stages);
    const int shown = race().getBotsShowedLastTime();
    const bool advances = stage < std::min(race().getCurrentStage(), stages);
    Points& points = _stagePoints[size_t(stage)];
    if (advances) {
        planAdvance(stage, shown);
        cutAdvance(std::min({shown, int(points.size()), int(opponentsOf(*runtime).size()) + 1}));
    }
    showFraction(_lblStage.get(), stage, stages);
    showFraction(_lblPlayers.get(), lava().countBotsFrom(stage) + 1, runtime->conf->getPlayersCnt());
    const float appearing = showPlayersAtStage(shown, advances || !race().isFailed(), points);
    later("SCH_Showing", appearing + 0.5f, [=, this] { advances ? advanceFrom(stage) : finishStage(); });
}

void LavaCtlDetailPage::planAdvance(int from, int shown) {
    const int left = playersLeft(), lost = lava().countBotsFrom(from) + 1 - left;
    _cntDropping = lost <= 0 ? 0 : from == 0 ? 3 : lost < 6 ? 1 : 2;
    _cntJumping = shown - _cntDropping;
    if (_cntJumping > left || _cntJumping <= 0) {
        _cntDropping = std::max(0, shown - left);
        _cntJumping = left;
    }
    _cntJumping = std::min(_cntJumping, int(_stagePoints[size_t(from) + 1].size()));
}

/// No more move than stand there, and a player who has lost is among those who fall.
void LavaCtlDetailPage::cutAdvance(int figures) {
    const int fallen = race().isFailed() && figures > 0;
    _cntJumping = std::min(_cntJumping, figures - fallen);
    _cntDropping = std::clamp(_cntDropping, fallen, figures - _cntJumping);
}

float LavaCtlDetailPage::showPlayersAtStage(int count, bool withUser, Points& points) {
    sortFromBelow(points);
    ALBaseDelegate& game = *runtime->delegate;
    const int places = std::min(count, int(points.size()));
    int index = 0;
    if (withUser && places > 0)
        addFigure(points[size_t(index++)].get(), game.getUserPictureId(), race().isFailed(),
                  OwnFigureSize / float(std::max(1, game.getUserPictureSize())), 0.3f);
    if (!_figures.empty()) _figures.front()->getOwner()->setName("own_figure");
    for (const ALBotData& bot : opponentsOf(*runtime)) {
        if (index >= places) break;
        const bool falling = _cntDropping > 0 && index >= _cntJumping + race().isFailed();
        addFigure(points[size_t(index++)].get(), bot.pictureId, falling, FigureScale,
                  0.3f + 0.015f * float(randomInt(0, 9)));
    }
    if (race().alreadyAppeared()) return 0.2f;
    race().setAlreayAppeared();
    return 0.5f;
}

void LavaCtlDetailPage::addFigure(Node* point, int pictureId, bool falling, float scale, float delay) {
    QuiverCompt* figure = QuiverCompt::LoadQuiverComptFile(falling ? "lava_face_drop.drovik" : "lava_face.drovik");
    Node* node = figure->getOwner();
    if (!node) return;
    point->getParent()->addChild(node, 10000 - int(_figures.size()));
    node->setPosition(point->getPosition());
    node->setScale(scale);
    node->setName("figure");
    figure->setCoderDataVar("P-头像png", runtime->delegate->getPictureName(pictureId));
    figure->setCoderDataVar("P-头像plist", runtime->delegate->getPicturesPlist(0));
    figure->runBehaviacWhitFunName("初始化");
    if (!race().alreadyAppeared()) fadeIn(node, delay, 0.2f);
    _figures.emplace_back(figure);
}

// ---- Jumps and falls

void LavaCtlDetailPage::advanceFrom(int stage) {
    cutAdvance(int(_figures.size()));
    race().setBotsShowedLastTime(_cntJumping);
    race().setProgressUpdated(stage + 1);
    if (_cntJumping < 1) return checkAndDropFailedPlayer();

    Points& points = _stagePoints[size_t(stage) + 1];
    sortFromBelow(points);
    jump2NextStage(stage + 1, points);
    if (!_btnClose) return;
    _btnClose->setVisible(true);
    fadeIn(_btnClose.get(), 0.8f, 0.3f);
}

void LavaCtlDetailPage::jump2NextStage(int stage, const Points& points) {
    const size_t jump = size_t(_jumpIdx++);
    Node* figure = _figures[jump + race().isFailed()]->getOwner();
    playerJump(figure, points[jump]->getPositionIn(figure->getParent()), guarded(this, [this] {
                   if (++_cntJumped == _cntJumping) checkAndDropFailedPlayer();
               }));
    if (_jumpIdx >= _cntJumping) return;
    const float pause = jump == 0 && !race().isFailed() ? 0.6f : 0.05f + 0.015f * float(randomInt(0, 2));
    later("SCH_Jump_" + std::to_string(_jumpIdx), pause, [=, this] { jump2NextStage(stage, points); });
}

void LavaCtlDetailPage::playerJump(Node* figure, Vec2 target, Continuation onLanded) {
    playSound("Act_lava_hop");
    actlib::playerJump(figure, target, std::move(onLanded));
}

void LavaCtlDetailPage::checkAndDropFailedPlayer() {
    for (size_t i = 0; i < size_t(_cntDropping); ++i) {
        const size_t figure = i == 0 && race().isFailed() ? 0 : size_t(_cntJumping) + i;
        dropPlayer(_figures[figure].get(), _dropPoints.empty() ? nullptr : _dropPoints[i % _dropPoints.size()].get(),
                   nullptr);
    }
    later("SCH_Update", 0.1f, [this] { refreshNums(race().getCurrentStage(), playersLeft()); });
    later("SCH_Check_After_Drop", _cntDropping > 0 ? 1.5f : 0.1f, [this] { finishStage(); });
}

void LavaCtlDetailPage::dropPlayer(QuiverCompt* figure, Node* dropPoint, Continuation done) {
    const Continuation melt = guarded(figure, [=] {
        figure->runBehaviacWhitFunName("融化");
        run(done);
    });
    Node* node = figure->getOwner();
    dropPoint ? playerFall(node, dropPoint->getPositionIn(node->getParent()), melt) : melt();
}

void LavaCtlDetailPage::refreshNums(int stage, int players) {
    layer->runBehaviacWhitFunName("数字变化");
    const auto show = [](Node* label, int part, int whole) {
        if (label) label->scheduleOnce([=](float) { showFraction(label, part, whole); }, "SCH_Update", 0.045f);
    };
    show(_lblStage.get(), stage, runtime->conf->getStagesCnt());
    show(_lblPlayers.get(), players, runtime->conf->getPlayersCnt());
}

}  // namespace actlib
