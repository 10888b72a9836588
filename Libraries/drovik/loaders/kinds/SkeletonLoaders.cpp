/*
 * Creates skeleton nodes of two kinds and passes them their data file, atlas file and skin. Both
 * loaders use one table, which works because its setters are written against SkeletonNode and not
 * against either animation class.
 */
#include "drovik/loaders/kinds/SkeletonLoaders.h"

#include "skeleton/SkeletonNode.h"

namespace drovik {

using namespace VORNNodeProperty;
using skeleton::SkeletonNode;

engine::Node* SkeletonAnimationLoader::createNode(engine::Node*, VORNReader*) {
    return skeleton::SkeletonAnimation::create();
}

engine::Node* SkeletonAnimation4Loader::createNode(engine::Node*, VORNReader*) {
    return skeleton::SkeletonAnimation4::create();
}

/// The node builds its skeleton once it has both files, so their order plays no part.
const PropertyTable& SkeletonAnimationLoader::getProperties() const {
    // Makes a row that takes a Check value and does nothing with it, so the name is known to the
    // table but has no effect on the node.
    static const auto ignored = [](std::string_view name) {
        return PropertySetter(Check, name, [](SkeletonNode&, bool) {});
    };
    static const PropertyTable table(
        &NodeLoader::getProperties(),
        {
            {SpineSkel, "dataFile", [](SkeletonNode& node, const std::string& file) { node.setDataFile(file); }},
            {SpineAtlas, "atlasFile", [](SkeletonNode& node, const std::string& file) { node.setAtlasFile(file); }},
            {SpineSkin, "skin", [](SkeletonNode& node, const std::string& skin) { node.setSkin(skin); }},
            {SkelFrame, "frame", [](SkeletonNode&, const SkelFrameData&) {}},  // timelines play it
            ignored("autoPlay"),
            ignored("debugBones"),
            ignored("debugSlots"),
            ignored("debugBoundingRect"),
        });
    return table;
}

}  // namespace drovik
