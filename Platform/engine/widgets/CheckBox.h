#pragma once

#include <functional>

#include "engine/widgets/Widget.h"

namespace engine {

/// A box that a tap selects and clears. It is as large as its background, and works with any number of its pictures.
class CheckBox : public Widget {
public:
    enum class EventType { Selected = 0, Cleared = 1 };
    using EventListener = std::function<void(Ref* sender, EventType event)>;

    static CheckBox* create();

    bool isSelected() const { return _selected; }
    /// Tells no listener.
    void setSelected(bool selected);
    void addEventListener(EventListener listener) { _listener = std::move(listener); }

    void loadTextureBackGround(const std::string& name, TextureKind kind = TextureKind::File);
    /// Shown while a finger presses the box.
    void loadTextureBackGroundSelected(const std::string& name, TextureKind kind = TextureKind::File);
    void loadTextureBackGroundDisabled(const std::string& name, TextureKind kind = TextureKind::File);
    void loadTextureFrontCross(const std::string& name, TextureKind kind = TextureKind::File);
    void loadTextureFrontCrossDisabled(const std::string& name, TextureKind kind = TextureKind::File);

    void setContentSize(const Size& size) override;

protected:
    void updateLook() override;
    void released(Touch* touch, bool inside) override;

private:
    Sprite *_background = nullptr, *_backgroundPressed = nullptr, *_backgroundDisabled = nullptr;
    Sprite *_cross = nullptr, *_crossDisabled = nullptr;
    EventListener _listener;
    bool _selected = false;
};

}  // namespace engine
