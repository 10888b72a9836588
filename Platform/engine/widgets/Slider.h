#pragma once

#include <functional>

#include "engine/widgets/Widget.h"

namespace engine {

class ProgressTimer;

/// A ball on a bar that a finger drags from 0 to 100. The bar is stretched to the slider's size.
class Slider : public Widget {
public:
    enum class EventType { PercentChanged = 0 };
    using EventListener = std::function<void(Ref* sender, EventType event)>;

    static Slider* create();

    int getPercent() const { return _percent; }
    /// Tells no listener.
    void setPercent(int percent);
    void addEventListener(EventListener listener) { _listener = std::move(listener); }

    void loadBarTexture(const std::string& name, TextureKind kind = TextureKind::File);
    void loadProgressBarTexture(const std::string& name, TextureKind kind = TextureKind::File);
    void loadSlidBallTextureNormal(const std::string& name, TextureKind kind = TextureKind::File);
    void loadSlidBallTexturePressed(const std::string& name, TextureKind kind = TextureKind::File);
    void loadSlidBallTextureDisabled(const std::string& name, TextureKind kind = TextureKind::File);

protected:
    bool isTouchInside(const Touch* touch) const override;
    void updateLook() override;
    void pressed(Touch* touch) override { dragged(touch); }
    void dragged(Touch* touch) override;

private:
    Sprite* _bar = nullptr;
    ProgressTimer* _progress = nullptr;  ///< Around the picture of the bar's part that the ball has passed.
    Sprite *_ball = nullptr, *_ballPressed = nullptr, *_ballDisabled = nullptr;
    EventListener _listener;
    int _percent = 0;
};

}  // namespace engine
