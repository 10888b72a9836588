/*
 * Passes calls to the manager of one scene and turns what its scripts tell into a single data
 * object for one callback. Calls that need the manager check for it first, while global variables
 * go to a shared object and work without a scene.
 */
#include "vorn_utils/QCore/scripts/ScriptHost.h"

#include "drovik/script/BTManger.h"

namespace vornutils {

std::string ScriptHost::runBehaviacWhitFunName(const std::string& function, const std::map<std::string, bool>& bools,
                                               const std::map<std::string, std::string>& texts) {
    const engine::RefPtr<drovik::QuiverVornManager> manager = _manager;  // a script may take this object away
    // The empty text stands for a missing manager here.
    return manager ? manager->runBehaviacWhitFunName(function, bools, texts) : "";
}

// Looks only in the "func" group of the manager's trees, so a tree of the same name in another
// group doesn't count.
bool ScriptHost::hasBehaviacWithFuncName(const std::string& function) const {
    if (!_manager) return false;
    const auto& trees = _manager->getTreeTypeNameMap();
    const auto functions = trees.find("func");
    return functions != trees.end() && functions->second.count(function) > 0;
}

void ScriptHost::setCoderDataVar(const std::string& name, const std::string& value) {
    if (_manager) _manager->setCoderDataVar(name, value);
}

void ScriptHost::setGlobalDataVar(const std::string& name, const std::string& value) {
    BTManger::getInstance()->setGlobalDataVar(name, value);
}

void ScriptHost::stopAllBehaviacs() {
    if (_manager) _manager->stopAllBehaviacTree();
}

void ScriptHost::onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                                     const std::string& name, const std::string& param, bool isWait,
                                     engine::Node* node) {
    // The copy keeps the callable alive when the callback replaces itself or takes this object
    // away.
    if (const auto callback = notifyCallback) callback({manager, waiter, name, param, isWait, node});
}

}  // namespace vornutils
