/*
 * Looks up the fields of a `Record` and writes method signatures. Fields are searched without
 * inserting, and a signature is put together from the kinds of the values alone, not their
 * contents.
 */
#include "host/Value.h"

namespace host {

std::string Record::text(const std::string& field) const {
    const auto found = texts.find(field);
    return found == texts.end() ? "" : found->second;
}

int64_t Record::number(const std::string& field) const {
    const auto found = numbers.find(field);
    return found == numbers.end() ? 0 : found->second;
}

std::string signatureOf(std::span<const Value> arguments, const Value& result) {
    // The order is that of the types in `Value`, as `index()` picks the letters; the check below
    // compares just the number. An int32_t and a text answered by a bool give
    // "(ILjava/lang/String;)Z".
    static constexpr std::string_view letters[] = {"V",
                                                   "Z",
                                                   "I",
                                                   "J",
                                                   "F",
                                                   "D",
                                                   "Ljava/lang/String;",
                                                   "[B",
                                                   "[I",
                                                   "[Ljava/lang/String;",
                                                   "Ljava/util/Map;",
                                                   "[Ljava/lang/Object;"};
    static_assert(std::size(letters) == std::variant_size_v<Value>);
    std::string text = "(";
    for (const Value& argument : arguments) text += letters[argument.index()];
    return (text += ')') += letters[result.index()];
}

}  // namespace host
