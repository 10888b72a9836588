#pragma once

#include "ActivityLib/Base/pages/Pages.h"
#include "drovik/script/QuiverVornManager.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

/// Talks to the scripts of a scene that a page has bound or added. Unbound, or once that scene is gone, it does
/// nothing.
///
///     _bar.set("P-curStep", 3).play("更新");
class SceneHandle {
public:
    SceneHandle() = default;
    SceneHandle(drovik::QuiverVornManager* manager) : _manager(manager) {}
    SceneHandle(Page* page) : _manager(page ? page->getQuiverVornManager() : nullptr) {}

    const SceneHandle& set(const std::string& variable, const std::string& value) const {
        if (_manager) _manager->setCoderDataVar(variable, value);
        return *this;
    }
    template <class Number>
    requires std::is_arithmetic_v<Number>
    const SceneHandle& set(const std::string& variable, Number value) const {
        return set(variable, std::to_string(value));
    }
    /// The ends of a flight, in the world.
    const SceneHandle& setWay(engine::Vec2 from, engine::Vec2 to) const {
        return set("P-startPosX", from.x).set("P-startPosY", from.y).set("P-endPosX", to.x).set("P-endPosY", to.y);
    }
    /// False when there is no such function, so that no answer will come.
    bool play(const std::string& function) const {
        return _manager && !_manager->runBehaviacWhitFunName(function).empty();
    }

protected:
    engine::WeakPtr<drovik::QuiverVornManager> _manager;
};

using BoundNode = engine::WeakPtr<engine::Node>;

/// Where a node stands in the world. The origin for none.
inline engine::Vec2 placeOf(const engine::Node* node) {
    return node ? node->getPositionIn(nullptr) : engine::Vec2();
}

/// If both are there. Its place on the screen stays.
inline void moveNode(engine::Node* node, engine::Node* parent) {
    if (node && parent && node->getParent() != parent) vornutils::changeNodeParent(node, parent);
}

/// Null beyond the list.
inline engine::Node* nodeAt(const std::vector<BoundNode>& nodes, size_t index) {
    return index < nodes.size() ? nodes[index].get() : nullptr;
}

/// What a page does for each notification of its scene.
template <class Owner>
using Reactions = std::map<std::string, void (*)(Owner&, const QuiverNotifyData&)>;

template <class Owner>
void react(const Reactions<Owner>& reactions, Owner& owner, const QuiverNotifyData& told) {
    if (const auto found = reactions.find(told.name); found != reactions.end()) found->second(owner, told);
}

}  // namespace actlib
