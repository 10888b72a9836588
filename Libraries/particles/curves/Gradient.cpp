#include "particles/curves/Gradient.h"

namespace PXS {

namespace {

using Times = std::array<uint16_t, GradientNEW::MostKeys>;

uint8_t toByte(float channel) {
    return uint8_t(Within(channel, 0, 1) * 255 + 0.5f);
}

/// Equal times keep their order.
template <class Swap>
void sortKeys(const Times& times, size_t count, Swap swap) {
    for (size_t next = 1; next < count; ++next)
        for (size_t i = next; i > 0 && times[i] < times[i - 1]; --i) swap(i, i - 1);
}

/// Between the two keys around a time; `otherwise` when there are no such.
Color4B blendKeys(const GradientNEW& gradient, const Times& times, size_t count, uint32_t time, Color4B otherwise) {
    if (count < 2) return otherwise;
    time = std::min<uint32_t>(std::max<uint32_t>(time, times[0]), times[count - 1]);
    size_t i = 1;
    while (times[i] < time) ++i;
    if (time < times[i - 1]) return otherwise;
    const uint32_t span = std::max(1, times[i] - times[i - 1]);
    return BlendColors(gradient.keys[i - 1], gradient.keys[i], int((time - times[i - 1]) * 65536 / span >> 8));
}

}  // namespace

void GradientNEW::SetColorKeys(std::span<const ColorKey> colors) {
    m_NumColorKeys = uint8_t(std::min(colors.size(), MostKeys));
    for (size_t i = 0; i < m_NumColorKeys; ++i) {
        const engine::Color4F& color = colors[i].color;
        keys[i] = {toByte(color.r), toByte(color.g), toByte(color.b), keys[i].a};
        colorTimes[i] = ToGradientTime(colors[i].time);
    }
    sortKeys(colorTimes, m_NumColorKeys, [this](size_t i, size_t j) { SwapColorKeys(i, j); });
    ValidateColorKeys();
}

void GradientNEW::SetAlphaKeys(std::span<const AlphaKey> alphas) {
    m_NumAlphaKeys = uint8_t(std::min(alphas.size(), MostKeys));
    for (size_t i = 0; i < m_NumAlphaKeys; ++i) {
        keys[i].a = toByte(alphas[i].alpha);
        alphaTimes[i] = ToGradientTime(alphas[i].time);
    }
    sortKeys(alphaTimes, m_NumAlphaKeys, [this](size_t i, size_t j) { SwapAlphaKeys(i, j); });
    ValidateAlphaKeys();
}

void GradientNEW::SetKeys(std::span<const ColorKey> colors, std::span<const AlphaKey> alphas) {
    SetColorKeys(colors);
    SetAlphaKeys(alphas);
}

void GradientNEW::ValidateColorKeys() {
    if (m_NumColorKeys >= 2) return;
    keys[1] = {keys[0].r, keys[0].g, keys[0].b, keys[1].a};
    colorTimes = {0, 65535};
    m_NumColorKeys = 2;
}

void GradientNEW::ValidateAlphaKeys() {
    if (m_NumAlphaKeys >= 2) return;
    keys[1].a = keys[0].a;
    alphaTimes = {0, 65535};
    m_NumAlphaKeys = 2;
}

void GradientNEW::SwapColorKeys(size_t i, size_t j) {
    std::swap(keys[i], keys[j]);
    std::swap(keys[i].a, keys[j].a);
    std::swap(colorTimes[i], colorTimes[j]);
}

void GradientNEW::SwapAlphaKeys(size_t i, size_t j) {
    std::swap(keys[i].a, keys[j].a);
    std::swap(alphaTimes[i], alphaTimes[j]);
}

void GradientNEW::SetConstantColor(Color4B color) {
    keys[0] = color;
    m_NumColorKeys = m_NumAlphaKeys = 1;
}

void GradientNEW::LimitCounts(size_t colors, size_t alphas) {
    const size_t fitting = CountThatFits(std::max(colors, alphas), MostKeys, "keys of a gradient");
    m_NumColorKeys = uint8_t(std::min(colors, fitting));
    m_NumAlphaKeys = uint8_t(std::min(alphas, fitting));
}

Color4B GradientNEW::Evaluate(float t) const {
    const uint32_t time = ToGradientTime(t);
    Color4B color = blendKeys(*this, colorTimes, m_NumColorKeys, time, {});
    color.a = blendKeys(*this, alphaTimes, m_NumAlphaKeys, time, color).a;
    return color;
}

void GradientNEW::InitializeOptimized(OptimizedGradient& optimized) const {
    auto& times = optimized.times;
    const auto end =
        std::copy_n(alphaTimes.begin(), m_NumAlphaKeys, std::copy_n(colorTimes.begin(), m_NumColorKeys, times.begin()));
    std::sort(times.begin(), end);
    optimized.keyCount = size_t(std::unique(times.begin(), end) - times.begin());
    for (size_t i = 0; i < optimized.keyCount; ++i) {
        optimized.colors[i] = Evaluate(float(times[i]) / 65535);
        if (i) optimized.reciprocals[i] = (1 << 24) / (times[i] - times[i - 1]) + 1;
    }
}

Color4B MinMaxGradient::Evaluate(float t, int r) const {
    switch (minMaxState) {
        case Color:
            return maxColor;
        case Gradient:
            return maxGradient.Evaluate(t);
        case RandomBetweenColors:
            return BlendColors(minColor, maxColor, r);
        default:
            return BlendColors(minGradient.Evaluate(t), maxGradient.Evaluate(t), r);
    }
}

void MinMaxGradient::InitializeOptimized(OptimizedMinMaxGradient& optimized) const {
    maxGradient.InitializeOptimized(optimized.max);
    if (minMaxState == RandomBetweenGradients) minGradient.InitializeOptimized(optimized.min);
}

MinMaxGradientEvalMode MinMaxGradient::GetEvalMode() const {
    if (minMaxState == Gradient) return GradientEvalOptimized;
    return minMaxState == RandomBetweenGradients ? GradientEvalOptimizedRandom : GradientEvalGeneral;
}

}  // namespace PXS
