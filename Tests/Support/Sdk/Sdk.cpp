/*
 * Runs each launch of a test in a forked child and plays the phone for it. The parent writes
 * assets into a folder of its own; the child reads the key store from there, installs the fake
 * backend, runs the story and writes the store back. Calls, events and log lines gather in lists
 * under one mutex until a test takes them. Memory changed in a child is lost with it, so only
 * files and the exit status reach the parent.
 */
#include "Support/Sdk/Sdk.h"

#include <filesystem>
#include <sstream>

#include <sys/wait.h>
#include <unistd.h>

#include "base/Busy.h"
#include "base/Chance.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/stage/Director.h"

namespace {

void join(std::string& list, std::string_view separator, std::string_view item) {
    (list += list.empty() ? "" : separator) += item;
}

// Chooses by type at compile time. A type that fits no branch gives an empty text, and a bool
// prints as 1 or 0.
template <class T>
std::string describe(const T& value) {
    std::ostringstream text;
    if constexpr (requires { text << value; }) text << value;
    if constexpr (std::same_as<T, host::Bytes>) text << value.data.size() << " bytes";
    if constexpr (std::same_as<T, host::Texts>) text << json::Value(value).toText();
    if constexpr (std::same_as<T, host::TextMap>)
        text << json::Value(json::Object(value.begin(), value.end())).toText();
    return text.str();
}

}  // namespace

// The backend that a launch talks to. It notes commands in the test's list and takes the answers
// from the test's table.
class Sdk::Phone : public host::Backend {
public:
    explicit Phone(Sdk& test) : _test(test) {}

    std::optional<host::Value> call(const host::Method& method, std::span<const host::Value> arguments) override {
        if (_test._lacking.contains(method.name)) return std::nullopt;
        const bool isQuiet = method.name.ends_with("ForKey") || method.name.find("GoogleAnalytics") != method.name.npos;
        // A signature ending in "V" returns nothing, which makes it a command; questions aren't
        // noted. The key store and analytics are left out because they have their own records.
        if (method.signature.ends_with("V") && !isQuiet) note(method.name, arguments);
        // Runs without the mutex held, since answers such as `store` and `hearEvent` lock it
        // themselves and it isn't recursive. A method without an answer gives an empty value.
        return _test._answers.call(method, arguments).value_or(host::Value());
    }

private:
    void note(std::string_view name, std::span<const host::Value> arguments) {
        std::string list;
        for (const host::Value& argument : arguments)
            (list += &argument == arguments.data() ? "" : ", ") +=
                std::visit([](const auto& value) { return describe(value); }, argument);
        const std::lock_guard guard(_test._mutex);
        join(_test._calls, "; ", std::string(name) + "(" + list + ")");
    }

    Sdk& _test;
};

// The process id in the name keeps test programs that run side by side out of each other's files.
Sdk::Sdk() : _folder(std::filesystem::temp_directory_path() / ("sdk-" + std::to_string(getpid()))) {
    asset("app.txt", "version = 3");
    for (const char* name : {"ad.json", "ad_worth.json"}) asset(name, R"({"package": "org.example.gems"})");
    asset("sdk_event.json", base::readFile(SAMPLE_EVENTS).value());
}

Sdk::~Sdk() {
    std::filesystem::remove_all(_folder);
}

void Sdk::asset(const std::string& name, const std::string& bytes) const {
    base::replaceFile(_folder + "/assets/" + name, bytes);
}

void Sdk::launch(const std::function<void()>& story) {
    // Output still buffered at the fork would be printed by both processes.
    std::fflush(nullptr);
    const pid_t process = fork();
    // `exit` doesn't unwind the stack, so the child never runs the fixture's destructor, which
    // would delete the folder that later launches need.
    if (process == 0) std::exit(run(story));
    int status = -1;
    waitpid(process, &status, 0);
    // A crash counts as well as a failed expectation. The initial -1 remains if waiting itself
    // fails.
    EXPECT_EQ(status, 0) << "The launch has failed.";
}

