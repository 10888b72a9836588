#include "hollix_sdk/HolliXClass/statistics/user/UnsentQueue.h"

#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GameToolNet.h"

namespace gtuser2 {

using namespace hollix::statistics;

namespace {

int numberOf(const json::Value& record) {
    return record["ai"].asInt();
}

}  // namespace

json::List UnsentQueue::load() const {
    return json::parse(settings().getText(_key)).asList();
}

void UnsentQueue::store(json::List records) const {
    settings().set(_key, records.empty() ? std::string() : json::Value(std::move(records)).toText());
}

void UnsentQueue::send(const json::List& records, const std::string& packageName) {
    json::List waiting = load();
    waiting.insert(waiting.end(), records.begin(), records.end());
    store(waiting);

    std::erase_if(waiting, [this](const json::Value& record) { return _underWay.contains(numberOf(record)); });
    std::set<int> sent;
    for (const json::Value& record : waiting) sent.insert(numberOf(record));
    _underWay.insert(sent.begin(), sent.end());

    const json::Value payload = json::Object{{"pck", packageName}, {"props", std::move(waiting)}};
    const auto answered = [this, sent](const std::string& answer) { takeAnswer(answer, sent); };
    GameToolNet::getInstance()->sendHttp(_act, GameToolNet::encrypt(payload.toText()), answered, 3, 5);
}

void UnsentQueue::takeAnswer(const std::string& answer, const std::set<int>& sent) {
    for (int number : sent) _underWay.erase(number);
    if (!isAccepted(answer) || json::parse(answer)["data"]["info"].asText() == "timeout") return;
    json::List left = load();
    std::erase_if(left, [&](const json::Value& record) { return sent.contains(numberOf(record)); });
    store(std::move(left));
}

}  // namespace gtuser2
