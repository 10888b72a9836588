#pragma once

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Tips/CtlTipItemInBox.h"

namespace actlib {

/// Where a bubble's body lies beside its point. Any other value centres it.
enum class TipPos {
    Left = 1,     ///< It ends 100 units right of the point.
    Right = 2,    ///< It begins 100 units left of it.
    FarLeft = 3,  ///< It ends 50 units right of the point.
    FarRight = 4,
    OnScreen = 5,  ///< Centred, as far as the screen's edges allow.
};

/// A bubble above a point, with a line of text or the rewards of a box.
///
/// It holds itself until it is shown; then its layer does, so it ends with its page. Keep it in a `WeakPtr`.
class CtlTip : public engine::Ref {
public:
    static CtlTip* create() { return new CtlTip; }
    /// The bubble that all events use, shown so far above a node: the items, or the text when there are none. Without
    /// a parent it lies on the running scene. The last argument is the part of its picture that stretches.
    static CtlTip* showBubble(std::vector<BoxItemInTips> items, const std::string& text, const engine::Node* anchor,
                              TipPos position, float height = 0, engine::Node* parent = nullptr,
                              const engine::Rect& capInsets = {68, 68, 64, 64});
    /// The same above a button in a list of steps.
    static CtlTip* showStepBubble(std::vector<BoxItemInTips> items, const std::string& text,
                                  const engine::Node* button) {
        return showBubble(std::move(items), text, button, TipPos{}, 50, nullptr, {50, 50, 68, 68});
    }

    void setCCB(const std::string& scene) { _bubbleTemplate = scene; }
    void setCCBContent(const std::string& scene) { _boxTemplate = scene; }
    void setBGPng(const std::string& frame, const engine::Rect& capInsets);
    void setContent(const std::string& fontFile, const std::string& text);
    void setBoxItems(std::vector<BoxItemInTips> items) { _items = std::move(items); }

    void showAt(engine::Node* parent, engine::Vec2 point, TipPos position);
    void disappear(bool atOnce);

    engine::Node* getTextNode(engine::Size& size);
    engine::Node* getBoxNode(engine::Size& size);
    void onNotifyDevelopment(const QuiverNotifyData& told);

private:
    Page::NotifyCallback ear();
    void addBackground(engine::Node* content, engine::Size size) const;

    engine::Node* _layer = nullptr;
    engine::Node* _contentNode = nullptr;
    engine::Node* _contentArea = nullptr;
    std::vector<BoxItemInTips> _items;
    std::vector<engine::RefPtr<CtlTipItemInBox>> _itemWidgets;
    std::string _fontFile, _text;
    std::string _bgFrame;
    engine::Rect _capInsets;
    std::string _bubbleTemplate, _boxTemplate = "tp_tips_内容";
};

}  // namespace actlib
