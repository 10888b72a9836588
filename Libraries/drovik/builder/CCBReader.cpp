#include "drovik/builder/CCBReader.h"

#include "base/Log.h"
#include "drovik/builder/EXControlButton.h"
#include "drovik/loaders/LoaderOf.h"
#include "drovik/loaders/kinds/ControlLoaders.h"
#include "drovik/reader/VORNReader.h"
#include "engine/files/Files.h"
#include "engine/stage/Director.h"
#include "scene_format/BuilderFiles.h"

namespace drovik {

namespace {

using namespace VORNNodeProperty;

constexpr int Everybody = 3;  // as the target of a callback

class EXControlButtonLoader : public LoaderOf<EXControlButton, ControlLoader> {
    const PropertyTable& getProperties() const override {
        static const PropertyTable table(
            &ControlLoader::getProperties(),
            {{Size, "preferedSize", [](EXControlButton& button, engine::Size size) { button.setPreferredSize(size); }},
             {Check, "zoomOnTouchDown", &EXControlButton::setZoomOnTouchDown},
             {Float, "scaleRatio", &EXControlButton::setScaleRatio}});
        return table;
    }
};

template <class List, class Condition>
void eraseIf(List& list, Condition fits) {
    list.erase(std::remove_if(list.begin(), list.end(), fits), list.end());
}

void leaveOutCode(DrovikInfo::Node& node, const DrovikInfo::VornFile& file) {
    const auto isCode = [&](const auto& property) {
        const int name = property.name();
        const bool isNamed = name >= 0 && name < file.stringcache_size();
        return !isNamed || !scene_format::isBuilderProperty(file.stringcache(name), property.type());
    };
    eraseIf(*node.mutable_properties(), isCode);
    eraseIf(*node.mutable_extraproperties(), isCode);
    for (auto& timeline : *node.mutable_animatedproperties()) eraseIf(*timeline.mutable_properties(), isCode);
    for (DrovikInfo::Node& child : *node.mutable_children()) leaveOutCode(child, file);
}

/// And all else by which a scene could reach beyond its own nodes.
void leaveOutCode(DrovikInfo::VornFile& file) {
    file.clear_quiver();
    file.clear_optlans();
    for (DrovikInfo::Sequences& timeline : *file.mutable_sequences()) {
        timeline.clear_wisekeyframes();
        timeline.clear_shakekeyframes();
        timeline.clear_shake2keyframes();
        eraseIf(*timeline.mutable_callbackkeyframes(), [](const auto& call) { return call.targettype() == Everybody; });
    }
    leaveOutCode(*file.mutable_root(), file);
}

}  // namespace

NodeLoaderLibrary* CCBReader::newDefaultNodeLoaderLibrary() {
    const NodeLoaderLibrary& usual = *NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
    auto* library = new NodeLoaderLibrary;
    library->autorelease();
    library->registerNodeLoader("EXControlButton", engine::make<EXControlButtonLoader>().get());
    for (const std::string name : scene_format::BuilderClasses)
        if (NodeLoader* loader = usual.getNodeLoader(name)) library->registerNodeLoader(name, loader);
    return library;
}

engine::Node* CCBReader::readNodeGraphFromFile(const std::string& name, engine::Ref* owner) {
    const std::string path = engine::Files::get().getFullPath(name);
    if (path.empty()) return nullptr;
    DrovikInfo::VornFile file;
    if (!file.ParseFromString(engine::Files::get().readText(path)) || !file.has_root()) {
        base::log::error("scene", "%s holds no scene.", path.c_str());
        return nullptr;
    }
    leaveOutCode(file);

    _animationManager = engine::make<CCBAnimationManager>();
    _animationManager->setVORNFileName(path);
    const auto reader = engine::make<VORNReader>(_library.get(), _assigner, _resolver, _listener);
    reader->setAnimationManager(_animationManager.get());
    reader->setVORNRootPath(path.substr(0, path.rfind('/') + 1));
    return reader->readNodeGraphFromData(&file, owner, engine::Director::get().getWinSize());
}

}  // namespace drovik
