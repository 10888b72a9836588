#include "ActivityLib/Tips/CtlTableViewTip.h"

#include "engine/stage/Director.h"
#include "engine/widgets/Control.h"
#include "vorn_utils/QCore/tables/QUTableView.h"

namespace actlib {

namespace {

/// A finger that comes sooner belongs to the tap that opened the tip.
constexpr unsigned FramesToSettle = 3;

unsigned frame() {
    return engine::Director::get().getTotalFrames();
}

}  // namespace

void CtlTableViewTip::setTableView(vornutils::QUTableView* tableView) {
    tableView->touchBeganCallback = guarded(this, [this] { touchBegan(); });
    tableView->touchMovedCallback = guarded(this, [this, tableView](bool) {
        _dragged |= tableView->isTouchMoved();
        dropTip();
    });
    tableView->touchEndedCallback = guarded(this, [this](bool glides) { touchEnded(glides || _dragged); });
}

void CtlTableViewTip::addItemClickable(engine::Control* control, Factory factory) {
    std::erase_if(_factories, [](const Clickable& clickable) { return !clickable.control; });
    if (!control || !factory || find(control)) return;
    _factories.push_back({control, std::move(factory)});
    control->setControlSwallowTouches(false);
    control->addTarget(this, guarded(this, [this](engine::Ref* sender, int event) { onButtonClick(sender, event); }),
                       engine::TouchDown | engine::TouchUpInside);
}

const CtlTableViewTip::Clickable* CtlTableViewTip::find(const engine::Ref* control) const {
    const auto found = std::ranges::find_if(_factories, [=](const Clickable& each) { return each.control == control; });
    return control && found != _factories.end() ? &*found : nullptr;
}

void CtlTableViewTip::onButtonClick(engine::Ref* sender, int event) {
    if (event != engine::TouchDown || !find(sender)) return;
    _pressedControl = sender;
    dropTip();
}

void CtlTableViewTip::touchBegan() {
    _dragged = false;
    if (frame() - _shownAtFrame >= FramesToSettle) dropTip();
}

void CtlTableViewTip::touchEnded(bool dragged) {
    const auto pressed = std::exchange(_pressedControl, nullptr);
    const bool again = pressed == _shownControl.get();
    hideTip();
    if (dragged) return;
    const Clickable* clickable = find(pressed.get());
    if (!clickable) return run(Continuation(blankClickCallback));
    if (!tipsEnabled || again) return;

    _tip = Factory(clickable->factory)();
    if (_tip) _shownControl = pressed;
    _shownAtFrame = frame();
}

void CtlTableViewTip::hideTip() {
    dropTip();
    _shownControl = nullptr;
}

/// Still knows whose tip it was, until the finger is lifted.
void CtlTableViewTip::dropTip() {
    if (const auto tip = std::exchange(_tip, nullptr)) tip->disappear(false);
}

}  // namespace actlib
