/*
 * Opens a scene in the first of its forms that can be had: the tall one with `adapt`, then the
 * plain one, then the short one. `readNodeWithAdapt` moves on when reading gives null, while
 * `readLayer` looks for the file first.
 */
#include "vorn_utils/QCore/scenes/AdaptedScenes.h"

#include "engine/files/Files.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"

namespace vornutils {

namespace {

constexpr char Tall[] = "_720x1540", Short[] = "_680x1200";

}  // namespace

engine::Node* readNodeWithAdapt(drovik::VORNReader* reader, const std::string& name, bool adapt) {
    engine::Node* node = adapt ? reader->readNodeGraphFromFile(name + Tall) : nullptr;
    if (!node) node = reader->readNodeGraphFromFile(name);
    return node ? node : reader->readNodeGraphFromFile(name + Short);
}

QCoreLayer* readLayer(const std::string& name, bool adapt) {
    const auto open = [&](const char* form) -> std::optional<QCoreLayer*> {
        const std::string file = name + form + ".drovik";
        // No value leads on to the next form, whereas a null layer from an existing file is
        // returned as it is.
        if (!engine::Files::get().isFile(file)) return std::nullopt;
        return QCoreLayer::Layer(*form ? file : name);
    };
    if (const auto tall = adapt ? open(Tall) : std::nullopt) return *tall;
    if (const auto plain = open("")) return *plain;
    return open(Short).value_or(nullptr);
}

}  // namespace vornutils
