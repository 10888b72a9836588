/*
 * Opens the scene of one large picture, fills its inner scene with the picture's variables, and
 * passes the exit button on to `_cbClose`.
 */
#include "JigsawGame/views/ShowJigsawView.h"

#include "JigsawGame/model/GlobalConfig.h"

namespace ns_JigsawPlay {

void ShowJigsawView::show(const std::string& fullImage, int id, const std::string& date, float x, float y) {
    const ShownPicture picture{fullImage, id, date, engine::Vec2(x, y)};
    // Holds its own copy of the picture, as the scene may ask after `show` has returned.
    const auto fill = [picture](const std::string& name, drovik::QuiverVornManager* scene) {
        if (name == "奖励物浮层") setPictureVariables(scene, picture);
    };
    const auto close = [this] { callSoon(_layer, [this] { tell(_cbClose); }); };
    _layer.open(GlobalConfig::jigsawPlayTrophyDrovikFile, parentNode.get(), 0, on("点击退出按钮", close), fill);
}

}  // namespace ns_JigsawPlay
