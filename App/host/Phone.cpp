/*
 * Joins the services that stand in for the Java side to the running program. Service constants
 * enter their functions in a table before main, and install reads the settings, runs these
 * functions and hooks the end of each frame. From then on delayed work passes through the host's
 * thread, while cards go to the main thread and their answers come back to the host's.
 */
#include "host/Phone.h"

#include <cstdlib>
#include <filesystem>

#include "base/Log.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Program.h"
#include "host/CardView.h"
#include "host/HostThread.h"
#include "keyvalue/Store.h"

namespace desktop {

namespace {

/// The program moves into its data folder later on.
const std::filesystem::path StartFolder = [] {
    std::error_code ignored;
    return std::filesystem::current_path(ignored);
}();

// A local static, because constants in other source files may sign up before this file's own
// globals exist. The keys are views, so a name must outlive the table, as a literal does.
std::map<std::string_view, void (*)(Phone&)>& services() {
    static std::map<std::string_view, void (*)(Phone&)> all;
    return all;
}

std::vector<std::string> valuesOfArgument(std::string_view name) {
    const std::vector<std::string>& arguments = engine::programArguments();
    std::vector<std::string> values;
    // A name at the very end has no value and is passed over. The inner step skips the value, so
    // it isn't read as a name itself.
    for (size_t i = 0; i + 1 < arguments.size(); ++i)
        if (arguments[i] == name) values.push_back(arguments[++i]);
    return values;
}

}  // namespace

Service::Service(std::string_view name, void (*install)(Phone&)) {
    services().emplace(name, install);
}

Phone::Phone()
    : _folder(engine::Files::get().getDataFolder() + "host/"),
      _memory(std::make_unique<keyvalue::Store>(_folder + "memory", "")),
      _thread(std::make_unique<HostThread>()) {}

Phone& Phone::get() {
    static Phone& phone = *new Phone;  // workers may still call while the program ends
    return phone;
}

void Phone::install() {
    Phone& phone = get();
    // The settings come before the services, which may read them as they start.
    for (const std::string& assignment : valuesOfArgument("--host")) {
        if (!phone._settings.assign(assignment)) base::log::error("host", "--host needs name=value");
    }
    for (const auto& [name, install] : services()) install(phone);
    engine::EventDispatcher::get().addCustomListener(engine::EventDispatcher::AfterDraw,
                                                     [&](engine::CustomEvent*) { phone.deliverWhatIsDue(); });
    std::atexit([] { get()._thread->stop(); });
}

std::string Phone::pathArgument(std::string_view name) {
    const std::vector<std::string> values = valuesOfArgument(name);
    // The last of several values counts. An absolute path replaces StartFolder when joined to it.
    return values.empty() ? "" : (StartFolder / values.back()).string();
}

void Phone::later(double seconds, std::function<void()> work) {
    _thread->post(seconds, std::move(work));
}

void Phone::deliverWhatIsDue() {
    _thread->finishWhatIsDue();
}

void Phone::show(Card card) {
    base::log::info("host", "card: %s", card.title.c_str());
    if (card.onChoice) {
        card.onChoice = [this, onChoice = std::move(card.onChoice)](int button) {
            // The choice is handed on to the host's thread, so onChoice may call the game
            // directly.
            later(0, [=] { onChoice(button); });
        };
    }
    engine::Scheduler::get().runOnMainThread([card = std::move(card)] { CardView::enqueue(card); });
}

}  // namespace desktop
