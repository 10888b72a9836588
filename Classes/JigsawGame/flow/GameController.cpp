/*
 * Carries the model's state to the views: the board, the icon, the album and a picture opened from
 * the album. It keeps no copy of that state, so each call shows what the model holds at that
 * moment. A choice in the album comes back through the callback set in `init` and ends in
 * `showJigsawItem`.
 */
#include "JigsawGame/flow/GameController.h"

#include "JigsawGame/model/IGameModel.h"
#include "JigsawGame/model/Util.h"
#include "JigsawGame/views/ActivityIcon.h"
#include "JigsawGame/views/IJigsaw.h"
#include "JigsawGame/views/IShowAlbumView.h"
#include "JigsawGame/views/SceneTalk.h"
#include "JigsawGame/views/ShowJigsawView.h"
#include "engine/stage/Application.h"

namespace ns_JigsawPlay {

void GameController::init(IGameModel* model, IShowAlbumView* albumView, IShowJigsawView* jigsawView, IJigsaw* jigsaw,
                          IActivityIcon* activityIcon) {
    _model = model;
    _albumView = albumView;
    _jigsawView = jigsawView;
    _jigsaw = jigsaw;
    _activityIcon = activityIcon;
    if (!_albumView) return;
    // The callbacks hold `this`, so the controller must outlive the views' use of them;
    // `GameDirector::release` therefore drops the views first.
    _albumView->setCB_Select([this](int index) { showJigsawItem(index); });
    _albumView->setCB_Close([this] { _albumView->removeUI(); });
}

// With five pictures, 0 to 4 pass, while -1 and 5 don't. Without a model nothing passes.
bool GameController::isInAlbum(int index) const {
    return _model && index >= 0 && index < int(_model->getJigsawAlbum().size());
}

void GameController::drawJigsaw() {
    if (!_jigsaw || !_model) return;
    const JigsawUserInfo user = _model->getUserInfo();
    // A current index outside the album leaves the board as it is.
    if (!isInAlbum(user.currentIndex)) return;
    const JigsawItem item = _model->getJigsawItem(user.currentIndex);
    const std::string today = Util::getCurrentDate();
    _model->setCurrentDate(today);
    // The picture is loaded before the model is asked for its levels, board and cells below.
    _model->loadJigsaw(item.resource);
    _jigsaw->setLevelRange(_model->getStartLevel(), _model->getEndLevel());
    _jigsaw->show(_model->getBoardData(), user.progress, _model->getCellConfig(), _model->getTotalCellCount(), item,
                  today);
}

void GameController::drawActivityIcon() {
    if (_activityIcon) _activityIcon->show();
}

void GameController::showJigsawAlbum() {
    if (!_albumView || !_model) return;
    _albumView->show(_model->getJigsawAlbum(), _model->getRewardTimes(), _model->getStartLevels(),
                     _model->getEndLevels());
}

// Locked and current pictures end in a message, so what gets past both checks counts as finished.
void GameController::showJigsawItem(int index) {
    if (!isInAlbum(index)) return;
    const JigsawItem item = _model->getJigsawItem(index);
    if (item.status == JigsawStatus::Locked) return engine::Application::showMessageBox("该拼图未解锁", "提示");
    if (item.status == JigsawStatus::Current) return engine::Application::showMessageBox("该拼图未完成", "提示");
    if (!_jigsawView) return;

    const engine::Node* icon = _activityIcon ? _activityIcon->parentNode.get() : nullptr;
    // Where the icon's parent lies in the world, or (0, 0) if there is no icon or its place isn't
    // found.
    const engine::Vec2 home = findInWorld(icon).value_or(engine::Vec2());
    _jigsawView->setCB_Close([this] { _jigsawView->removeUI(); });
    _jigsawView->show(item.fullImage, item.id, _model->getRewardTimes()[index], home.x, home.y);
}

void GameController::quit() {
    if (_albumView) _albumView->removeUI();
    if (_jigsawView) _jigsawView->removeUI();
}

}  // namespace ns_JigsawPlay
