#pragma once

#include "ActivityLib/Tips/CtlTip.h"

namespace engine {
class Control;
}
namespace vornutils {
class QUTableView;
}

namespace actlib {

/// Bubbles for the buttons in a list's rows. A tap opens one; a second tap, a tap elsewhere and a drag close it.
class CtlTableViewTip : public engine::Ref {
public:
    /// Shows a tip and answers it, or null.
    using Factory = std::function<CtlTip*()>;

    /// The caller holds one reference.
    static CtlTableViewTip* create() { return new CtlTableViewTip; }

    /// Off, taps open nothing.
    bool tipsEnabled = true;
    /// A tap on the list that meant none of its buttons.
    Continuation blankClickCallback;

    /// Takes over its three callbacks for fingers.
    void setTableView(vornutils::QUTableView* tableView);
    /// The list under the control still scrolls. A control keeps its first factory.
    void addItemClickable(engine::Control* control, Factory factory);
    void onButtonClick(engine::Ref* sender, int event);
    void hideTip();

private:
    struct Clickable {
        engine::WeakPtr<engine::Ref> control;
        Factory factory;
    };

    const Clickable* find(const engine::Ref* control) const;
    void touchBegan();
    void touchEnded(bool dragged);
    void dropTip();

    std::vector<Clickable> _factories;
    engine::WeakPtr<engine::Ref> _shownControl, _pressedControl;
    engine::WeakPtr<CtlTip> _tip;
    unsigned _shownAtFrame = 0;
    bool _dragged = false;
};

}  // namespace actlib
