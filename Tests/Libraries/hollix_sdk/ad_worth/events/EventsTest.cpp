/*
 * Checks at which moments configured events are sent, and how the queue for Facebook keeps its
 * items, by writing rules as JSON, moving the clock and reading back the calls that reach the
 * phone. EventsTest mostly gives a rule a TikTok name equal to its index, so that calls shrink to
 * a list such as "2 1 10", which shows choice and order at once. QueueTest compares the stored
 * text of the queue instead. Rules must be written before the launch or reload that reads them,
 * and a later launch in the same test goes on from the settings the earlier one left.
 */
#include "Libraries/hollix_sdk/ad_worth/Worth.h"

namespace {

using ad::event::AWESendingTime;
using testing::HasSubstr;

struct EventsTest : Worth {
    /// An event that tells TikTok its index.
    static std::string rule(const std::string& index, const std::string& more, const std::string& conditions = "") {
        // "conditions" is written even when empty, because a rule without that member is a mistake
        // of its own. The comma after more depends on more, so that rule("1", "") still yields
        // valid JSON.
        return "\"" + index + R"(": {)" + more + (more.empty() ? "" : ",") + R"("conditions": {)" + conditions +
               R"(}, "sendPlatform": {"tiktok": {"name": ")" + index + R"("}}})";
    }
    /// The names in such calls, with blanks between them.
    static std::string names(const std::string& calls) {
        std::string names;
        // A name runs from behind a bracket to the next comma: "sendTiktokEvent(3, 0);
        // sendTiktokEvent(2, 0)" becomes "3 2". A name with a comma in it would be cut short.
        for (size_t at = calls.find('('); at != calls.npos; at = calls.find('(', at + 1))
            names += (names.empty() ? "" : " ") + calls.substr(at + 1, calls.find(',', at) - at - 1);
        return names;
    }
    std::string sent(int count = 1) { return names(ticks(count)); }
};

TEST_F(EventsTest, EachIsLookedAtInItsMoments) {
    // Rule 10 has no sendingTime and is expected wherever the update rule 1 is. It stands first in
    // the file but is sent after 1, so the file's order isn't the order of sending.
    std::string all = rule("10", "");
    for (int index = 1;
         const char* time : {"update", "dayFirstLogin", "gameStart", "interShow", "interShouldShow", "adShow"})
        all += "," + rule(std::to_string(index++), base::format(R"("sendingTime": ["%s"])", time));
    rules(all);
    // The expected lists follow this order of calls: the game's start brings 3 and the day's first
    // login 2, then come 5, 4 and 6, and the closing tick adds 1 and 10.
    const auto allMoments = [this] {
        events().sendTotalWorthForEventByGame();
        events().sendWithInterAdShouldShow();
        events().sendWithInterAdShow();
        events().sendEventsInTimePoint(AWESendingTime::adShow);
        return sent();
    };
    run([&] {
        EXPECT_EQ(allMoments(), "3 2 5 4 6 1 10");
        isOnline = false;
        EXPECT_EQ(allMoments(), "");
        isOnline = true;
        // Moments missed while offline aren't made up for; the next minute brings just the rules
        // of the update.
        pass(60);
        EXPECT_EQ(names(takeCalls()), "1 10");
        base::clock::jump(Day);
        // The first tick of a new day also counts as the day's first login, the second doesn't: "2
        // 1 10", then "1 10".
        EXPECT_EQ(sent(2), "2 1 10 1 10");
        GameTimeDataMonitor::getInstance()->onApplicationPause();
    });
    // This launch is a new game start on a day that has had its first login, so 3 is back and 2 is
    // missing.
    run(Day + 600, [&] { EXPECT_EQ(allMoments(), "3 5 4 6 1 10"); });
}

TEST_F(EventsTest, AnIntervalOutlivesTheLaunch) {
    rules(rule("1", R"("minContinuousSendingInterval": 3600)") + "," + rule("2", "") + "," +
          rule("3", "", R"("otherEvent": {"value": [1]})"));
    run(100, [this] { EXPECT_EQ(sent(), "1 2 3"); });
    // A launch at 0, after one at 100, sends nothing, not even 2 and 3, which set no interval.
    run(0, [this] { EXPECT_EQ(sent(), ""); });
    run(3697, [this] {
        // Rule 1 is still inside its 3600 seconds on this tick and past them on the next. Rule 3
        // refers to 1 and goes out all the same, so it doesn't need 1 to be sent in the same tick.
        EXPECT_EQ(sent(), "2 3");
        EXPECT_EQ(sent(), "1 2 3");
    });
}

TEST_F(EventsTest, InitAndTriggerSeeStoredKeysAndEarlierEvents) {
    const std::string rich = R"({"worthInterval": {"key": 3, "relp": "GE", "value": 1}})";
    const std::string afterTen = R"({"hasBeenSent": {"idx": 10, "value": true}})";
    // The place in the file matters for "init": 1 stands before 10 and 2 behind it, with the same
    // condition. Once 10 has been sent in an earlier launch, 2 is sent and 1 isn't.
    rules(rule("1", R"("init": )" + afterTen) + "," + rule("10", "") + "," + rule("2", R"("init": )" + afterTen) + "," +
          rule("3", R"("sendingTime": ["adShow"], "changed": {"conditions": {}}, "trigger": )" + rich));
    run([this] {
        EXPECT_EQ(sent(), "10");
        earn(1000);
    });
    run(60, [this] {
        // Rule 3 was bound to adShow, but its trigger is met by the worth earned in the launch
        // before. The changed rule names no sendingTime, so a plain tick sends it, still under its
        // old name.
        EXPECT_EQ(sent(), "2 3 10");
        EXPECT_EQ(mistakes(), "");
    });
}

TEST_F(EventsTest, AChangeAfterASendBringsItsOwnKey) {
    // This hasBeenSent has no idx and so asks about the rule itself: its own first send brings the
    // change.
    rules(rule("1", R"("trigger": {"hasBeenSent": {"value": true}}, "changed": {
        "conditions": {"worthInterval": {"key": 4, "relp": "GE", "value": 0.01}},
        "sendPlatform": {"tiktok": {"name": "later", "send": "x100"}, "worthUpdate": {"key": 4, "update": "zero"}}})"));
    launch([] { settings().set("adwdu_213_oldTotal5", 5.f); });
    run([this] {
        // The second tick already works with the changed conditions, and key 4 has no worth yet,
        // so nothing follows the "1".
        EXPECT_EQ(sent(2), "1");
        EXPECT_TRUE(ad::event::kConditionWorthKey.empty() && ad::event::kSendPlatformWorthKey.empty());
        earn(15);
        // One call for two ticks, because the "zero" update empties key 4 with the send.
        EXPECT_EQ(ticks(2), "sendTiktokEvent(later, 2)");
    });
}

TEST_F(EventsTest, AMistakeCostsOneLineAndOneRule) {
    const std::string earning = R"("key": 1, "relp": "GE", "value": 0)";
    // A row holds the faulty rule, the one line it must cause, what is still sent of it and an
    // extra config. "01" and "1" are the same index, and the first of them stays. In the row of
    // the loop, rule 2 has an empty sendingTime, so that only the loss of rule 1 shows.
    const struct {
        std::string rule;
        const char *line, *sent = "";
        const char* config = "";
    } rows[] = {
        {rule("1x", ""), "1x: is no decimal number"},
        {rule("99999999999", ""), "99999999999: is no decimal number"},
        {rule("01", "") + "," + rule("1", ""), "event 1: 1: 【AWE】key值重复！", "01 "},
        {rule("1", "", R"("specificDayMinPlayMinutes": {"usedConfig": "t"})"), "one: is no decimal number", "1 ",
         R"("specificDayMinPlayMinutes": {"t": {"one": 99}})"},
        {rule("1", R"("sendingTime": ["never", "update"])"), "event 1: never: is no sendingTime", "1 "},
        {rule("1", "", R"("weightWorth": {"type": {"w": "odd"}, )" + earning + "}"), "event 1: odd: 不存在的加权方式",
         "1 ", R"("weightWorth": {"w": {}})"},
        {rule("1", "", R"("channelName": {"regex": "(.*"})"), "event 1: (.*: is no regular expression"},
        {rule("1", "", R"("otherEvent": {"value": [2]})") + "," +
             rule("2", R"("sendingTime": [])", R"("otherEvent": {"value": [1]})"),
         "event 1: otherEvent: leads back to this event"},
        {rule("1", "", R"("maxlevel": {})"), "event 1: 【AWE】无法识别的条件类型 maxlevel！"},
        {rule("1", "", R"("showVideoAd": {"relp": "ge", "value": 1})"),
         "event 1: ge: 【AWE】无法识别的关系操作符类型！"},
        {rule("1", "", R"("appType": {})"), "event 1: types: 【AWE】 配置文件缺少字段"},
        {rule("1", "", R"("specificDayMinPlayMinutes": {})"), "event 1: usedConfig: 【AWE】 配置文件缺少字段"},
        {rule("1", "", R"("playTimeRatioOfDay1": {})"), "event 1: usedConfig: 【AWE】 配置文件缺少字段"},
        {rule("1", "", R"("weightWorth": {)" + earning + "}"), "event 1: type: 配置文件版本过时,请升级配置文件"},
        {rule("1", "", R"("special0": {"c2": {}, )" + earning + "}"), "event 1: c1: 没有条件C1"},
        {rule("1", "", R"("replenishWorth": {"key": 1, "condition": {}})"),
         "event 1: active: 【AWE】 配置文件缺少字段"},
        {rule("1", "", R"("replenishWorth": {"key": 1, "condition": {}, "active": {}})"), "event 1: 1: 不存在的 key!"},
        {rule("1", "", R"("worthLevel": {"key": 1})"), "event 1: worthLevels: 【AWE】 配置文件缺少字段"},
        {rule("1", "", R"("daySendLimit": {"daySendTimesLimit": {"5": 1}})"),
         "event 1: timeType: 【AWE】配置文件缺少字段"},
        {rule("1", "", R"("daySendLimit": {"timeType": "UTC", "daySendTimesLimit": {"x": 1}})"),
         "event 1: x: is no decimal number"},
        {R"("1": {"sendPlatform": {}})", "event 1: conditions: 【AWE】没有条件！"},
        {R"("1": {"conditions": {}})", "event 1: sendPlatform: 【AWE】没有发送平台！"},
    };
    rules("");
    run([&] {
        for (const auto& row : rows) {
            // Rule 7 stands behind each faulty rule and shows that reading goes on after the
            // mistake.
            rules(row.rule + "," + rule("7", ""), row.config);
            reload();
            for (int tick = 0; tick < 2; ++tick) EXPECT_EQ(sent(), row.sent + std::string("7")) << row.rule;
            // Asked for after both ticks, so a mistake that were told again on each tick would
            // fail here.
            EXPECT_EQ(mistakes(), row.line);
        }
    });
}

TEST_F(EventsTest, OnlyAFileThatIsNoJsonStopsTheRules) {
    // The two closing braces end "events" and the whole file, so a row needs to open just the
    // outer one.
    const std::string members = R"("events": {)" + rule("1", "") + "}}";
    const std::string extras = R"("extras": {"condition_config": {}}, )";
    const std::tuple<std::string, const char*, const char*> rows[] = {
        {R"({"version": "9.2", )" + extras + members, "1", ""},
        {R"({"version": "9.2.1", )" + extras + members, "1", "版本低于最小版本"},
        {"{" + extras + members, "1", "没有verison字段"},
        {R"({"version": "10", )" + members, "1", "没有Extras字段"},
        {R"({"version": "10", "extras": {}, )" + members, "1", "没有condition_config字段"},
        {"{" + members.substr(0, 30), "", "配置文件解析出错"},
    };
    rules("");
    run([&] {
        for (const auto& [file, expected, line] : rows) {
            asset("ad_worth_event.json", file);
            reload();
            EXPECT_EQ(sent(), expected);
            const std::string lines = mistakes();
            EXPECT_THAT(lines, HasSubstr(line));
            // HasSubstr accepts any text when the expected line is empty; this check makes the
            // first row prove that nothing was told.
            EXPECT_EQ(lines.empty(), !*line);
        }
        rules(rule("1", ""));
        // After reload(false) even a good file sends nothing.
        reload(false);
        EXPECT_EQ(sent(), "");
    });
}

// ---- The queue

constexpr char Indexes[] = "eventIndexVectorSaveKey_list", Values[] = "eventSendWorthFloatSaveKey_list";
constexpr char Names[] = "eventCustomEventName_list";

struct QueueTest : Worth {
    static std::string storedQueue() {
        return settings().getText(Indexes) + "|" + settings().getText(Values) + "|" + settings().getText(Names);
    }
};

TEST_F(QueueTest, ItemsOutliveALaunchADayAndAPatch) {
    rules("");
    run([] {
        events().setFacebookCustomEventIdxAndValue("Ad Worth", 1);
        events().setFacebookEventIdxAndValue(3, 0.25f);
        events().setFacebookCustomEventIdxAndValue("a*b", 2);
        events().setFacebookCustomEventIdxAndValue("FACEBOOK_IAA_EVENT", 4);
        // A custom event is stored with 999 as its index, a numbered one with a blank as its name.
        // The "*" in "a*b" turns into "_", since it would otherwise split the item in two.
        EXPECT_EQ(storedQueue(), "999*3*999*999|1*0.25*2*4|Ad Worth* *a_b*FACEBOOK_IAA_EVENT");
    });
    run([this] {
        // One item leaves the queue per tick. Being offline, a new day and a reload each come
        // between two items without losing or repeating one.
        EXPECT_EQ(ticks(), "logFacebookCustomEvent(Ad Worth, 1, {})");
        isOnline = false;
        EXPECT_EQ(ticks(), "");
        isOnline = true;
        base::clock::jump(Day);
        EXPECT_EQ(ticks(), "EventUserAdWorthEventAllIn1(3, 0.25)");
        reload();
        EXPECT_EQ(ticks(), "logFacebookCustomEvent(a_b, 2, {})");
        EXPECT_EQ(ticks(3), "sendFacebookIAAEvent(4)");
        EXPECT_EQ(storedQueue(), "||");
    });
}

TEST_F(QueueTest, ListsOfUnequalLengthAreMended) {
    // The indexes set the length: missing values become 0, missing names a blank, and surplus
    // names are dropped. Surplus values aren't simply cut off: "1*2*3" for two indexes ends as
    // "0*1".
    const char* rows[][4] = {
        {"8*3*8*", "2.5", "", "8*3*8|2.5*0*0| * * "},
        {"3*8", "1*2*3", " * ", "3*8|0*1| * "},
        {"8*3", "1.5*2.5*", " ", "8*3|1.5*2.5| * "},
        {"999", "1", "new*old", "999|1|new"},
    };
    run([&] {
        for (const auto& [indexes, values, names, mended] : rows) {
            settings().set(Indexes, indexes);
            settings().set(Values, values);
            settings().set(Names, names);
            reload();
            EXPECT_EQ(storedQueue(), mended);
        }
    });
}

TEST_F(QueueTest, AnOldInstallNeitherTicksNorStores) {
    asset("app.txt", "version = 3\nadSourceStartAppVersion = 2\n");
    rules(R"("1": {"sendingTime": ["update", "adShow"], "conditions": {},
                   "sendPlatform": {"facebook": {"idx": 1}, "tiktok": {"name": "shown"}}})");
    run([this] {
        events().sendEventsInTimePoint(AWESendingTime::adShow);
        // The single call comes from adShow. Three ticks add none, although the rule names
        // "update" too, and the Facebook part leaves no item in the queue.
        EXPECT_EQ(ticks(3), "sendTiktokEvent(shown, 0)");
        EXPECT_EQ(storedQueue(), "||");
    });
}

}  // namespace
