/*
 * Creates plain, coloured and gradient layers and nodes that hold another scene file, and lists
 * their properties. The coloured and the gradient table both extend that of the plain layer, while
 * the one for scene files starts from NodeLoader's. Creation takes nothing from the parent or the
 * reader; values come later through the tables.
 */
#include "drovik/loaders/kinds/LayerLoaders.h"

#include "drovik/reader/VORNFile.h"
#include "engine/sprites/ColorLayer.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::ColorLayer, engine::GradientLayer, engine::Layer;

engine::Node* LayerLoader::createNode(engine::Node*, VORNReader*) {
    return Layer::create();
}

const PropertyTable& LayerLoader::getProperties() const {
    // The mouse and keyboard entries do nothing, but they keep the names known, so a scene file
    // that has them is still accepted.
    static const PropertyTable table(&NodeLoader::getProperties(),
                                     {
                                         {Check, "isTouchEnabled", &Layer::setTouchEnabled},
                                         {Check, "isAccelerometerEnabled", &Layer::setAccelerometerEnabled},
                                         {Check, "isMouseEnabled", [](Layer&, bool) {}},
                                         {Check, "isKeyboardEnabled", [](Layer&, bool) {}},
                                     });
    return table;
}

engine::Node* LayerColorLoader::createNode(engine::Node*, VORNReader*) {
    return ColorLayer::create();
}

const PropertyTable& LayerColorLoader::getProperties() const {
    static const PropertyTable table(&LayerLoader::getProperties(),
                                     {{BlendFunc, "blendFunc", &ColorLayer::setBlendFunc}});
    return table;
}

engine::Node* LayerGradientLoader::createNode(engine::Node*, VORNReader*) {
    return GradientLayer::create();
}

const PropertyTable& LayerGradientLoader::getProperties() const {
    // Extends the plain layer's table, not the coloured one's, so "blendFunc" is listed again. Its
    // setter belongs to ColorLayer and works here because a gradient layer is one too.
    static const PropertyTable table(&LayerLoader::getProperties(),
                                     {
                                         {Color3, "startColor", &GradientLayer::setStartColor},
                                         {Color3, "endColor", &GradientLayer::setEndColor},
                                         {Byte, "startOpacity", &GradientLayer::setStartOpacity},
                                         {Byte, "endOpacity", &GradientLayer::setEndOpacity},
                                         {BlendFunc, "blendFunc", &ColorLayer::setBlendFunc},
                                         {Point, "vector", &GradientLayer::setVector},
                                     });
    return table;
}

engine::Node* VORNFileLoader::createNode(engine::Node*, VORNReader*) {
    return VORNFile::create();
}

const PropertyTable& VORNFileLoader::getProperties() const {
    // The node made by createNode() starts without content; "vornFile" hands it the node of the
    // inner scene.
    static const PropertyTable table(&NodeLoader::getProperties(),
                                     {{VornFile, "vornFile", &VORNFile::setVORNFileNode}});
    return table;
}

}  // namespace drovik
