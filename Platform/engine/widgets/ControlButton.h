#pragma once

#include <memory>
#include <string>

#include "engine/widgets/Control.h"

namespace engine {

class Label;
class NineSliceSprite;
class SpriteFrame;

/// A button with a title on a stretched picture, each for the states normal, highlighted and disabled. A state without
/// a value of its own shows that of the normal state.
class ControlButton : public Control {
public:
    static ControlButton* create();
    bool init() override;

    void setTitleForState(const std::string& title, int state);
    const std::string& getTitleForState(int state) const;
    /// A font file or the name of a font of the system.
    void setTitleTTFForState(const std::string& font, int state);
    void setTitleTTFSizeForState(float size, int state);
    void setTitleColorForState(Color3B color, int state);
    void setBackgroundSpriteFrameForState(SpriteFrame* frame, int state);

    /// The button grows with its title when that needs more room.
    const Size& getPreferredSize() const { return _preferredSize; }
    void setPreferredSize(const Size& size);
    Vec2 getLabelAnchorPoint() const { return _labelAnchor; }
    void setLabelAnchorPoint(Vec2 anchor);

    /// The button grows by the ratio while a finger presses it.
    bool getZoomOnTouchDown() const { return _zoomOnTouchDown; }
    void setZoomOnTouchDown(bool zooms) { _zoomOnTouchDown = zooms; }
    float getScaleRatio() const { return _scaleRatio; }
    void setScaleRatio(float ratio) { _scaleRatio = ratio; }

    void setHighlighted(bool highlighted) override;
    void setEnabled(bool enabled) override;

    Label* getTitleLabel() const { return _title; }

    bool onTouchBegan(Touch* touch, Event* event) override;
    void onTouchMoved(Touch* touch, Event* event) override;
    void onTouchEnded(Touch* touch, Event* event) override;
    void onTouchCancelled(Touch* touch, Event* event) override;

protected:
    void needsLayout() override;

private:
    struct Look;

    Look& lookFor(int state);

    Size _preferredSize;
    Vec2 _labelAnchor{0.5f, 0.5f};
    Label* _title = nullptr;
    NineSliceSprite* _background = nullptr;
    std::unique_ptr<Look[]> _looks;
    float _scaleRatio = 1.1f;
    bool _zoomOnTouchDown = true;
    bool _pushed = false;
};

}  // namespace engine
