/*
 * Turns XML property lists into Value trees and back. Reading takes the first element below plist
 * and builds the tree by recursion; a text without such an element ends in one log line and a null
 * Value. Writing walks the tree and picks each element by the type of the Value.
 */
#include "engine/files/PropertyList.h"

#include <tinyxml2.h>

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Packing.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

using tinyxml2::XMLElement;

// Reads 64 bits first and keeps an int only when the cast loses nothing: 7 stays the int 7, while
// 3000000000 becomes a double.
Value toNumber(std::string_view text) {
    const int64_t number = base::leadingInteger(text);
    return int(number) == number ? Value(int(number)) : Value(double(number));
}

Value toValue(const XMLElement& element) {
    const std::string_view kind = element.Name();
    const char* content = element.GetText();
    // GetText gives null for an element without text, such as an empty string, and a string_view
    // must not be made from null.
    const std::string_view text = content ? content : "";
    if (kind == "integer") return toNumber(text);
    if (kind == "real") return base::leadingNumber(text);
    if (kind == "true") return true;
    if (kind == "false") return false;
    if (kind == "data") return base::fromBase64(text).value_or("");
    if (kind == "array") {
        Value::List list;
        for (const XMLElement* each = element.FirstChildElement(); each; each = each->NextSiblingElement()) {
            list.push_back(toValue(*each));
        }
        return list;
    }
    if (kind == "dict") {
        Value::Map map;
        const XMLElement* key = element.FirstChildElement("key");
        for (; key; key = key->NextSiblingElement("key")) {
            // The value is whatever element follows the key. A key at the end has none and is left
            // out; of two equal keys the later wins.
            const XMLElement* value = key->NextSiblingElement();
            if (value) map[key->GetText() ? key->GetText() : ""] = toValue(*value);
        }
        return map;
    }
    // Kinds not named above, such as string and date, stay text.
    return text;
}

// Declared ahead because maps and lists print their members through it, and it prints maps and
// lists.
void print(tinyxml2::XMLPrinter& printer, const Value& value);

void printText(tinyxml2::XMLPrinter& printer, const char* kind, const std::string& text) {
    printer.OpenElement(kind);
    printer.PushText(text.c_str());
    printer.CloseElement();
}

void printMap(tinyxml2::XMLPrinter& printer, const Value::Map& map) {
    printer.OpenElement("dict");
    for (const auto& [key, value] : map) {
        printText(printer, "key", key);
        print(printer, value);
    }
    printer.CloseElement();
}

void printList(tinyxml2::XMLPrinter& printer, const Value::List& list) {
    printer.OpenElement("array");
    for (const Value& value : list) print(printer, value);
    printer.CloseElement();
}

void print(tinyxml2::XMLPrinter& printer, const Value& value) {
    switch (value.getType()) {
        case Value::Type::Map:
            return printMap(printer, value.asMap());
        case Value::Type::List:
            return printList(printer, value.asList());
        case Value::Type::Bool:
            // A bool is the element's name, without content.
            printer.OpenElement(value.asBool() ? "true" : "false");
            return printer.CloseElement();
        case Value::Type::Byte:
        case Value::Type::Int:
            return printText(printer, "integer", value.asString());
        case Value::Type::Float:
        case Value::Type::Double:
            return printText(printer, "real", value.asString());
        default:
            return printText(printer, "string", value.asString());
    }
}

}  // namespace

Value readPropertyList(std::string_view fileName) {
    const auto text = Files::get().readBytes(fileName);
    return text ? parsePropertyList(*text, fileName) : Value();
}

Value parsePropertyList(std::string_view text, std::string_view name) {
    tinyxml2::XMLDocument document;
    document.Parse(text.data(), text.size());
    // A syntax error, a missing plist and an empty plist all leave content null and meet in the
    // one log line below.
    const XMLElement* root = document.Error() ? nullptr : document.FirstChildElement("plist");
    const XMLElement* content = root ? root->FirstChildElement() : nullptr;
    if (content) return toValue(*content);
    base::log::error("files", "\"%.*s\" is no property list", int(name.size()), name.data());
    return {};
}

std::string toPropertyList(const Value& value) {
    tinyxml2::XMLPrinter printer;
    // No byte order mark, but the XML declaration.
    printer.PushHeader(false, true);
    printer.OpenElement("plist");
    // Attributes must follow OpenElement directly, before content closes the start tag.
    printer.PushAttribute("version", "1.0");
    print(printer, value);
    printer.CloseElement();
    return printer.CStr();
}

bool writePropertyList(const Value& value, std::string_view path) {
    return Files::get().write(path, toPropertyList(value));
}

}  // namespace engine
