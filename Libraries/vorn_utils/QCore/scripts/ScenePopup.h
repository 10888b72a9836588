#pragma once

#include <functional>
#include <string>

#include "vorn_utils/QCore/scripts/SceneScripts.h"

namespace vornutils {

/// A scene that is put in front of others for a while. Gone with its owner.
class ScenePopup {
public:
    using OnNotify = std::function<void(const QuiverNotifyData& data)>;
    using OnSubScene = std::function<void(const std::string& name, drovik::QuiverVornManager* scene)>;

    ScenePopup() = default;
    ~ScenePopup();
    ScenePopup(const ScenePopup&) = delete;
    ScenePopup& operator=(const ScenePopup&) = delete;

    /// Replaces what is open. The scene knows the variables when it runs its 初始化, in which it may already speak.
    /// False when there is no such scene, or when it has lost a script: that may be its only way out.
    bool open(const std::string& file, engine::Node* parent, int localZ, OnNotify onNotify,
              OnSubScene onSubScene = nullptr, SceneVariables variables = {});

    /// For who wants to take the steps himself: replaces what is open by the scene, without parent and not started.
    bool load(const std::string& file, OnNotify onNotify, OnSubScene onSubScene = nullptr);
    /// Replaces what is open by a layer that is ready.
    void hold(QUQuiverLayer* layer);

    /// Harmless while nothing is open.
    void set(SceneVariables variables) const { setVariables(getScene(), variables); }
    void run(const std::string& function) const { runFunction(getScene(), function); }

    /// At once; nothing that the scene still says is heard.
    void close();
    /// In the next frame, so that the scene may ask for it. It is no longer open from now on. `done` comes when it has
    /// gone, unless something else is opened or closed before.
    void closeSoon(std::function<void()> done = nullptr);

    /// No longer holds or hears what is open, and leaves it where it is. Null while nothing is open.
    engine::RefPtr<QUQuiverLayer> letGo();

    bool isOpen() const { return bool(_layer); }
    /// Null while nothing is open.
    QUQuiverLayer* getLayer() const { return _layer.get(); }
    drovik::QuiverVornManager* getScene() const;

private:
    engine::RefPtr<QUQuiverLayer> _layer;
    engine::RefPtr<QUQuiverLayer> _leaving;
};

}  // namespace vornutils
