// What the engine's own Java helpers do.

#include "base/Clock.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "host/Phone.h"

namespace desktop {

namespace {

/// Empty when the part begins outside the file.
std::string readPart(const std::string& path, int offset, int length) {
    const std::string bytes = engine::Files::get().readText(path);
    return size_t(offset) < bytes.size() ? bytes.substr(size_t(offset), size_t(length)) : "";
}

void install(Phone& phone) {
    const auto answer = [&](const char* method, auto function) { phone.answer(host::NativeUtils, method, function); };

    answer("Java_reportLog", [](std::string text) { base::log::write(base::log::Priority::Info, "host", text); });
    answer("getSystemUpTime", [] { return base::clock::upTimeSeconds(); });
    answer("getServerTime", [] { return int(base::clock::wallSeconds()); });

    answer("loadData",
           [](std::string path, int offset, int length) { return host::Bytes{readPart(path, offset, length)}; });
    answer("getLastTwoIntegers", [](std::string path) {
        host::Integers integers(2);
        const std::string bytes = readPart(path, int(engine::Files::get().getFileSize(path)) - 8, 8);
        for (size_t i = 0; i < bytes.size(); ++i) integers[i / 4] |= uint8_t(bytes[i]) << 8 * (i % 4);
        return bytes.size() == 8 ? integers : host::Integers();
    });

    // A desktop has nothing that shakes, no packs to fetch, and no view for debugging.
    answer("vibrate", [](int, int) {});
    answer("vibratePredfined", [](std::string) {});
    answer("playVibrationSequence", [](std::string) {});
    answer("Java_downloadAssetPack", [](std::string) {});
    answer("Java_showDbgView", [] {});
}

const Service service("engine", install);

}  // namespace

}  // namespace desktop
