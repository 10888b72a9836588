#include "text/arabic/CArabicTransformer.h"

#include <fribidi.h>

#include "base/Utf8.h"
#include "text/arabic/CArabicReshaper.h"

void CArabicTransformer::transformLine(std::u32string& line) {
    if (line.empty()) return;
    const std::u32string logical = line;
    FriBidiParType direction = FRIBIDI_PAR_RTL;
    const auto* from = reinterpret_cast<const FriBidiChar*>(logical.data());
    auto* to = reinterpret_cast<FriBidiChar*>(line.data());
    if (!fribidi_log2vis(from, FriBidiStrIndex(logical.size()), &direction, to, nullptr, nullptr, nullptr)) {
        line = logical;
        return;
    }
    line = CArabicReshaper::reshape(std::u32string_view(line));
}

std::string CArabicTransformer::TransformToString(std::string_view text) {
    const auto points = base::toCodePoints(text);
    if (!points) return std::string(text);
    std::u32string result;
    for (size_t begin = 0; begin <= points->size();) {
        const size_t end = std::min(points->find(U'\n', begin), points->size());
        std::u32string line = points->substr(begin, end - begin);
        transformLine(line);
        result += line;
        if (end < points->size()) result += U'\n';
        begin = end + 1;
    }
    return base::toUtf8(result).value_or(std::string(text));
}
