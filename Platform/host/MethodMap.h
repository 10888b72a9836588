#pragma once

#include <unordered_map>

#include "host/Value.h"

namespace host {

/// Holds the names that a `Method` only points to.
struct MethodKey {
    explicit MethodKey(const Method& method)
        : className(method.className), name(method.name), signature(method.signature) {}
    operator Method() const { return {className, name, signature}; }

    std::string className, name, signature;
};

struct ByMethod {
    using is_transparent = void;
    size_t operator()(const Method& method) const { return std::hash<std::string_view>()(method.name); }
    bool operator()(const Method& one, const Method& other) const { return one == other; }
};

/// Finds what belongs to a `Method` without asking for memory. Entries stay in place.
template <class T>
using MethodMap = std::unordered_map<MethodKey, T, ByMethod, ByMethod>;

}  // namespace host
