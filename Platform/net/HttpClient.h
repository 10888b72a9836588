#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace net {

struct HttpResponse;

struct HttpRequest {
    enum class Method { Get, Post };

    /// With "http://" or "https://". Raw text may be appended: blanks, control bytes and bytes above 127 are encoded.
    std::string url;
    Method method = Method::Get;
    std::vector<std::string> headers;  ///< "Name: value", sent in this order. A line break in one fails the request.
    std::string body;                  ///< Any bytes; only a POST has them.
    std::function<void(const HttpResponse&)> callback;  ///< May be empty.

    /// The caller's own; they come back with the response.
    std::string tag;
    std::intptr_t userData = 0;
};

struct HttpResponse {
    HttpRequest request;
    bool succeeded = false;  ///< The whole answer came, with a status from 200 to 299.
    int status = 0;          ///< 0 when no whole answer came.
    std::string body;        ///< Whatever the status.
    std::string error;       ///< Why it didn't succeed.
};

/// Sends requests side by side, so that one that hangs holds up no other. It follows redirects and verifies
/// certificates. A request has 30 s to connect and 60 s in all, and its answer 8 MiB at most.
class HttpClient {
public:
    /// From any thread. Exactly one response comes, on the main thread and never inside this call; without a usable
    /// address in the next frame, and no socket is opened for it. The program's end waits for none.
    static void send(HttpRequest request);
};

}  // namespace net
