/*
 * Reads a scene file and gathers its root, its own manager and those of inner scenes in one value,
 * which the caller can then connect to a receiver.
 */
#include "vorn_utils/QCore/scripts/ScriptedScene.h"

#include "base/Log.h"
#include "drovik/loaders/NodeLoaderLibrary.h"

namespace vornutils {

void ScriptedScene::setReceiver(drovik::NotifyDevelopmentDelegate* receiver) const {
    for (const auto& [node, each] : managers) each->setNotifyDevelopmentDelegate(receiver);
    // The scene's own manager is set apart from the map, so it is reached whether or not the map
    // lists it too.
    if (manager) manager->setNotifyDevelopmentDelegate(receiver);
}

ScriptedScene readScriptedScene(drovik::VORNReader& reader, const std::string& file, engine::Ref* owner) {
    ScriptedScene scene;
    scene.root = reader.readNodeGraphFromFile(file, owner);
    if (!scene.root) {
        base::log::warning("Scenes", "The scene \"%s\" can't be read.", file.c_str());
        return scene;
    }
    // The managers are fetched only after a successful read; otherwise they stay empty.
    scene.manager = reader.getQuiverVornManager();
    // Copies the map, so the result doesn't depend on the one in the reader.
    scene.managers = *reader.getQuiverVornManagerMapPtr();
    return scene;
}

ScriptedScene readScriptedScene(drovik::NodeLoaderLibrary* library, const std::string& file, engine::Ref* owner) {
    if (!library) library = drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
    return readScriptedScene(*engine::make<drovik::VORNReader>(library), file, owner);
}

}  // namespace vornutils
