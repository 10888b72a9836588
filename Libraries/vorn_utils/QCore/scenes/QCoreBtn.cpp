#include "vorn_utils/QCore/scenes/QCoreBtn.h"

#include <cmath>

#include "engine/particles/ParticleSystemQuad.h"
#include "engine/widgets/Control.h"
#include "vorn_utils/QCore/scenes/LoaderLibraries.h"

namespace vornutils {

namespace {

constexpr float Tolerance = 50;  // how far the button may move under the finger, on each axis
constexpr float ClickDelay = 0.02f;
constexpr char ElsewhereTimeline[] = "tap copy";

}  // namespace

QCoreBtn* QCoreBtn::Layer(const std::string& path) {
    drovik::NodeLoaderLibrary* library = drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
    registerLoader<QCoreBtnLoader>(*library, "QCoreBtn");
    const auto reader = engine::make<drovik::VORNReader>(library);
    auto* button = dynamic_cast<QCoreBtn*>(reader->readNodeGraphFromFile(path));
    if (button) button->setAnimManager(*reader->getAnimationManagers());
    return button;
}

void QCoreBtn::onNodeLoaded(engine::Node* node, drovik::NodeLoader* loader) {
    setTouchEnable(true);
    setTimelines("tap", "release");
    QCoreLayer::onNodeLoaded(node, loader);
}

void QCoreBtn::setTimelines(const std::string& press, const std::string& release) {
    _pressTimeline = press;
    _releaseTimeline = release;
}

drovik::VORNSelectorResolver::ControlHandler QCoreBtn::onResolveVORNCCControlSelector(engine::Ref* target,
                                                                                      const std::string& name) {
    if (target != this || name != "OnClickCCBButton") return {};
    return [this](engine::Ref* sender, int event) { OnClickCCBButton(sender, event); };
}

void QCoreBtn::OnClickCCBButton(engine::Ref* sender, int event) {
    if (const auto* control = dynamic_cast<engine::Node*>(sender)) _controlTag = control->getTag();
    if (!_touchEnabled) return;
    switch (event) {
        case engine::TouchDown:
            _isReleasePlayed = false;
            playAnim(_pressTimeline);
            _pressPlace = convertToWorldSpace(engine::Vec2());
            return;
        case engine::DragExit:
            return;
        case engine::TouchUpInside:
            return liftInside();
        case engine::TouchUpOutside:
            return playRelease(getAnimTime(ElsewhereTimeline) != 0 ? ElsewhereTimeline : _releaseTimeline);
        default:
            playRelease(_releaseTimeline);
    }
}

void QCoreBtn::playRelease(const std::string& timeline) {
    if (!std::exchange(_isReleasePlayed, true)) playAnim(timeline);
}

void QCoreBtn::liftInside() {
    playRelease(_releaseTimeline);
    const engine::Vec2 way = convertToWorldSpace(engine::Vec2()) - _pressPlace;
    if (std::abs(way.x) > Tolerance || std::abs(way.y) > Tolerance) return;
    setTouchEnable(false);
    scheduleOnce([this](float seconds) { clickBtnSechel(seconds); }, "clickBtnSechel", ClickDelay);
}

void QCoreBtn::clScheduOnce(float delay) {
    scheduleOnce([this](float) { tellClick(-1); }, "scheduOnce", delay);
}

void QCoreBtn::tellClick(int tag) {
    const engine::RefPtr<QCoreBtn> alive(this);
    if (const auto callback = clickCallback) callback(this, tag);
}

void QCoreBtn::resetParticle(const std::string& member) {
    if (engine::ParticleSystemQuad* particles = getParticle(member)) particles->start();
}

}  // namespace vornutils
