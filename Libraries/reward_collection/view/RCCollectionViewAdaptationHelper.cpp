#include "reward_collection/view/RCCollectionViewAdaptationHelper.h"

#include "engine/files/Files.h"
#include "engine/pictures/Mipmaps.h"
#include "engine/sprites/Sprite.h"

namespace rc {

using engine::Node, engine::Size, engine::Sprite;
using Helper = RCCollectionViewAdaptationHelper;

namespace {

Size displayedSize(const Node& node) {
    const Size& size = node.getContentSize();
    return {size.width * std::abs(node.getScaleX()), size.height * std::abs(node.getScaleY())};
}

bool fitInto(Node& picture, const Size& room) {
    const Size& size = picture.getContentSize();
    if (std::min({size.width, size.height, room.width, room.height}) <= 0) return false;
    picture.setScale(std::min(room.width / size.width, room.height / size.height));
    return true;
}

Node* findByName(Node* root, std::string_view name) {
    if (!root || name.empty()) return nullptr;
    if (root->getName() == name) return root;
    for (const auto& child : root->getChildren())
        if (Node* found = findByName(child.get(), name)) return found;
    return nullptr;
}

Sprite* findSprite(Node* root, std::string_view name, std::string_view fallbackName) {
    auto* sprite = dynamic_cast<Sprite*>(findByName(root, name));
    return sprite ? sprite : dynamic_cast<Sprite*>(findByName(root, fallbackName));
}

std::string_view orEmpty(const char* name) {
    return name ? name : "";
}

}  // namespace

void Helper::showPicture(Node* root, const DiskSnapshotSpec& spec, const std::string& image, const std::string& plist,
                         const std::function<bool()>& show) const {
    const Size placeholder = prepareDiskSnapshotForTemplate(root, spec, image, plist);
    runDiskSnapshotFallbackFitIfNeeded(root, spec, placeholder, show());
}

// ---- Zones

bool Helper::fitIconToImageAdaptZone(Node* icon, const Node* zone) {
    if (!icon || !zone || !fitInto(*icon, displayedSize(*zone))) return false;
    const auto* sprite = dynamic_cast<Sprite*>(icon);
    if (icon->getScale() < 1 && sprite && sprite->getTexture()) engine::smoothenWhenSmaller(*sprite->getTexture());
    return true;
}

void Helper::handleLevelPopupNotify(const vornutils::QuiverNotifyData& told, const std::function<void()>& close) {
    if (told.name == "图标图集更新" && told.node && _popupAdaptZone)
        _popupIconFitted = fitIconToImageAdaptZone(told.node, _popupAdaptZone.get());
    else if (told.name == "绑定节点" && told.param == "展示图片适配区")
        _popupAdaptZone = told.node;
    else if (told.name == "点击确认按钮" || told.name == "关闭弹窗")
        close();
}

void Helper::onRowBindImageAdaptZone(RowState& state, int level, Node* zone) const {
    if (level < 1 || !zone) return;
    state.adaptZoneByLevel[level] = zone;
    markRowIconNotFitted(state, level);
}

void Helper::onRowIconAtlasUpdated(RowState& state, int level, Node* icon) const {
    const auto zone = state.adaptZoneByLevel.find(level);
    if (icon && zone != state.adaptZoneByLevel.end())
        state.iconFittedByLevel[level] = fitIconToImageAdaptZone(icon, zone->second.get());
}

bool Helper::isRowIconFittedByAdaptZone(const RowState& state, int level) const {
    const auto fitted = state.iconFittedByLevel.find(level);
    return fitted != state.iconFittedByLevel.end() && fitted->second;
}

void Helper::markRowIconNotFitted(RowState& state, int level) const {
    if (level >= 1) state.iconFittedByLevel[level] = false;
}

// ---- Placeholders

bool Helper::isDiskSnapshotImage(const std::string& image, const std::string& plist) const {
    return plist.empty() && !image.empty() && engine::Files::get().isFile(image);
}

Size Helper::getSpriteDisplaySize(Node* root, std::string_view name, std::string_view fallbackName) const {
    const Sprite* sprite = findSprite(root, name, fallbackName);
    return sprite ? displayedSize(*sprite) : Size();
}

void Helper::fitSpriteToDisplaySize(Node* root, std::string_view name, std::string_view fallbackName,
                                    const Size& size) const {
    if (name.empty()) return;
    if (Sprite* sprite = findSprite(root, name, fallbackName)) fitInto(*sprite, size);
}

Size Helper::prepareDiskSnapshotForTemplate(Node* root, const DiskSnapshotSpec& spec, const std::string& image,
                                            const std::string& plist) const {
    if (!spec.nodeName || !isDiskSnapshotImage(image, plist)) return {};
    return getSpriteDisplaySize(root, spec.nodeName, orEmpty(spec.fallbackNodeName));
}

void Helper::runDiskSnapshotFallbackFitIfNeeded(Node* root, const DiskSnapshotSpec& spec, const Size& size,
                                                bool alreadyFitted) const {
    if (!alreadyFitted) fitSpriteToDisplaySize(root, orEmpty(spec.nodeName), orEmpty(spec.fallbackNodeName), size);
}

}  // namespace rc
