/*
 * Stands as a gate before the event logger. The first call that sends, pauses, resumes or asks for
 * the state reads the configuration and, if logging is open, starts the logger and its helpers;
 * later calls only look at the flag. Events of the hub pass a second gate, the filter, and some of
 * them ask for a batch at once. The two functions that format the time work without the gate.
 */
#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"

#include "base/Chance.h"
#include "base/Log.h"
#include "hollix_sdk/HolliXClass/analytics/EventTime.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornEventLogger.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornLogRequestHandle.h"
#include "hollix_sdk/HolliXClass/cloud_log/VornLogTokenHandle.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace vornlog {

using namespace vornAnalytics;

namespace {

// Guards the two flags below: they are written only inside start, and call_once makes other
// threads wait until it is done, so they can be read afterwards without a lock.
std::once_flag isInitCompleted;
bool isOpenLogging = false, isfiltered = false;

bool isUrgent(ANA_LOG_EVENT_TYPE type) {
    return type == ANA_kRegistUser || type == ANA_kUpdateCountry || type == ANA_kUpdateUser;
}

// Not the same set as isUrgent: with the filter on, ANA_kUpdateCountry and ANA_kUpdateUser are
// dropped, urgent or not.
bool passesFilter(ANA_LOG_EVENT_TYPE type) {
    return type == ANA_kRegistUser || type == ANA_kVornGeneralEvent_5Mins_Ad_Shows;
}

void initReadConfig() {
    const HollixAppConfig& config = *HollixAppConfig::getInstance();
    const std::string type = config.getLoggingType();
    // An empty type is accepted silently. An unknown one is only reported and then counts as
    // anything but "logging_all" in the call below.
    if (!type.empty() && type != "logging_all" && type != "firebase_all" && type != "firebase_watch")
        base::log::error("event log", "type拼写错误!");
    isOpenLogging = config.isLoggingOpen(type == "logging_all");
    isfiltered = config.isLoggingFilterOrNot(false);
}

void start() {
    initReadConfig();
    if (!isOpenLogging) return;
    VornEventLogger::getInstance();
    VornLogEvent::initInSingleThread();
    VornLogRequestHandle::initInSingleThread();
    // The last, as the main thread may go to work as soon as this has posted.
    VornLogTokenHandle::initInSingleThread();
}

std::string formatUtc(const char* pattern) {
    const std::time_t now = HollixTool::getCurTimeSec();
    // gmtime_r fills this local struct instead of a shared one, so several threads can format at
    // the same time.
    std::tm fields{};
    gmtime_r(&now, &fields);
    return formatTime(pattern, fields);
}

}  // namespace

bool confirmLoggingState() {
    std::call_once(isInitCompleted, start);
    return isOpenLogging;
}

void sendEvent(const std::string& name, const Texts& properties) {
    if (confirmLoggingState()) VornEventLogger::getInstance()->trackEvent(name, properties);
}

void sendFirebaseEvent(const std::string& name, ANA_LOG_EVENT_TYPE type, const json::Object& properties) {
    if (!confirmLoggingState() || (isfiltered && !passesFilter(type))) return;
    VornEventLogger::getInstance()->trackFirebaseEvent(name, properties);
    // Comes after tracking, so that the batch can include this event. With the filter on, whatever
    // got this far is flushed at once.
    if (isfiltered || isUrgent(type)) VornEventLogger::getInstance()->forcedFlush();
}

void onPause() {
    if (confirmLoggingState()) VornEventLogger::getInstance()->onPause();
}

void onResume() {
    if (confirmLoggingState()) VornEventLogger::getInstance()->onResume();
}

std::string generateZuluTimeStamp() {
    return formatUtc("%Y-%m-%dT%H:%M:%SZ");
}

std::string generateEventId() {
    // Starting at 10000 keeps the number at five digits without padding.
    return formatUtc("%Y%m%dT%H%M%S") + "-" + std::to_string(base::chance::integer(10000, 99999));
}

}  // namespace vornlog
