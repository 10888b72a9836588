// How `GTUser` reports items and purchases.

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GameToolNet.h"
#include "hollix_sdk/HolliXClass/statistics/user/GTDataChange.h"

namespace gtuser2 {

using namespace hollix::statistics;

/// What all records of one call share.
struct GTUser::Origin {
    int source, level, first, second;
};

template <class Amount>
json::Value GTUser::makeRecord(const Origin& origin, int id, Amount amount, const json::List& parts) const {
    std::vector<int> numbers;
    for (const json::Value& part : parts) numbers.push_back(part["ai"].asInt());
    GTDataChange<Amount> record;
    record.init(origin.source, id, amount, std::move(numbers), origin.first, origin.second, origin.level, _dayIndex,
                _record->totalMin, _record->firstLoginTime);
    return record.toJson();
}

json::List GTUser::makeItemRecords(const Origin& origin, const Counts& items) const {
    json::List records;
    for (const auto& [item, count] : items) records.push_back(makeRecord(origin, item, count, {}));
    return records;
}

void GTUser::updatePropNum(int source, int item, int count, int level, const Counts& parts, int first, int second) {
    base::log::info("sdk", "item %d: %d from %d in level %d", item, count, source, level);
    if (!playToday()) return;
    const Origin origin{source, level, first, second};
    json::List records = makeItemRecords(origin, parts);
    records.push_back(makeRecord(origin, item, count, records));
    if (_isGTStatisticsUser()) _unsentProps.send(records, _record->packageName);
}

void GTUser::purchase(int source, int product, float amount, int level, const Counts& items, int first, int second) {
    if (!_loadCurrentDayIndex()) return;
    amount = finiteOrZero(amount);
    ad::event::AdWorthEventDataUtils::getInstance()->updatePurchaseIncreaseValue(amount);
    const Origin origin{source, level, first, second};
    const json::List records = makeItemRecords(origin, items);
    for (const auto& [item, count] : items) increase(_record->props[item], count);

    const int current = HollixUserData::getCurLevel();
    if (_record->firstPayLv == 0) _record->firstPayLv = current != 0 ? current : HollixUserData::getMaxLevel();
    _record->totalPay += amount;
    increase(_record->totalPayCount);
    if (GTDataDay* day = playToday()) {
        day->payAmount += amount;
        increase(day->payCount);
    }
    _sendDataToServer();

    if (!_isGTStatisticsUser()) return;
    _unsentProps.send(records, _record->packageName);
    _unsentPurchases.send({makeRecord(origin, product, amount, records)}, _record->packageName);
}

void GTUser::neworkIsOk(const std::function<void(Text)>& callback) {
    GameToolNet::getInstance()->sendHttp(NET_ACT_NETWORK_PROBE, "", callback, 3);
}

}  // namespace gtuser2
