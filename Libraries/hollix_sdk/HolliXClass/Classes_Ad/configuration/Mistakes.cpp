#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/Mistakes.h"

#include "base/LogOnce.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad {

void logMistake(const std::string& message) {
    static auto* log = new base::LogOnce("ad file");
    log->warn(message);
}

const json::Value& require(const json::Value& object, const char* key, const char* complaint) {
    HXASSERT(object.has(key), complaint, AssertDialog);
    return object[key];
}

}  // namespace ad
