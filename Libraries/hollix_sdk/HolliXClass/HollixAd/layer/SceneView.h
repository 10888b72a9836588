#pragma once

#include <source_location>

#include "drovik/builder/CCBInterfaces.h"

namespace drovik {
class VORNAnimationManager;
}

namespace house_ads {

/// What the four views of house ads share: each is the root of a scene-builder file, and hears of its members,
/// callbacks and timelines. As it stands it knows none of them.
class SceneView : public drovik::CCBMemberVariableAssigner,
                  public drovik::CCBSelectorResolver,
                  public drovik::NodeLoaderListener,
                  public drovik::CCBAnimationManagerDelegate {
protected:
    using Text = const std::string&;

public:
    SceneView();
    ~SceneView() override;

    /// Retains it, and hears of its timelines.
    void setAnimationManager(drovik::VORNAnimationManager* manager);

    bool onAssignVORNMemberVariable(engine::Ref*, Text, engine::Node*) override { return false; }
    MenuItemHandler onResolveVORNCCMenuItemSelector(engine::Ref*, Text) override { return {}; }
    ControlHandler onResolveVORNCCControlSelector(engine::Ref*, Text) override { return {}; }
    void onNodeLoaded(engine::Node*, drovik::NodeLoader*) override {}
    void completedAnimationSequenceNamed(Text, int, int) override {}

protected:
    /// Reads a file whose root is of the class `className`, which `loader` makes. Null when there is no such file, and
    /// with a line in the log when it holds anything else.
    static SceneView* read(Text file, Text className, drovik::NodeLoader* loader);

    /// Takes the node when `name` is `wanted`, and answers whether it was. A node of the wrong kind is logged.
    template <class Kind>
    static bool bind(Text name, const char* wanted, engine::Node* node, engine::WeakPtr<Kind>& member,
                     std::source_location place = std::source_location::current()) {
        if (name != wanted) return false;
        member = dynamic_cast<Kind*>(node);
        if (!member) logWrongKind(name, place);
        return true;
    }

    /// False when the scene has no timeline of that name.
    bool play(Text timeline);
    /// Starts the timeline that starts with the scene, unless one is running.
    void enterStage();
    void leaveStage();

private:
    static void logWrongKind(Text name, const std::source_location& place);

    engine::RefPtr<drovik::VORNAnimationManager> _animationManager;
};

}  // namespace house_ads
