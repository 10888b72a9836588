/*
 * Starts, steps and ends the script trees of one scene. A new tree goes into _pendingTrees and
 * runs at once up to its first wait; update steps the active trees, takes in the pending ones and
 * then lets go of those whose names onTreeRunEnd has collected. parseTreeMapAndStartUpdate must
 * come after the root node and the sub-scenes are set, since it reads both. Methods that run or
 * stop trees hold a reference to the manager where a script could otherwise release it midway.
 */
#include "drovik/script/QuiverVornManager.h"

#include "base/Log.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/VornBehaviacTree.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "engine/widgets/Control.h"
#include "scene_format/ScriptActions.h"

namespace drovik {
namespace {

constexpr const char* TickKey = "__qsm_quiverSceneManger__sys";
constexpr float TickInterval = 0.016f;
constexpr const char* TreeFolder = "Quiver_BT/";

/// Trees that start each other without end would never let the game go on.
constexpr int MaxNestedTrees = 32;

// The flag is shared by all scenes. With 32 trees nested the next start is refused and logged
// once; after that every start is refused, even at a depth of 31, until the count is seen at 0
// again.
bool isNestedTooDeeply(const std::string& treeId) {
    static bool refused = false;
    const int nested = vorn::VornBehaviacTree::countNested();
    if (nested == 0) refused = false;
    if (nested >= MaxNestedTrees && !refused) {
        refused = true;  // until the outermost tree has returned, or each of them could start as many again
        base::log::error("script", "%s: trees start each other more than %d deep", treeId.c_str(), MaxNestedTrees);
    }
    return refused;
}

// A file at the plain path wins: "x" stays "x" if "x.xml" exists, and otherwise becomes
// "Quiver_BT/x" without a check that this one exists.
std::string findTreeFile(const std::string& treeId) {
    return engine::Files::get().isFile(treeId + ".xml") ? treeId : TreeFolder + treeId;
}

}  // namespace

QuiverVornManager::QuiverVornManager() = default;

QuiverVornManager::~QuiverVornManager() {
    // Trees go first: they were given this manager in init and may still use its members while
    // they stop.
    stopTrees();
    releaseButtons();
    // The tick is registered under the root node and TickKey, so the same pair is needed to take
    // it off.
    if (_rootNode) engine::Scheduler::get().unschedule(_rootNode.get(), TickKey);
    if (_messageListener) engine::Director::get().getEventDispatcher().removeListener(_messageListener.get());
}

void QuiverVornManager::setVORNAnimationManager(VORNAnimationManager* manager) {
    _animationManager = manager;
}

VORNAnimationManager* QuiverVornManager::getVORNAnimationManager() const {
    return _animationManager.get();
}

void QuiverVornManager::onAssignVORNQuiverVornManagerQuiverName(engine::Ref* target, Text name, Text key,
                                                                engine::Node* node) {
    onResolveVORNControlQuiver(target, name, key, node);
    // This link is weak. A control other than the root is also kept alive by its entry in
    // _buttons.
    _nodes[key] = node;
}

bool QuiverVornManager::onAssignVORNQuiverVornManagerQuiverPath(engine::Ref*, Text path,
                                                                QuiverVornManager* subManager) {
    _subManagers[path] = subManager;
    return true;
}

void QuiverVornManager::parseTreeMapAndStartUpdate() {
    // The root of each sub-scene becomes a node under the sub-scene's path, so look-ups by key can
    // find it. It replaces a node that already has this key.
    for (const auto& [path, manager] : _subManagers) _nodes[path] = manager->getRootNode();
    if (!_rootNode) return;
    // The scheduler gets only a weak link, so the tick doesn't keep the manager alive and does
    // nothing once it is gone.
    engine::Scheduler::get().schedule(
        [weak = engine::WeakPtr<QuiverVornManager>(this)](float seconds) {
            if (weak) weak->update(seconds);
        },
        _rootNode.get(), TickKey, TickInterval);
    listenToMessages();
}

void QuiverVornManager::setNotifyDevelopmentDelegate(NotifyDevelopmentDelegate* receiver) {
    _receiver = receiver ? receiver->getReceiverLink() : std::weak_ptr<NotifyDevelopmentDelegate>();
}

void QuiverVornManager::setNotifyDevelopmentDelegate4AllChildren(NotifyDevelopmentDelegate* receiver) {
    setNotifyDevelopmentDelegate(receiver);
    for (const auto& [path, manager] : _subManagers) manager->setNotifyDevelopmentDelegate4AllChildren(receiver);
}

NotifyDevelopmentDelegate* QuiverVornManager::getNotifyDevelopmentDelegate() const {
    // The lock ends with this statement, so the pointer doesn't keep the receiver alive; use it at
    // once and don't store it.
    return _receiver.lock().get();
}

// The result points into _trees and holds only until setTreeMap replaces the map.
const std::string* QuiverVornManager::findTree(const std::string& category, const std::string& name) const {
    const auto names = _trees.find(category);
    if (names == _trees.end()) return nullptr;
    const auto found = names->second.find(name);
    return found == names->second.end() ? nullptr : &found->second;
}

std::string QuiverVornManager::runBehaviacWhitFunName(const std::string& function, const Bools& bools,
                                                      const Texts& texts) {
    const std::string* tree = findTree("func", function);
    return tree ? runBehaviacTree(*tree, bools, texts) : std::string();
}

std::string QuiverVornManager::runBehaviacTree(const std::string& treeId, const Bools& bools, const Texts& texts) {
    const engine::RefPtr<QuiverVornManager> alive(this);
    // The tree may end or be dropped during its own run, and its name is read afterwards. The name
    // comes back even if the tree has already ended.
    const engine::RefPtr<vorn::VornBehaviacTree> tree(createBehaviacTree(treeId, bools, texts));
    if (!tree) return {};
    tree->runBehaviacTree();
    return tree->getTreeName();
}

vorn::VornBehaviacTree* QuiverVornManager::createBehaviacTree(const std::string& treeId, const Bools& bools,
                                                              const Texts& texts) {
    // The number keeps names apart when one tree runs several times, as in "login::1" and
    // "login::2". A refused start uses up a number too.
    const std::string name = treeId + "::" + std::to_string(getTreeIndex());
    if (isNestedTooDeeply(treeId)) return nullptr;
    auto& workspace = BTManger::getInstance()->getWorkspace();
    const auto agent = workspace.makeAgent(std::string(scene_format::ScriptAgentType));
    if (!agent || !agent->setTree(findTreeFile(treeId))) return nullptr;

    // The cast is unchecked and relies on the workspace making a VornBehaviacTree for
    // ScriptAgentType.
    auto* tree = static_cast<vorn::VornBehaviacTree*>(agent.get());
    tree->init(this, name, {bools, texts});
    // _pendingTrees takes a reference here, which keeps the returned bare pointer valid after
    // agent goes out of scope.
    addBehaviacTree(tree, name);
    return tree;
}

bool QuiverVornManager::hasAllScripts() const {
    auto& workspace = BTManger::getInstance()->getWorkspace();
    for (const auto& [category, trees] : _trees)
        for (const auto& [name, treeId] : trees)
            if (!workspace.loadTree(findTreeFile(treeId))) return false;
    return true;
}

void QuiverVornManager::addBehaviacTree(vorn::VornBehaviacTree* tree, Text treeName) {
    _pendingTrees[treeName] = tree;
}

void QuiverVornManager::removeBehaviacTree(Text treeName) {
    // The entry leaves the map before stop runs, so a removal of the same name from within finds
    // nothing, while the extracted entry keeps the tree alive until stop returns.
    if (const auto entry = _activeTrees.extract(treeName)) entry.mapped()->stop();
}

void QuiverVornManager::updateTreeWithName(Text, Text treeName, Text) {
    // A tree that is still pending is not found, and the call does nothing.
    if (const auto found = _activeTrees.find(treeName); found != _activeTrees.end()) found->second->updateBySubTree();
}

void QuiverVornManager::update(float) {
    const engine::RefPtr<QuiverVornManager> alive(this);
    auto trees = std::move(_steppedTrees);
    // The loop below steps this copy, which has its own references, so a script may start, end or
    // stop trees without upsetting it.
    for (const auto& [name, tree] : _activeTrees) trees.push_back(tree);
    for (const auto& tree : trees) tree->update();
    // Merging comes after the steps, so a tree started in this tick is first stepped in the next.
    // It comes before the removal, because a tree that ended in its very first run is still
    // pending although its name is in _endedTrees, and removeBehaviacTree searches only the active
    // ones.
    _activeTrees.merge(_pendingTrees);

    // Names added while these trees stop go into the fresh list and wait for the next tick.
    const auto ended = std::exchange(_endedTrees, {});
    for (const auto& name : ended) removeBehaviacTree(name);
    // Clearing drops the references now, not a tick later, yet leaves the vector its capacity.
    trees.clear();
    _steppedTrees = std::move(trees);
}

void QuiverVornManager::stopAllBehaviacTree() {
    const engine::RefPtr<QuiverVornManager> alive(this);
    stopTrees();
    if (_animationManager) _animationManager->stopAllNodeAction();
    // A copy, so the map may change and sub-scenes may go while timelines stop. Sub-scenes lose
    // only their timelines here; their own trees are not stopped.
    const auto subManagers = _subManagers;
    for (const auto& [path, manager] : subManagers)
        if (manager->_animationManager) manager->_animationManager->stopAllNodeAction();
}

void QuiverVornManager::stopTrees() {
    // Both maps are emptied before any tree stops, so a tree started meanwhile lands in the new
    // _pendingTrees and survives.
    auto active = std::exchange(_activeTrees, {});
    auto pending = std::exchange(_pendingTrees, {});
    // All of them first: what one lets go must not step another.
    for (const auto* trees : {&active, &pending})
        for (const auto& [name, tree] : *trees) tree->stop();
}

}  // namespace drovik
