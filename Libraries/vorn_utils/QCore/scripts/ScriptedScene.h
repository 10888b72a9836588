#pragma once

#include <string>

#include "drovik/reader/VORNReader.h"

namespace vornutils {

/// A scene that was read together with its scripts.
struct ScriptedScene {
    engine::RefPtr<engine::Node> root;                  ///< Null when there is no such scene.
    engine::RefPtr<drovik::QuiverVornManager> manager;  ///< Null when the scene has no scripts.
    drovik::VORNReader::ScriptManagers managers;        ///< Of inner scenes too, by their root nodes.

    /// Who hears the scripts of the scene and of all scenes inside it. Not retained.
    void setReceiver(drovik::NotifyDevelopmentDelegate* receiver) const;
};

/// The reader comes with its loaders and settings. A scene that can't be read is named in the log.
ScriptedScene readScriptedScene(drovik::VORNReader& reader, const std::string& file, engine::Ref* owner = nullptr);

/// With the usual loaders when `library` is null.
ScriptedScene readScriptedScene(drovik::NodeLoaderLibrary* library, const std::string& file,
                                engine::Ref* owner = nullptr);

}  // namespace vornutils
