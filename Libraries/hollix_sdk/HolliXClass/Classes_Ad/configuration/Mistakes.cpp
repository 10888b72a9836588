#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/Mistakes.h"

#include <set>

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad {

void logMistake(const std::string& message) {
    static auto* known = new std::set<std::string>;
    if (known->insert(message).second) base::log::warning("ad file", "%s", message.c_str());
}

const json::Value& require(const json::Value& object, const char* key, const std::string& complaint) {
    HXASSERT(object.has(key), complaint, AssertDialog);
    return object[key];
}

}  // namespace ad
