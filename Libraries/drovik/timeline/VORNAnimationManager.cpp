#include "drovik/timeline/VORNAnimationManager.h"

#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "text/batching/areas/ModArea.h"

namespace drovik {

VORNAnimationManager* VORNAnimationManager::fromNode(const engine::Node* node) {
    return node ? dynamic_cast<VORNAnimationManager*>(node->getUserObject()) : nullptr;
}

engine::Size VORNAnimationManager::getContainerSize(const engine::Node* node) const {
    return node ? node->getContentSize() : _rootContainerSize;
}

const VORNAnimationManager::AnimatedNode* VORNAnimationManager::findNode(engine::Node* node) const {
    const auto found = _nodes.find(node);
    return found != _nodes.end() && found->second.node ? &found->second : nullptr;
}

VORNAnimationManager::AnimatedNode& VORNAnimationManager::needNode(engine::Node* node) {
    AnimatedNode& entry = _nodes[node];
    if (!entry.node) entry = {engine::WeakPtr<engine::Node>(node)};
    return entry;
}

void VORNAnimationManager::addNode(engine::Node* node, ChannelsByTimeline channels) {
    needNode(node).timelines = std::move(channels);
}

/// Forgets those that are gone.
engine::Vector<engine::Node> VORNAnimationManager::getAnimatedNodes() {
    engine::Vector<engine::Node> living;
    for (auto entry = _nodes.begin(); entry != _nodes.end();) {
        if (engine::Node* node = entry->second.node.get()) {
            living.push_back(node);
            ++entry;
        } else {
            entry = _nodes.erase(entry);
        }
    }
    return living;
}

const VORNAnimationManager::ChannelsByTimeline& VORNAnimationManager::getTimelinesOf(engine::Node* node) const {
    static const ChannelsByTimeline None;
    const AnimatedNode* entry = findNode(node);
    return entry ? entry->timelines : None;
}

const engine::Value& VORNAnimationManager::getBaseValue(engine::Node* node, const std::string& property) const {
    const AnimatedNode* entry = findNode(node);
    if (!entry) return engine::Value::Null;
    const auto found = entry->baseValues.find(property);
    return found == entry->baseValues.end() ? engine::Value::Null : found->second;
}

void VORNAnimationManager::setBaseValue(engine::Value value, engine::Node* node, const std::string& property) {
    needNode(node).baseValues[property] = std::move(value);
}

engine::Ref* VORNAnimationManager::getObject(engine::Node* node, const std::string& property) const {
    const AnimatedNode* entry = findNode(node);
    if (!entry) return nullptr;
    const auto found = entry->baseObjects.find(property);
    return found == entry->baseObjects.end() ? nullptr : found->second.get();
}

void VORNAnimationManager::setObject(engine::Ref* object, engine::Node* node, const std::string& property) {
    needNode(node).baseObjects[property] = object;
}

void VORNAnimationManager::moveAnimationsFromNode(engine::Node* from, engine::Node* to) {
    const auto found = _nodes.find(from);
    if (found == _nodes.end() || !found->second.node || from == to) return;
    AnimatedNode old = std::move(found->second);
    _nodes.erase(found);

    AnimatedNode& entry = needNode(to);
    const auto take = [](auto& there, auto& more) {
        more.merge(there);
        there = std::move(more);
    };
    take(entry.timelines, old.timelines);
    take(entry.baseValues, old.baseValues);
    take(entry.baseObjects, old.baseObjects);
    take(entry.pictures, old.pictures);
}

void VORNAnimationManager::setReaderPlist(std::set<std::string> sheets, std::set<std::string> merged) {
    _frames.sheets = std::move(sheets);
    _mergedSheets = std::move(merged);
}

void VORNAnimationManager::setAreaId(const std::string& areaId) {
    if (areaId == _frames.areaId) return;
    _frames.areaId = areaId;
    engine::EventDispatcher& events = engine::Director::get().getEventDispatcher();
    if (_mergeListener) events.removeListener(_mergeListener.get());
    _mergeListener.reset();
    if (areaId.empty()) return;
    _mergeListener = events.addCustomListener(mtp::ModArea::MergeFinished, [this](engine::CustomEvent* event) {
        if (*static_cast<const std::string*>(event->getUserData()) == getAreaId())
            resetSpriteFrameOfAllChildrenAnimtion();
    });
}

void VORNAnimationManager::addSpriteFrameForNode(engine::Node* node, const std::string& property,
                                                 const std::string& name, const std::string& sheet) {
    needNode(node).pictures[property] = {name, sheet};
}

void VORNAnimationManager::resetSpriteFrameOfAllChildrenAnimtion() {
    for (const auto& keyframe : _displayFrames) {
        const engine::Value& value = keyframe->getValue();  // sheet and name
        keyframe->setObject(getSpriteFrameByName(value[size_t(1)].asString(), value[size_t(0)].asString(), true));
    }
    for (auto& [address, entry] : _nodes) {
        for (const auto& [property, picture] : entry.pictures) {
            engine::RefPtr<engine::Ref>& object = entry.baseObjects[property];
            if (engine::SpriteFrame* frame = getSpriteFrameByName(picture.name, picture.sheet, true)) object = frame;
        }
    }
}

int VORNAnimationManager::getSequenceId(std::string_view name) const {
    for (const auto& sequence : _sequences)
        if (sequence->getName() == name) return sequence->getSequenceId();
    return -1;
}

VORNSequence* VORNAnimationManager::getSequence(int id) const {
    for (const auto& sequence : _sequences)
        if (sequence->getSequenceId() == id) return sequence.get();
    return nullptr;
}

float VORNAnimationManager::getSequenceDuration(std::string_view name) const {
    const VORNSequence* sequence = getSequence(getSequenceId(name));
    return sequence ? sequence->getDuration() : 0;
}

}  // namespace drovik
