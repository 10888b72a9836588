/*
 * Writes a tree of elements as XML, depth first, into one string that all levels append to.
 * Children of an element that holds steps get a line each, indented by two blanks per level.
 * Everywhere else the tags follow one another directly, so no whitespace is added to the content.
 */
#include "scenes/Xml.h"

namespace scenes {
namespace {

std::string escaped(std::string_view text) {
    std::string result;
    for (const char sign : text) {
        switch (sign) {
            case ' ':  // Readers skip a text that is nothing but blanks.
                // The result is empty only at the first character, so two leading blanks become
                // one reference and one plain blank.
                result += result.empty() ? "&#32;" : " ";
                break;
            case '&':
                result += "&amp;";
                break;
            case '<':
                result += "&lt;";
                break;
            case '"':
                result += "&quot;";
                break;
            // A parser turns a raw line feed in an attribute into a blank; the reference keeps it.
            case '\n':
                result += "&#10;";
                break;
            default:
                result += sign;
        }
    }
    return result;
}

bool holdsSteps(const Element& element) {
    return element.name == "tree" || element.name == "sequence" || element.name == "selector" ||
           element.name == "parallel" || element.name == "loop";
}

void write(const Element& element, int depth, std::string& out) {
    const bool steps = holdsSteps(element);
    out += '<' + element.name;
    for (const auto& [name, value] : element.attributes) out += ' ' + name + "=\"" + escaped(value) + '"';
    // An element without content closes itself, except "text", which keeps both tags even when it
    // is empty.
    if (element.children.empty() && element.text.empty() && element.name != "text") {
        out += "/>";
        return;
    }
    out += '>' + escaped(element.text);
    for (const Element& child : element.children) {
        if (steps) out += '\n' + std::string(2 * (depth + 1), ' ');
        write(child, depth + 1, out);
    }
    // Puts the closing tag on its own line, level with the opening one.
    if (steps) out += '\n' + std::string(2 * depth, ' ');
    out += "</" + element.name + '>';
}

}  // namespace

std::string toXml(const Element& root) {
    std::string out;
    write(root, 0, out);
    return out + '\n';
}

}  // namespace scenes
