#pragma once

#include <memory>
#include <string>

namespace engine {
class Node;
}

namespace drovik {

class NotifyDevelopmentWaiter;
class QuiverVornManager;

/// A sub-scene whose coder variables the game is asked to set again.
struct UpdateSubQuiverVarsNotifyData {
    QuiverVornManager* manager = nullptr;     ///< Of the scene whose script asks.
    QuiverVornManager* subManager = nullptr;  ///< Of the sub-scene; null when the path named none.
    std::string displayName;
};

/// The game's ear for what scenes tell it. The calls come from inside a script's step; a handler may replace itself,
/// start and stop scripts, or take the scene away.
class NotifyDevelopmentDelegate {
public:
    NotifyDevelopmentDelegate() = default;
    NotifyDevelopmentDelegate(const NotifyDevelopmentDelegate&) = delete;
    virtual ~NotifyDevelopmentDelegate() = default;

    /// With `isWait` the script goes on once the game has ended the waiter, now or later. `node` may be null.
    virtual void onNotifyDevelopment(QuiverVornManager* manager, NotifyDevelopmentWaiter* waiter,
                                     const std::string& name, const std::string& param, bool isWait,
                                     engine::Node* node) = 0;

    virtual void onNotifyUpdateSubQuiverVariables(const UpdateSubQuiverVarsNotifyData& data) {}

    /// A link that does not own, and is empty once this receiver is gone.
    std::weak_ptr<NotifyDevelopmentDelegate> getReceiverLink() const { return _signOfLife; }

private:
    const std::shared_ptr<NotifyDevelopmentDelegate> _signOfLife{this, [](NotifyDevelopmentDelegate*) {}};
};

}  // namespace drovik
