#pragma once

#include <functional>

#include "engine/widgets/Widget.h"

namespace engine {

class Sprite;

/// A box that a tap selects and clears. Works with any number of its five pictures.
class CheckBox : public Widget {
public:
    enum class EventType { Selected = 0, Cleared = 1 };
    using Listener = std::function<void(Ref* sender, EventType event)>;

    static CheckBox* create();
    bool init() override;

    bool isSelected() const { return _selected; }
    /// Tells no listener.
    void setSelected(bool selected);
    void addEventListener(Listener listener) { _listener = std::move(listener); }

    void loadTextureBackGround(const std::string& name, TextureKind kind = TextureKind::File);
    void loadTextureBackGroundSelected(const std::string& name, TextureKind kind = TextureKind::File);
    void loadTextureBackGroundDisabled(const std::string& name, TextureKind kind = TextureKind::File);
    void loadTextureFrontCross(const std::string& name, TextureKind kind = TextureKind::File);
    void loadTextureFrontCrossDisabled(const std::string& name, TextureKind kind = TextureKind::File);

protected:
    void updateLook() override;
    void released(Touch* touch, bool inside) override;

private:
    void load(Sprite*& picture, const std::string& name, TextureKind kind, int localZ);

    Sprite *_background = nullptr, *_backgroundPressed = nullptr, *_backgroundDisabled = nullptr;
    Sprite *_cross = nullptr, *_crossDisabled = nullptr;
    Listener _listener;
    bool _selected = false;
};

}  // namespace engine
