/*
 * Turns a transfer's plan into libcurl options and leads the answer back to it. The constructor
 * sets everything up, `receive` hands over each block while libcurl runs, and `outcome` translates
 * the final code. `_room` and `_isTooLarge` link the last two: they stop an answer that grows too
 * large and name the reason afterwards.
 */
#include "net/Connection.h"

#include <cstdlib>

#include "net/Address.h"
#include "net/Certificates.h"

namespace net {

namespace {

/// Loopback, and whatever the surroundings name.
std::string hostsWithoutProxy() {
    const char* named = std::getenv("no_proxy");
    if (!named) named = std::getenv("NO_PROXY");
    // libcurl takes "*" as a wildcard only when it stands alone, so nothing may be put before it.
    if (named && std::string_view(named) == "*") return named;
    return "localhost,127.0.0.0/8,::1," + std::string(named ? named : "");
}

}  // namespace

Connection::Connection(std::shared_ptr<Transfer> transfer) : _transfer(std::move(transfer)) {
    // Read from the environment once, at the first connection, and never destroyed, so a thread
    // still running at exit can use it.
    static const std::string& direct = *new std::string(hostsWithoutProxy());
    const Transfer::Plan plan = _transfer->plan();
    curl_easy_setopt(_handle, CURLOPT_URL, encodeAddress(plan.address).c_str());
    curl_easy_setopt(_handle, CURLOPT_NOPROXY, direct.c_str());
    if (!rootCertificates.empty()) curl_easy_setopt(_handle, CURLOPT_CAINFO, rootCertificates.c_str());
    curl_easy_setopt(_handle, CURLOPT_WRITEFUNCTION, receive);
    curl_easy_setopt(_handle, CURLOPT_WRITEDATA, this);
    // Keeps libcurl from using signals for its timeouts, which wouldn't do with several threads.
    curl_easy_setopt(_handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(_handle, CURLOPT_QUICK_EXIT, 1L);  // nobody waits for the look-up of a name
    setLimits(plan);
    setContent(plan);
}

Connection::~Connection() {
    // The handle goes first, since it refers to the list of headers until then.
    curl_easy_cleanup(_handle);
    curl_slist_free_all(_headers);
}

void Connection::setLimits(const Transfer::Plan& plan) {
    _room = plan.largestAnswer;
    // Refuses an answer by its announced length; `_room` counts the bytes that really come, for
    // those that announce none.
    curl_easy_setopt(_handle, CURLOPT_MAXFILESIZE_LARGE, curl_off_t(_room));
    curl_easy_setopt(_handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(_handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(_handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(_handle, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(_handle, CURLOPT_CONNECTTIMEOUT, plan.connectSeconds);
    curl_easy_setopt(_handle, CURLOPT_TIMEOUT, plan.totalSeconds);
    // Less than one byte a second for `silentSeconds` ends the transfer; 0 turns this off.
    curl_easy_setopt(_handle, CURLOPT_LOW_SPEED_LIMIT, plan.silentSeconds > 0 ? 1L : 0L);
    curl_easy_setopt(_handle, CURLOPT_LOW_SPEED_TIME, plan.silentSeconds);
}

void Connection::setContent(const Transfer::Plan& plan) {
    for (const std::string& header : plan.headers) _headers = curl_slist_append(_headers, header.c_str());
    if (plan.body) {
        _headers = curl_slist_append(_headers, "Expect:");  // a large body doesn't ask for leave first
        curl_easy_setopt(_handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(plan.body->size()));
        // libcurl doesn't copy the body, so the transfer has to keep it unchanged until the end.
        // The size is given apart because the body may contain zero bytes.
        curl_easy_setopt(_handle, CURLOPT_POSTFIELDS, plan.body->data());
    }
    curl_easy_setopt(_handle, CURLOPT_HTTPHEADER, _headers);
}

// The unnamed size is 1 by libcurl's definition, so `count` is in bytes. Returning anything but
// `count` ends the transfer.
size_t Connection::receive(char* bytes, size_t, size_t count, void* connection) {
    Connection& self = *static_cast<Connection*>(connection);
    self._isTooLarge = count > self._room;
    if (self._isTooLarge) return CURL_WRITEFUNC_ERROR;
    self._room -= count;
    curl_off_t expected = 0;
    curl_easy_getinfo(self._handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
    // libcurl gives -1 for an unknown length, which is passed on as 0.
    const bool isTaken = self._transfer->receive({bytes, count}, self.status(), std::max<int64_t>(expected, 0));
    return isTaken ? count : CURL_WRITEFUNC_ERROR;
}

int Connection::status() const {
    long status = 0;
    curl_easy_getinfo(_handle, CURLINFO_RESPONSE_CODE, &status);
    return int(status);
}

Transfer::Outcome Connection::outcome(CURLcode code) const {
    // libcurl itself would only report a failed write here, as `receive` refused the block.
    if (_isTooLarge) code = CURLE_FILESIZE_EXCEEDED;
    if (code == CURLE_OK) return {.status = status()};
    return {.code = code, .problem = curl_easy_strerror(code)};
}

}  // namespace net
