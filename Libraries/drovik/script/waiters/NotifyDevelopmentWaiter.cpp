#include "drovik/script/waiters/NotifyDevelopmentWaiter.h"

#include "drovik/script/NotifyDevelopmentDelegate.h"
#include "drovik/script/QuiverVornManager.h"

namespace drovik {

NotifyDevelopmentWaiter::NotifyDevelopmentWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree,
                                                 std::string name, std::string param, bool isWait, engine::Node* node)
    : WaitableStateBase(manager, fatherTree),
      _name(std::move(name)),
      _param(std::move(param)),
      _isWait(isWait),
      _node(node) {}

void NotifyDevelopmentWaiter::run(QuiverErrorInfo&) {
    const engine::RefPtr<QuiverVornManager> manager(_manager.get());
    NotifyDevelopmentDelegate* receiver = manager ? manager->getNotifyDevelopmentDelegate() : nullptr;
    if (!receiver) return;
    const engine::RefPtr<engine::Ref> held(dynamic_cast<engine::Ref*>(receiver));
    receiver->onNotifyDevelopment(manager.get(), this, _name, _param, _isWait, _node.get());
}

}  // namespace drovik