int Sdk::run(const std::function<void()>& story) {
    const std::string storeFile = _folder + "/store.json";
    // The first launch finds no file and parses an empty text instead.
    _store = json::parse(base::readFile(storeFile).value_or("")).asObject();
    engine::Files::get().setDataFolder(_folder + "/data");
    engine::Files::get().setAssetsFolder(_folder + "/assets");
    // A fixed time and seed let each launch start from the same state.
    base::clock::step(Morning);
    base::chance::seed(1);
    base::log::setHook([this](base::log::Priority, std::string_view tag, std::string_view text) {
        const std::lock_guard guard(_mutex);
        _lines.emplace_back(tag, text);
    });
    host::setBackend(std::make_shared<Phone>(*this));
    answer("getPackageName", [] { return std::string("org.example.gems"); });
    answer("getAppVersion", [] { return 1; });
    answer("SendGoogleAnalyticsEventLog", [this](std::string name, std::string json) { hearEvent(name, json); });
    answerKeyStore();

    story();

    // Written only after the story has returned, so a launch that crashes leaves the store as it
    // was before.
    base::replaceFile(storeFile, json::Value(_store).toText());
    engine::Director::get().reset();
    engine::Settings::get().flushAndWait();
    // The child inherits the results of the test so far, so a failure before the fork makes this
    // launch fail too.
    return HasFailure();
}

void Sdk::answerKeyStore() {
    // Both widths go through int and share one map with the other types, so a key set as one can
    // be read as the other.
    for (const char* method : {"setIntForKey", "setLongForKey"})
        answer(method, [this](std::string key, int value) { store(key, value); });
    for (const char* method : {"getIntForKey", "getLongForKey"})
        answer(method, [this](std::string key, int missing) { return stored(key).asInt(missing); });
    answer("setBoolForKey", [this](std::string key, bool value) { store(key, value); });
    answer("getBoolForKey", [this](std::string key) { return stored(key).asBool(); });
    answer("setStringForKey", [this](std::string key, std::string value) { store(key, value); });
    answer("getStringForKey", [this](std::string key) { return std::string(stored(key).asText()); });
}

void Sdk::hearEvent(const std::string& name, const std::string& properties) {
    json::Object event = json::parse(properties).asObject();
    event["event"] = name;
    const std::lock_guard guard(_mutex);
    _events.emplace_back(std::move(event));
}

// ---- For inside a launch

void Sdk::frames(int count) {
    for (int i = 0; i < count; ++i) {
        // Leaves the function when the wait fails, so the remaining frames aren't played.
        ASSERT_TRUE(base::Busy::waitUntilIdle(60));
        engine::Director::get().playFrame();
    }
}

std::string Sdk::takeCalls() {
    const std::lock_guard guard(_mutex);
    return std::exchange(_calls, "");
}

json::List Sdk::takeEvents(std::string_view name) {
    const std::lock_guard guard(_mutex);
    json::List taken;
    // The list is swapped out first, so that events of other names can go back into it in their
    // old order. Of "a", "b", "a", taking "a" returns two and leaves "b".
    for (json::Value& event : std::exchange(_events, {}))
        (name.empty() || event["event"].asText() == name ? taken : _events).push_back(std::move(event));
    return taken;
}

json::Value Sdk::stored(const std::string& key) {
    const std::lock_guard guard(_mutex);
    // Looks before it indexes, as indexing would add a null entry that the next launch would then
    // find in its store.
    return _store.contains(key) ? _store[key] : json::Value();
}

void Sdk::store(const std::string& key, const json::Value& value) {
    const std::lock_guard guard(_mutex);
    _store[key] = value;
}

std::string Sdk::takeLines(std::string_view tag) {
    const std::lock_guard guard(_mutex);
    std::string joined;
    for (const auto& [lineTag, text] : _lines)
        if (lineTag == tag) join(joined, ", ", text);
    std::erase_if(_lines, [&](const auto& line) { return line.first == tag; });
    return joined;
}
