#include "map/Feedback.h"

#include "engine/stage/Vibrator.h"
#include "sound/VornWise.h"

namespace feedback {

void sound(const char* event) {
    VornWise::post(event);
}

void vibrate() {
    engine::Vibrator::get().vibrate("click");
}

void click() {
    sound("Click");
    vibrate();
}

}  // namespace feedback
