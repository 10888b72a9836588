#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "servers/Messages.h"

struct evp_pkey_st;

namespace servers {

class Servers;

/// Gives out the cloud log's tokens, sealed with a key that is made anew for each run: `servers.state<Tokens>()`.
class Tokens {
public:
    static constexpr char Path[] = "/token", KeyFile[] = "event_log_key.pem";

    explicit Tokens(Servers& servers);

    Reply answer(const Request& request) const;
    /// In blocks of the key's size, as base 64 in lines.
    std::string seal(std::string_view text) const;
    /// As PEM.
    std::string privateKey() const;
    const std::string& digestChars() const { return _digestChars; }

private:
    Servers& _servers;
    std::shared_ptr<evp_pkey_st> _key;
    std::string _digestChars;
};

}  // namespace servers
