/*
 * Carries fields to and from nested JSON objects, each under the name that `Transfer` has put in
 * `currentName`. Writing streams straight into a text, from the object opened in the constructor
 * to the one closed by `TakeText`. Reading parses the whole text first and then walks it with a
 * stack, whose last entry is the object being read. Each `enter` needs its `leave`, or later
 * fields land in the wrong object.
 */
#include "particles/archives/Json.h"

#include <rapidjson/document.h>
#include <rapidjson/writer.h>

#include "base/Log.h"

namespace PXS {

using namespace rapidjson;

// ---- Writing

struct JsonWrite::Output {
    using Json = Writer<StringBuffer, UTF8<>, UTF8<>, CrtAllocator, kWriteNanAndInfFlag>;

    Json& member(const std::string& name) {
        writer.Key(name.c_str());
        return writer;
    }

    StringBuffer text;
    Json writer{text};
};

JsonWrite::JsonWrite() : _output(std::make_unique<Output>()) {
    _output->writer.StartObject();
}

JsonWrite::~JsonWrite() = default;

std::string JsonWrite::TakeText() {
    // Ends only the outermost object, and only once, so a second call answers the same text.
    if (!_output->writer.IsComplete()) leave();
    return _output->text.GetString();
}

void JsonWrite::write(bool value) {
    _output->member(currentName).Bool(value);
}

void JsonWrite::write(int64_t value) {
    _output->member(currentName).Int64(value);
}

void JsonWrite::write(double value) {
    _output->member(currentName).Double(value);
}

void JsonWrite::enter() {
    _output->member(currentName).StartObject();
}

void JsonWrite::leave() {
    _output->writer.EndObject();
}

void JsonWrite::TransferSTLStyleArray(std::vector<Keyframe>& keys) {
    _output->member(currentName).StartArray();
    for (Keyframe& key : keys) {
        // Elements of an array have no name, so the object opens without a key, and the list
        // becomes [{"data":{...}}, ...].
        _output->writer.StartObject();
        Transfer(key, "data");
        leave();
    }
    _output->writer.EndArray();
}

// ---- Reading

struct JsonRead::Input {
    /// Of the innermost value.
    const Value& member(const std::string& name) const {
        const Value& holder = *valueStack.back();
        // `missing` is null and no object, so entering an absent member works too, and all the
        // fields below it are missing in turn.
        if (!holder.IsObject()) return missing;
        const auto found = holder.FindMember(name.c_str());
        return found == holder.MemberEnd() ? missing : found->value;
    }

    Document document;
    const Value missing;
    std::vector<const Value*> valueStack{&document};
};

JsonRead::JsonRead(const std::string& text) : _input(std::make_unique<Input>()) {
    // The first flag accepts the `Infinity` that the writer may produce; the iterative one keeps
    // deep nesting off the call stack.
    _input->document.Parse<kParseNanAndInfFlag | kParseFullPrecisionFlag | kParseIterativeFlag>(text.c_str());
    if (!_input->document.IsObject()) base::log::warning("particles", "The archive of an effect is no JSON object.");
}

JsonRead::~JsonRead() = default;

bool JsonRead::readFlag() const {
    return _input->member(currentName).IsTrue();
}

int64_t JsonRead::readInteger() const {
    const Value& value = _input->member(currentName);
    // A number written as 3.0 is no integer here and reads as 0, whereas `readNumber` takes both 3
    // and 3.0.
    return value.IsInt64() ? value.GetInt64() : 0;
}

double JsonRead::readNumber() const {
    const Value& value = _input->member(currentName);
    return value.IsNumber() ? value.GetDouble() : 0;
}

void JsonRead::enter() {
    _input->valueStack.push_back(&_input->member(currentName));
}

void JsonRead::leave() {
    _input->valueStack.pop_back();
}

void JsonRead::TransferSTLStyleArray(std::vector<Keyframe>& keys) {
    keys.clear();
    // Looked up before the loop, since each `Transfer` changes `currentName` to "data".
    const Value& list = _input->member(currentName);
    if (!list.IsArray()) return;
    for (const Value& element : list.GetArray()) {
        _input->valueStack.push_back(&element);
        Transfer(keys.emplace_back(), "data");
        leave();
    }
}

}  // namespace PXS
