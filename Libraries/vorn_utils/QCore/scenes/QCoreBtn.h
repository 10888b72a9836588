#pragma once

#include "vorn_utils/QCore/scenes/QCoreLayer.h"

namespace vornutils {

/// A button made of a scene: "QCoreBtn" in scene files. A control inside calls "OnClickCCBButton"; the timelines "tap"
/// and "release" show the press, and "tap copy", if there is one, a finger that lifts elsewhere.
///
/// It reports one click, then ignores fingers until `ResetButton`. Lifted after the button has moved under the finger,
/// with a list for instance, it reports none.
class QCoreBtn : public QCoreLayer {
public:
    static QCoreBtn* create() { return engine::create<QCoreBtn>(); }
    /// Null when there is no such file, or when its root is no button. The exit callback is told no name.
    static QCoreBtn* Layer(const std::string& path);

    /// Called shortly after the click with the tag of the control.
    std::function<void(QCoreBtn* button, int tag)> clickCallback;

    virtual void ResetButton() { setTouchEnable(true); }
    virtual void setTouchEnable(bool enabled) { _touchEnabled = enabled; }
    /// Calls as a click would, with the tag -1, after so many seconds.
    virtual void clScheduOnce(float delay);
    /// Loading sets the usual names again.
    void setTimelines(const std::string& press, const std::string& release);
    /// Starts a member's particles anew.
    virtual void resetParticle(const std::string& member);
    /// For screens that ask every button to be quiet: this kind makes no sound of its own.
    virtual void ingroPlayEffect() {}

    virtual void OnClickCCBButton(engine::Ref* sender, int event);
    virtual void clickBtnSechel(float) { tellClick(_controlTag); }

    ControlHandler onResolveVORNCCControlSelector(engine::Ref* target, const std::string& name) override;
    void onNodeLoaded(engine::Node* node, drovik::NodeLoader* loader) override;

private:
    void tellClick(int tag);
    /// Once for each press.
    void playRelease(const std::string& timeline);
    void liftInside();

    int _controlTag = 0;
    bool _touchEnabled = false;
    engine::Vec2 _pressPlace;
    bool _isReleasePlayed = true;
    std::string _pressTimeline, _releaseTimeline;
};

using QCoreBtnLoader = drovik::LoaderOf<QCoreBtn, drovik::LayerLoader>;

}  // namespace vornutils
