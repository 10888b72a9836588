#pragma once

#include <array>
#include <span>

#include "particles/curves/Counts.h"
#include "particles/math/Numbers.h"

namespace PXS {

/// A time from 0 to 1 as gradients keep it.
inline uint16_t ToGradientTime(float t) {
    return uint16_t(Within(t, 0, 1) * 65535 + 0.5f);
}

/// A gradient made ready for many particles: one search and no division for each.
struct OptimizedGradient {
    Color4B Evaluate(float t) const {
        if (keyCount < 2) return {};
        const uint32_t time = std::clamp<uint32_t>(ToGradientTime(t), times[0], times[keyCount - 1]);
        size_t i = 1;
        while (times[i] < time) ++i;
        return BlendColors(colors[i - 1], colors[i], int((time - times[i - 1]) * reciprocals[i] >> 16));
    }

    std::array<Color4B, 16> colors;
    std::array<uint32_t, 16> times{}, reciprocals{};
    size_t keyCount = 0;
};

/// Colours and alphas over a time from 0 to 1. At first it is white.
struct GradientNEW {
    static constexpr size_t MostKeys = 8;

    struct ColorKey {
        engine::Color4F color;  ///< Its alpha doesn't count.
        float time = 0;
    };
    struct AlphaKey {
        float alpha = 1, time = 0;
    };

    /// In any order. Those beyond the most are dropped.
    void SetColorKeys(std::span<const ColorKey> colors);
    void SetAlphaKeys(std::span<const AlphaKey> alphas);
    void SetKeys(std::span<const ColorKey> colors, std::span<const AlphaKey> alphas);
    /// Makes two of a single key.
    void ValidateColorKeys();
    void ValidateAlphaKeys();
    void SwapColorKeys(size_t i, size_t j);
    void SwapAlphaKeys(size_t i, size_t j);

    /// For who keeps one colour in the place of a gradient. `Evaluate` answers white then.
    void SetConstantColor(Color4B color);
    Color4B GetConstantColor() const { return keys[0]; }

    Color4B Evaluate(float t) const;
    void InitializeOptimized(OptimizedGradient& optimized) const;

    template <class Archive>
    void Transfer(Archive& archive) {
        archive.TransferNumbered(keys, "key");
        archive.TransferNumbered(colorTimes, "ctime");
        archive.TransferNumbered(alphaTimes, "atime");
        archive.Transfer(m_NumColorKeys, "m_NumColorKeys");
        archive.Transfer(m_NumAlphaKeys, "m_NumAlphaKeys");
        LimitCounts(m_NumColorKeys, m_NumAlphaKeys);
        if (!Archive::IsReading || !Archive::HasNames) return;
        ValidateColorKeys();
        ValidateAlphaKeys();
    }
    /// Takes so many keys for used, as far as there are any.
    void LimitCounts(size_t colors, size_t alphas);

    /// Colour keys and alpha keys share these: red, green and blue belong to the one, alpha to the other.
    std::array<Color4B, MostKeys> keys{Color4B(), Color4B(), Clear, Clear, Clear, Clear, Clear, Clear};
    std::array<uint16_t, MostKeys> colorTimes{0, 65535}, alphaTimes{0, 65535};
    uint8_t m_NumColorKeys = 2, m_NumAlphaKeys = 2;

private:
    static constexpr Color4B Clear{0, 0, 0, 0};
};

struct OptimizedMinMaxGradient {
    OptimizedGradient max, min;
};

/// `r` goes from 0 for the lower gradient to 255.
inline Color4B EvaluateRandomGradient(const OptimizedMinMaxGradient& gradient, float t, int r) {
    return BlendColors(gradient.min.Evaluate(t), gradient.max.Evaluate(t), r);
}

enum MinMaxGradientEvalMode { GradientEvalOptimized, GradientEvalOptimizedRandom, GradientEvalGeneral };

/// A colour that may change over time and differ between particles.
struct MinMaxGradient {
    enum State : int16_t { Color, Gradient, RandomBetweenColors, RandomBetweenGradients };

    /// For a particle that has drawn `r` from 0 to 255.
    Color4B Evaluate(float t, int r) const;
    void InitializeOptimized(OptimizedMinMaxGradient& optimized) const;
    MinMaxGradientEvalMode GetEvalMode() const;

    template <class Archive>
    void Transfer(Archive& archive) {
        archive.Transfer(maxGradient, "maxGradient");
        archive.Transfer(minGradient, "minGradient");
        archive.Transfer(minColor, "minColor");
        archive.Transfer(maxColor, "maxColor");
        archive.Transfer(minMaxState, "minMaxState");
    }

    GradientNEW maxGradient, minGradient;  ///< Where there is only one, it is the `max`.
    Color4B minColor, maxColor;
    int16_t minMaxState = Color;
};

/// Runs a loop that is made for the gradient's mode. `loop` gets a function that answers as `Evaluate` does.
template <class Loop>
void UpdateTpl(const MinMaxGradient& gradient, Loop loop) {
    const MinMaxGradientEvalMode mode = gradient.GetEvalMode();
    if (mode == GradientEvalGeneral) return loop([&](float t, int r) { return gradient.Evaluate(t, r); });
    OptimizedMinMaxGradient optimized;
    gradient.InitializeOptimized(optimized);
    if (mode == GradientEvalOptimized) return loop([&](float t, int) { return optimized.max.Evaluate(t); });
    loop([&](float t, int r) { return EvaluateRandomGradient(optimized, t, r); });
}

}  // namespace PXS
