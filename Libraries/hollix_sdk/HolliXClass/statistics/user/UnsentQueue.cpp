#include "hollix_sdk/HolliXClass/statistics/user/UnsentQueue.h"

#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GameToolNet.h"

namespace gtuser2 {

using namespace hollix::statistics;

namespace {

/// They travel in an address, and a gateway refuses one above 8 KiB.
constexpr size_t RecordsPerSend = 50;
/// Each report reads and writes them all, and some phones never reach a gateway.
constexpr ptrdiff_t MostRecords = 1000;

int numberOf(const json::Value& record) {
    return record["ai"].asInt();
}

}  // namespace

json::List UnsentQueue::load() const {
    return json::parse(settings().getText(_key)).asList();
}

void UnsentQueue::store(json::List records) const {
    if (std::ssize(records) > MostRecords) records.erase(records.begin(), records.end() - MostRecords);
    settings().set(_key, records.empty() ? std::string() : json::Value(std::move(records)).toText());
}

void UnsentQueue::send(const json::List& records, const std::string& packageName) {
    json::List waiting = load();
    waiting.insert(waiting.end(), records.begin(), records.end());
    store(waiting);
    sendFirst(notUnderWay(std::move(waiting)), packageName);
}

json::List UnsentQueue::notUnderWay(json::List records) const {
    std::erase_if(records, [this](const json::Value& record) { return _underWay.contains(numberOf(record)); });
    return records;
}

void UnsentQueue::sendFirst(json::List records, const std::string& packageName) {
    const bool hasMore = records.size() > RecordsPerSend;
    if (hasMore) records.resize(RecordsPerSend);
    std::set<int> sent;
    for (const json::Value& record : records) sent.insert(numberOf(record));
    _underWay.insert(sent.begin(), sent.end());

    const json::Value payload = json::Object{{"pck", packageName}, {"props", std::move(records)}};
    const auto answered = [this, sent, hasMore, packageName](const std::string& answer) {
        if (!takeAnswer(answer, sent) || !hasMore) return;
        if (json::List others = notUnderWay(load()); !others.empty()) sendFirst(std::move(others), packageName);
    };
    GameToolNet::getInstance()->sendHttp(_act, GameToolNet::encrypt(payload.toText()), answered, 3);
}

bool UnsentQueue::takeAnswer(const std::string& answer, const std::set<int>& sent) {
    for (int number : sent) _underWay.erase(number);
    if (!isAccepted(answer) || json::parse(answer)["data"]["info"].asText() == "timeout") return false;
    json::List left = load();
    std::erase_if(left, [&](const json::Value& record) { return sent.contains(numberOf(record)); });
    store(std::move(left));
    return true;
}

}  // namespace gtuser2
