#pragma once

#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

#include "base/NamedValues.h"
#include "servers/Messages.h"

namespace servers {

class Listener;

/// All servers that the game talks to, on a free loopback port. What they answer stands in the services; this is what
/// those share, and what tests ask. It may be called from any thread. Where several patterns match a request, one with
/// a parameter goes first, then the longest.
class Servers {
public:
    using Handler = std::function<Reply(const Request&)>;
    using Describer = std::function<std::string(const Request&)>;

    /// Starts all services. `folder` holds what they keep from run to run; `settings` are "name=value".
    explicit Servers(const std::string& folder, const std::vector<std::string>& settings = {});
    /// Hanging requests end at once.
    ~Servers();

    /// "127.0.0.1:port", and a whole address with such a path.
    std::string host() const;
    std::string address(std::string_view path) const;
    /// Ends in "/".
    const std::string& folder() const { return _folder; }
    /// What a person or a test has told the services, such as "time_ahead".
    base::NamedValues& settings() { return _settings; }

    // ---- Answering

    /// Replaces the handler of the same pattern. Handlers run on the threads of their requests, several at a time.
    /// `describe` makes the line that is printed of a request: decoded, or without its secrets.
    void route(const std::string& pattern, Handler handler, Describer describe = nullptr);
    /// For the requests from now on; `Fault::None` ends it.
    void setFault(const std::string& pattern, Fault fault);

    // ---- What has come

    /// In the order of their arrival.
    std::vector<Request> requests(std::string_view pattern = "*") const;
    /// Hears a line for each request, on that one's thread.
    base::CallbackList<std::string> arrivals;

    // ---- The game's copy of its content

    /// A value of "app.txt", such as a service's address.
    void setAppValue(std::string_view section, std::string_view key, std::string_view value);
    /// Any file below "bin/". `change` gets its bytes, "" when there is none, and answers the new ones.
    void changeContent(std::string name, std::function<std::string(std::string)> change);
    /// Makes the copy anew, of links but for the changed files. False when it couldn't.
    bool writeContent(const std::string& assets, const std::string& copy) const;

    // ---- For services

    /// Keeps a request that came by another way than HTTP, and answers how it is to be treated.
    Fault receive(const Request& request);

    /// The one object of this type, made of these servers on first use and ended before them: a service's state.
    template <class State>
    State& state() {
        static constexpr char key = 0;
        const std::lock_guard guard(_statesMutex);
        std::shared_ptr<void>& state = _states[&key];
        if (!state) state = std::make_shared<State>(*this);
        return *static_cast<State*>(state.get());
    }

private:
    struct Route {
        Handler handler;
        Describer describe;
    };

    Reply answer(const Request& request) const;

    const std::string _folder;
    base::NamedValues _settings;
    mutable std::mutex _mutex;
    std::map<std::string, Route> _routes;
    std::map<std::string, Fault> _faults;
    std::vector<Request> _requests;
    std::string _appValues;
    std::vector<std::pair<std::string, std::function<std::string(std::string)>>> _changes;
    std::recursive_mutex _statesMutex;
    std::map<const void*, std::shared_ptr<void>> _states;
    std::unique_ptr<Listener> _listener;
};

/// A constant of this type signs a service up: `const servers::Service service("time", install);`
/// Services start in the order of their names.
struct Service {
    Service(std::string_view name, void (*install)(Servers&));
};

}  // namespace servers
