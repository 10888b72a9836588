#pragma once

#include "component_framework/CompoQuiverOf.h"

class CompoQuiver;
namespace ririr {
class CompoQuiver;
}
extern template class CompoQuiverOf<CompoQuiver>;
extern template class CompoQuiverOf<ririr::CompoQuiver>;

/// Lets any number of callbacks hear the scripts, in the order in which they came.
class CompoQuiver : public CompoQuiverOf<CompoQuiver> {
public:
    void registerOnNotify(NotifyCallback callback) { _callbacks.push_back(std::move(callback)); }
    void addOnNotify(NotifyCallback callback) { registerOnNotify(std::move(callback)); }
    /// Only this callback hears from now on.
    void resetNotify(NotifyCallback callback) { _callbacks = {std::move(callback)}; }

    void onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                             const std::string& name, const std::string& param, bool isWait,
                             engine::Node* node) override;

private:
    std::vector<NotifyCallback> _callbacks;
};

namespace ririr {

/// Lets one callback hear the scripts, and plays timelines and skeletons alike.
class CompoQuiver : public CompoQuiverOf<CompoQuiver> {
public:
    using VarCallback = std::function<void(const drovik::UpdateSubQuiverVarsNotifyData&)>;

    // Each takes the place of the callback before.
    void registerOnNotify(NotifyCallback callback) { _callback = std::move(callback); }
    void resetNotify(NotifyCallback callback) { _callback = std::move(callback); }
    /// A script asks for the variables of an inner scene.
    void setVarNotify(VarCallback callback) { _varCallback = std::move(callback); }

    template <class Kind = engine::Node>
    static Kind* safeLoadWithSubNotify(const std::string& file, drovik::NodeLoaderLibrary* library = nullptr) {
        return dynamic_cast<Kind*>(loadMeasured(file, library, false));
    }

    /// An animation of the owner, when that is a skeleton, or a timeline of its scene.
    void runTimeline(const std::string& name, int track, bool loop);
    /// Starts it when the owner is a skeleton. 0 when there is none.
    float getTimelineDuration(const std::string& name);

    /// Takes a child away that lives on for a moment, for those who still work with it.
    static void removeOwnerFromParent(const std::string& name, engine::Node* parent);

    void onNotifyDevelopment(drovik::QuiverVornManager* manager, drovik::NotifyDevelopmentWaiter* waiter,
                             const std::string& name, const std::string& param, bool isWait,
                             engine::Node* node) override;
    void onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& data) override;

private:
    NotifyCallback _callback;
    VarCallback _varCallback;
};

}  // namespace ririr
