#pragma once

#include <mutex>
#include <set>
#include <string>

namespace base {

/// Warnings of which each text is worth one line in the log, however often it comes. From any thread.
class LogOnce {
public:
    explicit LogOnce(std::string tag) : _tag(std::move(tag)) {}

    void warn(const std::string& text);
    /// Lets each be heard once more.
    void forget();

private:
    const std::string _tag;
    std::mutex _mutex;
    std::set<std::string> _heard;
};

}  // namespace base
