/*
 * Builds the node tree of a scene from its messages, parents before children. For each message a
 * loader makes the node, the managers learn of the root, timelines are read and properties parsed;
 * only then is the node offered as a member to its target or the assigner. A node that holds
 * another scene file is swapped for that scene's root on the way. The animation and script
 * managers are shared by the whole tree, and the root they were given first is what later lookups
 * of targets rely on.
 */
#include "base/Log.h"
#include "drovik/loaders/NodeLoader.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/LostScene.h"
#include "drovik/reader/VORNBatchNode.h"
#include "drovik/reader/VORNFile.h"
#include "drovik/reader/VORNReader.h"
#include "text/batching/VornBatchProtocol.h"

namespace drovik {

/// Builds a node, binds it, then builds its children. Null leaves out the node and all below it.
engine::Node* VORNReader::readNodeGraph(engine::Node* parent, const DrovikInfo::Node& message) {
    NodeLoader* loader = findLoader(message);
    engine::Node* node = loader ? loader->loadNode(parent, this) : nullptr;
    if (!node) {
        logLeftOut(message, "没有找到Node解析器【" + readCachedString(message.classname()) + "】");
        return nullptr;
    }
    // Keeps the holder from being freed when the inner root takes over `node` below, and lets the
    // two be compared afterwards.
    const engine::RefPtr<engine::Node> alive(node);
    const std::string &quiverName = readCachedString(message.quivername()),
                      &quiverKey = readCachedString(message.quiverkey());

    setRootNodeForOrtherManger(node);
    // Labels choose merged letters by themselves, and this one has no parent yet that could tell it the area.
    if (!_frames.areaId.empty() && loader->as.text(*node)) VornBatchProtocol::of(*node).setMergeID(_frames.areaId);
    // Refills a set of names that belongs to the reader, not to the node, so it describes this
    // node only until the first child is read.
    readAnimatedProperties(node, message);
    if (!loader->parseProperties(node, parent, this, message, quiverName, quiverKey)) return nullptr;
    if (auto* listener = loader->as.editorListener(*node)) listener->onEditorNodeLoaded();

    // The exact type is compared, so a class derived from VORNFile is kept as an ordinary node.
    if (typeid(*node) == typeid(VORNFile)) {
        node = takeInnerRoot(node, parent);
        if (!node) {
            logLeftOut(message, "加载失败了");
            if (parent) parent->setAttachment(engine::make<LostScene>().get());
            return nullptr;
        }
    }
    const bool isReplaced = node != alive;

    node->setCascadeOpacityEnabled(true);
    if (!quiverName.empty()) assignQuiverName(quiverName, quiverKey, node);
    const std::string& member = readCachedString(message.membertarget() ? message.membername() : -1);
    assignVORNMemberVariable(message.membertarget(), member, readCachedString(message.classname()), node);
    assignCustomProperty(loader, node);
    for (const DrovikInfo::Node& child : message.children()) node->addChild(readNodeGraph(node, child));

    // After a swap the loader is still the holder's, not the inner root's, so no listener hears of
    // the node here.
    if (!isReplaced) {
        NodeLoaderListener* listener = loader->as.listener(*node);
        if (!listener) listener = _listener;
        if (listener) listener->onNodeLoaded(node, loader);
    }
    return node;
}

NodeLoader* VORNReader::findLoader(const DrovikInfo::Node& message) const {
    NodeLoader* loader = _library->getNodeLoader(readCachedString(message.classname()));
    return loader ? loader : _library->getNodeLoader(readCachedString(message.fallbackclassname()));
}

/// The root of the inner scene takes the place of its holder. Where the holder is itself a scene's root, it stays and
/// gets the inner root as a child. Null when there is no inner scene.
engine::Node* VORNReader::takeInnerRoot(engine::Node* node, engine::Node* parent) {
    auto* holder = static_cast<VORNFile*>(node);
    const engine::RefPtr<engine::Node> inner(holder->getVORNFileNode());
    if (!inner) return nullptr;
    holder->setVORNFileNode(nullptr);
    // The managers may know this holder as their root by now, so a swap would leave them with a
    // node outside the tree.
    if (!parent) {
        holder->addChild(inner.get());
        return holder;
    }
    // The outer scene decides where its inner scene stands: the inner root's own values for these
    // are overwritten.
    inner->setPosition(holder->getPosition());
    inner->setRotation(holder->getRotation());
    inner->setScaleX(holder->getScaleX());
    inner->setScaleY(holder->getScaleY());
    inner->setTag(holder->getTag());
    inner->setVisible(holder->isVisible());
    // Timelines of the outer scene were registered for the holder before the swap, so they must
    // move in order to drive the inner root.
    _animationManager->moveAnimationsFromNode(holder, inner.get());
    return inner.get();
}

void VORNReader::logLeftOut(const DrovikInfo::Node& message, const std::string& why) const {
    if (!_scene->has_root()) return;  // a file without a scene is no node's fault
    base::log::error("scene", "文件【%s】节点名字【%s】quiverName【%s】%s",
                     _animationManager->getVORNFileName().c_str(), readCachedString(message.membername()).c_str(),
                     readCachedString(message.quivername()).c_str(), why.c_str());
}

void VORNReader::makeBatchNode(engine::Node& root) {
    VORNBatchNode* batch = VORNBatchNode::create();
    batch->setRootNode(&root, _animationManager.get());
    batch->setBatchPlistSpriteNames(_frameNames);
    root.setAttachment<VORNBatchNode>(batch);
}

// Called for each node that a loader makes, but a manager takes just the first one, which is the
// root as parents come first. The two managers are checked apart, since the script manager may
// have a root already.
void VORNReader::setRootNodeForOrtherManger(engine::Node* node) {
    if (!_animationManager->getRootNode()) {
        auto& batch = VornBatchProtocol::of(*node);
        batch.isRoot = true;
        _animationManager->setRootNode(node);
        if (_isBatch) {
            _animationManager->setAreaId(_frames.areaId);
            batch.setMergeID(_frames.areaId);
            makeBatchNode(*node);
        }
    }
    if (!_scriptManager || _scriptManager->getRootNode()) return;
    _scriptManager->setRootNode(node);
    node->setAttachment<QuiverVornManager>(_scriptManager.get());
    if (!_hasScripts) return;
    _scriptManagers->try_emplace(node, _scriptManager);
    std::vector<RootVornManger> scenes = _scriptManager->getRootList();
    // The list is taken out, extended and set back; this scene goes last, with an empty name.
    scenes.push_back({"", _scriptManager});
    _scriptManager->setRootList(std::move(scenes));
}

/// The node bears the key as its name too, so that tests and the log can name it.
void VORNReader::assignQuiverName(const std::string& name, const std::string& quiverKey, engine::Node* node) {
    node->setName(quiverKey);
    if (_scriptManager)
        _scriptManager->onAssignVORNQuiverVornManagerQuiverName(_scriptManager.get(), name, quiverKey, node);
}

// Other types give null, and so no assignment. The document root is set before members are
// assigned, so a root can be offered to itself.
engine::Ref* VORNReader::findTarget(int targetType) const {
    if (targetType == int(TargetType::Owner)) return _owner.get();
    return targetType == int(TargetType::DocumentRoot) ? _animationManager->getRootNode() : nullptr;
}

void VORNReader::assignVORNMemberVariable(int targetType, const std::string& name, const std::string& className,
                                          engine::Node* node) {
    engine::Ref* target = findTarget(targetType);
    if (!target) return;
    // Both calls are made each time, but the answer to the first alone decides. If the target is
    // no assigner or answers false, `_assigner` is offered the node as well.
    const auto offer = [&](VORNMemberVariableAssigner* assigner) {
        if (!assigner) return false;
        const bool taken = assigner->onAssignVORNMemberVariable(target, name, node);
        assigner->onAssignVORNMemberVariableWithClass(target, name, node, className);
        return taken;
    };
    if (!offer(dynamic_cast<VORNMemberVariableAssigner*>(target))) offer(_assigner);
}

void VORNReader::assignCustomProperty(NodeLoader* loader, engine::Node* node) {
    if (loader->getCustomProperties().empty()) return;
    // A copy: who hears of one may open another scene with the same loader.
    const NodeLoader::CustomProperties properties = loader->getCustomProperties();
    VORNMemberVariableAssigner* self = loader->as.assigner(*node);
    // Decided property by property: where the node takes one and refuses another, `_assigner`
    // hears of the refused one alone.
    for (const auto& [name, value] : properties)
        if (!(self && self->onAssignVORNCustomProperty(node, name, value)) && _assigner)
            _assigner->onAssignVORNCustomProperty(node, name, value);
}

}  // namespace drovik
