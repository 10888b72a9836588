#include "drovik/reader/SceneArgument.h"

#include <algorithm>

#include "base/Log.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "drovik/reader/VORNReader.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/quiverBtLoader.h"
#include "drovik/script/waiters/NotifyDevelopmentWaiter.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "engine/values/EngineConfig.h"

namespace drovik {
namespace {

/// Answers every callback and notification, and says so.
class Listener : public engine::Ref, public VORNSelectorResolver, public NotifyDevelopmentDelegate {
public:
    MenuItemHandler onResolveVORNCCMenuItemSelector(engine::Ref*, const std::string& name) override {
        return [name](engine::Ref*) { tell(name); };
    }
    CallFuncHandler onResolveVORNCCCallFuncSelector(engine::Ref*, const std::string& name) override {
        return [name](engine::Node*) { tell(name); };
    }
    ControlHandler onResolveVORNCCControlSelector(engine::Ref*, const std::string& name) override {
        return [name](engine::Ref*, int) { tell(name); };
    }
    SliderHandler onResolveVORNUISliderSelector(engine::Ref*, const std::string& name) override {
        return [name](engine::Ref* slider, auto) {
            tell(name + " " + std::to_string(dynamic_cast<engine::Slider&>(*slider).getPercent()));
        };
    }
    EditBoxHandler onResolveVORNUIEditBoxSelector(engine::Ref*, const std::string& name) override {
        return [name](engine::EditBox*) { tell(name); };
    }
    CheckBoxHandler onResolveVORNUICheckBoxSelector(engine::Ref*, const std::string& name) override {
        return [name](engine::Ref*, auto event) {
            tell(name + (event == engine::CheckBox::EventType::Selected ? " on" : " off"));
        };
    }
    void onNotifyDevelopment(QuiverVornManager*, NotifyDevelopmentWaiter* waiter, const std::string& name,
                             const std::string& param, bool isWait, engine::Node*) override {
        tell(param.empty() ? name : name + " " + param);
        if (isWait) waiter->notifyDevelopmentEnd();
    }

private:
    static void tell(const std::string& what) { base::log::info("scene", "%s", what.c_str()); }
};

}  // namespace

bool showSceneOfArguments(const std::vector<std::string>& arguments) {
    const auto option = std::find(arguments.begin(), arguments.end(), "--scene");
    if (option == arguments.end() || option + 1 == arguments.end()) return false;
    engine::Files::get().addSearchPath("bin");
    engine::Files::get().addSearchPath("demos");
    if (EngineConfig::getDefaultEmptyPic().empty()) EngineConfig::setDefaultEmptyPic("0.png");

    behaviac::quiverBtLoader::addMetaToVornLader();
    BTManger::getInstance()->startGame();

    static const engine::RefPtr<Listener> listener = engine::make<Listener>();
    const auto reader = engine::make<VORNReader>(NodeLoaderLibrary::getInstance());
    engine::Scene* stage = reader->createSceneWithNodeGraphFromFile(*(option + 1), listener.get());
    engine::Director::get().runWithScene(stage);
    if (stage->getChildrenCount() == 0) {
        base::log::error("scene", "There is no scene \"%s\".", (option + 1)->c_str());
        return false;
    }
    if (QuiverVornManager* scripts = reader->getQuiverVornManager()) {
        scripts->setNotifyDevelopmentDelegate4AllChildren(listener.get());
        scripts->runBehaviacWhitFunName("初始化");
    }
    return true;
}

}  // namespace drovik
