#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>

#include "base/Worker.h"

namespace engine {

/// Threads that work in the background: one for each queue, which does its work in order. They end with what is left.
class Workers {
public:
    void run(std::string_view queue, std::function<void()> work);

    /// Waits until a queue's work is done; without a name, until all is.
    void finish(std::string_view queue);
    void finish();

private:
    std::mutex _mutex;
    std::map<std::string, base::Worker, std::less<>> _workers;
};

}  // namespace engine
