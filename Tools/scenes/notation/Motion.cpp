/*
 * Reads the notation of easings and spaces points evenly along a curve; the two tasks share
 * nothing. readEasing looks the name up in a table whose places are the stored numbers, and the
 * place also decides which option may follow the colon. equalPoints measures the curve in small
 * straight pieces first and then walks along them.
 */
#include "scenes/notation/Motion.h"

#include <algorithm>

#include "scenes/notation/Values.h"

namespace scenes {
namespace {

using engine::Vec2;

/// The place is the number that files store.
constexpr std::string_view Easings[] = {
    "instant",       "linear",           "ease-in",         "ease-out",
    "ease-in-out",   "elastic-in",       "elastic-out",     "elastic-in-out",
    "bounce-in",     "bounce-out",       "bounce-in-out",   "back-in",
    "back-out",      "back-in-out",      "sine-in",         "sine-out",
    "sine-in-out",   "exponential-in",   "exponential-out", "exponential-in-out",
    "circular-in",   "circular-out",     "circular-in-out", "quadratic-in",
    "quadratic-out", "quadratic-in-out", "cubic-in",        "cubic-out",
    "cubic-in-out",  "quartic-in",       "quartic-out",     "quartic-in-out",
    "quintic-in",    "quintic-out",      "quintic-in-out",  "curve",
};
// Places in Easings, which have to change along with it: 2 to 4 take a rate, 5 to 7 a period, and
// 35 four numbers.
constexpr int FirstRate = 2, FirstPeriod = 5, LastPeriod = 7, Curve = 35;

// A cubic Bézier curve. The four weights add up to 1; t = 0 gives the start and t = 1 the end.
Vec2 pointOfCurve(Vec2 start, Vec2 control1, Vec2 control2, Vec2 end, float t) {
    const float u = 1 - t;
    return start * (u * u * u) + control1 * (3 * u * u * t) + control2 * (3 * u * t * t) + end * (t * t * t);
}

}  // namespace

DrovikInfo::Easing readEasing(std::string_view text) {
    // Without a colon the name is the whole text and the option is empty.
    const std::string_view name = text.substr(0, text.find(':'));
    const std::string_view option = name.size() < text.size() ? text.substr(name.size() + 1) : std::string_view();
    const auto found = std::ranges::find(Easings, name);
    if (found == std::end(Easings)) fail("\"" + std::string(name) + "\" is no easing");

    DrovikInfo::Easing easing;
    const int type = static_cast<int>(found - std::begin(Easings));
    easing.set_type(type);
    if (type >= FirstRate && type <= LastPeriod) {
        // The value used when none is written: "ease-in" gets 2, "elastic-out" gets 0.3, and
        // "ease-in:2.5" gets its own 2.5.
        const float usual = type < FirstPeriod ? 2 : 0.3f;
        easing.mutable_opt()->mutable_easing1fopt()->set_value(option.empty() ? usual : readNumber(option));
    } else if (type == Curve) {
        // "curve" has no usual values: an empty option yields no numbers and so fails here.
        const std::vector<float> points = readNumbers(option, 4);
        DrovikInfo::Easing4fOpt& curve = *easing.mutable_opt()->mutable_easing4fopt();
        curve.set_x1(points[0]);
        curve.set_y1(points[1]);
        curve.set_x2(points[2]);
        curve.set_y2(points[3]);
    } else if (!option.empty()) {
        fail("\"" + std::string(name) + "\" takes no option");
    }
    return easing;
}

std::vector<Vec2> equalPoints(Vec2 start, Vec2 control1, Vec2 control2, Vec2 end, size_t count) {
    constexpr int Steps = 512;
    std::vector<Vec2> fine;
    // lengths[i] is the way from the start to fine[i], added up over the straight pieces.
    std::vector<float> lengths{0};
    for (int i = 0; i <= Steps; ++i) {
        fine.push_back(pointOfCurve(start, control1, control2, end, float(i) / Steps));
        if (i) lengths.push_back(lengths.back() + fine[i].distance(fine[i - 1]));
    }

    std::vector<Vec2> points;
    // Starts at 1 because the piece in use runs from step - 1 to step. It never goes back, since
    // the wanted length grows with each point.
    size_t step = 1;
    for (size_t i = 0; i < count; ++i) {
        // Both ends are among the points, so the count has to be at least 2. A length of 100 and a
        // count of 5 give 0, 25, 50, 75 and 100.
        const float wanted = lengths.back() * i / (count - 1);
        while (step < Steps && lengths[step] < wanted) ++step;
        // Where neighbouring points coincide the piece has no length, and the check below avoids
        // dividing by zero.
        const float piece = lengths[step] - lengths[step - 1];
        points.push_back(fine[step - 1].lerp(fine[step], piece > 0 ? (wanted - lengths[step - 1]) / piece : 0));
    }
    return points;
}

}  // namespace scenes
