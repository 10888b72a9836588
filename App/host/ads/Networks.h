#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace desktop {

/// How a pretended network treats one ad unit.
struct Behaviour {
    enum Fault { None, Silent, Show, Lost, Twice, Stray };

    float fill = 1;              ///< The chance of an ad, or of a bid.
    float delay = 0;             ///< Seconds until an answer.
    std::optional<float> price;  ///< Its bid, and what a show pays.
    std::optional<float> pays;   ///< No unit fills whose id ends in a higher number.
    Fault fault = None;

    /// A chance of 0 or 1 draws no number.
    bool drawFill() const;
};

/// A file such as "networks.txt": on each line a unit or "*", and values that take the place of earlier ones.
class Networks {
public:
    /// A bad line is logged and left out.
    explicit Networks(const std::string& text);

    Behaviour behaviourOf(std::string_view unit) const;

private:
    struct Line {
        std::string unit;
        std::vector<std::string> words;
    };

    std::vector<Line> _lines;
};

}  // namespace desktop
