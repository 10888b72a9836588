// Values that an operator sets from afar.
//   remote.KEY=TEXT    the value of a key; it counts at once
//   remote_delay=0.5   seconds until a fetch is complete
//   remote=silent      no fetch ever is

#include "base/Numbers.h"
#include "host/Phone.h"

namespace desktop {

namespace {

void install(Phone& phone) {
    const base::NamedValues& settings = phone.settings();
    const auto answer = [&](const char* method, auto function) { phone.answer(Platform, method, function); };
    const auto text = [&](const std::string& key) { return settings.text("remote." + key); };

    answer("getGoogleRemoteConfigString", text);
    answer("getGoogleRemoteConfigBool", [&](const std::string& key) { return settings.isOn("remote." + key, false); });
    answer("getGoogleRemoteConfigLong", [=](const std::string& key) { return base::leadingInteger(text(key)); });
    answer("getGoogleRemoteConfigDouble", [=](const std::string& key) { return base::leadingNumber(text(key)); });
    answer("remoteConfigFetchAndActivate", [&] {
        if (settings.text("remote") == "silent") return;
        phone.tell(settings.number("remote_delay", 0.5), CallNative, "nativeRemoteConfigFetchComplete");
    });
}

const Service service("remote configuration", install);

}  // namespace

}  // namespace desktop
