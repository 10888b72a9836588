#pragma once

#include <set>
#include <string>

#include "hollix_sdk/HolliXClass/gateway/NetAct.h"
#include "json/Value.h"

namespace gtuser2 {

/// Records of one kind. The newest thousand stay in the settings until the gateway has accepted them. It must outlive
/// its sends.
class UnsentQueue {
public:
    UnsentQueue(const char* key, NET_ACT act) : _key(key), _act(act) {}

    /// Stores the records, and sends them with all older ones that aren't under way.
    void send(const json::List& records, const std::string& packageName);

private:
    json::List load() const;
    void store(json::List records) const;
    json::List notUnderWay(json::List records) const;
    /// As many as an address takes; the others follow once these have arrived.
    void sendFirst(json::List records, const std::string& packageName);
    /// True when they have arrived.
    bool takeAnswer(const std::string& answer, const std::set<int>& sent);

    const char* _key;
    NET_ACT _act;
    std::set<int> _underWay;  ///< By their numbers.
};

}  // namespace gtuser2
