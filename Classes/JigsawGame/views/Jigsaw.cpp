/*
 * Takes one picture on the map from its drawn board to its reward. show draws the board with the
 * pieces won so far; onMsg_addJigsawCell sends the next piece flying, and _onLanded puts it in its
 * cell. The light-up begins when both the report of a full picture and the last landing are in, in
 * either order. Then the board fades, the reward scene plays and the caller hears that the next
 * picture may come. A flight or reward whose scene doesn't load is skipped at once, so the chain
 * still ends.
 */
#include "JigsawGame/views/Jigsaw.h"

#include "JigsawGame/model/GlobalConfig.h"
#include "JigsawGame/views/AudioService.h"

namespace ns_JigsawPlay {
namespace {

constexpr int TextZ = 1, MarkZ = 2;
constexpr float BlockScale = 1;

}  // namespace

Jigsaw::Jigsaw() {
    AudioService::getInstance()->initAudio();
}

// ---- The board

void Jigsaw::setLevelRange(int start, int end) {
    _startLevel = start;
    _endLevel = end;
}

void Jigsaw::show(const BoardData& board, int progress, JigsawCellConfig* cells, int, const JigsawItem& item,
                  const std::string& date) {
    _clear();
    _item = item;
    _date = date;
    _pieces = board.getFillOrder();
    if (parentNode && _tiles.drawGround(board, *parentNode.get())) _drawColorLayer(progress, *cells);

    // The first board stands at once and tells nobody. A later one grows in and reports through
    // _onGrown, which is called directly when no board could be drawn.
    if (!std::exchange(_boardShown, true)) {
        _setNextTargetCell();
        _setLevelRangeText();
    } else if (_tiles.isDrawn()) {
        _loadTileMap();
    } else {
        _onGrown();
    }
}

void Jigsaw::_drawColorLayer(int progress, JigsawCellConfig& cells) {
    if (_pieces.empty()) return;
    // With 9 pieces, progress 3 draws 0 to 2 and aims at 3; progress 12 is clamped to 9 and aims
    // at 8, so _nextCell stays a valid index.
    const size_t won = std::clamp(progress, 0, int(_pieces.size()));
    for (size_t i = 0; i < won; ++i) _tiles.drawPiece(_pieces[i], cells.getCellRes(_pieces[i].color).passedImage);
    _nextCell = std::min(won, _pieces.size() - 1);
}

/// Lets the board grow in.
void Jigsaw::_loadTileMap() {
    _tiles.hide();
    _levelRangeLayer.close();
    AudioService::getInstance()->playNewBoardAppear();
    _tiles.growIn([this] { _onGrown(); });
}

void Jigsaw::_onGrown() {
    _setNextTargetCell();
    _setLevelRangeText();
    tell(_cbRewardAnimationCompleted);
}

/// The mark, unless it is there. False without its scene.
bool Jigsaw::_initCellNextLayer() {
    if (_markLayer.isOpen()) return true;
    const auto breathe = on("标记出现动画播放完毕", [this] { _markLayer.run("标记循环"); });
    if (!_markLayer.load(GlobalConfig::jigsawPlayBoardMarkDrovikFile, breathe)) return false;
    parentNode->addChild(_markLayer.getLayer(), MarkZ);
    return true;
}

void Jigsaw::_setNextTargetCell() {
    if (!_hasBoard() || !_initCellNextLayer()) return;
    QuiverLayer* mark = _markLayer.getLayer();
    mark->setPosition(_tiles.getPlaceOf(_pieces[_nextCell]));
    mark->setContentSize(_tiles.getTileSize());
    _markLayer.run("标记出现");
}

void Jigsaw::_setLevelRangeText() {
    if (!_tiles.hasGround() || !showsLevelRanges()) return;
    if (!_levelRangeLayer.load(GlobalConfig::jigsawPlayLevelRangeTextDrovikFile, nullptr)) return;
    _levelRangeLayer.getLayer()->setPosition(_tiles.getTextPlace());
    parentNode->addChild(_levelRangeLayer.getLayer(), TextZ);
    setLevelRangeVariable(_levelRangeLayer.getScene(), _startLevel, _endLevel);
    _levelRangeLayer.run("更新关卡范围");
}

void Jigsaw::removeUI() {
    // Asked before _clear wipes the answers: they decide which end the caller gets to hear.
    const bool betweenPictures = _jigsawFull || _tiles.isGrowing(), flying = _collectLayer.isOpen();
    _clear();
    if (betweenPictures)
        tell(_cbRewardAnimationCompleted);
    else if (flying)
        tell(_cbJigsawAnimationCompleted);
}

void Jigsaw::_clear() {
    for (ScenePopup* layer : {&_markLayer, &_levelRangeLayer, &_collectLayer, &_rewardLayer}) layer->close();
    _tiles.clear();
    _pieces.clear();
    _jigsawFull = false;
}

// ---- A piece flies in

void Jigsaw::onMsg_addJigsawCell(bool justCompleted, JigsawCellConfig* cells) {
    if (_jigsawFull) return;  // the next board will have this piece, and tell of its end
    // May tell RewardAnimationCompleted on the spot. The board is checked afterwards, as that
    // callback may have changed it.
    _tiles.finishGrowing();
    if (!_hasBoard()) return tell(_cbJigsawAnimationCompleted);
    // The piece still in flight goes to its cell, and its end is told, before _currentCell is
    // overwritten by the next.
    if (_collectLayer.isOpen()) {
        _markLayer.close();
        _placeCurrentCell();
        tell(_cbJigsawAnimationCompleted);
    }
    _processNextCellAnimation(justCompleted, *cells);
}

void Jigsaw::_processNextCellAnimation(bool justCompleted, JigsawCellConfig& cells) {
    _currentCell = _pieces[_nextCell];
    _currentImage = cells.getCellRes(_currentCell.color).passedImage;
    _getNextFillCoord();
    _markLayer.run("标记消失");
    // Without its scene the piece lands right here, so for a last piece JigsawCompleted is told
    // after the landing.
    if (!_initCellLayer(justCompleted)) _onLanded(justCompleted);
    if (justCompleted) tell(_cbJigsawCompleted);
}

bool Jigsaw::_initCellLayer(bool isLast) {
    const auto dress = [this](const std::string& name, drovik::QuiverVornManager* scene) {
        if (name == "拼图色块") setPieceVariables(scene, _currentImage);
    };
    // The flight plays under _showNode, not under the board's parent, so the target travels in
    // world coordinates.
    const engine::Vec2 socket = parentNode->convertToWorldSpace(_tiles.getPlaceOf(_currentCell));
    return _collectLayer.open(GlobalConfig::jigsawPlayTrophyCollectAnimDrovikFile, _showNode.get(), 0,
                              on("色块收集动画播放完毕", [this, isLast] { _onLanded(isLast); }), dress,
                              {{"P-色块嵌入坐标x", std::to_string(socket.x)},
                               {"P-色块嵌入坐标y", std::to_string(socket.y)},
                               {"P-缩放大小", std::to_string(BlockScale)},
                               {"P-是否最后一块", isLast ? "是" : "否"}});
}

void Jigsaw::_placeCurrentCell() {
    _collectLayer.close();
    _tiles.drawPiece(_currentCell, _currentImage);
}

/// A last piece that had no flight lands before the picture is reported full; that report goes on from here.
void Jigsaw::_onLanded(bool isLast) {
    _placeCurrentCell();
    // A last piece whose flight ends after the full report starts the light-up here. It gets no
    // new mark and no JigsawAnimationCompleted, since the picture's own end follows.
    if (_jigsawFull) return _deruvoFullAnimation();
    if (isLast) return;
    _setNextTargetCell();
    tell(_cbJigsawAnimationCompleted);
}

// ---- A picture is finished

void Jigsaw::onMsg_jigsawFull(const std::string&) {
    if (!_hasBoard()) return tell(_cbAnimationComplete);
    // A repeated report changes nothing. While the last piece still flies, _onLanded starts the
    // light-up instead, so it begins once.
    if (!std::exchange(_jigsawFull, true) && !_collectLayer.isOpen()) _deruvoFullAnimation();
}

void Jigsaw::_deruvoFullAnimation() {
    _markLayer.close();
    AudioService::getInstance()->playBoardComplete();
    _tiles.lightUp([this] { _initBoardLayer(); });
}

void Jigsaw::_initBoardLayer() {
    _tiles.fadeAway();
    _levelRangeLayer.close();
    const auto goOn = on("奖励物收集动画播放完毕", [this] { _onRewardShown(); });
    if (!_showNode || !_rewardLayer.load(GlobalConfig::jigsawPlayYearCellDrovikFile, goOn)) return _onRewardShown();
    setPictureVariables(_rewardLayer.getScene(), {_item.fullImage, _item.id, _date, findInWorld(iconNode.get())});
    _showNode->addChild(_rewardLayer.getLayer());
    _rewardLayer.run("初始化");
}

void Jigsaw::_onRewardShown() {
    _rewardLayer.close();
    // Lowered before the callback, so a removeUI called from there no longer reports a picture in
    // between.
    _jigsawFull = false;
    tell(_cbAnimationComplete);
}

}  // namespace ns_JigsawPlay
