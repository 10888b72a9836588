#include "deruvo/flow/GameDebugController.h"

#ifdef HAS_PUZZLE_DEBUG

#include <algorithm>

#include <imgui.h>

#include "base/Chance.h"
#include "deruvo/controllers/BoardVisualHelper.h"
#include "deruvo/controllers/interfaces/IBoardController.h"
#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/controllers/interfaces/IGameView.h"
#include "deruvo/data/ConfigService.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/views/board/BoardLayoutHelper.h"
#include "deruvo/views/board/effects/DiagonalSweepBatchView.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "overlay/DebugOverlay.h"

namespace Vellora {

namespace {

void askLevel(const char* label, int& level) {
    ImGui::SetNextItemWidth(9 * ImGui::GetFontSize());
    ImGui::InputInt(label, &level, 1, 100);
    level = std::max(level, 1);
    ImGui::SameLine();
}

bool button(const char* label, const char* tip) {
    const bool pressed = ImGui::Button(label);
    if (ImGui::IsItemHovered()) ImGui::SetTooltip("%s", tip);
    return pressed;
}

}  // namespace

void GameDebugController::init() {
    _key = "VQGameDebug_" + std::to_string(reinterpret_cast<intptr_t>(this));
    engine::DebugOverlay::get().add(_key, [this] { drawDebugPanel(); });
}

GameDebugController::~GameDebugController() {
    engine::DebugOverlay::get().remove(_key);
}

void GameDebugController::enter(int level) {
    if (_game.forceEnterLevel(level)) _game.showView();
}

void GameDebugController::drawDebugPanel() {
    ImGui::SetNextWindowCollapsed(true, ImGuiCond_Once);
    ImGui::Begin("Game Debug Tools");
    const int current = _game.getLevelIdentity().levelId;
    const int last = _game.getModel() ? _game.getModel()->getConfigService()->getMaxLevelId() : 100;
    if (ImGui::CollapsingHeader("关卡跳转", ImGuiTreeNodeFlags_DefaultOpen)) _drawLevelJumpSection(current, last);
    if (ImGui::CollapsingHeader("流程测试", ImGuiTreeNodeFlags_DefaultOpen)) _drawFlowTestSection(current);
    ImGui::End();
}

void GameDebugController::_drawLevelJumpSection(int current, int last) {
    ImGui::Text("当前关卡: %d (已配置: %d)", current, last);
    askLevel("目标关卡", _jumpLevel);
    const std::string tip = "强制跳转到指定关卡，超过" + std::to_string(last) + "关后随机映射";
    if (button("跳转", tip.c_str())) enter(_jumpLevel);

    ImGui::Text("快速跳转:");
    for (const int level : {1, 100, 500, 1000}) {
        ImGui::SameLine();
        if (ImGui::Button(("第" + std::to_string(level) + "关").c_str())) enter(level);
    }
    ImGui::Text("相对跳转:");
    for (const int step : {-10, -1, 1, 10}) {
        ImGui::SameLine();
        const std::string label = (step > 0 ? "+" : "") + std::to_string(step) + "关";
        if (ImGui::Button(label.c_str()) && (step != -1 || current > 1)) enter(std::max(current + step, 1));
    }
}

void GameDebugController::_drawFlowTestSection(int current) {
    ImGui::Text("当前关卡: %d", current);
    ImGui::Text("游戏状态: %s", _game.isGameEnded() ? "已结束" : _game.isGamePaused() ? "暂停中" : "进行中");

    ImGui::Separator();
    ImGui::Text("退出 / 重进测试:");
    if (button("退出当前关卡", "调用 quitLevel() 完整清理当前关卡状态")) _game.quitLevel();
    ImGui::SameLine();
    if (button("重进当前关卡", "quitLevel() -> forceEnterLevel() 模拟退出后重进")) {
        _game.quitLevel();
        enter(current);
    }
    askLevel("重进目标关卡", _againLevel);
    if (button("退出并进入##reenter", "退出当前关卡，然后进入指定关卡")) {
        _game.quitLevel();
        enter(_againLevel);
    }

    ImGui::Separator();
    if (button("一键胜利", "Trigger complete Win logic -> Save -> Popup")) _game.onLevelWin(_game.getLevelIdentity());
    ImGui::Separator();
    if (ImGui::Button("暂停菜单")) _game.pauseGame();
    _drawViewDebugSection();
}

void GameDebugController::_drawViewDebugSection() {
    ImGui::Separator();
    ImGui::Text("视图调试");
    IBoardView* board = _game.getView() ? _game.getView()->getBoardView() : nullptr;
    if (!board) return;
    float zoom = board->getZoom();
    if (ImGui::SliderFloat("缩放 (Zoom)", &zoom, board->getMinScale(), GlobalConfig::boardMaxScale, "%.3f"))
        board->setZoom(zoom);
    if (ImGui::Button("重置缩放")) board->setZoom(board->getMinScale());
}

// ---- Boards to look at

void GameDebugController::_drawBoardSetupSection() {
    ImGui::Separator();
    ImGui::Text("快速设置棋盘状态（仅调试用）");
    if (button("对角线扫光棋盘(14x10)", "创建/重建 DiagonalSweepBatchView 测试节点")) showSweep();
    if (button("一键接近胜利",
               "随机选一个宝石飞入缓冲区（含动画），其余全部放到正确位置。\n"
               "玩家只需将缓冲区宝石拖到空位即可获胜。"))
        nearlyWin();
}

void GameDebugController::showSweep() {
    constexpr int columns = 14, rows = 10;
    constexpr float side = BoardLayout::CellSize;
    constexpr const char* name = "DiagonalSweepDemo";
    engine::Node* grid = _game.getView()->getBoardView()->getGridRoot();
    const std::string picture =
        _game.getModel()->getConfigService()->getResourcePath(BoardVisualHelper::makeGemKey(1, false));
    const engine::SpriteFrame* gem = engine::SpriteFrameCache::get().getFrame(picture);
    if (!grid || !gem) return;

    const engine::Size sheet = gem->getTexture()->getContentSize();
    const engine::Rect& part = gem->getRect();
    const engine::Rect uv(part.minX() / sheet.width, part.minY() / sheet.height, part.size.width / sheet.width,
                          part.size.height / sheet.height);
    std::vector<QuadBatchNode::CellQuad> quads;
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const engine::Vec2 cell(float(column) - (columns - 1) / 2.0f, (rows - 1) / 2.0f - float(row));
            quads.push_back({cell * side, {side / 2, side / 2}, uv, float(row + column)});
        }
    if (engine::Node* before = grid->getChildByName(name)) before->removeFromParent();
    engine::Node* sweep = DiagonalSweepBatchView::create(gem->getTexture(), "xlz_all.png", quads, 0.04f, 0.6f, 0.25f);
    if (sweep) grid->addChild(sweep, 400, name);
}

