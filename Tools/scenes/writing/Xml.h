#pragma once

#include <string>
#include <utility>
#include <vector>

namespace scenes {

/// An element of a tree file.
struct Element {
    std::string name;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::string text;
    std::vector<Element> children;

    Element& add(Element child) { return children.emplace_back(std::move(child)); }
};

/// Steps stand on lines of their own, an action with all its arguments on one.
std::string toXml(const Element& root);

}  // namespace scenes
