#pragma once

#include <initializer_list>
#include <string>

#include "vorn_utils/QCore/texts/UrlEncodeHelper.h"

namespace hollix {

/// "a=1&b=2". The values are encoded, so none can add a parameter.
inline std::string queryOf(std::initializer_list<std::pair<const char*, std::string>> parameters) {
    std::string query;
    for (const auto& [name, value] : parameters)
        query.append(query.empty() ? "" : "&").append(name).append("=").append(UrlEncodeHelper::url_encode(value));
    return query;
}

}  // namespace hollix
