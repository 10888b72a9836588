#pragma once

#include "engine/nodes/ShowsText.h"
#include "engine/widgets/Widget.h"

namespace engine {

class EditBox;
class Label;

/// Hears what happens to an edit box. Does nothing by itself.
class EditBoxDelegate {
public:
    enum class EndAction { Unknown = 0, TabToNext = 1, TabToPrevious = 2, Return = 3 };

    virtual ~EditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(EditBox* box) {}
    virtual void editBoxEditingDidEnd(EditBox* box) {}
    virtual void editBoxTextChanged(EditBox* box, const std::string& text) {}
    virtual void editBoxReturn(EditBox* box) {}
    virtual void editBoxEditingDidEndWithAction(EditBox* box, EndAction action) {}
};

/// A line of text that people type. A tap starts the typing; return or a tap elsewhere ends it.
class EditBox : public Widget, public ShowsText {
public:
    enum class InputMode { Any = 0, Digits = 1 };
    enum class InputFlag { Password = 0, None = 5 };

    static EditBox* create();
    ~EditBox() override;
    bool init() override;
    /// The picture is stretched to the box; an empty name gives none.
    virtual bool initWithSizeAndBackgroundSprite(const Size& size, const std::string& background, TextureKind kind);

    void setText(const std::string& text);
    const std::string& getText() const { return _text; }
    const std::string& getString() const override { return _text; }
    void setPlaceHolder(const std::string& text);
    const std::string& getPlaceHolder() const { return _placeHolder; }

    void setInputMode(InputMode mode) { _mode = mode; }
    void setInputFlag(InputFlag flag);
    /// In characters; 0 is without limit.
    void setMaxLength(int characters) { _maxLength = characters; }
    void setFontName(const std::string& name);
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

    /// As if typed: what the mode and the length don't allow is left out.
    void insertText(std::string_view text);
    void deleteBackward();

    void onExit() override;

protected:
    void updateLook() override;
    void released(Touch* touch, bool inside) override;
    /// What a tap does: it starts the typing.
    void touchDownAction();

private:
    void changed();

    std::string _text, _placeHolder;
    std::string _fontName;
    int _fontSize = 0;
    Color4B _fontColor;
    Label* _label = nullptr;
    Node* _cursor = nullptr;
    EditBoxDelegate* _delegate = nullptr;
    InputMode _mode = InputMode::Any;
    InputFlag _flag = InputFlag::None;
    int _maxLength = 0;
};

}  // namespace engine
