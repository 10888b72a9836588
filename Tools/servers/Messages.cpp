/*
 * Answers questions about a request already taken apart: the first value of a header or parameter,
 * its target, and whether a pattern fits.
 */
#include "servers/Messages.h"

#include <algorithm>

#include <fnmatch.h>

namespace servers {

namespace {

std::string firstOf(const std::multimap<std::string, std::string>& values, const std::string& name) {
    const auto [first, end] = values.equal_range(name);
    return first == end ? "" : first->second;
}

}  // namespace

std::string Request::header(const std::string& lowerCaseName) const {
    return firstOf(headers, lowerCaseName);
}

std::string Request::parameter(const std::string& name) const {
    return firstOf(parameters, name);
}

std::string Request::target() const {
    return query.empty() ? path : path + "?" + query;
}

bool Request::matches(std::string_view pattern) const {
    const size_t mark = pattern.find('?');
    if (fnmatch(std::string(pattern.substr(0, mark)).c_str(), path.c_str(), 0) != 0) return false;
    if (mark == pattern.npos) return true;
    const std::string_view wanted = pattern.substr(mark + 1);
    return std::ranges::any_of(parameters, [&](const auto& each) { return each.first + "=" + each.second == wanted; });
}

}  // namespace servers
