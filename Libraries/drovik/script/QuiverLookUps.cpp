// How scripts and the game find the nodes and sub-scenes of a scene.
#include "drovik/script/QuiverVornManager.h"
#include "engine/widgets/Control.h"
#include "skeleton/SkeletonNode.h"

namespace drovik {

engine::Node* QuiverVornManager::getNodeByKey(Text key, QuiverErrorInfo& error) const {
    const auto found = _nodes.find(key);
    // An entry may exist and hold no node; it counts as missing, so a caller without an error
    // always has a node.
    if (found != _nodes.end() && found->second) return found->second.get();
    error.set(QuiverErrorInfo::LookUp, "没找到【%s】中的【%s】节点", getQuiverId().c_str(), key.c_str());
    return nullptr;
}

engine::Control* QuiverVornManager::getControlByKey(Text key, QuiverErrorInfo& error) const {
    // Null has two meanings here: a missing node leaves a record in `error`, while a node of
    // another kind leaves none. The typed lookups below behave alike.
    return dynamic_cast<engine::Control*>(getNodeByKey(key, error));
}

skeleton::SkeletonAnimation* QuiverVornManager::getSpineByKey(Text key, QuiverErrorInfo& error) const {
    return dynamic_cast<skeleton::SkeletonAnimation*>(getNodeByKey(key, error));
}

skeleton::SkeletonAnimation4* QuiverVornManager::getSpine4ByKey(Text key, QuiverErrorInfo& error) const {
    // Matches only the SkeletonAnimation4 class; a node found by getSpineByKey is looked for as
    // the other class.
    return dynamic_cast<skeleton::SkeletonAnimation4*>(getNodeByKey(key, error));
}

// ---- In sub-scenes

QuiverVornManager* QuiverVornManager::getQuiverVornManagerByPath(Text path, QuiverErrorInfo& error) const {
    const auto found = _subManagers.find(path);
    // The map keeps its hold on the sub-scene; the caller gets a plain pointer and must not delete
    // it.
    if (found != _subManagers.end()) return found->second.get();
    error.set(QuiverErrorInfo::LookUp, "找不到这个路径[%s]对应的vorn文件", path.c_str());
    return nullptr;
}

// Takes no error, so an unknown path is simply null. Null can also mean that the sub-scene has no
// animation manager.
VORNAnimationManager* QuiverVornManager::getSubVORNAnimationManager(Text path) const {
    const auto found = _subManagers.find(path);
    return found == _subManagers.end() ? nullptr : found->second->getVORNAnimationManager();
}

engine::Node* QuiverVornManager::getSubvornNodeByKey(Text path, Text key, QuiverErrorInfo& error) const {
    const QuiverVornManager* scene = getQuiverVornManagerByPath(path, error);
    // The key is looked up by the sub-scene itself, so an error about a missing node carries the
    // sub-scene's id and not this scene's.
    return scene ? scene->getNodeByKey(key, error) : nullptr;
}

engine::Node* QuiverVornManager::findInSubScene(Text path, Text key, QuiverErrorInfo& error) const {
    // The path is tested first so that an unknown one gets the message below. getSubvornNodeByKey
    // would record a different text for it. The typed lookups for sub-scenes all pass through
    // here.
    if (_subManagers.contains(path)) return getSubvornNodeByKey(path, key, error);
    error.set(QuiverErrorInfo::LookUp, "[%s] 子vorn不存在", path.c_str());
    return nullptr;
}

engine::Control* QuiverVornManager::getSubvornControlByKey(Text path, Text key, QuiverErrorInfo& error) const {
    return dynamic_cast<engine::Control*>(findInSubScene(path, key, error));
}

skeleton::SkeletonAnimation* QuiverVornManager::getSubvornSpineByKey(Text path, Text key,
                                                                     QuiverErrorInfo& error) const {
    return dynamic_cast<skeleton::SkeletonAnimation*>(findInSubScene(path, key, error));
}

skeleton::SkeletonAnimation4* QuiverVornManager::getSubvornSpine4ByKey(Text path, Text key,
                                                                       QuiverErrorInfo& error) const {
    return dynamic_cast<skeleton::SkeletonAnimation4*>(findInSubScene(path, key, error));
}

}  // namespace drovik
