#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/sending/Updates.h"

namespace ad::event {

/// Facebook's number of the event for a purchase.
inline constexpr int FacebookPurchase = 8;

/// A "sendPlatform": where an event is reported, with which values, and what that does to its keys.
class AWESendPlatform : public base::Ref {
public:
    static base::RefPtr<AWESendPlatform> create(const json::Object& object);

    /// All kinds see the same worth: the keys change after the last.
    void sendMsgToPlatform() const;

    // ---- For the kinds

    /// Nothing where it takes a worth update, and there is none.
    std::optional<float> valueToSend(AWEWorthSendType type, float configured) const;
    /// The first "${...}" says what stands for all of them: a bracket of the interstitials' price, or a worth level.
    void _checkIsNeedReplaceEventNameAndReplace(std::string& name) const;

    /// One kind, as it was read.
    using Send = std::function<void(const AWESendPlatform&)>;

private:
    void _initUpdateData(const json::Object& object);
    void _sendEvents() const;
    void _updateSendedValueAndData() const;

    // Kinds.cpp
    void _initPlatforms(const json::Object& object);

    // Placeholders.cpp
    std::string _replaceEventName(const std::string& placeholder) const;
    static std::string _replaceTypeLvAvgEcpm();
    std::string _replaceTypeDayWorthLevel(int day) const;

    std::vector<Send> _kinds;
    std::optional<AWEWorthUpdate> worthUpdate;
    std::optional<AWETimeUpdate> timeUpdate;
};

/// Shows the sum of all purchases that Facebook was told of, and the kind of campaign, in the player's record.
void sendFacebookPurchaseDebugEvent(float value);

}  // namespace ad::event
