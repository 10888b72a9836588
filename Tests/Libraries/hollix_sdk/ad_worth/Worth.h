/*
 * Gives the ad worth tests a launch of the SDK whose clock, network, servers and rules they
 * control. Rules are written as a file before a launch or followed by `reload`; units are declared
 * and then shown; `ticks` and `mistakes` return what the phone was told and what was complained
 * about. The functions that take a story run it within the launch, so state in memory ends with it
 * and only stored state reaches the next one.
 */
#pragma once

#include <sstream>

#include <gmock/gmock.h>

#include "Support/Sdk/Sdk.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "base/Texts.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "servers/Servers.h"

/// The SDK's ad worth, on a phone that is online.
struct Worth : Sdk {
    static constexpr int Day = 86400;

    bool isOnline = true;
    // Points into the running `withServers`, so it may be used only in its story.
    servers::Servers* servers = nullptr;

    static ad::AdWorthUtils& prices() { return *ad::AdWorthUtils::getInstance(); }
    static ad::AdWorthStatistic& units() { return *ad::AdWorthStatistic::getInstance(); }
    static ad::event::AdWorthEventDataUtils& data() { return ad::event::data(); }
    static ad::event::AdWorthEventUtils& events() { return *ad::event::AdWorthEventUtils::getInstance(); }
    static gtuser2::GTUser& user() { return *gtuser2::GTUser::getInstance(); }
    static engine::Settings& settings() { return engine::Settings::get(); }

    /// A launch so many seconds after the first morning.
    void launchAt(int later, const std::function<void()>& story) {
        launch([&] {
            base::clock::jump(later);
            // Asks the member at each call, so a test can go offline in the middle of a story.
            answer("isNetworkAvailable", [this] { return isOnline; });
            story();
        });
    }
    /// A launch with the rules running.
    void run(const std::function<void()>& story) { run(0, story); }
    void run(int later, const std::function<void()>& story) {
        launchAt(later, [&] {
            GameTimeDataMonitor::getInstance();
            user().setup(27);
            events();
            // Drops what starting up has sent, so that a story sees only calls it caused itself.
            takeCalls();
            story();
        });
    }
    /// Calls `story` while "app.txt" names new servers.
    void withServers(const std::vector<std::string>& told, const std::function<void()>& story) {
        // Lives until the end of this function, so the requests must be done by then.
        servers::Servers running(folder() + "/servers", told);
        servers = &running;
        // Takes the "app.txt" of the test as it is now, so its other entries are kept.
        // `writeContent` makes a copy that names the servers, and that copy then replaces the file
        // the SDK reads.
        asset("bin/app.txt", base::readFile(folder() + "/assets/app.txt").value());
        ASSERT_TRUE(running.writeContent(folder() + "/assets", folder() + "/copy"));
        asset("app.txt", base::readFile(folder() + "/copy/bin/app.txt").value());
        story();
        // Lets requests that are still open finish while the servers are there.
        frames(4);
        asset("app.txt", "version = 3");
    }

    /// The members of "events", and those of "condition_config".
    void rules(const std::string& members, const std::string& config = "") const {
        // Both arguments are JSON members without their outer braces, and several are separated by
        // commas. An empty string leaves an empty object.
        asset("ad_worth_event.json", R"({"version": "9.2.2", "extras": {"condition_config": {)" + config +
                                         R"(}}, "events": {)" + members + "}}");
    }
    /// As the hot update reports new rules.
    void reload(bool success = true) {
        HXHotUpdate::HotUpdateController::getInstance()->hotUpdateEndObservers(
            {.success = success, .changedFiles = {"ad_worth_event.json"}});
        // The new rules are in use only after a frame.
        frames();
    }

    /// One long frame.
    static void pass(float seconds) {
        // The clock and the scheduler move by the same amount, so code that reads the time and
        // code that adds up frames agree.
        base::clock::jump(seconds);
        engine::Scheduler::get().beginFrame();
        engine::Scheduler::get().update(seconds);
    }
    /// What the phone is told during so many ticks. Calls without arguments are others' business.
    std::string ticks(int count = 1) {
        for (int i = 0; i < count; ++i) pass(3);
        std::string calls;
        std::istringstream all(takeCalls());
        // Splits at the semicolons and joins the rest again: "a(); b(1); c(2)" becomes "b(1);
        // c(2)". An argument with a semicolon in it would be cut in two.
        for (std::string call; std::getline(all >> std::ws, call, ';');)
            if (!call.ends_with("()")) (calls += calls.empty() ? "" : "; ") += call;
        return calls;
    }

    static void declare(const std::string& id, ad::AdType type, int priority = 0,
                        const std::string& platform = "fyber") {
        // House ads have a native type but are shown as interstitials, so their format cannot be
        // derived from the type.
        const bool isHouseAd = type == ad::AdType::AdType_Native_Hollix;
        ad::AdIdInfo unit{id, isHouseAd ? ad::AdShowType::Interstitial : ad::getAdShowTypeByAdType(type), type,
                          platform, priority};
        units().insertValueToMap(id, unit);
    }
    /// Of a declared unit.
    static void show(const std::string& id, float price, int times = 1) {
        // The type is looked up by id, which is why the unit must be known.
        for (int i = 0; i < times; ++i)
            prices().hasDisplayPlacementWithPrice(id, ad::AdType(units().getAdTypeByAdKey(id)), "name", price);
    }
    static void earn(float worth) { data().addUserOldTotalAdWorthNum(worth); }

    static void comeFrom(const std::string& channel, const std::string& subChannel, const std::string& country = "") {
        const auto source = base::make<adsource::AdSource>();
        source->init(adsource::kFromServerToServer, channel, subChannel, "", country, 0, "", "");
        adsource::AdSourceUtils::getInstance()->debugSetAdSource(source.get());
    }

    /// Whether such "conditions" hold now.
    static bool holds(const std::string& members) {
        // The members are joined as in an "and" group, so several given at once must all hold.
        // Asking is not without effect: some conditions move worth between keys.
        const json::Value object = json::parse("{" + members + "}");
        EXPECT_TRUE(object.isObject()) << members;
        return ad::event::AWECombinedCondition::create("and", object.asObject())->getResult(nullptr);
    }
    std::string mistakes() { return takeLines("ad worth"); }
};
