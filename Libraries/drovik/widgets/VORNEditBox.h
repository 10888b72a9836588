#pragma once

#include <functional>
#include <string>

#include "engine/widgets/EditBox.h"

namespace drovik {

/// The edit box of scenes, with a stretched picture behind its text.
class VORNEditBox : public engine::EditBox {
public:
    static VORNEditBox* create() { return engine::create<VORNEditBox>(); }

    /// An empty name clears the picture.
    void loadBackgroundTexture(const std::string& name, engine::TextureKind kind);

    // What of the picture isn't stretched.

    float getInsetLeft() const;
    float getInsetTop() const;
    float getInsetRight() const;
    float getInsetBottom() const;
    void setInsetLeft(float inset);
    void setInsetTop(float inset);
    void setInsetRight(float inset);
    void setInsetBottom(float inset);

private:
    engine::NineSliceSprite& needBackground();
};

/// Hands what happens to an edit box on to functions. Hangs on its box.
class VORNEditBoxDelegate : public engine::EditBoxDelegate, public engine::Ref {
public:
    using Callback = std::function<void(engine::EditBox* sender)>;

    void setTextChangeEvent(Callback callback) { _textChanged = std::move(callback); }
    void setReturnEvent(Callback callback) { _returned = std::move(callback); }

    void editBoxTextChanged(engine::EditBox* box, const std::string& text) override;
    void editBoxReturn(engine::EditBox* box) override;

private:
    Callback _textChanged, _returned;
};

}  // namespace drovik
