/*
 * Reads scenes through one shared library of loaders, which is filled by class name beforehand.
 */
#include "component_framework/SceneLoading.h"

#include "drovik/reader/VORNReader.h"
#include "engine/events/EventDispatcher.h"
#include "vorn_utils/QCore/scenes/LoaderLibraries.h"

namespace ririr {

namespace {

// Needs no body: it is only the type by which both functions below reach the same library.
struct AllScreens;

}  // namespace

void registerPCNodeLoaderLibrary(const std::vector<std::pair<std::string, drovik::NodeLoader*>>& loaders) {
    drovik::NodeLoaderLibrary& library = vornutils::keptLibrary<AllScreens>();
    for (const auto& [className, loader] : loaders) library.registerNodeLoader(className, loader);
}

engine::Node* loadNodeFromDrovikFile(const std::string& path, engine::Ref* owner) {
    const auto reader = engine::make<drovik::VORNReader>(&vornutils::keptLibrary<AllScreens>());
    engine::Node* root = reader->readNodeGraphFromFile(path, owner);
    if (root) return root;
    std::string text = "ccb(" + path + ") load error";
    // Listeners get a pointer to a local string, so whoever needs the text after the event must
    // copy it.
    engine::EventDispatcher::get().dispatchCustomEvent("DeveloperCCBError", &text);
    return nullptr;
}

}  // namespace ririr
