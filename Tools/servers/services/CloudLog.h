#pragma once

#include <mutex>
#include <set>
#include <string_view>

#include "json/Value.h"
#include "servers/Messages.h"

namespace servers {

class Servers;

/// The log of events in the cloud, and the tokens that it accepts: `servers.state<CloudLog>()`.
class CloudLog {
public:
    static constexpr char Path[] = "/v2/entries:write";

    explicit CloudLog(Servers&) {}

    /// The records that it has accepted, in the order of their arrival: all, or the events of one name.
    json::List records(std::string_view eventName = "") const;

    std::string newToken();
    /// All that were given out so far.
    void revokeTokens();

    Reply write(const Request& request);

private:
    mutable std::mutex _mutex;
    std::set<std::string> _authorizations;
    json::List _records;
};

}  // namespace servers
