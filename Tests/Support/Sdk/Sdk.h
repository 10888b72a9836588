#pragma once

#include <functional>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "host/Table.h"
#include "json/Value.h"

/// The SDK without the game around it, on a phone that notes what it is asked. Each launch is a process of its own, as
/// the SDK's singletons live as long as that. The launches of a test share their files and the phone's key store.
///
///     TEST_F(Sdk, CountsLaunches) {
///         launch([] { HollixFile::getInstance()->addLoginGameNum(); });
///         launch([this] { EXPECT_EQ(stored("HollixLoginGameNum"), 1); });
///     }
class Sdk : public testing::Test {
protected:
    /// Where the clock stands at each launch: 2027-01-15, 08:00 UTC.
    static constexpr int Morning = 1'800'000'000;

    Sdk();
    ~Sdk() override;

    /// A packaged file. At first there are an "app.txt", an "ad.json" and an "ad_worth.json" that say next to nothing,
    /// and the sample game's "sdk_event.json".
    void asset(const std::string& name, const std::string& bytes) const;
    const std::string& folder() const { return _folder; }
    void launch(const std::function<void()>& story);

    // ---- For inside a launch

    /// Each takes 1/60 s, and waits for what is due from other threads.
    void frames(int count = 1);
    void seconds(float time) { frames(int(time * 60)); }

    /// The phone is "org.example.gems" in version 1. Its other methods answer 0, false or null until they are told.
    void answer(std::string_view method, auto function) { _answers.answer("common/platform", method, function); }
    void lack(const std::string& method) { _lacking.insert(method); }
    /// What the phone was told since the last call, as "sendMail(a, b, c); showEvaluate()". Questions are left out, and
    /// so are the key store and the analytics events.
    std::string takeCalls();
    /// The properties of the analytics events of that name that the phone has heard since the last call. Without a name
    /// all of them, each with its name added as "event".
    json::List takeEvents(std::string_view name = "");
    /// Calls an entry as Java would.
    template <class Result = void>
    Result tell(std::string_view entry, const auto&... arguments) {
        return static_cast<Result>(host::entries().ask<Result>("common/CallNative", entry, arguments...));
    }

    /// Of the key store; null when there is none.
    json::Value stored(const std::string& key);
    void store(const std::string& key, const json::Value& value);

    /// The lines of the log with this tag since the last call, joined by ", ".
    std::string takeLines(std::string_view tag);

private:
    class Phone;

    int run(const std::function<void()>& story);
    void answerKeyStore();
    void hearEvent(const std::string& name, const std::string& properties);

    std::string _folder;
    host::Table _answers;
    std::set<std::string, std::less<>> _lacking;

    std::mutex _mutex;
    json::Object _store;
    std::string _calls;
    json::List _events;
    std::vector<std::pair<std::string, std::string>> _lines;
};
