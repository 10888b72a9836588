/*
 * Small helpers without state of their own, for amounts, day limits, repeated jobs and the
 * gateway's format.
 */
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "base/Clock.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "vorn_utils/QCore/texts/UrlEncodeHelper.h"

namespace hollix::statistics {

float finiteOrZero(float amount) {
    return std::isfinite(amount) ? amount : 0;
}

int thousandths(float amount) {
    // Clamped before the cast, as a number too large for int has no defined conversion: 3,000,000
    // gives 2,147,483,647.
    return int(std::clamp<double>(finiteOrZero(amount) * 1000.f, INT32_MIN, INT32_MAX));
}

std::string threeDecimals(float amount) {
    // The largest float takes 39 digits; with sign, point and decimals that is 44 characters.
    char text[48];
    return {text, std::to_chars(text, std::end(text), double(finiteOrZero(amount)), std::chars_format::fixed, 3).ptr};
}

int64_t localMidnight(int daysLater) {
    std::tm date = base::clock::toLocal(getTime());
    date.tm_hour = date.tm_min = date.tm_sec = 0;
    // May pass the month's end, such as the 32nd; fromLocal has to carry it over.
    date.tm_mday += daysLater;
    return int64_t(base::clock::fromLocal(date));
}

int utcMidnight() {
    return getTime() / SecondsPerDay * SecondsPerDay;
}

void scheduleEvery(float seconds, const void* target, const char* key, std::function<void()> job) {
    auto count = [seconds, job = std::move(job), passed = 0.0](float dt) mutable {
        if ((passed += dt) < seconds) return;
        // Keeps the rest for the next round: at 10 s, 9 passed and a frame of 25 run the job once
        // and leave 4.
        passed = std::fmod(passed, seconds);
        job();
    };
    engine::Scheduler::get().schedule(std::move(count), target, key, 0.f);
}

bool isAccepted(const std::string& answer) {
    return json::parse(answer)["status"].asInt() == 1;
}

std::string formOf(int action, const json::Value& record) {
    // Encoding keeps an & inside the record from splitting the form.
    return "act=" + std::to_string(action) + "&data=[" + UrlEncodeHelper::url_encode(record.toText()) + "]&test=1";
}

}  // namespace hollix::statistics
