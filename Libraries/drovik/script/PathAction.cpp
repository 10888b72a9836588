/*
 * Builds the action that moves a node along a path read from a file.
 */
#include "drovik/script/PathAction.h"

#include "drovik/timeline/DrovikAnim.h"

namespace drovik {

engine::IntervalAction* makePathAction(const engine::Node& node, const std::string& file, engine::Vec2 from,
                                       engine::Vec2 to, bool rotate, QuiverErrorInfo& error) {
    const auto* parent = node.getParent();
    if (!parent) {
        error.set(QuiverErrorInfo::LookUp, "播放动画文件的节点，没有父节点，所以他不能播放");
        return nullptr;
    }
    auto* path = DrovikAnim::createFromAnimFile(file);
    if (!path) return nullptr;
    // A node's position is relative to its parent, so world points must be converted. Both ends
    // are set before getAction builds the movement.
    path->startPoint = parent->convertToNodeSpace(from);
    path->endPoint = parent->convertToNodeSpace(to);
    return path->getAction(rotate);
}

}  // namespace drovik
