#include "vorn_utils/QCore/Platform.h"

#include "base/Log.h"
#include "host/Host.h"

namespace vornutils {

namespace {

/// Calls a method whose lack is worth a line.
template <class Result = void, class... Arguments>
host::Answer<Result> callNeeded(const char* name, const Arguments&... arguments) {
    const auto answer = host::call<Result>(host::NativeUtils, name, arguments...);
    if (!answer.found) base::log::error("QUPlatform", "Failed to find Java method %s", name);
    return answer;
}

}  // namespace

Platform* Platform::getInstance() {
    static auto* only = new Platform;
    return only;
}

int Platform::getServerTime() {
    return host::call<int>(host::NativeUtils, "getServerTime");
}
double Platform::getSystemUpTime() {
    return callNeeded<double>("getSystemUpTime");
}

void Platform::reportLog(const std::string& text) {
    host::call(host::NativeUtils, "Java_reportLog", text);
}
void Platform::vibrate(int first, int second) {
    host::call(host::NativeUtils, "vibrate", first, second);
}
void Platform::showDbgView() {
    host::call(host::NativeUtils, "Java_showDbgView");
}

bool Platform::saveToSharedPreferences(const std::string& key, const std::string& value) {
    return callNeeded("saveToSharedPreferences", key, value).found;
}

std::string Platform::readFromSharedPreferences(const std::string& key) {
    return callNeeded<std::string>("readFromSharedPreferences", key);
}

void Platform::downloadAssetPack(const std::string& name) {
    host::call(host::NativeUtils, "Java_downloadAssetPack", name);
}

}  // namespace vornutils
