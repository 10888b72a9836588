#include "map/Feedback.h"

#include "engine/stage/Vibrator.h"
#include "sound/VornWise.h"

namespace feedback {

void sound(const char* event) {
    if (VornWise* facade = VornWise::getInstance()) facade->postEvent(event, true);
}

void vibrate() {
    engine::Vibrator::get().vibrate("click");
}

void click() {
    sound("Click");
    vibrate();
}

}  // namespace feedback
