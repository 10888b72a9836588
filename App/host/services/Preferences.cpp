// The phone's settings file, which travels with the cloud save. It is read for each question, so it may be replaced at
// any time.

#include <mutex>

#include "base/SafeFile.h"
#include "engine/files/PropertyList.h"
#include "host/Phone.h"
#include "keyvalue/Store.h"

namespace desktop {

namespace {

std::string folder() {
    return Phone::get().folder() + "shared_prefs";
}

std::string file() {
    return folder() + "/EnginePrefsFile.xml";
}

engine::Value::Map readAll() {
    return engine::parsePropertyList(base::readFile(file()).value_or(""), file()).asMap();
}

void writeAll(engine::Value::Map values) {
    base::replaceFile(file(), engine::toPropertyList(std::move(values)));
}

void store(const std::string& key, const std::string& value) {
    static std::mutex mutex;
    const std::lock_guard guard(mutex);
    engine::Value::Map values = readAll();
    values[key] = value;
    writeAll(std::move(values));
}

void install(Phone& phone) {
    if (!base::readFile(file())) writeAll({});
    phone.answer(host::NativeUtils, "saveToSharedPreferences", store);
    phone.answer(host::NativeUtils, "readFromSharedPreferences", [&](const std::string& key) {
        // Other services leave theirs in the phone's memory, where no other phone gets them.
        return phone.memory().get("preferences/" + key, readAll()[key].asString());
    });

    phone.answer(Platform, "getUserDefaultFilePath", folder);
    phone.answer(Platform, "prepareReloadUserDefault", [] { return true; });
    phone.answer(Platform, "wroteToUserDefaultFileSuccess", [] {});
    phone.answer(Platform, "wroteToUserDefaultFileFailed", [] {});
}

const Service service("preferences", install);

}  // namespace

}  // namespace desktop
