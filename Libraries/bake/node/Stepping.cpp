// How a baked node's position moves.
#include "bake/models/VornMixAnimationBakeModel.h"
#include "bake/node/VornBakeNode.h"
#include "engine/stage/Director.h"

using engine::RefPtr;

namespace {

constexpr std::string_view OwnJob = "VornBakeNode_update";

}  // namespace

void VornBakeNode::startAutoDraw() {
    _startSelfDraw();
    if (!isScheduled(OwnJob)) schedule([this](float seconds) { step(seconds, Stepper::OwnJob); }, OwnJob);
}

void VornBakeNode::stopAutoDraw() {
    unschedule(OwnJob);
}

void VornBakeNode::update(float seconds) {
    step(seconds, Stepper::Update);
}

/// Where both are registered, the one that comes first in a frame counts.
void VornBakeNode::step(float seconds, Stepper stepper) {
    const unsigned frame = engine::Director::get().getTotalFrames() + 1;
    if (!_selfDraw || (frame == _steppedFrame && stepper != _stepper)) return;
    _steppedFrame = frame;
    _stepper = stepper;
    updateSelfFunc(seconds, false);
}

void VornBakeNode::updateSelfFunc(float seconds, bool seek) {
    if (!_currentAnimation) return;
    const RefPtr<VornBakeNode> alive(this);
    stepAttachNodes(seconds, seek);
    if (_finished) return;
    if (!_isHeld)
        updateRealCurrentBakeFrame(_framePosition + float(_currentAnimation->getCurrentFrameRate()) * seconds);
    if (isAtEnd()) passEnd(seek);
}

void VornBakeNode::updateRealCurrentBakeFrame(float position) {
    const float first = getFade() ? 0 : 1;
    const int32_t last = std::max(_totalFrames, 1);
    _framePosition = position >= first && std::isfinite(position) ? position : first;
    const float whole = std::floor(_framePosition);
    _frameFraction = _framePosition - whole;
    const bool isAtLast = _framePosition >= float(last);
    _currentFrame = isAtLast ? last : int32_t(whole) + 1;
    if (isAtLast)
        _shown = {last, 0};
    else
        _shown = {_frameFraction == 0 ? _currentFrame - 1 : _currentFrame, _frameFraction};
}

bool VornBakeNode::isAtEnd() const {
    return double(_framePosition) >= double(_totalFrames) - 1 + double(_currentAnimation->getLastDrawOverTime());
}

void VornBakeNode::passEnd(bool seek) {
    const int32_t last = std::max(_totalFrames, 1);
    if (getFade()) {
        endFade();
    } else if (!_loop) {
        _currentFrame = last;
        _shown = {last, 0};
        _finished = true;
        tell(VBN_COMPLETE);
    } else if (seek) {
        _currentFrame = bake::toWhole(_framePosition) % last + 1;
        _shown = {_currentFrame, _frameFraction};
    } else {
        updateRealCurrentBakeFrame(_frameFraction + 1);  // the last frame shows the same pose as the first
    }
}

/// What the listener starts, stops or pauses stands.
void VornBakeNode::endFade() {
    const RefPtr<VornMixAnimationBakeModel> fade = getFade();
    tell(VBN_MIX_COMPLETE);
    if (getFade() != fade.get()) return;
    const bool isStopped = _finished, isHeld = _isHeld;
    begin(fade->getNextAnimation());
    _finished = isStopped;
    _isHeld = isHeld;
}
