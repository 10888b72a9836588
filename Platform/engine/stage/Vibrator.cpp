/*
 * Forwards requests to the host by method name, through one shared object. The switch is read at
 * each call, so a request made while off is dropped, not queued.
 */
#include "engine/stage/Vibrator.h"

#include "host/Host.h"

namespace engine {

Vibrator& Vibrator::get() {
    static Vibrator vibrator;
    return vibrator;
}

void Vibrator::vibrate(int first, int second) {
    if (_enabled) host::call(host::NativeUtils, "vibrate", first, second);
}

void Vibrator::vibrate(const std::string& patternName) {
    if (_enabled) host::call(host::NativeUtils, "vibratePredfined", patternName);
}

void Vibrator::playVibrationSequence(const std::string& sequence) {
    if (_enabled) host::call(host::NativeUtils, "playVibrationSequence", sequence);
}

}  // namespace engine
