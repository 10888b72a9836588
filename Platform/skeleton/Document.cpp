/*
 * Turns a JSON value into a compact binary form and reads either form back. The writer stores each
 * different text once and refers to it by number; the reader goes through the bytes in the same
 * order and gives up at the first thing that doesn't fit. `readDocument` tells the two forms apart
 * by the mark at the beginning.
 */
#include "skeleton/Document.h"

#include <cstring>
#include <optional>
#include <unordered_map>

namespace skeleton {
namespace {

/// No JSON begins like this. A zero byte follows, then the texts, then the value, which refers to them by number.
constexpr std::string_view Mark("SKEL1\0", 6);

// These numbers stand in the files. A new kind goes to the end, since moving one would change what
// existing files mean.
enum class Tag : uint8_t { Null, False, True, Whole, Negative, Float, Text, List, Object };

/// Nothing that is worth drawing nests deeper.
constexpr int MaxDepth = 32;

// Serves for one document: its output and its texts aren't emptied afterwards.
class Writer {
public:
    std::string write(const json::Value& document) {
        writeValue(document);
        std::string all(Mark);
        // The value is written first because only then are all texts known, yet they must come
        // before it. After the swap `all` has the value's bytes, and `_out` goes on behind the
        // mark.
        std::swap(all, _out);
        writeNumber(_texts.size());
        for (const auto* text : _texts) {
            writeNumber(text->size());
            _out += *text;
        }
        return _out + all;
    }

private:
    /// Seven bits a byte, the lowest first; the eighth says that more follow.
    void writeNumber(uint64_t number) {
        // The cast keeps the lowest eight bits, of which the eighth is set. 300 becomes the bytes
        // 172 and 2.
        for (; number >= 128; number >>= 7) _out += char(number | 128);
        _out += char(number);
    }

    void writeTag(Tag tag) { _out += char(tag); }

    void writeText(const std::string& text) {
        // The size before the insertion is the number the new text gets. A known text keeps its
        // old one.
        const auto [found, isNew] = _numbers.try_emplace(text, _texts.size());
        // The map's keys don't move when it grows, so pointers to them stay valid.
        if (isNew) _texts.push_back(&found->first);
        writeNumber(found->second);
    }

    void writeValue(const json::Value& value) {
        if (value.isNumber()) return writeNumberValue(value);
        if (value.isText()) {
            writeTag(Tag::Text);
            writeText(value.asText());
        } else if (value.isList()) {
            writeTag(Tag::List);
            writeNumber(value.asList().size());
            for (const auto& item : value.asList()) writeValue(item);
        } else if (value.isObject()) {
            writeTag(Tag::Object);
            writeNumber(value.asObject().size());
            for (const auto& [name, member] : value.asObject()) {
                // Names share the table with other texts, so a name that many objects have is
                // stored once.
                writeText(name);
                writeValue(member);
            }
        } else {
            writeTag(value.isNull() ? Tag::Null : value.asBool() ? Tag::True : Tag::False);
        }
    }

    void writeNumberValue(const json::Value& value) {
        const double number = value.asNumber();
        const int64_t whole = value.asInt64();
        if (double(whole) == number) {
            writeTag(whole < 0 ? Tag::Negative : Tag::Whole);
            // Counted from -1 down, so -1 is 0 and -5 is 4. The lowest 64-bit number has no
            // positive twin, but fits this way.
            writeNumber(whole < 0 ? uint64_t(-(whole + 1)) : uint64_t(whole));
        } else {
            // Skeletons are drawn with floats, so that is what their numbers keep.
            writeTag(Tag::Float);
            const auto bits = float(number);
            // In the machine's own byte order, which the reader expects as well.
            _out.append(reinterpret_cast<const char*>(&bits), sizeof bits);
        }
    }

    std::string _out;
    std::unordered_map<std::string, size_t> _numbers;
    std::vector<const std::string*> _texts;
};

/// Nothing when the bytes end too early or make no sense.
class DocumentReader {
public:
    // Only looks into the bytes, which must outlive the reader.
    explicit DocumentReader(std::string_view bytes) : _rest(bytes) {}

