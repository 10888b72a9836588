// The question whether ads may be personal. It is asked once, and again only when the player wants that.

#include "host/ads/AdSide.h"
#include "keyvalue/Store.h"

namespace desktop {

namespace {

// Puts the question to the player as a card, keeps the answer in the phone's memory and then calls
// the game's nativeUpdateGDPRConsent. The automatic request asks only while no answer is kept and
// otherwise goes straight to that call; the manual one asks each time, and its answer replaces the
// kept one.
constexpr char AnswerKey[] = "consent.answer";

void report() {
    Phone::get().tell(0, AdJniHelper, "nativeUpdateGDPRConsent");
}

void ask() {
    const auto remember = [](int button) {
        // Buttons count from zero, so 1 is "Agree" and every other number is kept as a refusal.
        // The answer is stored before report(), so that it is already in place when the game is
        // called.
        Phone::get().memory().set(AnswerKey, std::string(button == 1 ? "agreed" : "refused"));
        report();
    };
    Phone::get().show({"Ads and your data",
                       "This game is free because it shows ads. May they be chosen by what you do on this device?",
                       {"Refuse", "Agree"},
                       remember});
}

void install(Phone& phone) {
    answerIdly<std::string>(phone, "nativeInitGDPRCMP");
    phone.answer(AdUtils, "nativeAutoShowGDPR", [&] {
        base::log::info(AdCallTag, "nativeAutoShowGDPR");
        phone.memory().get<std::string>(AnswerKey).empty() ? ask() : report();
    });
    phone.answer(AdUtils, "nativeManualShowGDPR", [] {
        base::log::info(AdCallTag, "nativeManualShowGDPR");
        ask();
    });
}

const Service service("consent", install);

}  // namespace

}  // namespace desktop
