#pragma once

#include <string_view>

namespace hollix {

/// Whether a page has come in place of a service's answer, as from a network that wants a sign-in. Its status is 200,
/// though nothing was delivered.
inline bool isWebPage(std::string_view body) {
    const size_t start = body.find_first_not_of(" \t\r\n");
    return start != body.npos && body[start] == '<';
}

}  // namespace hollix
