/*
 * Writes a value as JSON by visiting its variant with a writer that appends to one string. Lists
 * and objects call `write` again for what they hold, so depth of nesting is depth of recursion.
 * Broken UTF-8 passes through all of this unchanged and is mended once, in the finished text, by
 * `toText`.
 */
#include <charconv>
#include <cmath>

#include "base/Utf8.h"
#include "json/Value.h"

namespace json {

namespace {

void writeText(std::string& out, std::string_view text) {
    static constexpr char digits[] = "0123456789abcdef";
    out += '"';
    for (const char c : text) {
        switch (c) {
            case '"':
                out += "\\\"";
                break;
            case '\\':
                out += "\\\\";
                break;
            case '\b':
                out += "\\b";
                break;
            case '\f':
                out += "\\f";
                break;
            case '\n':
                out += "\\n";
                break;
            case '\r':
                out += "\\r";
                break;
            case '\t':
                out += "\\t";
                break;
            default:
                // Where char is signed, bytes from 0x80 on are negative; without the cast, the
                // parts of a UTF-8 character would be taken for control characters.
                if (uint8_t(c) >= 0x20) {
                    out += c;
                } else {
                    out += {'\\', 'u', '0', '0', digits[c >> 4], digits[c & 15]};
                }
        }
    }
    out += '"';
}

struct Writer {
    std::string& out;
    Spacing spacing;

    void separate(char mark) {
        out += mark;
        if (spacing == Spacing::Blanks) out += ' ';
    }

    void operator()(std::monostate) { out += "null"; }
    void operator()(bool value) { out += value ? "true" : "false"; }
    void operator()(int64_t value) { out += std::to_string(value); }
    void operator()(const std::string& value) { writeText(out, value); }

    /// 17 significant digits bring any number back exactly; whole ones have no point.
    void operator()(double value) {
        // JSON has no infinity and no NaN.
        if (!std::isfinite(value)) return (*this)(std::monostate());
        char digits[32];
        // 0.1 is written as 0.10000000000000001 and 3.0 as 3, which is read back as a whole number
        // and still compares equal. The longest output has 24 characters, and `to_chars` adds no
        // closing zero, so its end pointer sets the length.
        out.append(digits, std::to_chars(digits, std::end(digits), value, std::chars_format::general, 17).ptr);
    }

    void operator()(const std::shared_ptr<const List>& items) {
        out += '[';
        for (const Value& item : *items) {
            // The first item is known by its address, which needs no counter; in an empty list the
            // loop never asks for `front`.
            if (&item != &items->front()) separate(',');
            item.write(out, spacing);
        }
        out += ']';
    }

    void operator()(const std::shared_ptr<const Object>& members) {
        out += '{';
        for (const auto& [name, value] : *members) {
            if (&name != &members->begin()->first) separate(',');
            writeText(out, name);
            separate(':');
            value.write(out, spacing);
        }
        out += '}';
    }
};

}  // namespace

void Value::write(std::string& out, Spacing spacing) const {
    std::visit(Writer{out, spacing}, _data);
}

std::string Value::toText(Spacing spacing) const {
    std::string text;
    write(text, spacing);
    return base::mendUtf8(text);
}

}  // namespace json
