#pragma once

#include <functional>

#include "engine/widgets/Widget.h"

namespace engine {

class Sprite;

/// A ball on a bar that a finger drags from 0 to 100. Keeps its size whatever its pictures are.
class Slider : public Widget {
public:
    enum class EventType { PercentChanged = 0 };
    using Listener = std::function<void(Ref* sender, EventType event)>;

    static Slider* create();
    bool init() override;

    int getPercent() const { return _percent; }
    /// Tells no listener.
    void setPercent(int percent);
    void addEventListener(Listener listener) { _listener = std::move(listener); }

    void loadBarTexture(const std::string& name, TextureKind kind = TextureKind::File);
    void loadProgressBarTexture(const std::string& name, TextureKind kind = TextureKind::File);
    void loadSlidBallTextureNormal(const std::string& name, TextureKind kind = TextureKind::File);
    void loadSlidBallTexturePressed(const std::string& name, TextureKind kind = TextureKind::File);
    void loadSlidBallTextureDisabled(const std::string& name, TextureKind kind = TextureKind::File);

protected:
    void updateLook() override;
    void pressed(Touch* touch) override;
    void dragged(Touch* touch) override;

private:
    void load(Sprite*& picture, const std::string& name, TextureKind kind, int localZ);
    void follow(Touch* touch);

    Sprite *_bar = nullptr, *_progress = nullptr;
    Sprite *_ball = nullptr, *_ballPressed = nullptr, *_ballDisabled = nullptr;
    Listener _listener;
    int _percent = 0;
};

}  // namespace engine
