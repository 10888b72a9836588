/*
 * Carries the calls to the phone that need more than handing over their arguments, such as a
 * conversion, a fallback text or a step that must come first. Most end in a method of the host
 * class, which is found by its name as text, so a misspelt name shows only at run time. The
 * retention calls don't reach the host from here but go to the core hooks.
 */
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"

#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/tools/CoreHooks.h"

using hollix::coreHooks;
using hollix::HostClass;

namespace {

// Every store page opens through here. The hook is told before the host is called, so it already
// knows of the leave when the page takes the player away.
void openStore(std::string_view method, const auto&... arguments) {
    coreHooks.leavesForOwnPage();
    host::call(HostClass, method, arguments...);
}

}  // namespace

HollixPlatform* HollixPlatform::getInstance() {
    // Made on the first call. C++ guarantees that this happens once, even when several threads
    // arrive together.
    static HollixPlatform platform;
    return &platform;
}

int64_t HollixPlatform::getInstallTime() {
    // The host answers with a double, which holds whole seconds exactly far beyond any real date;
    // a fraction is cut off.
    return int64_t(host::call<double>(HostClass, "getInstallTime").value);
}

std::string HollixPlatform::getIOSBundleId() {
    return getPackageName();
}

// ---- The key store

int HollixPlatform::getLongForKey(Text key, int missing) {
    // Both overloads call the host's "getLongForKey". This one hands over a value for a missing
    // key and answers with an int, the other passes the key alone and answers with 64 bits.
    return host::call<int>(HostClass, "getLongForKey", key, missing);
}

int64_t HollixPlatform::getLongForKey(Text key) {
    return host::call<int64_t>(HostClass, "getLongForKey", key);
}

void HollixPlatform::convertOldKVData() {
    // The host converts into the engine's settings, so they must be there.
    engine::Settings::get();
    host::call(HostClass, "convertOldKVData");
}

// ---- Pages

void HollixPlatform::showMarket(Text packageName) {
    openStore("showMarket", packageName);
}

void HollixPlatform::showMarketForHollix(Text packageName) {
    openStore("showMarketForHollix", packageName);
}

void HollixPlatform::showSelfMarket() {
    openStore("showSelfMarket");
}

std::string HollixPlatform::getAutoStartGuideText() {
    const auto text = host::call<std::string>(HostClass, "getAutoStartGuideText");
    // Only a null answer brings in our own text; an empty one from the host is returned as it is.
    return text.isNull ? "请在系统设置中允许应用自启动" : text.value;
}

// ---- Events

void HollixPlatform::sendAdjustAdRevenue(float revenue, Text network, Text second, Text third) {
    // The caller gives the revenue of a thousand shows, the host gets that of one: 2.5 becomes
    // 0.0025.
    host::call(HostClass, "sendAdjustAdRevenue", revenue / 1000, network, second, third);
}

void HollixPlatform::UserLogCustomerEvent(Text name, float value, const json::Object& parameters) {
    host::call(HostClass, "logFacebookCustomEvent", name, value, json::Value(parameters).toText());
}

// This overload has no value and goes to a different host method than the one above. Both send the
// parameters as JSON text.
void HollixPlatform::UserLogCustomerEvent(Text name, const json::Object& parameters) {
    host::call(HostClass, "EventUserLogCustomerEvent", name, json::Value(parameters).toText());
}

// ---- The retention report

void HollixPlatform::setReturnIntSpareListForIndex(int index, int value) {
    coreHooks.setRetainedSpare(index, value);
}

void HollixPlatform::setReturnLevelType(int type) {
    coreHooks.setRetainedLevelType(type);
}

void HollixPlatform::resetReturnSendDay() {
    coreHooks.resetRetainedSendDay();
}

void HollixPlatform::handSendReturnRequest() {
    // The day must be reset before sending, as that is what makes the report due.
    resetReturnSendDay();
    coreHooks.sendRetained();
}
