/*
 * Owns one libcurl handle for one transfer, ready to run once constructed, and gives the outcome
 * when libcurl is done.
 */
#pragma once

#include <curl/curl.h>

#include "base/Busy.h"
#include "net/Transfer.h"

namespace net {

/// A transfer in libcurl's hands.
class Connection {
public:
    explicit Connection(std::shared_ptr<Transfer> transfer);
    ~Connection();
    // A copy would free the same handle twice, and libcurl holds `this` for `receive`.
    Connection(const Connection&) = delete;

    CURL* handle() const { return _handle; }
    const std::shared_ptr<Transfer>& transfer() const { return _transfer; }

    Transfer::Outcome outcome(CURLcode code) const;

private:
    static size_t receive(char* bytes, size_t, size_t count, void* connection);
    void setLimits(const Transfer::Plan& plan);
    void setContent(const Transfer::Plan& plan);
    int status() const;

    base::Busy _busy;
    std::shared_ptr<Transfer> _transfer;
    CURL* _handle = curl_easy_init();
    curl_slist* _headers = nullptr;
    // Bytes that the answer may still bring; each block accepted lowers it.
    uint64_t _room = 0;
    bool _isTooLarge = false;
};

}  // namespace net
