#pragma once

#include <string>
#include <string_view>

/// Addresses as callers put them together, from raw text.
namespace net {

/// Percent-encodes blanks, control bytes and bytes above 127, and nothing else.
std::string encodeAddress(std::string_view address);

/// Percent-encodes all but letters, digits and "-._~": for a value in a query that comes from outside.
std::string encodeValue(std::string_view value);

/// Whether it begins with "http://" or "https://" and a host.
bool isWebAddress(std::string_view address);

/// What of an address may stand in a log: no query, no user and no password.
std::string addressForLog(std::string_view address);

}  // namespace net
