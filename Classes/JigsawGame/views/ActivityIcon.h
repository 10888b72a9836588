#pragma once

#include "JigsawGame/views/SceneTalk.h"

namespace ns_JigsawPlay {

/// The album's icon on the map.
class IActivityIcon {
public:
    virtual ~IActivityIcon() = default;

    virtual void setParentNode(engine::Node* node) { parentNode = node; }
    /// Builds the icon the first time. After `removeUI` it doesn't come back.
    virtual void show() = 0;
    virtual void removeUI() = 0;

    virtual void setCB_click(Callback callback) = 0;
    /// While it is off, taps are dropped.
    virtual void enableShowAreaBtn(bool enabled) = 0;

    /// A finished picture has landed in it.
    virtual void playCollectFeedbackAnimation() = 0;
    virtual void setCB_CollectFeedbackAnimationCompleted(Callback callback) = 0;

    engine::WeakPtr<engine::Node> parentNode;
};

class ActivityIcon final : public IActivityIcon {
public:
    static ActivityIcon* create() { return new ActivityIcon; }

    void show() override { _initUI(); }
    void removeUI() override { _layer.close(); }
    void setCB_click(Callback callback) override { _cbClick = std::move(callback); }
    void enableShowAreaBtn(bool enabled) override { _showAreaBtnEnabled = enabled; }
    void playCollectFeedbackAnimation() override { _layer.run("收集反馈"); }
    void setCB_CollectFeedbackAnimationCompleted(Callback callback) override {
        _cbCollectFeedbackAnimationCompleted = std::move(callback);
    }

private:
    void _initUI();

    ScenePopup _layer;
    Callback _cbClick, _cbCollectFeedbackAnimationCompleted;
    bool _showAreaBtnEnabled = true;
    bool _wasBuilt = false;
};

}  // namespace ns_JigsawPlay
