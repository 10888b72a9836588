#pragma once

#include "engine/nodes/ShowsText.h"
#include "engine/widgets/Widget.h"

namespace engine {

class EditBox;
class Label;
class NineSliceSprite;
class TouchListener;

/// Hears what happens to an edit box. Does nothing by itself.
class EditBoxDelegate {
public:
    enum class EndAction { Unknown = 0, Return = 1 };

    virtual ~EditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(EditBox* box) {}
    virtual void editBoxTextChanged(EditBox* box, const std::string& text) {}

    // At the end, in this order. The last comes only when the typing ended with return.
    virtual void editBoxEditingDidEndWithAction(EditBox* box, EndAction action) {}
    virtual void editBoxEditingDidEnd(EditBox* box) {}
    virtual void editBoxReturn(EditBox* box) {}
};

/// A line of text that people type. A tap starts the typing; return or a tap elsewhere ends it.
class EditBox : public Widget, public ShowsText {
public:
    enum class InputMode { Any = 0, Digits = 1 };
    enum class InputFlag { None = -1, Password = 0 };

    static EditBox* create();
    EditBox();
    ~EditBox() override;
    bool init() override;
    /// The picture is stretched to the box. An empty name, or one of no picture, gives none.
    virtual bool initWithSizeAndBackgroundSprite(const Size& size, const std::string& background, TextureKind kind);

    /// By the program: tells no delegate.
    void setText(const std::string& text);
    const std::string& getText() const { return _text; }
    const std::string& getString() const override { return _text; }
    /// Shown while there is no text.
    void setPlaceHolder(const std::string& text);
    const std::string& getPlaceHolder() const { return _placeHolder; }

    void setInputMode(InputMode mode) { _mode = mode; }
    void setInputFlag(InputFlag flag);
    /// In characters; 0 is without limit.
    void setMaxLength(int characters) { _maxLength = characters; }
    void setFontName(const std::string& name);
    /// 0 follows the box's height.
    void setFontSize(int size);
    void setFontColor(Color4B color);

    /// Not retained.
    void setDelegate(EditBoxDelegate* delegate) { _delegate = delegate; }
    EditBoxDelegate* getDelegate() const { return _delegate; }

    // ---- Typing

    /// The box that keys go to, or null.
    static EditBox* getActive();
    void openKeyboard();
    void closeKeyboard(EditBoxDelegate::EndAction action = EditBoxDelegate::EndAction::Unknown);

    /// As if typed: what mode and length don't allow is left out, and a line's end is the return key.
    void insertText(std::string_view text);
    void deleteBackward();

    void onExit() override;

protected:
    void updateLook() override;
    void released(Touch* touch, bool inside) override;
    /// What a tap on the box does.
    virtual void touchDownAction() { openKeyboard(); }

    NineSliceSprite* _background = nullptr;  ///< A protected child, or none.

private:
    bool allows(char32_t point) const;
    void showText();
    void change(const std::u32string& text);

    std::string _text, _placeHolder, _fontName;
    int _fontSize = 0;
    Color4B _fontColor;
    Label* _label = nullptr;
    Sprite* _cursor = nullptr;
    RefPtr<TouchListener> _elsewhere;  ///< While people type: a tap beside the box ends it.
    EditBoxDelegate* _delegate = nullptr;
    InputMode _mode = InputMode::Any;
    InputFlag _flag = InputFlag::None;
    int _maxLength = 0;
};

}  // namespace engine
