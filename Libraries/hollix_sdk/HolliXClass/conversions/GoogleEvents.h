#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/conversions/AdMobEvents.h"

// The way to report a conversion. Each waits for the advertising id; without one nothing is ever sent.
extern "C" {

/// `kind` is an `S2SEVENT_TYPE`.
void SendGoogleEvent(std::string devToken, std::string linkId, AdMobCompletion completion, int kind);
void SendFirstOpenEvent(std::string devToken, std::string linkId, AdMobCompletion completion);
void SendGoogleEventInAppPurchase(std::string devToken, std::string linkId, AdMobCompletion completion, float value);
void SendCustomEvent(std::string devToken, std::string linkId, std::string eventName, AdMobCompletion completion);
}
