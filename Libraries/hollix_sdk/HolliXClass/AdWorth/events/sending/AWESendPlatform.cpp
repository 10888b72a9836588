#include "hollix_sdk/HolliXClass/AdWorth/events/sending/AWESendPlatform.h"

#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"

namespace ad::event {

using namespace worth;

base::RefPtr<AWESendPlatform> AWESendPlatform::create(const json::Object& object) {
    const auto platform = base::make<AWESendPlatform>();
    platform->_initUpdateData(object);
    platform->_initPlatforms(object);
    return platform;
}

void AWESendPlatform::_initUpdateData(const json::Object& object) {
    if (const json::Value* rule = findMember(object, "worthUpdate")) worthUpdate.emplace(rule->asObject());
    if (const json::Value* rule = findMember(object, "timeUpdate")) timeUpdate.emplace(rule->asObject());
}

void AWESendPlatform::sendMsgToPlatform() const {
    _sendEvents();
    _updateSendedValueAndData();
}

void AWESendPlatform::_sendEvents() const {
    for (const Send& send : _kinds) send(*this);
}

void AWESendPlatform::_updateSendedValueAndData() const {
    if (worthUpdate) worthUpdate->updateData();
    if (timeUpdate) timeUpdate->updateData();
}

std::optional<float> AWESendPlatform::valueToSend(AWEWorthSendType type, float configured) const {
    if (type == AWEWorthSendType::fixed) return configured;
    if (type == AWEWorthSendType::noSend || !worthUpdate) return std::nullopt;
    return worthUpdate->getBeSentWorth(type, configured);
}

void sendFacebookPurchaseDebugEvent(float value) {
    constexpr char Key[] = "facebook_purchase_debug";
    constexpr std::pair<const char*, int> Campaigns[] = {{"RIG", 1}, {"MIG", 2}, {"NMG", 3}, {"POG", 4}};

    const float total = settings().getFloat(Key) + value;
    settings().set(Key, total);
    gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
    user.HXInternalsetCustomInt(25, truncated(total * PerDollar));

    const std::string subChannel = adsource::AdSourceUtils::getInstance()->getCurrentSubChannelFrom();
    for (const auto& [mark, number] : Campaigns)
        if (subChannel.find(mark) != subChannel.npos) return user.HXInternalsetCustomInt(23, number);
}

}  // namespace ad::event
