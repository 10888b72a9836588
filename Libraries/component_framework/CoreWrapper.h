#pragma once

#include <functional>
#include <map>
#include <string>

#include "drovik/reader/NodeLoaderListener.h"
#include "drovik/reader/VORNReader.h"

namespace ririr {

/// The root of a scene file, or of a part of it: knows its named nodes, plays timelines, and reports how it is pressed.
/// `CoreLayer` and `CoreNode` are the two kinds.
///
/// Controls of the scene call "OnClickCCBButton", which shows the press with the timelines "down" and "up" and reports
/// one click, or "OnClickButton", which hands every event to the callbacks. A wrapper that is a named member of another
/// of its kind reports its click to that one, which reports it further up.
template <class Self, class Base>
class CoreWrapper : public Base,
                    public drovik::VORNSelectorResolver,
                    public drovik::VORNMemberVariableAssigner,
                    public drovik::NodeLoaderListener,
                    public drovik::VORNAnimationManagerDelegate {
public:
    static Self* create() { return engine::create<Self>(); }

    /// Null when there is no such file, or when its root is of another class. Without a library the usual loaders and
    /// those of both wrappers are there.
    static Self* loadByDrovikFile(const std::string& path, drovik::NodeLoaderLibrary* library = nullptr,
                                  engine::Ref* owner = nullptr);

    // ---- Who hears of controls, in this order. They may take the wrapper away.

    std::function<void(Self* wrapper, engine::Ref* sender, int event)> onClickEventCallBack;
    std::function<void(engine::Ref* sender, int event)> onClickSenderCallBack;
    std::function<void(int tag)> onClickTagCallBack;
    std::function<void(Self* wrapper)> onClickSelfCallBack;
    std::function<void(Self* wrapper, engine::Ref* sender)> onClickSelfSenderCallBack;

    /// Hears the one click of this wrapper, or of one inside it, with the tag of that one.
    std::function<void(Self* wrapper, int tag)> onCoreButtonCallBack;

    // ---- Timelines

    /// The callback comes when the timeline has come to its end, unless it is asked for again before. With `lock` the
    /// player can touch nothing until then, or until it is stopped. Nothing happens when there is no such timeline.
    virtual void playAnimation(const std::string& timeline, std::function<void()> callback = {}, bool lock = false);
    /// Answers the seconds that it takes; 0 when there is no such timeline.
    float fplayAnimation(const std::string& timeline);
    float getAnimationTime(const std::string& timeline) const;

    // ---- Touch and removal

    /// Off, no touch reaches anything behind or inside this node.
    void setNodeUserEnable(bool enable);
    void delayRemoveSelf(float seconds);

    // ---- Members and properties

    /// A copy; null when there is none.
    virtual engine::Value getCustomProperty(const std::string& name) const;
    virtual void setCustomProperty(const std::string& name, const engine::Value& value) { _properties[name] = value; }
    /// Retained as long as this node lives.
    void setQuiverVornManager(drovik::QuiverVornManager* manager) { _scriptManager = manager; }

    // ---- For the scene

    virtual void onLayerDidLoad() {}
    virtual void OnClickCCBButton(engine::Ref* sender, int event);
    virtual void OnClickButton(engine::Ref* sender, int event);
    virtual void clickBtnSechel(float) { tellClick(static_cast<Self*>(this), this->getTag()); }
    /// The click of a member of the same kind.
    virtual void OnClickCoreButton(Self* wrapper, int value) { tellClick(wrapper, value); }

    ControlHandler onResolveVORNCCControlSelector(engine::Ref* target, const std::string& name) override;
    MenuItemHandler onResolveVORNCCMenuItemSelector(engine::Ref*, const std::string&) override { return {}; }
    /// The last node of a name stays.
    bool onAssignVORNMemberVariable(engine::Ref* target, const std::string& name, engine::Node* node) override;
    bool onAssignVORNCustomProperty(engine::Ref* target, const std::string& name, const engine::Value& value) override;
    void completedAnimationSequenceNamed(const std::string& name, int id, int tag) override;
    void stopAnimationSequenceNamed(const std::string& name, int id, int tag) override;
    void onNodeLoaded(engine::Node*, drovik::NodeLoader*) override {}

    /// A timeline player becomes this wrapper's own.
    void setUserObject(engine::Ref* object) override;
    /// An `engine::Ref*`, which is retained: another way to hand over the script manager.
    void setUserData(void* data) override;
    void onEnter() override;
    void onExit() override;

protected:
    template <class Kind>
    Kind* getMember(const std::string& name) const {
        const auto found = _members.find(name);
        return found == _members.end() ? nullptr : dynamic_cast<Kind*>(found->second.get());
    }

private:
    struct Completion {
        std::function<void()> callback;
        bool unlocks = false;
    };

    void press();
    void letGo();
    void liftInside();
    void tellClick(Self* wrapper, int value);

    std::map<std::string, engine::WeakPtr<engine::Node>> _members;
    std::map<std::string, engine::Value> _properties;
    std::map<std::string, Completion> _completions;  ///< By timeline.
    bool _isClickArmed = true, _isPressed = false;
    int _lastEvent = 0;
    bool _userEnable = true;
    engine::WeakPtr<drovik::VORNAnimationManager> _animationManager;
    engine::RefPtr<engine::Ref> _scriptManager;
};

}  // namespace ririr
