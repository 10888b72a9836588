#include "vorn_utils/QCore/QUQuiverLayer.h"

#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNReader.h"
#include "drovik/script/BTManger.h"

namespace vornutils {

QUQuiverLayer* QUQuiverLayer::createQuiverLayer(const std::string& file, drovik::NodeLoaderLibrary* library) {
    auto* layer = new QUQuiverLayer;
    layer->autorelease();
    if (!library) library = drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
    const auto reader = engine::make<drovik::VORNReader>(library);
    engine::Node* root = reader->readNodeGraphFromFile(file);
    layer->_manager = reader->getQuiverVornManager();
    for (const auto& [node, manager] : *reader->getQuiverVornManagerMapPtr()) manager->setNotifyDevelopmentDelegate(layer);
    if (root) layer->addChild(root);
    return layer;
}

std::string QUQuiverLayer::runBehaviacWhitFunName(const std::string& name, const std::map<std::string, bool>& bools,
                                                  const std::map<std::string, std::string>& texts) {
    return _manager ? _manager->runBehaviacWhitFunName(name, bools, texts) : "";
}

void QUQuiverLayer::setCoderDataVar(const std::string& name, const std::string& value) {
    if (_manager) _manager->setCoderDataVar(name, value);
}

void QUQuiverLayer::setGlobalDataVar(const std::string& name, const std::string& value) {
    BTManger::getInstance()->setGlobalDataVar(name, value);
}

bool QUQuiverLayer::hasBehaviacWithFuncName(const std::string& name) const {
    if (!_manager) return false;
    const auto trees = _manager->getTreeTypeNameMap();
    const auto functions = trees.find("func");
    return functions != trees.end() && functions->second.contains(name);
}

void QUQuiverLayer::stopAllBehaviacs() {
    if (_manager) _manager->stopAllBehaviacTree();
}

void QUQuiverLayer::onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                                        const std::string& name, const std::string& param, bool isWait,
                                        engine::Node* node) {
    const engine::RefPtr<QUQuiverLayer> held(this);
    if (const auto notify = _notify) notify({manager, waiter, name, param, isWait, node});
}

void QUQuiverLayer::onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& data) {
    const engine::RefPtr<QUQuiverLayer> held(this);
    if (const auto callback = _subVars) callback(data);
}

}  // namespace vornutils
