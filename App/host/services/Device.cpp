// What the phone knows of itself and of the application. The tables name the settings and their usual values; besides:
//   network=off                  no connection; a change is announced to the game
//   music=on                     another application plays music
//   free_memory=100              in MB; half of "memory" unless set
//   installed=a.b,c.d            other applications
//   advertising_id=              withholds the id; it is made up once for each data folder
//   advertising_id_delay=5       seconds until it comes

#include <random>

#include "base/Clock.h"
#include "base/Texts.h"
#include "engine/events/EventDispatcher.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/View.h"
#include "host/Phone.h"
#include "keyvalue/Store.h"

namespace desktop {

namespace {

// Answers the game's questions about the device and the application from the settings, each with a
// usual value to fall back on. answerFacts() registers the plain questions and takeOrders() the
// requests that act or reply later; install() runs both and then watches the settings for a change
// of network. Most answers look up their setting at each call, so a change shows at the next
// question, while the resolution, the install time and the made-up ids are fixed at installation.
template <class Kind>
struct Fact {
    const char *method, *setting;
    Kind usual;
};

constexpr const char* Package = "org.example.gems";
constexpr int Memory = 4096;

// Several methods share a setting: "country", "sub_channel" and "user_agent" each stand in more
// than one row, so setting one of them changes all its methods together. Keep their usual values
// alike.
constexpr Fact<const char*> TextFacts[] = {
    {"getPackageName", "package", Package},
    {"getCountryCode", "country", "US"},
    {"getDeviceCountryCode", "country", "US"},
    {"getAndroidVersion", "system", "13"},
    {"getDeviceName", "device", "Desktop"},
    {"getScreenOrientation", "orientation", "portrait"},
    {"getUserChannel", "channel", ""},
    {"getUserSubChannel", "sub_channel", ""},
    {"getSubChannel", "sub_channel", ""},
    {"getInstallReferrer", "referrer", ""},
    {"getGoogleS2SAgent", "user_agent", "Gems/1 (Linux; Desktop)"},
    {"getHttpUserAgent", "user_agent", "Gems/1 (Linux; Desktop)"},
};

constexpr Fact<int> NumberFacts[] = {
    {"getAppVersion", "version", 1},
    {"getAndroidAPIVersion", "api", 33},
    {"getTotalMemory", "memory", Memory},
    {"getReferrerMaxLevel", "referrer_max_level", 0},
};

/// Made up at the first start, and not by the game's source of chance, whose draws tests count on.
std::string lastingId(Phone& phone, const char* key) {
    std::string id = phone.memory().get<std::string>(key);
    if (!id.empty()) return id;
    std::random_device chance;
    // The layout of a random UUID: the 4 marks its version and the 8 its variant, so only the
    // places with an x are filled with chance.
    id = "xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx";
    for (char& digit : id)
        if (digit == 'x') digit = "0123456789abcdef"[chance() % 16];
    phone.memory().set(key, id);
    return id;
}

double installTime(Phone& phone) {
    // The first start finds nothing stored and takes the present moment. Writing it back makes
    // that moment last; later starts read it and store the same value again.
    const double time = phone.memory().get("device/installed", base::clock::wallSeconds());
    phone.memory().set("device/installed", time);
    return time;
}

void answerFacts(Phone& phone) {
    const base::NamedValues& settings = phone.settings();
    const auto answer = [&](const char* method, auto function) { phone.answer(Platform, method, function); };
    // fact has to stay a reference into the static table. The handler captures it by reference and
    // runs long after this loop, so a copy made for each round would be gone by then.
    for (const auto& fact : TextFacts) answer(fact.method, [&] { return settings.text(fact.setting, fact.usual); });
    for (const auto& fact : NumberFacts)
        answer(fact.method, [&] { return int(settings.number(fact.setting, fact.usual)); });

    phone.answer(host::NativeUtils, "getPackageName", [&] { return settings.text("package", Package); });
    // With nothing set this is 4096 / 2 = 2048; memory=2048 alone gives 1024, and free_memory=100
    // gives 100 whatever the memory is.
    answer("getAvailableMemory",
           [&] { return int(settings.number("free_memory", settings.number("memory", Memory) / 2)); });
    answer("isNetworkAvailable", [&] { return settings.isOn("network", true); });
    answer("is3rdAppMusicPlaying", [&] { return settings.isOn("music", false); });
    answer("isInstalledApp", [&](const std::string& package) {
        // Commas on both sides make only whole names match: in ",org.example.gems,a.b,c.d," the
        // name "a.b" is found, but "a" is not. With no others installed the list ends in ",,",
        // which an empty name would match, hence the check for one.
        const std::string all = "," + settings.text("package", Package) + "," + settings.text("installed") + ",";
        return !package.empty() && all.find("," + package + ",") != all.npos;
    });
    answer("getDeviceResolution",
           [size = engine::View::setup().size] { return base::format("%dx%d", int(size.width), int(size.height)); });
    // tm_gmtoff counts seconds east of UTC, and the division drops part of an hour towards zero:
    // 19800 (5:30 ahead) gives 5, and -12600 (3:30 behind) gives -3.
    answer("getLocalTimeZoneHour",
           [] { return int(base::clock::toLocal(base::clock::wallSeconds()).tm_gmtoff / 3600); });
    // The capture is worked out here and not at the first question, so the time is recorded even
    // if the game never asks for it.
    answer("getInstallTime", [time = installTime(phone)] { return time; });
    answer("getLocalSharedDeviceId", [id = lastingId(phone, "device/shared id")] { return id; });
}

void takeOrders(Phone& phone) {
    const auto answer = [&](const char* method, auto function) { phone.answer(Platform, method, function); };
    // The id is made and stored at installation, not at the first request. InstallSource.cpp reads
    // it under the same key, so the two must change together.
    answer("requestDeviceId", [&phone, ownId = lastingId(phone, "device/advertising id")] {
        phone.tell(phone.settings().number("advertising_id_delay"), CallNative,
                   "nativeHollixRequestInterstitialAdMapCallback", phone.settings().text("advertising_id", ownId));
    });
    answer("setMultipleTouchEnabled", [](bool enabled) {
        engine::Scheduler::get().runOnMainThread(
            [=] { engine::EventDispatcher::get().setMultipleTouchEnabled(enabled); });
    });

    // A desktop has no use for these.
    for (const char* method : {"setLoadingFinished", "setGameLaunchFinished", "convertOldKVData", "setCanShowAdXall"})
        answer(method, [] {});
    // These two carry an argument, so they can't share the empty handler of the loop above.
    answer("setLogMode", [](bool) {});
    answer("setReturnUserGroup", [](int) {});
}

void install(Phone& phone) {
    answerFacts(phone);
    takeOrders(phone);
    // Called with the name of whichever setting changed; all but "network" are passed over. The
    // default of true is the one that isNetworkAvailable uses, so the announcement and the answer
    // agree.
    phone.settings().changes.append([&](const std::string& name) {
        if (name != "network") return;
        const bool isOnline = phone.settings().isOn("network", true);
        phone.tell(0, CallNative, "nativeSendMessage2Cpp", "NetworkOnChange", isOnline ? "1" : "0");
    });
}

const Service service("device", install);

}  // namespace

}  // namespace desktop
