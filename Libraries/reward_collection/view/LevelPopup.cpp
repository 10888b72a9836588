#include "reward_collection/view/LevelPopup.h"

#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "vorn_utils/QCore/scripts/SceneScripts.h"

namespace rc {

namespace {

constexpr char PopupScene[] = "收集展示模块_收藏展示浮层.drovik";
constexpr RCCollectionViewAdaptationHelper::DiskSnapshotSpec PopupPlaceholder{"VtSqr7ZAMBgS", "展示图标",
                                                                              "PopupSnapshot"};

bool exists(const std::string& image, const std::string& plist) {
    if (image.empty()) return false;
    return plist.empty() ? engine::Files::get().isFile(image)
                         : engine::SpriteFrameCache::get().getFrame(image) != nullptr;
}

}  // namespace

RCCollectionPopupResolvedMedia RCCollectionPopupMediaController::resolvePopupImageAndPlist(
    const RCViewRowItemData& item) {
    if (exists(item.imageName, item.plistName)) return {item.imageName, item.plistName, false};
    return {item.popupImageName, item.popupPlistName, true};
}

vornutils::QUQuiverLayer* RCCollectionLevelPopupPresenter::createLayer(
    const RCViewRowItemData& item, const RCCollectionViewAdaptationHelper* adaptation,
    vornutils::QUQuiverLayer::NotifyCallback handler) {
    vornutils::QUQuiverLayer* layer = vornutils::loadSceneLayer(PopupScene);
    if (!layer) return nullptr;
    layer->registerOnNotify(std::move(handler));
    const auto media = RCCollectionPopupMediaController::resolvePopupImageAndPlist(item);
    const auto show = [&] {
        layer->setCoderDataVar("P-展示图标", media.imageName);
        layer->setCoderDataVar("P-展示图集", media.plistName);
        layer->runBehaviacWhitFunName("初始化");
        layer->runBehaviacWhitFunName("更新");
        return adaptation && adaptation->isPopupIconFitted();
    };
    if (adaptation)
        adaptation->showPicture(layer, PopupPlaceholder, media.imageName, media.plistName, show);
    else
        show();
    return layer;
}

}  // namespace rc
