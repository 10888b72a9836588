#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "base/NamedValues.h"
#include "host/Card.h"
#include "host/Table.h"

namespace keyvalue {
class Store;
}

namespace desktop {

class HostThread;

/// The classes of the SDK's Java side: the one that the game calls, and the one whose natives answer.
inline constexpr std::string_view Platform = "common/platform", CallNative = "common/CallNative";

/// Answers in the place of the phone's Java side. What it answers stands in its services; this is what they share.
/// All but `install` and `deliverWhatIsDue` may be called from any thread.
class Phone {
public:
    /// Once in a process, when the program's folders are open and before the application is made. Takes the program's
    /// arguments "--host name=value" and starts all services.
    static void install();
    static Phone& get();

    /// What a person or a test has set, such as "network" to "off". It may change while the game runs.
    base::NamedValues& settings() { return _settings; }
    /// The value that follows an argument of the program, such as "--cloud", as an absolute path. "" without one.
    static std::string pathArgument(std::string_view name);

    /// "host/" of the data folder, which neither the cloud save nor the conversion of old data reaches. Ends in "/".
    const std::string& folder() const { return _folder; }
    /// What services remember from start to start, each under keys that begin with its name.
    keyvalue::Store& memory() { return *_memory; }

    /// Answers a static method. The function's own types are its signature; it runs on the thread that calls.
    template <class Function>
    void answer(std::string_view className, std::string_view name, Function function) {
        host::table()->answer(className, name, std::move(function));
    }

    /// Runs `work` on the host's one thread after so many seconds of the program's clock.
    void later(double seconds, std::function<void()> work);

    /// Calls an entry of the game from there, as Java would. The arguments must have the entry's exact types.
    template <class... Arguments>
    void tell(double seconds, std::string_view className, std::string_view name, const Arguments&... arguments) {
        later(seconds,
              [className = std::string(className), name = std::string(name),
               ... values = host::Crossing<Arguments>(arguments)] { host::entries().ask(className, name, values...); });
    }

    /// Cards come one at a time, in the order of the calls.
    void show(Card card);

    /// On a stepped clock the host's thread works only in here, while the caller waits; so each run is the same. Every
    /// frame ends with it.
    void deliverWhatIsDue();

private:
    Phone();

    base::NamedValues _settings;
    std::string _folder;
    std::unique_ptr<keyvalue::Store> _memory;
    std::unique_ptr<HostThread> _thread;
};

/// A constant of this type signs a service up: `const desktop::Service service("dialogs", install);`
/// Services start in the order of their names, and a later answer to a method replaces an earlier one.
struct Service {
    Service(std::string_view name, void (*install)(Phone&));
};

}  // namespace desktop
