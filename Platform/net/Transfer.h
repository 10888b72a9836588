#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>

namespace net {

/// One request and its answer, as the network's thread sees it. The client and the downloader stand on it.
class Transfer {
public:
    /// Looks into its transfer.
    struct Plan {
        std::string_view address;
        std::span<const std::string> headers;
        const std::string* body = nullptr;                             ///< With one it is a POST.
        long connectSeconds = 0, totalSeconds = 0, silentSeconds = 0;  ///< 0 is without end.
        uint64_t largestAnswer = 0;
        bool isFailureLogged = true;
    };

    struct Outcome {
        int status = 0;  ///< 0 when no whole answer came; then the other two tell why.
        int code = 0;    ///< libcurl's
        std::string problem;

        std::string describe() const { return status ? "status " + std::to_string(status) : problem; }
    };

    virtual ~Transfer() = default;

    /// From any thread. One whose plan is unusable ends inside the call.
    static void start(std::shared_ptr<Transfer> transfer);
    /// It is abandoned soon, unless it has ended.
    static void cancel(const std::shared_ptr<Transfer>& transfer);

    // ---- On the network's thread. The last call is `end` or `abandon`.

    virtual Plan plan() const = 0;
    /// The next piece of an answer's body; `expected` is 0 when the whole length isn't known. False ends the transfer.
    virtual bool receive(std::string_view bytes, int status, int64_t expected) = 0;
    virtual void end(const Outcome& outcome) = 0;
    /// It was cancelled, or the program ends.
    virtual void abandon() {}
};

}  // namespace net
