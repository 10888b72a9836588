#include "PlayedBoard.h"

#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/LevelParser.h"
#include "engine/sprites/ColorLayer.h"
#include "engine/stage/Director.h"

using namespace Vellora;
using engine::Node, engine::Size, engine::Vec2;

namespace {

constexpr float SlotStep = 84, SlotSize = 72;

}  // namespace

PlayedBoard* PlayedBoard::create(const std::string& configFile) {
    auto* board = new PlayedBoard(configFile);
    board->autorelease();
    return board;
}

PlayedBoard::PlayedBoard(const std::string& configFile) : _game(configFile) {
    const Size window = engine::Director::get().getWinSize();
    setContentSize(window);
    addChild(engine::GradientLayer::create({0x4B, 0x51, 0x80, 255}, {0x2A, 0x2F, 0x4F, 255}));

    _area = Node::create();
    _area->setContentSize({window.width, window.height * 0.66f});
    _area->setPosition(0, window.height * 0.24f);
    addChild(_area.get());
    _strip = Node::create();
    _strip->setPosition(0, window.height * 0.08f);
    addChild(_strip.get());

    _view = BoardView::create();
    _area->addChild(_view.get());
    _view->setPosition(_area->getContentSize().asPoint() / 2);
    Node* sky = Node::create();
    addChild(sky);
    _flights->setFlyElementNode(sky);
    _view->setOnFlyEffectRequest([this](auto... flight) { _flights->playFlyAnim(flight...); });
    _controller = std::make_unique<BoardController>();
    _controller->init(this, &_game, _view.get(), nullptr);
}

bool PlayedBoard::enter(int level) {
    LevelData* data = _game.getConfigService()->getLevelConfig(level);
    if (!data || (data->cells.empty() && !LevelParser::loadLevelLayout(data->layoutFile, *data))) return false;
    _game.getConfigService()->finishSpriteSheets();
    _level = GlobalConfig::currentLevelId = level;
    wonLevel = 0;
    _game.initializeLevel({0, level});
    board().initializeFromLevelData(*data);
    _controller->reset();
    _controller->setCurrentLevelIdentity({0, level});
    addStrip(board().getSlotCapacity() / SlotsPerRow);
    _view->setSlotAnchors(_anchors);
    _view->show({board().getGridData(), board().getCellColors(), board().getRows(), board().getCols(), "default"});
    return true;
}

void PlayedBoard::addStrip(int rows) {
    _strip->removeAllChildren();
    _anchors.clear();
    const Size size(SlotStep * SlotsPerRow + 16, SlotStep * float(rows) + 16);
    _strip->setContentSize(size);
    _strip->setPositionX((getContentSize().width - size.width) / 2);
    _strip->addChild(engine::ColorLayer::create({0xFB, 0xF3, 0xE4, 255}, size.width, size.height), -1);
    for (int slot = 0; slot < rows * SlotsPerRow; ++slot) {
        Node* anchor = engine::ColorLayer::create({0xE6, 0xD8, 0xBE, 255}, SlotSize, SlotSize);
        anchor->setPosition(8 + SlotStep * float(slot % SlotsPerRow) + (SlotStep - SlotSize) / 2,
                            size.height - 8 - SlotStep * float(slot / SlotsPerRow + 1) + (SlotStep - SlotSize) / 2);
        _strip->addChild(anchor);
        _anchors[slot] = anchor;
    }
}

Vec2 PlayedBoard::getPlaceOf(int index) {
    if (!board().isBoardIndex(index)) {
        const Node* anchor = _anchors.at(board().getSlotPosition(index));
        return anchor->convertToWorldSpace(anchor->getContentSize().asPoint() / 2);
    }
    engine::Rect cell;
    _view->getBoardGridCellWorldRect(board().indexToRow(index), board().indexToCol(index), &cell);
    return cell.center();
}

void PlayedBoard::onLevelWin(const LevelIdentity& identity) {
    if (std::exchange(wonLevel, identity.levelId)) return;
    const auto sweep = [this](float) {
        std::vector<int> cells;
        for (int i = 0; i < board().getBoardCellCount(); ++i)
            if (board().getCellColor(i) >= 0) cells.push_back(i);
        _view->playDiagonalSweepEffect(cells, board().getRows(), board().getCols(), 0.04f, [this] {
            if (onFinished) onFinished();
        });
    };
    scheduleOnce(sweep, "sweep", 1.8f);
}
