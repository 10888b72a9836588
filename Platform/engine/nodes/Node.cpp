/*
 * Runs the tree of nodes: joining and leaving a parent, entering and leaving the stage, order and
 * drawing. Adding goes through adopt, which links the child, and arrive, which brings it on stage;
 * removal goes through leave. Handlers called on the way may change the same tree, so these steps
 * hold references, walk over copies of the child list and check parent and running state again
 * afterwards.
 */
#include "engine/nodes/Node.h"

#include <algorithm>

#include "engine/events/EventDispatcher.h"
#include "engine/nodes/NodeExtras.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace engine {

namespace {

/// Also true for the other node itself.
bool liesWithin(const Node* node, const Node* other) {
    while (node && node != other) node = node->getParent();
    return node;
}

}  // namespace

Node* Node::create() {
    return engine::create<Node>();
}

Node::Node() = default;

Node::~Node() {
    removeAllComponents();
    stopAllActions();
    unscheduleAllCallbacks();
    Director::get().getEventDispatcher().removeListenersOf(this);
    // Others may still hold a child, which must not point to a dead parent.
    for (const RefPtr<Node>& child : _children) child->_parent = nullptr;
    const auto gone = std::move(_extras);  // what hangs on the node may look at it as it goes
}

bool Node::init() {
    return true;
}

std::string Node::getDescription() const {
    return "Node " + (_name.empty() ? std::to_string(_tag) : "\"" + _name + "\"");
}

// ---- Adding

void Node::addChild(Node* child) {
    if (child) addChild(child, child->_localZ, child->_tag);
}

void Node::addChild(Node* child, int localZ) {
    if (child) addChild(child, localZ, child->_tag);
}

void Node::addChild(Node* child, int localZ, int tag) {
    const RefPtr<Node> self = this, held = child;  // handlers of the exit and the entrance may take both away
    if (!adopt(child, localZ)) return;
    // Set before arrive, so onEnter already sees the tag.
    child->_tag = tag;
    arrive(child);
}

void Node::addChild(Node* child, int localZ, std::string_view name) {
    const RefPtr<Node> self = this, held = child;
    if (!adopt(child, localZ)) return;
    child->_name = name;
    arrive(child);
}

bool Node::adopt(Node* child, int localZ) {
    // A node below itself would make a ring, and climbs to the root would never end.
    if (!child || liesWithin(this, child)) return false;
    if (child->_parent) {
        child->_parent->leave(child, false);
        if (child->_parent || liesWithin(this, child)) return false;  // a handler of the exit put one of them elsewhere
    }
    // The list stays sorted when the new child belongs at the end. After 0 and 5, another 5 needs
    // no sort, but 3 does. An earlier mark is kept.
    _childrenDirty |= !_children.empty() && _children.back()->_localZ > localZ;
    _children.emplace_back(child);
    child->_parent = this;
    child->_localZ = localZ;
    return true;
}

void Node::arrive(Node* child) {
    child->updateLookFromParent();
    // Off stage the child just waits; it enters when this node does.
    if (_running && !child->_running) child->onEnter();
}

// ---- Removing

void Node::leave(Node* child, bool cleanup) {
    const RefPtr<Node> self = this, held = child;  // handlers of the exit may take both away
    // Under another parent, or back under this one and on stage again. A child that a handler
    // merely removed has no parent and is still cleaned up.
    const auto isElsewhere = [&] { return child->_parent && (child->_parent != this || child->_running); };
    if (child->_running) child->onExit();  // also when this one is leaving itself
    if (isElsewhere()) return;             // a handler put it there, or back
    if (cleanup) child->cleanup();
    if (isElsewhere()) return;
    // Searched only now, since handlers may have moved the children about.
    const auto place = std::find(_children.begin(), _children.end(), held);
    if (place == _children.end()) return;  // a handler of the exit removed it as well
    _children.erase(place);
    child->_parent = nullptr;
}

void Node::removeChild(Node* child, bool cleanup) {
    if (child && child->_parent == this) leave(child, cleanup);
}

void Node::removeChildByTag(int tag, bool cleanup) {
    removeChild(getChildByTag(tag), cleanup);
}

void Node::removeChildByName(std::string_view name, bool cleanup) {
    removeChild(getChildByName(name), cleanup);
}

