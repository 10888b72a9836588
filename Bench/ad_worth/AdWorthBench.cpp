// Times are taken with the settings where the game keeps them.

#include "../Verdicts.h"
#include "Libraries/hollix_sdk/ad_worth/Worth.h"
#include "Support/Allocations.h"
#include "base/Log.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "local_storage/spaces/DataSave.h"

namespace {

double milliseconds(const std::function<void()>& work) {
    // The least of 100 runs, as other programs can only make a run longer.
    return bench::fastestOf(100, work);
}

void check(const char* what, double value, double limit, const char* unit = "") {
    // The row is printed either way, and a figure over the limit also fails the test.
    EXPECT_TRUE(bench::atMost(what, value, limit, unit));
}

/// Notes what is done to the settings.
struct Watch : engine::SettingsStore {
    // Reads go through to the built-in store, while writes are counted and dropped. The rules so
    // see the values from before the watch began, whatever is set later.
    engine::Value find(std::string_view key) override { return Worth::settings().builtIn().find(key); }
    void set(const std::string&, const engine::Value&) override { ++writes; }
    void remove(const std::string&) override { ++writes; }
    // A flush that doesn't wait adds 0.
    void flush(bool wait) override { waits += wait; }

    int writes = 0, waits = 0;
};

struct AdWorth : Worth {
    /// 200 rules that are never due, of which 50 weight a key.
    AdWorth() {
        std::string members;
        for (int i = 1; i <= 200; ++i) {
            // Chosen by i % 4, so each condition serves 50 of the 200 rules: rule 4 takes the
            // first and rule 5 the second.
            const char* leaves[] = {
                R"("weightWorth": {"key": %d, "type": {"a": "loginDayMax", "b": "dayTime"}, "relp": "GE", "value": 1e9})",
                R"("timeInterval": {"key": %d, "relp": "GE", "value": 9999})",
                R"("or": {"channelName": {"regex": ".*campaign_%d"}, "custom": {"key": "never"}})",
                R"("or": {"anyDayPlayTime": {"start": 0, "end": %d, "relp": "GE", "value": 999}, "costRecovery": {}})",
            };
            // i / 4 * 4 rounds down to a multiple of 4, which is the key of a rule with weights:
            // rules 4 to 7 name key 4. Rules 1 to 3 name key 0, which no rule weights.
            members +=
                base::format(R"(%s"%d": {"eventName": "rule_%d", "conditions": {"hasBeenSent": {"value": false}, %s},
                "sendPlatform": {"facebook": {"idx": %d, "send": "normal"}, "worthUpdate": {"key": %d, "update": "zero"}}})",
                             i > 1 ? "," : "", i, i, base::format(leaves[i % 4], i).c_str(), i, i / 4 * 4);
        }
        rules(members, R"("weightWorth": {"a": {"0": 2, "3": 1.5, "7": 1}, "b": {"0": 0.5, "30": 1}})");
        // Keeps the writing of lesser log lines out of the times.
        base::log::setLowest(base::log::Priority::Error);
    }

    void measure(const std::function<void()>& story) {
        launchAt(0, [&] {
            DataSave::getInstance();
            comeFrom("googleadwords_int", "summer", "US");
            events();
            pass(3);  // The first tick makes whom the rules ask.
            story();
        });
    }
    static std::shared_ptr<Watch> watch() {
        // To be called after the timing: from here on writes are dropped, and the times would lack
        // their cost.
        const auto store = std::make_shared<Watch>();
        settings().setStore(store);
        return store;
    }
    /// No other job runs meanwhile.
    static void leaveOnlyTheTick() { engine::Scheduler::get().unscheduleAll(GameTimeDataMonitor::getInstance()); }
};

TEST_F(AdWorth, Tick) {
    measure([] {
        leaveOnlyTheTick();
        check("a tick with 200 rules", milliseconds([] { pass(3); }), 1, "ms");
        const auto store = watch();
        pass(3);
        check("its writes", store->writes, 0);
        const size_t before = tests::countAllocations();
        // 170 frames of 1/60 s make 2.83 s, less than the 3 s that bring the next tick.
        for (int frame = 0; frame < 170; ++frame) pass(1 / 60.f);
        check("allocations between two ticks", double(tests::countAllocations() - before), 0);
    });
}

TEST_F(AdWorth, Booking) {
    measure([] {
        for (int i = 0; i < 300; ++i) declare("inter-" + std::to_string(i), ad::AdType::AdType_Interstitial_Fyber, i);
        for (int i = 0; i < 300; ++i) show("inter-" + std::to_string(i), 1.1f);
        // The table's row is timed alone and then taken off the whole booking, so the limit of 2
        // ms is for what comes on top of it.
        const double row =
            milliseconds([] { HollixAdStatistics::getInstance()->recordAdShow("inter-7", false, 1.1f); });
        check("a booking with 50 weighted keys and 300 units", milliseconds([] { show("inter-7", 1.1f); }) - row, 2,
              "ms");
        const auto store = watch();
        // Writes may happen here; only a flush that waits counts against the limit of 0.
        show("inter-7", 1.1f);
        check("its waits for the disk", store->waits, 0);
    });
}

TEST_F(AdWorth, Loading) {
    measure([this] {
        const std::string text = *base::readFile(folder() + "/assets/ad_worth_event.json");
        const double parsing = milliseconds([&] { json::parse(text); });
        EXPECT_TRUE(bench::withinTimes("loading 200 rules, against parsing them", milliseconds([&] { reload(); }), 10,
                                       parsing));
        // Counted after the 100 timed reloads, so that what the first of them makes once and keeps
        // isn't taken for a leftover.
        const size_t living = base::Ref::livingObjects();
        for (int i = 0; i < 1000; ++i) reload();
        // Converted before the subtraction, as an unsigned difference would wrap to a huge number
        // if fewer objects were left.
        check("objects that 1,000 reloads leave behind", double(base::Ref::livingObjects()) - double(living), 0);
    });
}

}  // namespace
