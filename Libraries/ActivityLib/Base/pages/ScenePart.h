#pragma once

#include "ActivityLib/Base/pages/Pages.h"
#include "drovik/script/QuiverVornManager.h"

namespace actlib {

/// Drives one scene inside a page. Once that scene is gone, all that it is told comes to nothing.
class ScenePart : public drovik::NotifyDevelopmentDelegate, public engine::Ref {
public:
    void onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                             const std::string& name, const std::string& param, bool isWait, engine::Node* node) final {
        const engine::RefPtr<ScenePart> alive(this);
        hear({manager, waiter, name, param, isWait, node});
    }

protected:
    virtual void hear(const QuiverNotifyData& told) {}

    /// From now on this hears the scene and those inside it, and the page doesn't.
    void listen() {
        if (_manager) _manager->setNotifyDevelopmentDelegate4AllChildren(this);
    }
    void set(const std::string& variable, const std::string& value) {
        if (_manager) _manager->setCoderDataVar(variable, value);
    }
    /// False when there is no such function.
    bool play(const std::string& function) { return _manager && !_manager->runBehaviacWhitFunName(function).empty(); }

    engine::WeakPtr<drovik::QuiverVornManager> _manager;
};

}  // namespace actlib
