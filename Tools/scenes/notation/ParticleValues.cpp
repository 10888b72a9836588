/*
 * Reads the values of particle effects: curves, gradients and bursts. Choice cuts a text at ".."
 * into a lower and an upper list of words and tells whether they are single values or keys.
 * readKeys turns such a list into checked times and values, from which readCurve and readGradient
 * build their messages. Bursts use readKeys directly, since they have no "..".
 */
#include "scenes/notation/ParticleValues.h"

#include <limits>

#include "scenes/notation/Units.h"
#include "scenes/notation/Values.h"

namespace scenes {

namespace {

constexpr size_t MostBursts = 4, MostColors = 8;

/// One value, or the two that particles choose between.
struct Choice {
    explicit Choice(const std::string& text) {
        // Cuts at the first "..". Without one, both lists are the same, so that callers can fill
        // the minimum and the maximum alike.
        const size_t dots = text.find("..");
        isRandom = dots != text.npos;
        lower = splitWords(text.substr(0, dots), ";");
        upper = isRandom ? splitWords(text.substr(dots + 2), ";") : lower;
        if (lower.empty() || upper.empty()) fail("\"" + text + "\" lacks a value");
        // A ";" counts as a word too: "0 0; 1 1" has five words and "2" has one. A single value on
        // one side and keys on the other is a mistake.
        hasKeys = upper.size() > 1;
        if (hasKeys != (lower.size() > 1)) fail("\"..\" stands between two values or between two lists of keys");
    }

