#pragma once

#include <set>

#include "engine/nodes/Layer.h"
#include "vorn_utils/QCore/scripts/ScriptHost.h"

namespace drovik {
class NodeLoaderLibrary;
}

namespace vornutils {

struct ScriptedScene;

/// Shows a scene file and talks to its scripts. Nearly every screen of the game is one:
///
///     auto* panel = QUQuiverLayer::createQuiverLayer("ui/panel");
///     panel->registerOnNotify([this](const QuiverNotifyData& told) { … });
///     addChild(panel);
///     panel->setCoderDataVar("P-coins", "12");
///     panel->runBehaviacWhitFunName("open");
///
/// The scene's root node is its only child. It hears the scripts of inner scenes as well.
class QUQuiverLayer : public engine::Layer, public ScriptHost {
public:
    using SubVarsCallback = std::function<void(const drovik::UpdateSubQuiverVarsNotifyData&)>;

    /// Never null: a scene that can't be read leaves the layer without a child. Null for the library means the usual
    /// loaders.
    static QUQuiverLayer* createQuiverLayer(const std::string& file, drovik::NodeLoaderLibrary* library = nullptr);
    /// Reads a batch scene, whatever the file's ending. The sheets are searched for pictures first; `merged` are those
    /// searched after a merge, the same ones unless they are given.
    static QUQuiverLayer* creatBatchQuiverLayer(const std::string& file, const std::set<std::string>& sheets,
                                                const std::set<std::string>& merged);
    static QUQuiverLayer* creatBatchQuiverLayer(const std::string& file, const std::set<std::string>& sheets) {
        return creatBatchQuiverLayer(file, sheets, sheets);
    }

    // ---- Callbacks. Each replaces the one before; an empty one ends it.

    /// A script asks for the variables of an inner scene.
    virtual void registerOnUpdateSubQuiverVarsNotify(SubVarsCallback callback) {
        _subVarsCallback = std::move(callback);
    }
    /// Each time the layer leaves the stage.
    virtual void registerOnExit(std::function<void()> callback) { _exitCallback = std::move(callback); }
    /// Each time it comes on stage, when all below it are there.
    virtual void registerOnEnter(std::function<void()> callback) { _enterCallback = std::move(callback); }

    void onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& data) override;
    void onEnter() override;
    void onExit() override;

private:
    static QUQuiverLayer* createWith(const ScriptedScene& scene);

    SubVarsCallback _subVarsCallback;
    std::function<void()> _enterCallback, _exitCallback;
};

}  // namespace vornutils
