/*
 * Keeps the routes, faults and past requests that services and tests share, and joins them to the
 * listener. `Service` constants enter their install functions in a table, which the constructor of
 * `Servers` runs through once the settings are in. For a request, `receive` records it and picks
 * its fault, and `answer` picks its handler. One mutex guards the three collections; handlers and
 * describers are called after it is released.
 */
#include "servers/Servers.h"

#include "base/Log.h"
#include "servers/Listener.h"

namespace servers {

namespace {

std::map<std::string_view, void (*)(Servers&)>& services() {
    // Made at the first call, so that a service constant can sign up from another source file,
    // whichever file's statics are set up first.
    static std::map<std::string_view, void (*)(Servers&)> all;
    return all;
}

/// What stands under the pattern that fits best; an empty one when none does.
template <class Entry>
Entry bestFor(const Request& request, const std::map<std::string, Entry>& entries) {
    const Entry* best = nullptr;
    std::pair<bool, size_t> bestRank;
    for (const auto& [pattern, entry] : entries) {
        const std::pair rank(pattern.find('?') != pattern.npos, pattern.size());
        if ((best && rank <= bestRank) || !request.matches(pattern)) continue;
        best = &entry;
        bestRank = rank;
    }
    return best ? *best : Entry();
}

std::string describePlainly(const Request& request) {
    const bool isText = std::ranges::none_of(request.body, [](char byte) { return uint8_t(byte) < ' '; });
    const std::string body = isText ? request.body : "(" + std::to_string(request.body.size()) + " bytes)";
    return request.method + " " + request.target() + (body.empty() ? "" : " " + body);
}

}  // namespace

Service::Service(std::string_view name, void (*install)(Servers&)) {
    // Of two services with one name, the first stays. The table holds a view of the name, whose
    // text must outlive it.
    services().emplace(name, install);
}

Servers::Servers(const std::string& folder, const std::vector<std::string>& settings)
    : _folder(folder.ends_with('/') ? folder : folder + "/"),
      _listener(std::make_unique<Listener>([this](const Request& request) { return receive(request); },
                                           [this](const Request& request) { return answer(request); })) {
    for (const std::string& assignment : settings) {
        if (!_settings.assign(assignment)) base::log::error("servers", "a setting needs name=value");
    }
    for (const auto& [name, install] : services()) install(*this);
}

// Defined here because `Listener` is incomplete in the header. As the last member the listener is
// destroyed first, while the mutex and routes that its callbacks use still exist.
Servers::~Servers() = default;

std::string Servers::host() const {
    return "127.0.0.1:" + std::to_string(_listener->port());
}

std::string Servers::address(std::string_view path) const {
    return "http://" + host() + std::string(path);
}

void Servers::route(const std::string& pattern, Handler handler, Describer describe) {
    const std::lock_guard guard(_mutex);
    _routes[pattern] = {std::move(handler), std::move(describe)};
}

void Servers::setFault(const std::string& pattern, Fault fault) {
    const std::lock_guard guard(_mutex);
    _faults[pattern] = fault;
}

std::vector<Request> Servers::requests(std::string_view pattern) const {
    const std::lock_guard guard(_mutex);
    std::vector<Request> found;
    std::ranges::copy_if(_requests, back_inserter(found), [&](const Request& each) { return each.matches(pattern); });
    return found;
}

Fault Servers::receive(const Request& request) {
    std::unique_lock guard(_mutex);
    _requests.push_back(request);
    const Describer describe = bestFor(request, _routes).describe;
    const Fault fault = bestFor(request, _faults);
    // The mutex isn't recursive: a describer or a hearer of `arrivals` that called `requests` or
    // `route` under it would lock up. `describe` is a copy and stays valid when the route is
    // replaced meanwhile.
    guard.unlock();
    arrivals(describe ? describe(request) : describePlainly(request));
    return fault;
}

Reply Servers::answer(const Request& request) const {
    std::unique_lock guard(_mutex);
    const Handler handler = bestFor(request, _routes).handler;
    guard.unlock();
    return handler ? handler(request) : Reply{.status = 404};
}

}  // namespace servers
