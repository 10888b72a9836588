#include "drovik/loaders/NodeLoaderLibrary.h"

#include "drovik/loaders/kinds/ControlLoaders.h"
#include "drovik/loaders/kinds/ExtensionLoaders.h"
#include "drovik/loaders/kinds/LabelLoaders.h"
#include "drovik/loaders/kinds/LayerLoaders.h"
#include "drovik/loaders/kinds/ParticleLoaders.h"
#include "drovik/loaders/kinds/ScrollLoaders.h"
#include "drovik/loaders/kinds/SkeletonLoaders.h"
#include "drovik/loaders/kinds/SpriteLoaders.h"
#include "drovik/loaders/kinds/VornBakeNodeLoader.h"
#include "drovik/loaders/kinds/WidgetLoaders.h"
#include "drovik/materials/CustomMaterial.h"

namespace drovik {
namespace {

template <class Loader>
engine::RefPtr<NodeLoader> makeLoader() {
    return engine::make<Loader>();
}

struct UsualLoader {
    const char* className;
    engine::RefPtr<NodeLoader> (*make)();
};

constexpr UsualLoader UsualLoaders[] = {
    {"CCNode", makeLoader<NodeLoader>},
    {"CCLayer", makeLoader<LayerLoader>},
    {"CCLayerColor", makeLoader<LayerColorLoader>},
    {"CCLayerGradient", makeLoader<LayerGradientLoader>},
    {"CCSprite", makeLoader<SpriteLoader>},
    {"CCLabelBMFont", makeLoader<LabelBMFontLoader>},
    {"CCLabelTTF", makeLoader<LabelTTFLoader>},
    {"CCScale9Sprite", makeLoader<Scale9SpriteLoader>},
    {"CCScrollView", makeLoader<ScrollViewLoader>},
    {"VORNFile", makeLoader<VORNFileLoader>},
    {"CCMenu", makeLoader<MenuLoader>},
    {"CCMenuItemImage", makeLoader<MenuItemImageLoader>},
    {"CCControlButton", makeLoader<ControlButtonLoader>},
    {"CCParticleSystemQuad", makeLoader<ParticleSystemQuadLoader>},
    {"SkeletonAnimation", makeLoader<SkeletonAnimationLoader>},
    {"SkeletonAnimation4", makeLoader<SkeletonAnimation4Loader>},
    {"WDFrameActionSprite", makeLoader<WDFrameActionSpriteLoader>},
    {"KVTParticleSystem", makeLoader<KVTCCParticleSystemQuadLoader>},
    {"RParticleSystem", makeLoader<RParticleSystemLoader>},
    {"VORNNodeButton", makeLoader<VORNNodeButtonLoader>},
    {"CCProgressTimer", makeLoader<ProgressTimerLoader>},
    {"UICheckBox", makeLoader<CheckBoxLoader>},
    {"UISlider", makeLoader<SliderLoader>},
    {"UIEditBox", makeLoader<EditBoxLoader>},
    {"CCTableView", makeLoader<TableViewLoader>},
    {"CCBlockTouchLayer", makeLoader<BlockTouchLayerLoader>},
    {"TiledPolygonSprite", makeLoader<TiledPolygonSpriteLoader>},
    {"VornBakeNode", makeLoader<VornBakeNodeLoader>},
    {"VORNPolygonClippingNode", makeLoader<PolygonClippingNodeLoader>},
    {"VORNPolygonClippingNode2", makeLoader<PolygonClippingNodeLoader>},
    {"MatteNode", makeLoader<MatteNodeLoader>},
    {"MatteRenderNode", makeLoader<MatteRenderNodeLoader>},
    {"VornSafeAreaLayer", makeLoader<VornSafeAreaLayerLoader>},
    {"CCVornLabel", makeLoader<VornLabelLoader>},
    {"CCSpriteI18n", makeLoader<SpriteI18nLoader>},
    {"CCVideoPlayer", makeLoader<VideoPlayerLoader>},
    {"CCLabelPlus", makeLoader<LabelPlusLoader>},
};

engine::RefPtr<NodeLoaderLibrary> sharedLibrary;

}  // namespace

NodeLoaderLibrary* NodeLoaderLibrary::getInstance() {
    if (!sharedLibrary) {
        sharedLibrary = engine::make<NodeLoaderLibrary>();
        sharedLibrary->registerDefaultNodeLoaders();
    }
    return sharedLibrary.get();
}

void NodeLoaderLibrary::destroyInstance() {
    sharedLibrary.reset();
}

NodeLoaderLibrary* NodeLoaderLibrary::newDefaultNodeLoaderLibrary() {
    auto* library = new NodeLoaderLibrary;
    library->autorelease();
    library->registerDefaultNodeLoaders();
    return library;
}

NodeLoaderLibrary::NodeLoaderLibrary() = default;
NodeLoaderLibrary::~NodeLoaderLibrary() = default;

void NodeLoaderLibrary::registerDefaultNodeLoaders() {
    CustomMaterial::install();
    for (const auto& [className, make] : UsualLoaders) registerNodeLoader(className, make().get());
}

void NodeLoaderLibrary::registerNodeLoader(const std::string& className, NodeLoader* loader) {
    _loaders.try_emplace(className, loader);
}

void NodeLoaderLibrary::unregisterNodeLoader(const std::string& className) {
    _loaders.erase(className);
}

void NodeLoaderLibrary::purge(bool release) {
    if (!release)
        for (const auto& [className, loader] : _loaders) loader->retain();
    _loaders.clear();
}

NodeLoader* NodeLoaderLibrary::getNodeLoader(const std::string& className) const {
    const auto found = _loaders.find(className);
    return found == _loaders.end() ? nullptr : found->second.get();
}

}  // namespace drovik