void Node::removeAllChildren() {
    removeAllChildrenWithCleanup(true);
}

void Node::removeAllChildrenWithCleanup(bool cleanup) {
    // The copy keeps the children alive and the walk valid while handlers change the list; those
    // that left meanwhile are skipped by the parent check.
    const auto children = _children;
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if ((*child)->_parent == this) leave(child->get(), cleanup);
    }
}

void Node::removeFromParent(bool cleanup) {
    if (_parent) _parent->removeChild(this, cleanup);
}

void removeSoon(Node* node) {
    if (!node) return;
    // The job holds the node and looks up its parent only when it runs.
    Scheduler::get().runOnMainThread([held = RefPtr<Node>(node)] { held->removeFromParent(); });
}

// ---- Finding

Scene* Node::getScene() const {
    const Node* root = this;
    while (root->_parent) root = root->_parent;
    return dynamic_cast<Scene*>(const_cast<Node*>(root));
}

Node* Node::getChildByTag(int tag) const {
    for (const RefPtr<Node>& child : _children) {
        // NoTag never matches, although untagged children carry it.
        if (child->_tag == tag && tag != NoTag) return child.get();
    }
    return nullptr;
}

Node* Node::getChildByName(std::string_view name) const {
    for (const RefPtr<Node>& child : _children) {
        if (child->_name == name && !name.empty()) return child.get();
    }
    return nullptr;
}

void Node::forEachChild(const std::function<void(Node&)>& visitor) const {
    const auto children = _children;
    for (const RefPtr<Node>& child : children) visitor(*child);
}

// ---- Order

void Node::sortAllChildren() {
    if (!std::exchange(_childrenDirty, false)) return;
    std::stable_sort(_children.begin(), _children.end(),
                     [](const auto& a, const auto& b) { return a->_localZ < b->_localZ; });
}

void Node::setLocalZOrder(int z) {
    if (z == _localZ) return;
    if (_parent) {
        _parent->reorderChild(this, z);
    } else {
        _localZ = z;
    }
}

void Node::reorderChild(Node* child, int localZ) {
    const auto place = std::find(_children.begin(), _children.end(), child);
    if (place == _children.end()) return;
    // Moving b in a, b, c gives a, c, b, and the stable sort keeps that order among equals.
    std::rotate(place, place + 1, _children.end());  // it comes last among equals
    child->_localZ = localZ;
    _childrenDirty = true;
}

// ---- Life on stage

void Node::onEnter() {
    // Set first, so that a child added by a component's handler enters at once through arrive; the
    // walk below then skips it as running.
    _running = true;
    forEachComponent([](Component& component) { component.onEnter(); });
    forEachChild([this](Node& child) {
        if (_running && child._parent == this && !child._running) child.onEnter();
    });
    // A handler may have taken the node off stage again.
    if (_running) resume();
}

void Node::onExit() {
    pause();
    _running = false;
    forEachComponent([](Component& component) { component.onExit(); });
    forEachChild([this](Node& child) {  // one of them may put this node back
        if (!_running && child._parent == this && child._running) child.onExit();
    });
}

void Node::cleanup() {
    stopAllActions();
    unscheduleAllCallbacks();
    forEachChild([](Node& child) { child.cleanup(); });
}

// ---- Drawing

void Node::visit(Renderer& renderer, const Mat4& parentTransform, uint32_t parentFlags) {
    if (!_visible) return;
    const Mat4 transform = parentTransform * getNodeToParentTransform();
    sortAllChildren();

    // Relies on the sort: with z of -2, -1, 0 and 3, the first two come before this node's own
    // drawing and the others after it.
    size_t next = 0;
    for (; next < _children.size() && _children[next]->_localZ < 0; ++next) {
        _children[next]->visit(renderer, transform, parentFlags);
    }
    draw(renderer, transform, parentFlags);
    for (; next < _children.size(); ++next) _children[next]->visit(renderer, transform, parentFlags);
}

void Node::visitAt(Renderer& renderer, const Mat4& transform) {
    // The visit multiplies by the node's own transform again, which cancels the inverse and leaves
    // just the given one.
    visit(renderer, transform * inverse(getNodeToParentTransform()), 0);
}

}  // namespace engine
