#pragma once

#include <set>
#include <string>

#include "base/Ref.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Definitions.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/AWECondition.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/sending/AWESendPlatform.h"

namespace ad::event {

/// One rule: when it is looked at, what must hold, and what it sends. Once its "trigger" holds, at the load or after a
/// send, what stands under "changed" takes the place of those three.
class AdWorthEvent : public base::Ref {
public:
    /// Null when this load has the index already, or "init" doesn't hold.
    static base::RefPtr<AdWorthEvent> create(const json::Object& entry, int index);

    bool isSendAtThisTime(AWESendingTime time) const { return sendingTimes.contains(time); }
    /// Whether the interval has passed and the conditions hold. Asked by its own conditions, it answers false.
    bool checkEventSend(bool ignoreInterval) const;
    /// Sends, counts that, and gives a waiting change its chance.
    void sendMsgToPlatform();

    bool isEventHasBeenSent() const { return !eventName.empty() && sendCount > 0; }
    /// The members of its own "sendPlatform", whatever has changed since.
    std::set<std::string> getSendPlatformNames() const { return sendPlatformNames; }
    std::string getLastSendTimeStampKey() const { return "hx_awe_lastsendtime_" + std::to_string(eventIndex); }

    std::string eventName;
    int sendCount = -1;  ///< Stored under the name.
    int eventIndex = -1;
    int lastSendTimeStamp = -1;  ///< By the device's clock; 0 before the first.

private:
    bool _init(const json::Object& entry, int index);
    void _setEventNameAndEventValue(const json::Object& entry);
    bool _isEventCanNotBeInit(const json::Object& entry) const;
    void _initConditon(const json::Object& entry);
    void _initSendPlatform(const json::Object& entry);
    void _setSendingTime(const json::Object& entry);
    void _initLastSendTimeStamp();

    void _checkEventChange(const json::Object& entry);
    /// False while it waits.
    bool tryChange();

    void _updateEvent();
    void _updateEventStatus();
    void _updateLastSendTimeStamp();

    int minContinuousSendingInterval = 0;
    base::RefPtr<AWECombinedCondition> conditions;
    std::set<std::string> sendPlatformNames;
    base::RefPtr<AWESendPlatform> sendPlatform;
    std::set<AWESendingTime> sendingTimes;
    base::RefPtr<AWECombinedCondition> changeTrigger;
    json::Object pendingChange;
    mutable bool _isBeingChecked = false;
};

}  // namespace ad::event
