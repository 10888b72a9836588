// The phone's game service. A player who has signed in once stays so.
//
//     signin=silent  never answers

#include "host/Phone.h"
#include "keyvalue/Store.h"

namespace desktop {

namespace {

constexpr char Key[] = "sign-in/done";
constexpr double Seconds = 0.1;

void install(Phone& phone) {
    const auto isSilent = [&] { return phone.settings().text("signin") == "silent"; };
    const auto isSignedIn = [&] { return phone.memory().get<bool>(Key); };
    // The lambdas used here are copied in, since the phone calls this one after install has
    // returned.
    const auto report = [=, &phone] {
        // Whether the player is signed in is looked up now and not when the answer goes out.
        if (!isSilent()) phone.tell(Seconds, CallNative, "nativeGameServiceLoginStatus", isSignedIn(), "");
    };
    const auto choose = [=, &phone](int button) {
        // Buttons count from 0, so 1 is "Sign in". Another choice stores nothing, and the next try
        // asks again.
        if (button == 1) phone.memory().set(Key, int64_t(1));
        report();
    };

    phone.answer(Platform, "checkGameServiceLoginStatus", report);
    phone.answer(Platform, "tryGameServiceLogin", [=, &phone] {
        // With signin=silent this shows no dialog either, and report sends nothing.
        if (isSilent() || isSignedIn()) return report();
        phone.show({.title = "Game service",
                    .text = "Sign in to keep your progress in the cloud.",
                    .buttons = {"Not now", "Sign in"},
                    .onChoice = choose,
                    .stopsGame = true});
    });
}

const Service service("sign-in", install);

}  // namespace

}  // namespace desktop
