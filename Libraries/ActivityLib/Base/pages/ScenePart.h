#pragma once

#include "ActivityLib/Base/pages/SceneHandle.h"

namespace actlib {

/// Drives one scene inside a page, and hears it.
class ScenePart : public drovik::NotifyDevelopmentDelegate, public engine::Ref, protected SceneHandle {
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
};

}  // namespace actlib
