// The log of events in the cloud. A batch is printed as its events' numbers and names, and without its token.

#include "servers/services/CloudLog.h"

#include <random>

#include "base/Texts.h"
#include "base/Utf8.h"
#include "servers/Servers.h"

namespace servers {

// The matching records are copied out under the lock, so the caller's list stays as it is while
// later batches arrive. An empty name matches every record.
json::List CloudLog::records(std::string_view eventName) const {
    const std::lock_guard guard(_mutex);
    json::List found;
    for (const json::Value& record : _records)
        if (eventName.empty() || record["event_name"].asText() == eventName) found.push_back(record);
    return found;
}

// Makes "token." and 24 groups of eight hex digits, 198 characters in all. The set keeps it with
// "Bearer " in front, because `write` looks up the whole authorization header; the caller gets it
// without that.
std::string CloudLog::newToken() {
    std::random_device chance;
    std::string token = "token.";
    for (int i = 0; i < 24; ++i) token += base::format("%08x", chance());
    const std::lock_guard guard(_mutex);
    _authorizations.insert("Bearer " + token);
    return token;
}

void CloudLog::revokeTokens() {
    const std::lock_guard guard(_mutex);
    _authorizations.clear();
}

// The token is checked before the shape of the batch, so a malformed batch with an unknown token
// gets 401 and not 400. Both checks come before the first record is stored: a refused batch leaves
// nothing behind.
Reply CloudLog::write(const Request& request) {
    const json::Value batch = json::parse(request.body);
    const std::lock_guard guard(_mutex);
    if (!_authorizations.contains(request.header("authorization"))) return {.status = 401};
    if (!batch["entries"].isList() || !base::toCodePoints(request.body)) return {.status = 400};
    // Only the payload of an entry is kept; its other members are dropped here.
    for (const json::Value& entry : batch["entries"].asList()) _records.push_back(entry["jsonPayload"]);
    return {"{}"};
}

namespace {

std::string describe(const Request& request) {
    const json::Value batch = json::parse(request.body);
    std::string line = "cloud log " + batch["logName"].asText();
    // An entry with index "7" and name "open" adds " 7:open" to the line.
    for (const json::Value& entry : batch["entries"].asList())
        line += " " + entry["jsonPayload"]["vorn_idx"].asText() + ":" + entry["jsonPayload"]["event_name"].asText();
    return line;
}

void install(Servers& servers) {
    servers.setAppValue("hosts", "cloud_log", servers.address(""));
    servers.setAppValue("VornGoolgLog", "type", "logging_all");
    servers.setAppValue("VornGoolgLog", "project_id", "gems-sample");
    // The route below keeps a pointer to this log, so the log has to live as long as the route
    // does.
    CloudLog& log = servers.state<CloudLog>();
    servers.route(CloudLog::Path, std::bind_front(&CloudLog::write, &log), describe);
}

const Service service("cloud log", install);

}  // namespace

}  // namespace servers
