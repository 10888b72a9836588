#pragma once

#include "hollix_sdk/HolliXClass/conversions/AdMobEvents.h"
#include "net/HttpClient.h"

namespace hollix {

/// What the conversion service has said. An error's message begins with its number, as "[err 4]:".
AdMobResponseEvent readConversionAnswer(const net::HttpResponse& response);

AdMobResponseEvent conversionError(const std::string& message);

}  // namespace hollix
