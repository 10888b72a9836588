#include "hollix_sdk/HolliXClass/HollixPlatform.h"

#include "base/Log.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"

HollixPlatform* HollixPlatform::getInstance() {
    static HollixPlatform platform;
    return &platform;
}

void HollixPlatform::setMultipleTouchEnabled(bool enabled) {
    engine::Director::get().getEventDispatcher().setMultipleTouchEnabled(enabled);
}

void HollixPlatform::sendMail(const std::string& recipient, const std::string& subject, const std::string&) {
    base::log::info("sdk", "mail to %s: %s", recipient.c_str(), subject.c_str());
}

void HollixPlatform::showEvaluate() {
    base::log::info("sdk", "rating");
}

void HollixPlatform::showSelfMarket() {
    base::log::info("sdk", "store page");
}
