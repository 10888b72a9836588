/*
 * Sends the module's two kinds of HTTP request to servers whose addresses are looked up by name in
 * HollixAppConfig. A question is handed back through a callback, while a log post has none. With
 * no address for the name, neither sends a thing.
 */
#include "hollix_sdk/HolliXClass/AdWorth/Services.h"

#include <set>

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "net/HttpClient.h"

namespace ad::worth {

namespace {

/// What they bring is stored, and travels with each cloud save.
constexpr size_t LargestAnswer = 256 << 10;

}  // namespace

void ask(const char* host, const std::string& path, std::function<void(const std::string&)> answered) {
    static std::set<std::string> underWay;
    const std::string address = HollixAppConfig::getInstance()->getHostAddress(host);
    if (address.empty() || !underWay.insert(address + path).second) return;
    const auto callback = [host, answered = std::move(answered)](const net::HttpResponse& response) {
        // The set is keyed by address and path joined, which is also the URL that was sent. The
        // key goes before the answer is judged, so a question that failed can be asked again.
        underWay.erase(response.request.url);
        if (!response.succeeded || response.status != 200) return;
        if (response.body.size() <= LargestAnswer) return answered(response.body);
        base::log::warning(LogTag, "what came from \"%s\" is too large: %zu bytes", host, response.body.size());
    };
    net::HttpClient::send({.url = address + path, .callback = callback});
}

void postToLog(const std::string& body) {
    std::string address = HollixAppConfig::getInstance()->getHostAddress("cpm_log");
    if (address.empty()) return;
    const bool namesPort = address.find(':') != address.rfind(':');
    if (!namesPort) address += ":8981";
    net::HttpClient::send({.url = address + "/favr.log",
                           .method = net::HttpRequest::Method::Post,
                           .headers = {"Content-Type: application/json"},
                           .body = body});
}

}  // namespace ad::worth
