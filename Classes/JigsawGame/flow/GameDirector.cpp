/*
 * Builds and owns the jigsaw's model, controller and views, and wires them together. The calls
 * come in the order `init`, `launch`, `draw`: `init` parses the configuration and creates the
 * parts, and `launch` gives the model its store. A new piece goes to the model, which calls the
 * board back; when the board's animation ends, the outcome goes on to the callbacks set from
 * outside.
 */
#include "JigsawGame/flow/GameDirector.h"

#include "JigsawGame/model/GameModel.h"
#include "JigsawGame/model/JigsawConfigParseService.h"
#include "JigsawGame/model/Util.h"
#include "JigsawGame/views/ActivityIcon.h"
#include "JigsawGame/views/Jigsaw.h"
#include "JigsawGame/views/ShowAlbumView.h"
#include "JigsawGame/views/ShowJigsawView.h"

namespace ns_JigsawPlay {

GameDirector::GameDirector() = default;

GameDirector::~GameDirector() {
    release();
}

void GameDirector::init(GameDelegate* delegate, const std::string& configPath) {
    // Makes a second `init` start afresh. The callbacks set from outside aren't touched, so they
    // may be set before this, as `JigsawGameController` does.
    release();
    _delegate = delegate;
    _configPath = configPath;
    _cellConfig = std::make_unique<JigsawCellConfig>();
    _jigsawConfig = std::make_unique<JigsawConfig>();
    JigsawConfigParseService::parse(_configPath, _cellConfig.get(), _jigsawConfig.get());

    _model = std::make_unique<GameModel>();
    _controller = std::make_unique<GameController>();
    _albumView.reset(ShowAlbumView::create());
    _jigsawView.reset(ShowJigsawView::create());
    _jigsaw.reset(Jigsaw::create());
    _activityIcon.reset(ActivityIcon::create());
    // Without a delegate the views exist but get no parent from here.
    if (_delegate) placeViews();
    connect();
    _controller->init(_model.get(), _albumView.get(), _jigsawView.get(), _jigsaw.get(), _activityIcon.get());
}

void GameDirector::placeViews() {
    _albumView->parentNode = _jigsawView->parentNode = _delegate->getShowNode();
    _jigsaw->parentNode = _delegate->getJigsawNode();
    _jigsaw->setShowNode(_delegate->getJigsawShowNode());
    _jigsaw->iconNode = _delegate->getActiveNode();
    _activityIcon->setParentNode(_delegate->getActiveNode());
}

void GameDirector::connect() {
    _activityIcon->setCB_click([this] { showJigsawAlbum(); });
    _model->setCB_addJigsawCell(
        [this](bool justCompleted, JigsawCellConfig* cells) { _jigsaw->onMsg_addJigsawCell(justCompleted, cells); });
    _model->setCB_jigsawFull([this](const std::string& fullImage) { _jigsaw->onMsg_jigsawFull(fullImage); });

    _jigsaw->setCB_JigsawAnimationCompleted([this] { tell(_cbJigsawAnimationCompleted); });
    // The icon answers the collected piece first, then board and icon are drawn again from the
    // model.
    _jigsaw->setCB_animationComplete([this] {
        _activityIcon->playCollectFeedbackAnimation();
        draw();
    });
    // The icon is locked and freed together with the map, so only where somebody listens.
    _jigsaw->setCB_JigsawCompleted([this] {
        if (_cbJigsawCompleted) _activityIcon->enableShowAreaBtn(false);
        tell(_cbJigsawCompleted);
    });
    _jigsaw->setCB_RewardAnimationCompleted([this] {
        if (_cbRewardAnimationCompleted) _activityIcon->enableShowAreaBtn(true);
        tell(_cbRewardAnimationCompleted);
    });
}

// Does nothing before `init`. The model gets plain pointers, so this object has to keep the store
// and the jigsaw model alive as long as the model uses them.
void GameDirector::launch() {
    if (!_model) return;
    _store = std::make_unique<JigsawStore>();
    _jigsawModel = std::make_unique<JigsawModel>();
    _model->init(_cellConfig.get(), _jigsawConfig.get(), _store.get(), _jigsawModel.get());
}

void GameDirector::draw() {
    if (!_controller) return;
    _controller->drawJigsaw();
    _controller->drawActivityIcon();
}

void GameDirector::onMsg_NewJigsawPiece() {
    if (!_model) return;
    // The date is taken once, so that board and model agree even if midnight passes between the
    // two calls. Both have it before the piece is added.
    const std::string today = Util::getCurrentDate();
    _jigsaw->setDate(today);
    _model->setCurrentDate(today);
    _model->addJigsawCell();
}

void GameDirector::onMsg_NewJigsawPieceAnimation() {
    if (_model)
        _model->addJigsawCellAnimation();
    else
        tell(_cbJigsawAnimationCompleted);
}

void GameDirector::preInitAlbumPools(int target, int perFrame) {
    if (_albumView) _albumView->preInitPools(target, perFrame);
}

void GameDirector::showJigsawAlbum() {
    if (_controller) _controller->showJigsawAlbum();
}

void GameDirector::quit() {
    if (!_controller) return;
    _controller->quit();
    _activityIcon->removeUI();
}

// May be called repeatedly, as resetting an empty pointer does nothing. Afterwards the null model
// and controller make the other calls return early.
void GameDirector::release() {
    _cellConfig.reset();
    _jigsawConfig.reset();
    // The views go before the controller and the model that their callbacks lead to. The store and
    // the jigsaw model go last, because the model was given pointers to them.
    _jigsaw.reset();
    _albumView.reset();
    _jigsawView.reset();
    _activityIcon.reset();
    _controller.reset();
    _model.reset();
    _store.reset();
    _jigsawModel.reset();
}

}  // namespace ns_JigsawPlay
