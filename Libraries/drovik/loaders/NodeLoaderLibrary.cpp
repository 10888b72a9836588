#include "drovik/loaders/NodeLoaderLibrary.h"

#include "drovik/loaders/ControlLoaders.h"
#include "drovik/loaders/LabelLoaders.h"
#include "drovik/loaders/LayerLoaders.h"
#include "drovik/loaders/ParticleLoaders.h"
#include "drovik/loaders/ScrollLoaders.h"
#include "drovik/loaders/SkeletonLoaders.h"
#include "drovik/loaders/SpriteLoaders.h"
#include "drovik/loaders/WidgetLoaders.h"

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
    {"WDFrameActionSprite", makeLoader<StandInLoader>},
    {"KVTParticleSystem", makeLoader<StandInLoader>},
    {"RParticleSystem", makeLoader<StandInLoader>},
    {"VORNNodeButton", makeLoader<StandInLoader>},
    {"CCProgressTimer", makeLoader<ProgressTimerLoader>},
    {"UICheckBox", makeLoader<CheckBoxLoader>},
    {"UISlider", makeLoader<SliderLoader>},
    {"UIEditBox", makeLoader<StandInLoader>},
    {"CCTableView", makeLoader<TableViewLoader>},
    {"CCBlockTouchLayer", makeLoader<StandInLoader>},
    {"TiledPolygonSprite", makeLoader<StandInLoader>},
    {"VornBakeNode", makeLoader<StandInLoader>},
    {"VORNPolygonClippingNode", makeLoader<StandInLoader>},
    {"VORNPolygonClippingNode2", makeLoader<StandInLoader>},
    {"MatteNode", makeLoader<StandInLoader>},
    {"MatteRenderNode", makeLoader<StandInLoader>},
    {"VornSafeAreaLayer", makeLoader<StandInLoader>},
    {"CCVornLabel", makeLoader<StandInLoader>},
    {"CCSpriteI18n", makeLoader<StandInLoader>},
    {"CCVideoPlayer", makeLoader<VideoPlayerLoader>},
    {"CCLabelPlus", makeLoader<StandInLoader>},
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
    for (const auto& [className, make] : UsualLoaders) registerNodeLoader(className, make().get());
}

void NodeLoaderLibrary::registerNodeLoader(const std::string& className, NodeLoader* loader) {
    _loaders.try_emplace(className, loader);
}

void NodeLoaderLibrary::unregisterNodeLoader(const std::string& className) {
    _loaders.erase(className);
}

void NodeLoaderLibrary::purge() {
    _loaders.clear();
}

NodeLoader* NodeLoaderLibrary::getNodeLoader(const std::string& className) const {
    const auto found = _loaders.find(className);
    return found == _loaders.end() ? nullptr : found->second.get();
}

}  // namespace drovik
