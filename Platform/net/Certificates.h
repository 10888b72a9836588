#pragma once

#include <string>

namespace net {

/// The file of root certificates that "https" trusts. Empty for the system's own, which on a phone are none. It is set
/// before the first request.
inline std::string& rootCertificates = *new std::string;

}  // namespace net
