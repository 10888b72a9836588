#include "deruvo/controllers/MoveExecutor.h"

#include "deruvo/controllers/BoardVisualHelper.h"
#include "deruvo/controllers/BufferZoneHelper.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/data/Outside.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"

namespace Vellora {

namespace {

constexpr float secondsBetweenGems = 0.08f;

void refuse(IBoardView* view, const std::set<int>& selected) {
    if (!view) return;
    for (const int index : selected) view->playInvalidOperationAnim(index);
}

std::set<int> touchedBy(const std::vector<MoveOp>& moves) {
    std::set<int> indices;
    for (const auto& move : moves) indices.insert({move.from, move.to});
    return indices;
}

void release(std::set<int>& inFlight, const std::set<int>& touched) {
    for (const int index : touched) inFlight.erase(index);
}

/// Lets gems that are known under their new index fly there, the first at once. `whenLanded` hears the number of each
/// gem; after a reset no gem starts and none is heard of.
void flyOneByOne(IBoardView& view, const std::vector<MoveOp>& moves, const std::string& key,
                 const MoveGeneration::Token& token, std::function<void(size_t gem)> whenLanded) {
    const auto landed = std::make_shared<const std::function<void(size_t)>>(std::move(whenLanded));
    for (size_t gem = 0; gem < moves.size(); ++gem) {
        const auto fly = [&view, token, landed, gem, to = moves[gem].to] {
            if (!token.isCurrent()) return;
            const auto arrive = [token, landed, gem] {
                if (token.isCurrent()) (*landed)(gem);
            };
            view.playMoveAnim(to, to, arrive, true);
        };
        if (gem == 0)
            fly();
        else
            engine::Director::get().getScheduler().scheduleOnce([fly](float) { fly(); }, view.getBoardNode(),
                                                                key + "_" + std::to_string(gem),
                                                                float(gem) * secondsBetweenGems);
    }
}

}  // namespace

void MoveExecutor::handleMoveToBoard(IGameModel* game, IBoardView* view, std::set<int>& selected, int& anchor,
                                     int target, const std::function<void(const LevelIdentity&)>& onWin,
                                     std::set<int>& inFlight, const MoveGeneration& generation) {
    auto* board = getBoardOf(game);
    if (!board) return;
    if (board->getCellColor(target) != getGroupColor(*board, selected)) return refuse(view, selected);
    if (board->isCellOccupied(target)) return;

    const auto token = generation.token();
    const auto moves = moveGroupToBoard(*board, selected, anchor, target);
    const auto touched = touchedBy(moves);
    inFlight.insert(touched.begin(), touched.end());
    const auto finish = [=, &selected, &anchor, &inFlight] {
        release(inFlight, touched);
        BufferZoneHelper::compactBufferZone(game, view, selected, &anchor);
        BoardVisualHelper::refreshGemVisualsIncremental(game, board, view, touched);
        if (selected.empty()) anchor = -1;
    };

    if (view && view->getBoardNode() && !moves.empty()) {
        static int lastMove = 0;
        for (const auto& move : moves) view->preRelocateGemNode(move.from, move.to);
        flyOneByOne(*view, moves, "moveToBoard_stagger_" + std::to_string(++lastMove), token, [=](size_t gem) {
            const int cell = moves[gem].to;
            BoardVisualHelper::refreshGemVisualsIncremental(game, board, view, {cell});
            if (board->getCell(cell).state == PieceState::Correct) view->playSingleGemSweep(cell);
            if (gem == 0) Outside::get().playSound("Gem_othregion_place");
            if (gem + 1 == moves.size()) finish();
        });
    } else {
        if (view)
            for (const auto& move : moves) view->playMoveAnim(move.from, move.to, nullptr, true);
        finish();
    }
    if (onWin && token.isCurrent() && board->isAllGemsCorrectlyPlaced()) onWin({});
}

void MoveExecutor::handleMoveToSlot(IGameModel* game, IBoardView* view, std::set<int>& selected, int& anchor,
                                    std::set<int>& inFlight, const MoveGeneration& generation) {
    auto* board = getBoardOf(game);
    if (!board) return;
    if (view) view->setSuppressSelectionEffects(true);
    const auto token = generation.token();
    const Parking parking = moveGroupToSlots(*board, selected, anchor);
    if (parking.moves.empty()) {
        refuse(view, selected);
        if (view) view->setSuppressSelectionEffects(false);
        return;
    }
    if (!selected.contains(anchor)) anchor = selected.empty() ? -1 : *selected.begin();

    auto touched = touchedBy(parking.moves);
    touched.merge(touchedBy(parking.shifts));
    inFlight.insert(touched.begin(), touched.end());
    const auto finish = [=, &selected, &inFlight] {
        release(inFlight, touched);
        if (!view) return;
        BoardVisualHelper::refreshGemVisualsIncremental(game, board, view, touched);
        for (const auto& shift : parking.shifts) view->ensureGemVisible(shift.to);
        if (selected.empty())
            view->setSuppressSelectionEffects(false);
        else
            view->unsuppressKeepingSelection(selected);
    };

    if (view && view->getBoardNode()) {
        static int lastMove = 0;
        BufferZoneHelper::relocateGems(*view, parking.shifts, board->getCellCount());
        for (const auto& move : parking.moves) view->preRelocateGemNode(move.from, move.to);
        for (const auto& shift : parking.shifts) view->playMoveAnim(shift.to, shift.to, nullptr, false);
        flyOneByOne(*view, parking.moves, "moveToSlot_stagger_" + std::to_string(++lastMove), token, [=](size_t gem) {
            BoardVisualHelper::refreshGemVisualsIncremental(game, board, view, {parking.moves[gem].to});
            if (gem + 1 == parking.moves.size()) finish();
        });
    } else {
        if (view)
            for (const auto& move : parking.moves) view->playMoveAnim(move.from, move.to, nullptr, true);
        finish();
    }
}

}  // namespace Vellora
