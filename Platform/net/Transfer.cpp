/*
 * Runs web requests through libcurl's multi interface on one thread of its own. Callers leave
 * their orders in a list under a mutex and wake the loop, which takes the list over, drives the
 * handles and gives each finished transfer its outcome. The connections belong to that thread
 * alone until it has been joined. Requests with an unusable address or header never get there:
 * they end in the caller's thread.
 */
#include "net/Transfer.h"

#include <cstdlib>
#include <mutex>
#include <thread>

#include "base/Log.h"
#include "net/Address.h"
#include "net/Connection.h"

namespace net {

namespace {

// Status 0, for an answer that didn't come whole, lies outside 200 to 299 too, so a broken
// connection is logged like a 404.
void conclude(Transfer& transfer, const Transfer::Outcome& outcome) {
    if ((outcome.status < 200 || outcome.status >= 300) && transfer.plan().isFailureLogged)
        base::log::info("net", "%s: %s", addressForLog(transfer.plan().address).c_str(), outcome.describe().c_str());
    transfer.end(outcome);
}

/// The one thread on which all transfers run. It begins with the first and stops when the program ends.
class Network {
public:
    static Network& get() {
        // Never deleted, so no destructor meets a thread that still runs; `stop` ends it at exit.
        static Network& network = *new Network;
        return network;
    }

    void add(std::shared_ptr<Transfer> transfer) {
        order([&] { _orders.added.emplace_back(std::move(transfer), base::Busy()); });
    }

    void cancel(std::shared_ptr<Transfer> transfer) {
        order([&] { _orders.cancelled.push_back(std::move(transfer)); });
    }

private:
    struct Orders {
        std::vector<std::pair<std::shared_ptr<Transfer>, base::Busy>> added;
        std::vector<std::shared_ptr<Transfer>> cancelled;
    };
    using Connections = std::unordered_map<CURL*, std::unique_ptr<Connection>>;

    Network() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        _multi = curl_multi_init();
        // Started last, since the loop uses the multi handle from its first round.
        _thread = std::thread([this] { loop(); });
        std::atexit([] { get().stop(); });  // before the libraries below clean up
    }

    template <class Change>
    void order(Change change) {
        {
            const std::lock_guard guard(_mutex);
            change();
        }
        // Sent after the lock is released, so the woken loop needn't wait for it. A wake-up that
        // comes while nobody polls makes the next poll return at once, so no order sleeps through
        // the long wait.
        curl_multi_wakeup(_multi);
    }

    /// What is under way stays as it is, with its callbacks: whom they hold may be gone by now.
    void stop() {
        order([this] { _isEnding = true; });
        // Only after the join may this thread read the connections.
        _thread.join();
        for (const auto& [handle, connection] : _connections) connection->transfer()->abandon();
    }

    void loop() {
        constexpr int LongestSleep = 60'000;
        while (takeOrders()) {
            int running = 0;
            curl_multi_perform(_multi, &running);
            concludeFinished();
            // Returns early for traffic, for libcurl's own timers and for a wake-up; the limit is
            // just the longest wait.
            curl_multi_poll(_multi, nullptr, 0, LongestSleep, nullptr);
        }
    }

    bool takeOrders() {
        std::unique_lock guard(_mutex);
        if (_isEnding) return false;
        // Taken out whole under the lock and worked on without it, so callers aren't held up by
        // the set-up of connections.
        const Orders orders = std::exchange(_orders, {});
        guard.unlock();

        // Added ones come before cancelled ones: a transfer that was started and cancelled since
        // the last round is then found below.
        for (const auto& [transfer, busy] : orders.added) {
            auto connection = std::make_unique<Connection>(transfer);
            curl_multi_add_handle(_multi, connection->handle());
            _connections.emplace(connection->handle(), std::move(connection));
        }
        for (const std::shared_ptr<Transfer>& transfer : orders.cancelled) {
            const auto found = std::ranges::find_if(
                _connections, [&](const auto& each) { return each.second->transfer() == transfer; });
            // One that has ended is no longer in the map, and its cancelling does nothing.
            if (found != _connections.end()) takeOut(found->first)->transfer()->abandon();
        }
        return true;
    }

    void concludeFinished() {
        int left = 0;
        while (const CURLMsg* message = curl_multi_info_read(_multi, &left)) {
            // Read before `takeOut`, because removing the handle makes the message invalid.
            const CURLcode code = message->data.result;
            const std::unique_ptr<Connection> connection = takeOut(message->easy_handle);
            conclude(*connection->transfer(), connection->outcome(code));
        }
    }

    // The handle must be in the map, as the node is used unchecked. It leaves libcurl before its
    // connection can be destroyed.
    std::unique_ptr<Connection> takeOut(CURL* handle) {
        curl_multi_remove_handle(_multi, handle);
        return std::move(_connections.extract(handle).mapped());
    }

    CURLM* _multi = nullptr;
    Connections _connections;
    // Guards `_orders` and `_isEnding`, which other threads write.
    std::mutex _mutex;
    Orders _orders;
    bool _isEnding = false;
    std::thread _thread;
};

bool breaksLine(const std::string& header) {
    // The length is given because the view would otherwise stop at the zero byte and not look for
    // it.
    return header.find_first_of(std::string_view("\r\n\0", 3)) != header.npos;
}

}  // namespace

void Transfer::start(std::shared_ptr<Transfer> transfer) {
    const Plan plan = transfer->plan();
    // Ends directly and not through `conclude`, so a bad address isn't logged, while a bad header
    // can be.
    if (!isWebAddress(plan.address))
        return transfer->end({.code = CURLE_URL_MALFORMAT, .problem = "no address with http or https and a host"});
    if (std::ranges::any_of(plan.headers, breaksLine))
        return conclude(*transfer, {.code = CURLE_BAD_FUNCTION_ARGUMENT, .problem = "a header holds a line break"});
    Network::get().add(std::move(transfer));
}

void Transfer::cancel(const std::shared_ptr<Transfer>& transfer) {
    // With any other address it ended inside `start`, so the network's thread isn't brought up
    // just to look for it.
    if (isWebAddress(transfer->plan().address)) Network::get().cancel(transfer);
}

}  // namespace net
