#pragma once

#include "drovik/reader/VORNReader.h"

namespace drovik {

/// Finds the handler of a name: the target is asked first, then the resolver that the reader was given. Empty when
/// nobody knows it. A call to a target that is gone does nothing.
///
///     resolveHandler(reader, target, "onTap", &VORNSelectorResolver::onResolveVORNCCMenuItemSelector)
template <class... Arguments>
std::function<void(Arguments...)> resolveHandler(
    const VORNReader& reader, engine::Ref* target, const std::string& name,
    std::function<void(Arguments...)> (VORNSelectorResolver::*resolve)(engine::Ref*, const std::string&)) {
    if (!target || name.empty()) return {};
    std::function<void(Arguments...)> handler;
    if (auto* own = dynamic_cast<VORNSelectorResolver*>(target)) handler = (own->*resolve)(target, name);
    if (!handler && reader.getVORNSelectorResolver())
        handler = (reader.getVORNSelectorResolver()->*resolve)(target, name);
    if (!handler) return {};
    return [weak = engine::WeakPtr<engine::Ref>(target), handler = std::move(handler)](Arguments... arguments) {
        const engine::RefPtr<engine::Ref> alive(weak.get());
        if (alive) handler(arguments...);
    };
}

}  // namespace drovik