void GameDebugController::nearlyWin() {
    BoardModel& board = *getBoardOf(_game.getModel());
    IBoardView& view = *_game.getView()->getBoardView();
    const int slot = board.findLeftmostEmptySlot();
    std::vector<int> cells;
    for (int i = 0; i < board.getBoardCellCount(); ++i)
        if (board.getCellColor(i) >= 0) cells.push_back(i);
    if (slot < 0 || cells.empty() || _game.isGameEnded()) return;

    // The board is cleared first, so that it is at no moment finished.
    for (const int cell : cells) {
        board.removePiece(cell);
        view.removeGem(cell);
    }
    const auto lay = [&board](int cell) { board.createGem(cell, board.getCellColor(cell), board.getCellColor(cell)); };
    const int parked = cells[size_t(base::chance::integer(0, int64_t(cells.size()) - 1))];
    lay(parked);
    view.createGem(parked, board.getGemColor(parked));
    _game.getBoardController()->executeSkillCommands(
        {{.type = SkillCommandType::Move, .fromIndex = parked, .toIndex = board.getSlotIndex(slot)}});
    for (const int cell : cells)
        if (cell != parked) lay(cell);
    _game.getBoardController()->refreshGemVisuals();
    view.setCellsOpen(cells, true);
}

}  // namespace Vellora

#endif
