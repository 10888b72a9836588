#include "vorn_utils/QCore/time/Countdown.h"

#include "engine/text/Label.h"
#include "vorn_utils/QCore/time/Durations.h"

namespace vornutils {

namespace {

constexpr char Key[] = "SCH_Update_Time";
constexpr float Interval = 0.2f;

}  // namespace

void showTimingInLable(engine::Label* label, std::function<int()> source, bool showHours, bool padHours) {
    const engine::RefPtr<engine::Label> held(label);  // the source may remove it
    label->unschedule(Key);
    label->setString(formatCountdown(source(), showHours, padHours));
    label->schedule(
        [=](float) {
            const engine::RefPtr<engine::Label> alive(label);
            const int seconds = source();
            if (seconds >= 0) label->setString(formatCountdown(seconds, showHours, padHours));
        },
        Key, Interval);
}

}  // namespace vornutils
