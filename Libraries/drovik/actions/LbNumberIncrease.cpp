#include "drovik/actions/LbNumberIncrease.h"

#include "engine/nodes/Node.h"
#include "engine/stage/Director.h"
#include "text/TakesText.h"

namespace vornaction {

LbNumberIncrease* LbNumberIncrease::create(float seconds, int from, int to) {
    return engine::create<LbNumberIncrease>(&LbNumberIncrease::init, seconds, from, to);
}

bool LbNumberIncrease::init(float seconds, int from, int to) {
    _from = from;
    _to = to;
    const float frames = seconds / engine::Director::get().getAnimationInterval();
    _step = frames > 0 ? static_cast<float>(int64_t(to) - from) / frames : 0;
    return initWithDuration(seconds);
}

void LbNumberIncrease::startWithTarget(engine::Node* target) {
    IntervalAction::startWithTarget(target);
    _frames = 0;
    show(_from);
}

void LbNumberIncrease::update(float) {
    // A slow frame may take more updates than were planned; the number never runs past its end.
    const float number = static_cast<float>(_from) + _step * static_cast<float>(++_frames);
    const auto [low, high] = std::minmax(_from, _to);
    show(static_cast<int>(std::clamp<double>(number, low, high)));
}

void LbNumberIncrease::stop() {
    show(_to);
    IntervalAction::stop();
}

void LbNumberIncrease::show(int number) {
    if (auto* label = dynamic_cast<TakesText*>(getTarget())) label->setString(std::to_string(number));
}

}  // namespace vornaction
