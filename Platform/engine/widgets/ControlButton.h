#pragma once

#include <array>
#include <optional>
#include <string>

#include "engine/widgets/Button.h"

namespace engine {

class Label;
class NineSliceSprite;
class SpriteFrame;

/// A button with a title on a stretched picture, each for the states normal, highlighted and disabled. A state without
/// a value of its own shows that of the normal state.
class ControlButton : public Button {
public:
    static ControlButton* create();
    ControlButton();
    ~ControlButton() override;
    bool init() override;

    void setTitleForState(const std::string& title, int state);
    std::string getTitleForState(int state) const;
    /// A font file or the name of one of the system's fonts.
    void setTitleTTFForState(const std::string& font, int state);
    void setTitleTTFSizeForState(float size, int state);
    void setTitleColorForState(Color3B color, int state);
    void setBackgroundSpriteFrameForState(SpriteFrame* frame, int state);

    Vec2 getLabelAnchorPoint() const { return _labelAnchor; }
    void setLabelAnchorPoint(Vec2 anchor);

    Label* getTitleLabel() const { return _title; }

protected:
    void needsLayout() override;

private:
    struct Look {
        std::optional<std::string> title, font;
        std::optional<float> fontSize;
        std::optional<Color3B> color;
        RefPtr<SpriteFrame> background;
    };
    Look* lookFor(int state);
    template <class T>
    T shown(std::optional<T> Look::*part, int state, T otherwise) const;

    std::array<Look, 3> _looks;
    Vec2 _labelAnchor{0.5f, 0.5f};
    Label* _title = nullptr;
    NineSliceSprite* _background = nullptr;
};

}  // namespace engine
