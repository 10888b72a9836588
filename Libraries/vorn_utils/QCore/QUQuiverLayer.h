#pragma once

#include <functional>
#include <map>
#include <string>

#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/QuiverVornManager.h"
#include "engine/nodes/Layer.h"

namespace drovik {
class NodeLoaderLibrary;
}

namespace vornutils {

struct QuiverNotifyData {
    drovik::QuiverVornManager* manager = nullptr;
    drovik::NotifyDevelopmentWaiter* waiter = nullptr;
    std::string name;
    std::string param;
    bool isWait = false;
    engine::Node* node = nullptr;
};

class QUQuiverLayer : public engine::Layer, public drovik::NotifyDevelopmentDelegate {
public:
    static QUQuiverLayer* createQuiverLayer(const std::string& file, drovik::NodeLoaderLibrary* library);
    std::string runBehaviacWhitFunName(const std::string& name, const std::map<std::string, bool>& bools = {},
                                       const std::map<std::string, std::string>& texts = {});
    void setCoderDataVar(const std::string& name, const std::string& value);
    static void setGlobalDataVar(const std::string& name, const std::string& value);
    bool hasBehaviacWithFuncName(const std::string& name) const;
    void stopAllBehaviacs();
    drovik::QuiverVornManager* getQuiverVornManager() const { return _manager.get(); }
    void registerOnNotify(std::function<void(const QuiverNotifyData&)> callback) { _notify = std::move(callback); }
    void registerOnUpdateSubQuiverVarsNotify(
        std::function<void(const drovik::UpdateSubQuiverVarsNotifyData&)> callback) {
        _subVars = std::move(callback);
    }
    void onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                             const std::string& name, const std::string& param, bool isWait,
                             engine::Node* node) override;
    void onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& data) override;

private:
    engine::RefPtr<drovik::QuiverVornManager> _manager;
    std::function<void(const QuiverNotifyData&)> _notify;
    std::function<void(const drovik::UpdateSubQuiverVarsNotifyData&)> _subVars;
};

}  // namespace vornutils
