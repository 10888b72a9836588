/*
 * Puts data into the variables that scenes read, and wraps callbacks for what scenes report back.
 * The setters pass name and text pairs to `setVariables`, while `on` and `callSoon` are often
 * combined by a view: the first picks out a notification, the second delays the answer to it.
 */
#include "JigsawGame/views/SceneTalk.h"

#include "JigsawGame/model/GlobalConfig.h"
#include "base/Texts.h"
#include "engine/actions/Instants.h"

namespace ns_JigsawPlay {

using vornutils::setVariables;

ScenePopup::OnNotify on(std::string notification, Callback callback) {
    return [=](const vornutils::QuiverNotifyData& told) {
        if (told.name == notification) callback();
    };
}

// The layer itself runs the action, so the callback isn't called inside the notification that
// asked for it, and may close the scene.
void callSoon(const ScenePopup& scene, Callback callback) {
    if (scene.isOpen()) scene.getLayer()->runAction(engine::Call::create(std::move(callback)));
}

void setPictureVariables(drovik::QuiverVornManager* scene, const ShownPicture& picture) {
    // Ids count from 0 but the scene from 1: id 0 is told as "1".
    setVariables(scene, {{"P-奖励物序号", std::to_string(picture.id + 1)},
                         {"P-奖励物纹理名", picture.fullImage},
                         {"P-奖励获得时间", picture.date}});
    if (const auto& home = picture.home)
        setVariables(scene, {{"P-飞行终点X", std::to_string(home->x)}, {"P-飞行终点Y", std::to_string(home->y)}});
}

void setPieceVariables(drovik::QuiverVornManager* scene, const std::string& image) {
    setVariables(scene, {{"P-色块状态", "通过"}, {"P-色块纹理", image}});
}

bool showsLevelRanges() {
    return !GlobalConfig::jigsawPlayLevelRangeTextDrovikFile.empty();
}

void setLevelRangeVariable(drovik::QuiverVornManager* scene, int start, int end) {
    setVariables(scene, {{"P-关卡范围", base::format("Level %d - %d", start, end)}});
}

std::optional<engine::Vec2> findInWorld(const engine::Node* node) {
    if (!node || !node->getParent()) return std::nullopt;
    return node->getPositionIn(nullptr);
}

}  // namespace ns_JigsawPlay
