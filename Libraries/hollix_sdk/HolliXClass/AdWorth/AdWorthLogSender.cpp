/*
 * Keeps the player's country in the settings, and writes it only when it differs from the stored
 * one, so hearing the same country again costs no write.
 */
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthLogSender.h"

#include "hollix_sdk/HolliXClass/AdWorth/Common.h"

namespace ad {

AdWorthLogSender* AdWorthLogSender::getInstance() {
    static auto* sender = new AdWorthLogSender;
    return sender;
}

void AdWorthLogSender::onAdWorthCountryGot(Text country) {
    constexpr char Key[] = "adwls_w12";
    if (worth::settings().getText(Key) != country) worth::settings().set(Key, country);
}

}  // namespace ad