    std::optional<json::Value> read() {
        const auto count = readCount();
        if (!count) return {};
        for (size_t i = 0; i < *count; ++i) {
            const auto size = readCount();
            if (!size) return {};
            _texts.emplace_back(take(*size));
        }
        auto value = readValue(0);
        // Bytes left over after the value mean damage too.
        return _rest.empty() ? value : std::nullopt;
    }

private:
    // The caller makes sure that so many bytes are left; `remove_prefix` allows no more.
    std::string_view take(size_t size) {
        const auto bytes = _rest.substr(0, size);
        _rest.remove_prefix(size);
        return bytes;
    }

    std::optional<uint64_t> readNumber() {
        uint64_t number = 0;
        // Ten bytes at most. 172 and 2 give 44 plus 2 times 128, which is 300. Running out of
        // bytes, or a tenth that says more follow, gives nothing.
        for (int shift = 0; shift < 64 && !_rest.empty(); shift += 7) {
            const auto byte = uint8_t(take(1)[0]);
            number |= uint64_t(byte & 127) << shift;
            if (byte < 128) return number;
        }
        return {};
    }

    /// A number of things that each take a byte at least.
    std::optional<size_t> readCount() {
        const auto count = readNumber();
        // A damaged count can't start a huge loop: 1000 things with 20 bytes left are refused at
        // once.
        return count && *count <= _rest.size() ? std::optional(size_t(*count)) : std::nullopt;
    }

    const std::string* readText() {
        const auto number = readNumber();
        // The table is complete before the first value is read, so the pointer stays valid.
        return number && *number < _texts.size() ? &_texts[*number] : nullptr;
    }

    std::optional<json::Value> readFloat() {
        float number;
        if (_rest.size() < sizeof number) return {};
        // Copied, because the bytes may lie at any address, not just one fit for a float.
        std::memcpy(&number, take(sizeof number).data(), sizeof number);
        return json::Value(number);
    }

    std::optional<json::Value> readValue(int depth) {
        // The outermost value has depth 0, so 32 is still read and 33 refused. This bounds the
        // recursion, whatever the bytes say.
        if (_rest.empty() || depth > MaxDepth) return {};
        switch (static_cast<Tag>(take(1)[0])) {
            case Tag::Null:
                return std::make_optional<json::Value>();
            case Tag::False:
                return json::Value(false);
            case Tag::True:
                return json::Value(true);
            case Tag::Whole:
                if (const auto number = readNumber()) return json::Value(int64_t(*number));
                return {};
            case Tag::Negative:
                // Undoes the writer's count: 4 becomes -5.
                if (const auto number = readNumber()) return json::Value(-1 - int64_t(*number));
                return {};
            case Tag::Float:
                return readFloat();
            case Tag::Text:
                if (const auto* text = readText()) return json::Value(*text);
                return {};
            case Tag::List:
                return readList(depth);
            case Tag::Object:
                return readObject(depth);
        }
        // Reached when the byte is none of the tags.
        return {};
    }

    std::optional<json::Value> readList(int depth) {
        const auto count = readCount();
        if (!count) return {};
        json::List list;
        for (size_t i = 0; i < *count; ++i) {
            auto item = readValue(depth + 1);
            if (!item) return {};
            list.push_back(std::move(*item));
        }
        return json::Value(std::move(list));
    }

    std::optional<json::Value> readObject(int depth) {
        const auto count = readCount();
        if (!count) return {};
        json::Object object;
        for (size_t i = 0; i < *count; ++i) {
            const auto* name = readText();
            auto member = name ? readValue(depth + 1) : std::nullopt;
            if (!member) return {};
            object.emplace(*name, std::move(*member));
        }
        return json::Value(std::move(object));
    }

    std::string_view _rest;
    std::vector<std::string> _texts;
};

}  // namespace

std::string toBinary(const json::Value& document) {
    return Writer().write(document);
}

// Failure shows in `error` and not in the value, since a document may itself be null.
json::Value readDocument(std::string_view bytes, std::string& error) {
    error.clear();
    // Without the mark it is taken for JSON text, in which comments may stand.
    if (!bytes.starts_with(Mark)) return json::parse(bytes, &error, json::Comments::Skipped);
    if (auto document = DocumentReader(bytes.substr(Mark.size())).read()) return *document;
    error = "the file is damaged";
    return {};
}

}  // namespace skeleton
