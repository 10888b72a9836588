#include "ActivityLib/Daily/UI/IG_CatPicture.h"

#include "ActivityLib/Daily/DailyHandler.h"

namespace actlib {

void IG_CatPicture::onNodeLoaded(engine::Node*, drovik::NodeLoader*) {
    bindButton("btn_kong_nei", &IG_CatPicture::onPlay);
    bindButton("btn_kong_wai", &IG_CatPicture::onTapBeside);
    setKeyboardEnabled(true);
}

void IG_CatPicture::onEnter() {
    DailyLayer::onEnter();
    playAnim("init");
    showDaysLeft();
}

void IG_CatPicture::onPlay(QCoreBtn*, int) {
    if (_canClick) DailyHandler::getInstance()->popupPlayClicked();
}

}  // namespace actlib
