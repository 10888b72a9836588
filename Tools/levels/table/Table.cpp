/*
 * Plays a level through the game's own controller, which handles the taps, while the order of the
 * blocks is kept here. enter has to succeed before level() is asked, as _level is null until then.
 * Each tap ends with a look at whether the current block is right and the next can be opened.
 */
#include "levels/table/Table.h"

#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/LevelParser.h"
#include "deruvo/data/LevelSelectService.h"

namespace levels {

using namespace Vellora;

Table::Table() : _game("全局配置_分组27.json") {
    _controller.init(nullptr, &_game, nullptr, nullptr);
}

bool Table::enter(int number) {
    const auto& service = *_game.getConfigService();
    const int id = number < 0 ? number : LevelSelectService::resolveLevel(number, service.getMaxLevelId());
    auto* level = service.getLevelConfig(id);
    // The layout is read only while the level has no cells. A failure leaves before anything on
    // the table has changed.
    if (!level || (level->cells.empty() && !LevelParser::loadLevelLayout(level->layoutFile, *level))) return false;

    _level = level;
    GlobalConfig::currentLevelId = number;
    _game.initializeLevel({0, number});
    _game.getBoardModel()->initializeFromLevelData(*level);
    _controller.reset();
    _controller.setCurrentLevelIdentity({0, number});
    // Comes last, since it reads _level and the cells just laid.
    lockLaterBlocks();
    return true;
}

void Table::tap(int index) {
    _controller.handleGemInteraction({index});
    openNextBlocks();
}

void Table::lockLaterBlocks() {
    _block = _level->playMode == "Sequential" ? 1 : 0;
    _lastBlock = 0;
    // With _block at 0 the loop ends before its first step.
    for (int i = 0; _block && i < board().getBoardCellCount(); ++i) {
        if (board().getCellColor(i) < 0) continue;
        _lastBlock = std::max(_lastBlock, board().getCell(i).blockId);
        if (board().getCell(i).blockId > _block) _game.getBoardModel()->setGemDisabled(i, true);
    }
}

void Table::openNextBlocks() {
    const auto visitBlock = [this](auto visit) {
        for (int i = 0; i < board().getBoardCellCount(); ++i)
            if (board().getCell(i).blockId == _block && board().getCellColor(i) >= 0) visit(i);
    };
    while (_block > 0 && _block < _lastBlock) {
        bool isSolved = true;
        // A block number without cells stays solved and is passed over.
        visitBlock([&](int i) { isSolved &= board().getGemColor(i) == board().getCellColor(i); });
        if (!isSolved) return;
        ++_block;
        // visitBlock reads _block at each call, so this visits the block just opened.
        visitBlock([this](int i) {
            getBoardOf(&_game)->setGemDisabled(i, false);
            getBoardOf(&_game)->setGemSelectedSilent(i, false);
        });
    }
}

}  // namespace levels
