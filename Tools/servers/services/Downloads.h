#pragma once

#include "servers/Servers.h"

namespace servers {

/// Lays a file into "files/" of the servers' folder, all of which can be downloaded. Answers its address.
std::string offerFile(Servers& servers, const std::string& name, std::string_view bytes);

}  // namespace servers
