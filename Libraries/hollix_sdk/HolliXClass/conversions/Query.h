#pragma once

#include <initializer_list>
#include <string>

#include "hollix_sdk/HolliXClass/tools/Lists.h"
#include "vorn_utils/QCore/texts/UrlEncodeHelper.h"

namespace hollix {

/// "a=1&b=2". The values are encoded, so none can add a parameter.
inline std::string queryOf(std::initializer_list<std::pair<const char*, std::string>> parameters) {
    return join(parameters, '&', [](const auto& parameter) {
        return std::string(parameter.first) + "=" + UrlEncodeHelper::url_encode(parameter.second);
    });
}

}  // namespace hollix
