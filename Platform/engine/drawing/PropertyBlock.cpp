#include "engine/drawing/PropertyBlock.h"

#include <algorithm>

#include "base/Log.h"
#include "base/WholeNumber.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

constexpr std::string_view Blanks = " \t\r";

std::string_view trimmed(std::string_view text) {
    const size_t start = text.find_first_not_of(Blanks);
    if (start == std::string_view::npos) return {};
    return text.substr(start, text.find_last_not_of(Blanks) - start + 1);
}

std::string withoutRemarks(std::string_view text) {
    std::string rest;
    while (!text.empty()) {
        const size_t end = std::min(text.find('\n'), text.size() - 1) + 1;
        const std::string_view line = text.substr(0, end);
        rest.append(line.substr(0, line.find("//"))).append("\n");
        text.remove_prefix(end);
    }
    return rest;
}

/// Reads blocks piece by piece. A piece ends with its line or at a brace.
class Reader {
public:
    explicit Reader(std::string_view text) : _text(text) {}

    /// False when a brace is missing or one too many.
    bool readBlock(PropertyBlock& block, int depth = 0) {
        std::string_view header;
        while (!_text.empty()) {
            const size_t end = std::min(_text.find_first_of("\n{}"), _text.size() - 1);
            const char mark = _text[end];
            take(trimmed(_text.substr(0, end)), block, header);
            _text.remove_prefix(end + 1);
            if (mark == '}') return depth > 0;
            if (mark != '{') continue;

            PropertyBlock& inner = block.blocks.emplace_back();
            const size_t blank = std::min(header.find_first_of(Blanks), header.size());
            inner.space = header.substr(0, blank);
            inner.identifier = trimmed(header.substr(blank));
            header = {};
            if (depth == Deepest || !readBlock(inner, depth + 1)) return false;
        }
        return depth == 0;
    }

private:
    static constexpr int Deepest = 32;

    /// A property, or the name of the block that follows.
    static void take(std::string_view line, PropertyBlock& block, std::string_view& header) {
        if (line.empty()) return;
        const size_t equals = line.find('=');
        if (equals == std::string_view::npos) {
            header = line;
            return;
        }
        std::string_view value = trimmed(line.substr(equals + 1));
        if (value.size() >= 2 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
        block.properties.push_back({std::string(trimmed(line.substr(0, equals))), std::string(value)});
    }

    std::string_view _text;
};

}  // namespace

PropertyBlock::Value PropertyBlock::Property::getValue() const {
    float numbers[16];
    size_t count = 0;
    std::string_view rest = text;
    while (true) {
        const size_t comma = rest.find(',');
        const auto number = base::wholeNumber<float>(trimmed(rest.substr(0, comma)));
        if (!number || count == std::size(numbers)) return text;
        numbers[count++] = *number;
        if (comma == std::string_view::npos) break;
        rest.remove_prefix(comma + 1);
    }
    switch (count) {
        case 1:
            return numbers[0];
        case 2:
            return Vec2(numbers[0], numbers[1]);
        case 3:
            return Vec3(numbers[0], numbers[1], numbers[2]);
        case 4:
            return Vec4(numbers[0], numbers[1], numbers[2], numbers[3]);
        case 16: {
            Mat4 matrix;
            std::copy_n(numbers, 16, &matrix[0][0]);
            return matrix;
        }
        default:
            return text;
    }
}

std::string_view PropertyBlock::getText(std::string_view key, std::string_view fallback) const {
    const auto found = std::ranges::find(properties, key, &Property::key);
    return found == properties.end() ? fallback : std::string_view(found->text);
}

bool PropertyBlock::has(std::string_view key) const {
    return std::ranges::find(properties, key, &Property::key) != properties.end();
}

PropertyBlock parseProperties(std::string_view text, std::string_view nameForLog) {
    PropertyBlock all;
    const std::string plain = withoutRemarks(text);
    if (!Reader(plain).readBlock(all))
        base::log::warning("material", "%s: braces don't match.", std::string(nameForLog).c_str());
    return all;
}

PropertyBlock readProperties(std::string_view file) {
    return parseProperties(Files::get().readText(file), file);
}

}  // namespace engine
