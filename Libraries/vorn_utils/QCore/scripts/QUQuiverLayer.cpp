/*
 * Reads a scene file, keeps the manager of its scripts, and makes the layer the receiver of what
 * the scripts tell. Both ways of opening a scene end in the same wiring and differ only in the
 * reader they use.
 */
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

#include "drovik/loaders/NodeLoaderLibrary.h"
#include "vorn_utils/QCore/scripts/ScriptedScene.h"

namespace vornutils {

QUQuiverLayer* QUQuiverLayer::createQuiverLayer(const std::string& file, drovik::NodeLoaderLibrary* library) {
    return createWith(readScriptedScene(library, file));
}

QUQuiverLayer* QUQuiverLayer::creatBatchQuiverLayer(const std::string& file, const std::set<std::string>& sheets,
                                                    const std::set<std::string>& merged) {
    const auto reader = engine::make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
    // The sheets and the batch mode have to be set before the reader is given the file.
    reader->setPlist(sheets, merged);
    reader->setBatch(true);
    return createWith(readScriptedScene(*reader, file));
}

QUQuiverLayer* QUQuiverLayer::createWith(const ScriptedScene& scene) {
    auto* layer = engine::create<QUQuiverLayer>();
    layer->setQuiverVornManger(scene.manager.get());
    scene.setReceiver(layer);
    layer->addChild(scene.root.get());
    return layer;
}

void QUQuiverLayer::onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& data) {
    // Calls a copy, so a callback that replaces itself isn't destroyed while it runs. The enter
    // and exit callbacks do the same.
    if (const auto callback = _subVarsCallback) callback(data);
}

void QUQuiverLayer::onEnter() {
    Layer::onEnter();
    if (const auto callback = _enterCallback) callback();
}

void QUQuiverLayer::onExit() {
    Layer::onExit();
    if (const auto callback = _exitCallback) callback();
}

}  // namespace vornutils
