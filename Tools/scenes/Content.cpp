/*
 * Finds the scenes, pictures and texts that a scene refers to, in the folders right below the
 * root. Files are looked up through use, which notes each one it finds in _used. Scenes are parsed
 * once and kept, so that the pointers given out stay good as long as this object.
 */
#include "scenes/Content.h"

#include <filesystem>

#include "base/SafeFile.h"
#include "scenes/Texts.h"

namespace scenes {

namespace fs = std::filesystem;

std::optional<std::string> ContentFolder::use(const std::string& name) {
    // "demo/ask.scene" is tried below each top folder in turn. The first hit counts, and the order
    // of the folders is not specified.
    std::error_code error;
    for (const auto& top : fs::directory_iterator(_root, error)) {
        const fs::path file = top.path() / name;
        if (!fs::is_regular_file(file, error)) continue;
        _used.insert(file.string());
        return file.string();
    }
    return std::nullopt;
}

std::optional<std::string> ContentFolder::read(const std::string& name) {
    const auto file = use(name);
    return file ? base::readFile(*file) : std::nullopt;
}

bool ContentFolder::usePicture(const std::string& name) {
    // "a.png" may also stand in the sources as "a.svg".
    return use(name) || (name.ends_with(".png") && use(name.substr(0, name.size() - 4) + ".svg"));
}

const SceneText* ContentFolder::findScene(const std::string& path) {
    const auto found = _scenes.find(path);
    if (found != _scenes.end()) return found->second.get();

    // The empty entry is made first, so a scene that is absent or has a mistake is not read again.
    // References into a map stay valid when others are added.
    std::unique_ptr<SceneText>& scene = _scenes[path];
    const auto text = read(path + ".scene");
    if (!text) return nullptr;
    try {
        scene = std::make_unique<SceneText>(readSceneText(*text));
    } catch (const Mistake&) {
        // Its own build tells what is wrong with it.
    }
    return scene.get();
}

bool ContentFolder::hasPicture(const std::string& file) {
    if (usePicture(file)) return true;
    // A sheet's own picture is made of the folder of its name.
    const fs::path sheet = fs::path(file).replace_extension(".sheet");
    std::error_code error;
    // "ui/gems.png" is there when some top folder has a directory "ui/gems.sheet".
    return std::ranges::any_of(fs::directory_iterator(_root, error),
                               [&](const auto& top) { return fs::is_directory(top.path() / sheet, error); });
}

bool ContentFolder::hasFrame(const std::string& sheet, const std::string& frame) {
    // For the sheet "ui/gems.png" the frame "a.png" is looked for as "ui/gems.sheet/a.png".
    // Failing that, the sheet file itself is enough, as its frames aren't looked into.
    const std::string folder = sheet.substr(0, sheet.rfind('.')) + ".sheet/";
    return usePicture(folder + frame) || use(sheet);
}

bool ContentFolder::hasText(const std::string& file, const std::string& key) {
    // The name comes from the folder of the language file: "menu/en.json" leads to "menu.texts",
    // so all languages in one folder share their keys.
    const auto text = read(file.substr(0, file.rfind('/')) + ".texts");
    if (!text) return false;
    try {
        return std::ranges::count(readTexts(*text), key, &TextEntry::key) > 0;
    } catch (const Mistake&) {
        return true;  // Its own build tells what is wrong with it.
    }
}

}  // namespace scenes
