#include "scenes/writing/Xml.h"

#include "base/Texts.h"

namespace scenes {
namespace {

/// Readers skip a text that is nothing but blanks.
std::string escaped(std::string_view text) {
    std::string result = base::escapeXml(text);
    if (result.starts_with(' ')) result.replace(0, 1, "&#32;");
    for (size_t place; (place = result.find('\n')) != result.npos;) result.replace(place, 1, "&#10;");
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
    if (element.children.empty() && element.text.empty() && element.name != "text") {
        out += "/>";
        return;
    }
    out += '>' + escaped(element.text);
    for (const Element& child : element.children) {
        if (steps) out += '\n' + std::string(2 * (depth + 1), ' ');
        write(child, depth + 1, out);
    }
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
