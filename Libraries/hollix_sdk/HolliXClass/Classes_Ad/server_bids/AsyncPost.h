#pragma once

#include <functional>
#include <string>

namespace httplib {
class Result;
}

namespace ad {

/// Posts JSON on a worker of the SDK's pool, where `callback` then hears the result, unpacked. That has no response
/// when the host is empty or none, and when the answer is longer than 8 MiB or takes more than 60 s.
void asyncPost(const std::string& host, const std::string& path, const std::string& body,
               std::function<void(const httplib::Result&)> callback);

}  // namespace ad
