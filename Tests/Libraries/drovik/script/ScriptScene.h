#pragma once

#include <filesystem>

#include <unistd.h>

#include "base/SafeFile.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "drovik/script/QuiverVornManager.h"
#include "drovik/script/VornBehaviacTree.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/files/Files.h"

/// A scene with scripts, made by hand: no file, no stage. The test steps its trees with `tick`.
class ScriptScene {
public:
    ScriptScene() {
        behaviac::quiverBtLoader::addMetaToVornLader();
        engine::Files::get().addSearchPath(folder(), true);
        manager->setRootNode(root.get());
        manager->setRootList({{"", manager.get()}});
        manager->setQuiverId("scene");
    }

    /// Makes a tree and binds it to a function, or to a "btn" or "msg" key. `$name` in the body is another tree of this
    /// scene.
    void tree(const std::string& name, const std::string& body, const std::string& category = "func") {
        std::string xml;
        for (char letter : body) letter == '$' ? xml += _prefix : xml += letter;
        base::replaceFile(folder() + "Quiver_BT/" + _prefix + name + ".xml",
                          "<tree agent=\"vorn::VornBehaviacTree\">" + xml + "</tree>");
        _trees[category][name] = _prefix + name;
        manager->setTreeMap(_trees);
    }

    std::string run(const std::string& function) { return manager->runBehaviacWhitFunName(function); }
    void tick(int times = 1) {
        for (int i = 0; i < times; ++i) manager->update(0.016f);
    }

    engine::RefPtr<engine::Node> node(const std::string& key) { return add(key, engine::make<engine::Node>()); }
    template <class Kind>
    engine::RefPtr<Kind> add(const std::string& key, engine::RefPtr<Kind> node) {
        root->addChild(node.get());
        manager->onAssignVORNQuiverVornManagerQuiverName(nullptr, "", key, node.get());
        return node;
    }

    /// A custom variable, which trees write to tell the test something.
    std::string told(const std::string& name = "told") {
        QuiverErrorInfo error;
        return manager->getCustomString(name, error);
    }

    engine::RefPtr<engine::Node> root = engine::make<engine::Node>();
    engine::RefPtr<drovik::QuiverVornManager> manager = engine::make<drovik::QuiverVornManager>();

private:
    /// Lives as long as the program, since trees are read but once.
    static std::string folder() {
        struct Folder {
            ~Folder() { std::filesystem::remove_all(path); }
            const std::filesystem::path path =
                std::filesystem::temp_directory_path() / ("scripts" + std::to_string(getpid()));
        };
        static const Folder folder;
        return folder.path.string() + "/";
    }

    /// Trees are read once in a program, so each scene has names of its own.
    static inline int _count = 0;
    const std::string _prefix = "t" + std::to_string(++_count) + ".";
    drovik::QuiverVornManager::TreeMap _trees;
};

/// Gathers what scripts report while it lives.
struct Reports : QuiverTreeDebugObserver {
    Reports() : before(std::exchange(current, this)) {}
    ~Reports() override { current = before; }
    void errorReported(const std::string& report) override { errors.push_back(report); }

    std::vector<std::string> errors;
    QuiverTreeDebugObserver* before;
};

// Pieces of trees

/// `call("showNode", "1", "icon")`
template <class... Texts>
std::string call(const std::string& action, const Texts&... arguments) {
    std::string xml = "<action call=\"" + action + "\">";
    ((xml += "<text>" + std::string(arguments) + "</text>"), ...);
    return xml + "</action>";
}

template <class... Steps>
std::string sequence(const Steps&... steps) {
    return "<sequence>" + (std::string() + ... + steps) + "</sequence>";
}

/// Writes down how far the tree came.
inline std::string tell(const std::string& text) {
    return call("setCustomDataVar", "", "told", text);
}
