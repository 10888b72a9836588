#include "hollix_sdk/HolliXClass/HollixAd/layer/SceneView.h"

#include "base/Log.h"
#include "drovik/builder/CCBReader.h"
#include "hollix_sdk/HolliXClass/HollixAd/AdFolders.h"

namespace house_ads {

SceneView::SceneView() = default;
SceneView::~SceneView() = default;

SceneView* SceneView::read(Text file, Text className, drovik::NodeLoader* loader) {
    // A library for each: a view is read in the middle of the one around it.
    drovik::NodeLoaderLibrary* library = drovik::CCBReader::newDefaultNodeLoaderLibrary();
    library->registerNodeLoader(className, loader);
    drovik::CCBReader reader(library);
    engine::Node* root = reader.readNodeGraphFromFile(file);
    auto* view = dynamic_cast<SceneView*>(root);
    if (view) view->setAnimationManager(reader.getAnimationManager());
    if (root && !view) base::log::error(Tag, "The root of %s is no %s.", file.c_str(), className.c_str());
    return view;
}

void SceneView::logWrongKind(Text name, const std::source_location& place) {
    base::log::error(Tag, "Assertion failed: \"%s\" is of the wrong kind. %s, %s, line %u", name.c_str(),
                     place.file_name(), place.function_name(), unsigned(place.line()));
}

void SceneView::setAnimationManager(drovik::VORNAnimationManager* manager) {
    leaveStage();
    _animationManager = manager;
    if (manager) manager->setDelegate(this);
}

bool SceneView::play(Text timeline) {
    if (!_animationManager || _animationManager->getSequenceId(timeline) == -1) return false;
    _animationManager->runAnimationsForSequenceNamed(timeline);
    return true;
}

void SceneView::enterStage() {
    if (!_animationManager) return;
    _animationManager->setDelegate(this);  // it may be back from under another scene
    if (!_animationManager->getRunningSequenceName().empty()) return;
    if (const int id = _animationManager->getAutoPlaySequenceId(); id != -1) _animationManager->runAnimations(id, 0);
}

void SceneView::leaveStage() {
    if (_animationManager) _animationManager->setDelegate(nullptr);
}

}  // namespace house_ads
