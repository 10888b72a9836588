/*
 * Turns JSON text into a tree of values from the events of nlohmann's parser, without building
 * that library's own tree in between. Each opening bracket puts a level on a stack, each closing
 * one takes it off and hands the finished container to the level below, and a value that arrives
 * at an empty stack is the result. An event that answers false ends the parse. A text that fails
 * is tried once more with its UTF-8 mended.
 */
#include <nlohmann/json.hpp>

#include "base/Utf8.h"
#include "json/Value.h"

namespace json {

namespace {

/// Takes the parser's events and builds the values. A list or object that is still open stands on the stack.
class Builder : public nlohmann::json_sax<nlohmann::json> {
public:
    Value result;
    std::string error;

    bool null() override { return add({}); }
    bool boolean(bool value) override { return add(value); }
    bool number_integer(int64_t value) override { return add(value); }
    // Whole numbers are kept as int64_t, so a greater one goes in as a double: cast,
    // 18446744073709551615 would turn into -1.
    bool number_unsigned(uint64_t value) override { return value > INT64_MAX ? add(double(value)) : add(value); }
    bool number_float(double value, const std::string&) override { return add(value); }
    bool string(std::string& value) override { return add(std::move(value)); }
    bool binary(binary_t&) override { return false; }

    bool start_object(size_t) override { return open(Object()); }
    bool start_array(size_t) override { return open(List()); }
    bool end_object() override { return close<Object>(); }
    bool end_array() override { return close<List>(); }

    bool key(std::string& name) override {
        // The name waits in its level because the value may be a container, which first gets a
        // level and names of its own.
        _open.back().name = std::move(name);
        return true;
    }

    bool parse_error(size_t, const std::string&, const nlohmann::detail::exception& problem) override {
        error = problem.what();
        return false;
    }

private:
    struct Level {
        std::variant<List, Object> values;
        std::string name;  ///< of the member whose value comes next
    };

    /// Values are destroyed and written by recursion, so their depth has an end.
    static constexpr size_t DeepestLevel = 200;

    bool open(std::variant<List, Object> empty) {
        // With 200 levels open, the next bracket is refused. The parser reports no error when an
        // event answers false, so the message is set here.
        if (_open.size() == DeepestLevel) {
            error = "nested deeper than " + std::to_string(DeepestLevel) + " levels";
            return false;
        }
        _open.push_back({std::move(empty), {}});
        return true;
    }

    template <class Container>
    bool close() {
        // The container must leave the stack before it is added, or `add` would put it into itself
        // instead of its parent.
        Value closed(std::move(std::get<Container>(_open.back().values)));
        _open.pop_back();
        return add(std::move(closed));
    }

    bool add(Value value) {
        if (_open.empty()) {
            result = std::move(value);
        } else if (auto* list = std::get_if<List>(&_open.back().values)) {
            list->push_back(std::move(value));
        } else {
            // A name that comes twice keeps its last value.
            std::get<Object>(_open.back().values)[std::move(_open.back().name)] = std::move(value);
        }
        return true;
    }

    std::vector<Level> _open;
};

}  // namespace

Value parse(std::string_view text, std::string* error, Comments comments) {
    const auto attempt = [&](std::string_view bytes) {
        Builder builder;
        if (!nlohmann::json::sax_parse(bytes.begin(), bytes.end(), &builder, nlohmann::json::input_format_t::json, true,
                                       comments == Comments::Skipped)) {
            // Drops what was built before the failure: in "1 2" the 1 is already the result when
            // the parser meets the 2.
            builder.result = {};
        }
        return builder;
    };

    Builder builder = attempt(text);
    if (!builder.error.empty()) {
        // A text cut in mid-character must not cost the rest of a file.
        const std::string mended = base::mendUtf8(text);
        // Without a difference a second try would fail in the same way. When it is made, its
        // result and error replace the first ones, so a text that mending has cured reports no
        // error.
        if (mended != text) builder = attempt(mended);
    }
    if (error) *error = std::move(builder.error);
    return std::move(builder.result);
}

}  // namespace json
