// The values that the SDK keeps with the phone. Its two families of whole numbers share their keys.

#include "host/Phone.h"
#include "keyvalue/Store.h"

namespace desktop {

namespace {

// Answers the SDK's calls to set and get values from one store, "keys" in the phone's folder.
// Whole numbers and booleans are both written as int64_t, and texts as texts; each getter names
// the type that it wants back.
void install(Phone& phone) {
    // Made once and never destroyed, so a call that comes while the program is ending still finds
    // it. Being static, it needs no capture in the handlers.
    static keyvalue::Store& keys = *new keyvalue::Store(phone.folder() + "keys", "");
    const auto answer = [&](const char* method, auto function) { phone.answer(Platform, method, function); };

    for (const char* method : {"setIntForKey", "setLongForKey"})
        answer(method, [](const std::string& key, int value) { keys.set(key, int64_t(value)); });
    for (const char* method : {"getIntForKey", "getLongForKey"})
        answer(method, [](const std::string& key, int otherwise) { return keys.get(key, otherwise); });
    answer("getLongForKey", [](const std::string& key) { return keys.get<int64_t>(key); });

    answer("setBoolForKey", [](const std::string& key, bool value) { keys.set(key, int64_t(value)); });
    answer("getBoolForKey", [](const std::string& key) { return keys.get<bool>(key); });

    answer("setStringForKey", [](const std::string& key, const std::string& value) { keys.set(key, value); });
    answer("getStringForKey", [](const std::string& key) {
        bool isThere = false;
        // isThere tells a stored empty text, which is returned as it is, from a key that was never
        // set, which gives no value at all.
        std::string text = keys.get<std::string>(key, "", &isThere);
        return isThere ? std::optional(std::move(text)) : std::nullopt;
    });
}

const Service service("key store", install);

}  // namespace

}  // namespace desktop
