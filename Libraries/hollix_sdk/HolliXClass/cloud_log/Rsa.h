#pragma once

#include <string>
#include <string_view>

namespace vornlog {

/// Opens blocks of the key's size, each padded by PKCS #1 v1.5. "" when the key or any block is bad.
std::string _rsaDecrypt(std::string_view sealed, std::string_view privateKeyPem);

}  // namespace vornlog
