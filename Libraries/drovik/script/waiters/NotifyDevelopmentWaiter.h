#pragma once

#include "drovik/script/waiters/Waiters.h"
#include "engine/nodes/Node.h"

namespace drovik {

/// Tells the game something by name. When the script waits for the answer, the game ends the waiter, now or later.
class NotifyDevelopmentWaiter : public WaitableStateBase {
public:
    /// `node` may be null.
    static NotifyDevelopmentWaiter* create(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree,
                                           const std::string& name, const std::string& param, bool isWait,
                                           engine::Node* node) {
        return createWaiter<NotifyDevelopmentWaiter>(manager, fatherTree, name, param, isWait, node);
    }
    NotifyDevelopmentWaiter(QuiverVornManager* manager, vorn::VornBehaviacTree* fatherTree, std::string name,
                            std::string param, bool isWait, engine::Node* node);

    /// Without a receiver nothing happens, and the waiter stays as it is.
    void run(QuiverErrorInfo& error) override;

    void notifyDevelopmentEnd() { onSuccessEnd(); }

private:
    std::string _name, _param;
    bool _isWait;
    engine::WeakPtr<engine::Node> _node;
};

}  // namespace drovik
