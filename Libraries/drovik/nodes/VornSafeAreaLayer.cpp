#include "drovik/nodes/VornSafeAreaLayer.h"

#include "engine/stage/Director.h"
#include "engine/stage/View.h"

namespace drovik {

bool VornSafeAreaLayer::init() {
    const engine::Director& director = engine::Director::get();
    const engine::View* view = director.getView();
    cover(view ? view->getSafeAreaRect() : engine::Rect(director.getVisibleOrigin(), director.getVisibleSize()));
    return true;
}

void VornSafeAreaLayer::cover(const engine::Rect& area) {
    _rect = area;
    setContentSize({});
    setPosition(0, 0);
}

void VornSafeAreaLayer::setContentSize(const engine::Size&) {
    Layer::setContentSize(_rect.size);
}

void VornSafeAreaLayer::setPosition(float, float) {
    Layer::setPosition(_rect.origin.x, _rect.origin.y);
}

EditorVornSafeAreaLayer::EditorVornSafeAreaLayer() {
    EditorVornSafeAreaManager::getInstance()->addVornSafeAreaLayer(this);
}

EditorVornSafeAreaLayer::~EditorVornSafeAreaLayer() {
    EditorVornSafeAreaManager::getInstance()->removeVornSafeAreaLayer(this);
}

bool EditorVornSafeAreaLayer::init() {
    cover(EditorVornSafeAreaManager::getInstance()->getSafeAreaRect());
    return true;
}

EditorVornSafeAreaManager* EditorVornSafeAreaManager::getInstance() {
    static auto* manager = new EditorVornSafeAreaManager;
    return manager;
}

void EditorVornSafeAreaManager::updateSafeAreaRect(const engine::Rect& area) {
    _rect = area;
    for (EditorVornSafeAreaLayer* layer : _layers) layer->updateSafeArea(area);
}

void EditorVornSafeAreaManager::addVornSafeAreaLayer(EditorVornSafeAreaLayer* layer) {
    if (layer && !std::ranges::count(_layers, layer)) _layers.push_back(layer);
}

void EditorVornSafeAreaManager::removeVornSafeAreaLayer(EditorVornSafeAreaLayer* layer) {
    std::erase(_layers, layer);
}

}  // namespace drovik
