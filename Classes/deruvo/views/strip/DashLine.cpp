/*
 * Keeps a single dashed line on the strip. A caller picks the cell with `getMarkedCell` and hands
 * its row and anchor to `moveTo`, which glides the line within a row and loads it anew for another
 * row or parent.
 */
#include "deruvo/views/strip/DashLine.h"

#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/LevelData.h"
#include "deruvo/views/strip/UnlockHandlerManager.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Ease.h"
#include "engine/files/Files.h"

namespace Vellora {

std::string getGroupPrefix(const std::string& fallback) {
    const std::string& file = GlobalConfig::colorMatchMainLayerFile;
    const size_t mark = file.find("_Lirasto");
    return mark == std::string::npos ? fallback : file.substr(0, mark);
}

std::string DashLine::getFile() {
    const std::string& configured = GlobalConfig::colorMatchDashlineDrovikFile;
    return configured.empty() ? getGroupPrefix("分组7") + "_Lirasto_棋盘模块_缓存区_额外棋盘格_虚线.drovik"
                              : configured;
}

int DashLine::getMarkedCell(const UnlockHandlerManager& manager, int nextCell) {
    // Where three cells open at a time, next cell 4 marks 5. In row 0 of twelve cells, 11 would
    // mark 12, which is in the next row, so the result is -1.
    const int cell = nextCell + (GlobalConfig::colorMatchUnlockCells == 3 ? 1 : 0);
    const bool isInRow = cell < (manager.getPendingRow() + 1) * SlotsPerRow;
    return isInRow && cell < manager.getMostCells() ? cell : -1;
}

void DashLine::moveTo(int row, engine::Node* anchor) {
    if (!anchor) return;
    if (_line && _line->getParent() == anchor->getParent() && _row == row) {
        // A glide still under way would pull the line towards its old goal.
        _line->stopAllActions();
        auto* move = engine::MoveTo::create(0.3f, anchor->getPosition());
        _line->runAction(engine::Ease::create(move, engine::Curve::RateOut, 5));
        return;
    }
    remove();
    // If the scene can't be had, the line stays removed and the next call tries again.
    if (!engine::Files::get().isFile(getFile())) return;
    _line = loadSceneLayer(getFile());
    if (!_line) return;
    // One below the anchor's order, so it is drawn behind it.
    anchor->getParent()->addChild(_line.get(), anchor->getLocalZOrder() - 1);
    _line->setPosition(anchor->getPosition());
    _row = row;
}

void DashLine::remove() {
    if (_line) _line->removeFromParent();
    _line = nullptr;
    _row = -1;
}

}  // namespace Vellora
