/*
 * Compiles scene texts for tests, writes the results where the game's file search looks, and opens
 * scenes with the usual reader. Writing and parsing share one compile step, whose content claims
 * that whatever a text names is there. A static initializer also gives the stage a way to open
 * scenes by name.
 */
#include "Support/Scenes/Scenes.h"

#include <stdexcept>

#include "Support/Stage.h"
#include "base/SafeFile.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/DrovikProtobufCache.h"
#include "engine/files/Files.h"
#include "scenes/Compiler.h"

namespace tests {
namespace {

/// Every picture is there, and every scene: an empty one that shares what is asked for.
class AnyContent : public scenes::Content {
public:
    const scenes::SceneText* findScene(const std::string&) override { return &_scene; }
    bool hasFile(const std::string&) override { return true; }
    bool hasPicture(const std::string&) override { return true; }
    bool hasFrame(const std::string&, const std::string&) override { return true; }
    bool hasText(const std::string&, const std::string&) override { return true; }

private:
    // Stands for whichever scene a text includes, so these are the shared properties that an
    // including text can rely on.
    scenes::SceneText _scene = scenes::readSceneText(
        "CCNode shared.opacity=255 shared.scale=1 shared.rotation=0 shared.custom.level=0 shared.visible=yes");
};

scenes::CompiledScene compile(const std::string& name, const std::string& text) {
    AnyContent content;
    try {
        return scenes::compileScene(name, text, content);
    } catch (const scenes::Mistake& mistake) {
        throw std::runtime_error(name + ":" + std::to_string(mistake.line) + ": " + mistake.text);
    }
}

/// Lets every stage open scenes by name.
const bool installed = [] {
    Stage::sceneLoader() = [](std::string_view name) { return openScene(std::string(name)); };
    return true;
}();

}  // namespace

void useContent() {
    engine::Files::get().addSearchPath("bin");
    engine::Files::get().addSearchPath("demos");
}

void writeSceneFile(const std::string& folder, const std::string& file, const std::string& bytes) {
    useContent();
    base::replaceFile(folder + "/scenes/" + file, bytes);
    engine::Files::get().addSearchPath(folder + "/scenes/", true);
    // The cache is emptied after the file is in place, so that a scene written again under the
    // same name isn't answered from memory.
    drovik::DrovikProtobufCache::getInstance()->removeAllDrovikInfo();
}

void writeScene(const std::string& folder, const std::string& name, const std::string& text) {
    const scenes::CompiledScene scene = compile(name, text);
    // A scene's behaviour trees come out of the same compilation and go into their own subfolder,
    // before the scene itself.
    for (const auto& [tree, xml] : scene.trees) writeSceneFile(folder, "Quiver_BT/" + tree + ".xml", xml);
    writeSceneFile(folder, name + "." + scene.extension, scenes::toBytes(scene.file));
}

DrovikInfo::VornFile parseScene(const std::string& text) {
    return compile("test", text).file;
}

engine::Node* openScene(const std::string& name, engine::Ref* owner) {
    useContent();
    const auto reader = engine::make<drovik::VORNReader>(drovik::NodeLoaderLibrary::getInstance());
    return reader->readNodeGraphFromFile(name, owner);
}

}  // namespace tests