    std::vector<Word> lower, upper;
    bool isRandom, hasKeys;
};

struct Key {
    float time;
    std::string value, way;
};

/// Keys are "time value", perhaps with a third word, and ";" stands between them.
std::vector<Key> readKeys(const std::vector<Word>& words, bool withWay, float latest) {
    // Goes from one ";" to the next. No words give no keys, and a ";" at the very end is allowed.
    std::vector<Key> keys;
    for (auto word = words.begin(); word < words.end();) {
        const auto end = std::find(word, words.end(), std::string_view(";"));
        if (end - word != 2 && !(withWay && end - word == 3)) fail("a key is written as a time and a value");
        const Key key{readNumber(word[0].text), word[1].text, end - word == 3 ? word[2].text : ""};
        // The condition is negated, so a time that is NaN fails as well.
        if (!(key.time >= 0 && key.time <= latest)) fail("the time " + word[0].text + " lies outside the effect");
        // Equal times pass, which lets a value jump.
        if (!keys.empty() && key.time < keys.back().time) fail("the time " + word[0].text + " goes back");
        keys.push_back(key);
        word = end == words.end() ? end : end + 1;
    }
    return keys;
}

DrovikInfo::AnimationCurveData constant(float value) {
    DrovikInfo::AnimationCurveData curve;
    curve.add_keyframes()->set_value(value);
    return curve;
}

// The slope of the piece between two keys, ruled by the way of the earlier one. Smooth is flat,
// and a step or two equal times give infinity, which also avoids dividing by zero. Otherwise it is
// a straight line: from "0 0" to "0.2 1" the slope is 5.
float slopeFrom(const Key& key, const Key& next) {
    if (key.way == "smooth") return 0;
    if (key.way == "step" || next.time == key.time) return std::numeric_limits<float>::infinity();
    return (readNumber(next.value) - readNumber(key.value)) / (next.time - key.time);
}

DrovikInfo::AnimationCurveData readCurve(const std::vector<Word>& words) {
    // A single word is a value without a time.
    if (words.size() == 1) return constant(readNumber(words[0].text));
    const std::vector<Key> keys = readKeys(words, true, 1);
    DrovikInfo::AnimationCurveData curve;
    for (size_t i = 0; i < keys.size(); ++i) {
        if (!keys[i].way.empty() && keys[i].way != "smooth" && keys[i].way != "step")
            fail("\"" + keys[i].way + "\" is neither smooth nor step");
        DrovikInfo::KeyframeData& key = *curve.add_keyframes();
        key.set_time(keys[i].time);
        key.set_value(readNumber(keys[i].value));
        // Both ends of a piece get the same slope. In "0 0; 0.2 1 smooth; 1 0" the second key
        // comes in with 5 and goes out with 0. The first key has no slope in, the last none out.
        if (i > 0) key.set_inslope(slopeFrom(keys[i - 1], keys[i]));
        if (i + 1 < keys.size()) key.set_outslope(slopeFrom(keys[i], keys[i + 1]));
    }
    return curve;
}

DrovikInfo::GradientNEWData readGradient(const std::vector<Word>& words) {
    const std::vector<Key> keys = readKeys(words, false, 1);
    if (keys.size() < 2 || keys.size() > MostColors) fail("a gradient has two to eight colours");
    DrovikInfo::GradientNEWData gradient;
    for (const Key& key : keys) {
        // Stretches 0 to 1 over 0 to 65535 and rounds: 0.5 becomes 32768. Colour and alpha are
        // separate keys in the message, so each written key yields one of both at the same time.
        const auto time = uint32_t(key.time * 65535 + 0.5f);
        DrovikInfo::Color3BData& color = *gradient.add_colorkeys();
        color.set_time(time);
        *color.mutable_color() = readColor3(key.value);
        DrovikInfo::AlphaData& alpha = *gradient.add_alphakeys();
        alpha.set_time(time);
        alpha.set_alpha(readColor4(key.value).a());
    }
    return gradient;
}

}  // namespace

DrovikInfo::MinMaxCurveData readMinMaxCurve(const std::string& text) {
    const Choice choice(text);
    DrovikInfo::MinMaxCurveData curve;
    // A plain number has keys too: beside a curve on another axis, they are what is read.
    const bool plain = !choice.isRandom && !choice.hasKeys;
    // 0 is a number, 1 a curve, 2 two curves and 3 two numbers: "2..5" gives 3.
    curve.set_minmaxstate(plain ? 0 : !choice.isRandom ? 1 : choice.hasKeys ? 2 : 3);
    // A plain number goes into the scalar, with curves that are constantly 1. In the other cases
    // the curves hold the written values and the scalar is 1.
    curve.set_scalar(plain ? readNumber(choice.upper[0].text) : 1);
    *curve.mutable_mincurve() = plain ? constant(1) : readCurve(choice.lower);
    *curve.mutable_maxcurve() = plain ? constant(1) : readCurve(choice.upper);
    return curve;
}

DrovikInfo::MinMaxGradientData readMinMaxGradient(const std::string& text) {
    const Choice choice(text);
    DrovikInfo::MinMaxGradientData gradient;
    // Counts differently from the curves: 0 is a colour, 1 a gradient, 2 two colours and 3 two
    // gradients.
    gradient.set_minmaxstate(choice.hasKeys + 2 * choice.isRandom);
    if (choice.hasKeys) {
        *gradient.mutable_mingradient() = readGradient(choice.lower);
        *gradient.mutable_maxgradient() = readGradient(choice.upper);
    } else {
        *gradient.mutable_mincolor() = readColor4(choice.lower[0].text);
        *gradient.mutable_maxcolor() = readColor4(choice.upper[0].text);
    }
    return gradient;
}

DrovikInfo::EmissionData readBursts(const std::string& text) {
    // Burst times are seconds and not parts of a lifetime, so they have no upper limit here. An
    // empty text gives no bursts.
    const std::vector<Key> keys = readKeys(splitWords(text, ";"), false, std::numeric_limits<float>::max());
    if (keys.size() > MostBursts) fail("an effect has at most four bursts");
    DrovikInfo::EmissionData emission;
    for (const Key& key : keys) {
        const int count = readInteger(key.value);
        if (count < 0 || count > 65535) fail("a burst has 0 to 65535 particles");
        DrovikInfo::BurstData& burst = *emission.add_bursts();
        burst.set_time(key.time);
        burst.set_count(uint32_t(count));
    }
    return emission;
}

}  // namespace scenes
