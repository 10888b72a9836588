#include "daily_sign_in/views/TrophyPopup.h"

namespace dsi_activity {

namespace {

constexpr float PopupClosingDelay = 0.02f;

}  // namespace

void setTrophyLook(drovik::QuiverVornManager* scene, const TrophyData& trophy) {
    vornutils::setVariables(scene, {{"P-图片名", trophy.trophyImageName},
                                    {"P-图片plist", trophy.trophyPlistName},
                                    {"P-未完成图片名", trophy.trophyUnfinishedImageName},
                                    {"P-奖杯顶部Y坐标", std::to_string(trophy.trophyImageHeight)}});
}

void TrophyPopup::open(const std::string& file, engine::Node* parent, const TrophyData& trophy) {
    if (_scene.isOpen() || !parent || !_scene.load(file, [this](const auto& told) { _onNotifyTrophyShowPopup(told); }))
        return;
    setTrophyLook(_scene.getScene(), trophy);
    _scene.set({{"P-月份", std::to_string(trophy.month)}, {"P-年份", std::to_string(trophy.year)}});
    _scene.run("初始化");
    parent->addChild(_scene.getLayer());
}

void TrophyPopup::_onNotifyTrophyShowPopup(const vornutils::QuiverNotifyData& told) {
    if (told.name == "点击确认按钮") _destroyTrophyShowPopup();
}

void TrophyPopup::_destroyTrophyShowPopup() {
    if (_scene.isOpen())
        _scene.getLayer()->scheduleOnce([this](float) { _scene.close(); }, _closingKey, PopupClosingDelay);
}

}  // namespace dsi_activity
