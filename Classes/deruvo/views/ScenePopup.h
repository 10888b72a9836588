#pragma once

#include <functional>
#include <string>

#include "deruvo/views/SceneScripts.h"

namespace Vellora {

/// A scene that is put in front of others for a while. Gone with its owner.
class ScenePopup {
public:
    using OnNotify = std::function<void(const vornutils::QuiverNotifyData& data)>;
    using OnSubScene = std::function<void(const std::string& name, drovik::QuiverVornManager* scene)>;

    ScenePopup() = default;
    ~ScenePopup();
    ScenePopup(const ScenePopup&) = delete;
    ScenePopup& operator=(const ScenePopup&) = delete;

    /// Replaces what is open. The scene knows the variables when it runs its 初始化, in which it may already speak.
    /// False when there is no such scene.
    bool open(const std::string& file, engine::Node* parent, int localZ, OnNotify onNotify,
              OnSubScene onSubScene = nullptr, SceneVariables variables = {});

    /// At once; nothing that the scene still says is heard.
    void close();
    /// In the next frame, so that the scene may ask for it. It is no longer open from now on. `done` comes when it has
    /// gone, unless something else is opened or closed before.
    void closeSoon(std::function<void()> done = nullptr);

    bool isOpen() const { return bool(_layer); }
    /// Null while nothing is open.
    vornutils::QUQuiverLayer* getLayer() const { return _layer.get(); }
    drovik::QuiverVornManager* getScene() const;

private:
    engine::RefPtr<vornutils::QUQuiverLayer> _layer;
    engine::RefPtr<vornutils::QUQuiverLayer> _leaving;
};

}  // namespace Vellora
