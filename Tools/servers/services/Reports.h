#pragma once

#include <string_view>

#include "json/Value.h"

namespace servers {

class Servers;

/// What has come for one action of a gateway, decoded, in the order of its arrival. The gateways are "statistics",
/// "retention", "attribution", "level" and "general". What couldn't be read is null.
json::List reports(const Servers& servers, std::string_view gateway, int action);

}  // namespace servers
