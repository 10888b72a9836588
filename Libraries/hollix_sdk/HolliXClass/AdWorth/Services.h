#pragma once

#include <functional>
#include <string>

namespace ad::worth {

/// Asks the server that "app.txt" names under `host`, if it names one, and if the same question isn't under way. Only
/// an answer with status 200 is heard of, and none above 256 KiB.
void ask(const char* host, const std::string& path, std::function<void(const std::string& body)> answered);

/// Posts JSON to the maker's log server, and waits for nothing.
void postToLog(const std::string& body);

}  // namespace ad::worth
