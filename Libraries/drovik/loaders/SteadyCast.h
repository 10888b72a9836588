#pragma once

#include <type_traits>
#include <typeinfo>

#include "engine/nodes/Node.h"

namespace drovik {

/// A checked cast for many nodes, one after the other. Nodes of one class all give the same answer, so it asks only
/// when the class is another than before.
template <class Wanted>
class SteadyCast {
public:
    /// Null when the node is none.
    Wanted* operator()(engine::Node& node) {
        if constexpr (std::is_same_v<Wanted, engine::Node>) return &node;
        if (!_class || *_class != typeid(node)) {
            _class = &typeid(node);
            _fits = dynamic_cast<Wanted*>(&node) != nullptr;
        }
        if (!_fits) return nullptr;
        if constexpr (std::is_base_of_v<engine::Node, Wanted>)
            return static_cast<Wanted*>(&node);
        else
            return dynamic_cast<Wanted*>(&node);
    }

private:
    const std::type_info* _class = nullptr;
    bool _fits = false;
};

}  // namespace drovik
