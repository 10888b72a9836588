/*
 * Declares the loaders by pairing a node class with the loader whose properties it continues,
 * through LoaderOf<node, base>. Nodes that need no properties beyond those of the base are plain
 * aliases; the others derive from the pairing and override getProperties() to add a table.
 */
#pragma once

#include "drovik/loaders/LoaderOf.h"
#include "drovik/loaders/kinds/ControlLoaders.h"
#include "drovik/loaders/kinds/ParticleLoaders.h"
#include "drovik/loaders/kinds/SpriteLoaders.h"
#include "drovik/loaders/kinds/WidgetLoaders.h"
#include "drovik/nodes/CCBlockTouchLayer.h"
#include "drovik/nodes/KVTCCParticleSystemQuad.h"
#include "drovik/nodes/MatteNode.h"
#include "drovik/nodes/PolygonClippingNode.h"
#include "drovik/nodes/TiledPolygonSprite.h"
#include "drovik/nodes/VORNNodeButton.h"
#include "drovik/nodes/VornSafeAreaLayer.h"
#include "drovik/nodes/WDFrameActionSprite.h"
#include "drovik/widgets/VORNEditBox.h"

/// Loaders of the scene engine's own nodes.
namespace drovik {

using BlockTouchLayerLoader = LoaderOf<CCBlockTouchLayer, LayerLoader>;
using VornSafeAreaLayerLoader = LoaderOf<VornSafeAreaLayer, NodeLoader>;
using MatteRenderNodeLoader = LoaderOf<MatteRenderNode, NodeLoader>;

class WDFrameActionSpriteLoader : public LoaderOf<WDFrameActionSprite, SpriteLoader> {
public:
    const PropertyTable& getProperties() const override;
};

class TiledPolygonSpriteLoader : public LoaderOf<TiledPolygonSprite, SpriteLoader> {
public:
    const PropertyTable& getProperties() const override;
};

// Continues ControlLoader, so what is specific to ControlButtonLoader isn't inherited.
class VORNNodeButtonLoader : public LoaderOf<VORNNodeButton, ControlLoader> {
public:
    const PropertyTable& getProperties() const override;
};

// Derives from NodeLoader directly and makes its node itself, unlike the loaders around it.
class MatteNodeLoader : public NodeLoader {
public:
    engine::Node* createNode(engine::Node* parent, VORNReader* reader) override;
    const PropertyTable& getProperties() const override;
};

class PolygonClippingNodeLoader : public LoaderOf<PolygonClippingNode, NodeLoader> {
public:
    const PropertyTable& getProperties() const override;
};

class KVTCCParticleSystemQuadLoader : public LoaderOf<KVTCCParticleSystemQuad, ParticleNodeLoader> {
public:
    const PropertyTable& getProperties() const override;
};

// Its nodes are VORNEditBox objects, which the inset, background and event setters require.
class EditBoxLoader : public LoaderOf<VORNEditBox, WidgetLoader> {
public:
    const PropertyTable& getProperties() const override;
};

}  // namespace drovik
