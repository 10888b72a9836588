#pragma once

#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

namespace engine {

/// Threads that work in the background: one for each queue, which does its work in order.
class Workers {
public:
    Workers();
    /// Does what is left first.
    ~Workers();

    void run(std::string_view queue, std::function<void()> work);

    /// Waits until a queue's work is done; without a name, until all is.
    void finish(std::string_view queue);
    void finish();

private:
    class Worker;

    std::mutex _mutex;
    std::map<std::string, std::unique_ptr<Worker>, std::less<>> _workers;
};

}  // namespace engine
