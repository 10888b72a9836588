#pragma once

#include <functional>
#include <map>
#include <string>

#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/QuiverVornManager.h"
#include "vorn_utils/QCore/scripts/QuiverNotifyData.h"

namespace vornutils {

/// Runs the scripts of one scene and hands what they tell to one callback. A scene without scripts is harmless
/// everywhere.
///
/// Notifications may come from inside `runBehaviacWhitFunName`. A callback may replace itself, run more scripts, or
/// take the scene away. Without a callback a notification is lost, and a script that waits for its end keeps waiting.
class ScriptHost : public drovik::NotifyDevelopmentDelegate {
public:
    using NotifyCallback = std::function<void(const QuiverNotifyData&)>;

    /// Retained.
    virtual void setQuiverVornManger(drovik::QuiverVornManager* manager) { _manager = manager; }
    drovik::QuiverVornManager* getQuiverVornManager() const { return _manager.get(); }

    /// Answers the name of the started tree, or "" when the scene has no such function.
    virtual std::string runBehaviacWhitFunName(const std::string& function,
                                               const std::map<std::string, bool>& bools = {},
                                               const std::map<std::string, std::string>& texts = {});
    bool hasBehaviacWithFuncName(const std::string& function) const;
    /// Scripts read it as a variable that begins with "P-".
    void setCoderDataVar(const std::string& name, const std::string& value);
    /// For the scripts of all scenes.
    static void setGlobalDataVar(const std::string& name, const std::string& value);
    void stopAllBehaviacs();

    /// Each replaces the callback before; an empty one ends it.
    virtual void registerOnNotify(NotifyCallback callback) { notifyCallback = std::move(callback); }

    void onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                             const std::string& name, const std::string& param, bool isWait,
                             engine::Node* node) override;

protected:
    NotifyCallback notifyCallback;

private:
    engine::RefPtr<drovik::QuiverVornManager> _manager;
};

}  // namespace vornutils
