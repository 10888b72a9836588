/*
 * Checks what one "sendPlatform" object makes the phone, the servers and the stored worth do. The
 * fixture skips rules and their conditions: send() parses the object, creates the platform from
 * it, loads the keys it has registered, sends once and then ticks until the Facebook queue has run
 * empty. The tests prepare the worth or averages that a send reads, compare the resulting calls as
 * text and afterwards look at what the send has changed.
 */
#include "Libraries/hollix_sdk/ad_worth/Worth.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

namespace {

using testing::HasSubstr;

struct SendingTest : Worth {
    // With no rules loaded, the ticks in send() bring no events besides those of the object under
    // test.
    SendingTest() { rules(""); }

    /// What the phone is told by such a "sendPlatform", until the queue is empty.
    std::string send(const std::string& members) {
        const json::Value object = json::parse("{" + members + "}");
        EXPECT_TRUE(object.isObject()) << members;
        const auto platform = ad::event::AWESendPlatform::create(object.asObject());
        // The keys have to be loaded between creating and sending, because creating the platform
        // is what registers them.
        ad::event::loadRegisteredKeys();
        platform->sendMsgToPlatform();
        // Facebook items leave the queue one per tick. Five ticks suffice for the fullest object
        // here, which queues four.
        return ticks(5);
    }
    // Cuts the name out of the TikTok call, up to the first comma: "sendTiktokEvent(rev_01, 0)"
    // gives "rev_01". The "none" update names key 1 without touching its worth.
    std::string nameFor(const std::string& name) {
        const std::string call =
            send(R"("tiktok": {"name": ")" + name + R"("}, "worthUpdate": {"key": 1, "update": "none"})");
        return call.substr(call.find('(') + 1, call.find(',') - call.find('(') - 1);
    }
};

TEST_F(SendingTest, EachKindReachesItsService) {
    // "bid_mid" has no token here, so Adjust hears of "bid_low" alone, while Facebook gets both
    // names.
    asset("adjust_name_token_map.json", R"({"adjust": "t1", "bid_low": "t2", "bid_high": "t3"})");
    launchAt(0, [this] {
        withServers({}, [this] {
            settings().set("adsource_idfa_real", "id");
            user().setup(27);
            events();
            comeFrom("channel", "a NMG b");
            data().setMaxAdRequestEcpm(1, 2);
            data().updataUnsendWorthUSD(1, 1.25f);
            frames(4);
            // Throws away the calls made while starting up, which would otherwise mix with those
            // of the send.
            takeCalls();
            // The 7 among the thresholds is no object and is passed over. The first and second
            // threshold are reached, the third isn't, so "bid_high" stays away in spite of its
            // token.
            const std::string dynamic =
                R"({"baseName": "bid", "ecpmField": "maxAdRequestEcpm", "send": "fixed", "value": 3,
                "thresholds": [{"min": 0.5, "suffix": "_low"}, 7, {"min": 1, "suffix": "_mid"}, {"min": 2, "suffix": "_high"}]})";
            const std::string calls = send(R"(
                "googles2s": "SESSION_START", "googleCustom": "own_goal", "googlePurchase": 2.5,
                "facebookCustom": {"name": "custom", "send": "normal"}, "dynamicFacebookCustom": )" +
                                           dynamic + R"(,
                "facebook": {"idx": 8, "send": "normal"}, "firebase": {"name": "fire", "send": "normal"},
                "googleARO": {"send": "normal"}, "tiktok": {"name": "tik", "send": "normal"},
                "adJust": {"name": "adjust", "send": "normal"}, "dynamicAdjustCustom": )" +
                                           dynamic + R"(,
                "customInt": {"pos": 4, "value": 2}, "worthUpdate": {"key": 1, "update": "zero"})");
            // The order is that of the sender, not of the JSON. Facebook's four calls come last
            // since they wait in the queue, and each "normal" send still sees 1.25 although the
            // update sets the key to zero.
            EXPECT_THAT(calls,
                        HasSubstr("sendOnAdShowEvent(admob, banner, level_end, 1250); sendTiktokEvent(tik, 1.25); "
                                  "sendAdjustAWEEvent(t1, 1.25); sendAdjustAWEEvent(t2, 3); "
                                  "logFacebookCustomEvent(custom, 1.25, {}); logFacebookCustomEvent(bid_low, 3, {}); "
                                  "logFacebookCustomEvent(bid_mid, 3, {}); EventUserAdWorthEventAllIn1(8, 1.25)"));
            EXPECT_EQ(takeEvents("fire").at(0)["value"].asNumber(), 1.25);
            EXPECT_EQ(user().getCustomInt(4), 2);
            // 1250 is 1.25 in thousandths, the same number that the admob call carries.
            EXPECT_EQ(user().getCustomInt(25), 1250);
            EXPECT_EQ(user().getCustomInt(23), 3);
            EXPECT_EQ(data().getUnsendWorthUSD(1), 0);

            // The conversions travel to a server, so they need some frames before they can be
            // found among its requests.
            frames(8);
            std::string conversions;
            for (const servers::Request& request : servers->requests()) conversions += request.query + "\n";
            for (const char* part :
                 {"session_start", "own_goal", "in_app_purchase", "dev_token=sample-dev-token&link_id=sample-link"})
                EXPECT_THAT(conversions, HasSubstr(part));
        });
    });
}

TEST_F(SendingTest, TheSendTypeChoosesTheValue) {
    // Without a "worthUpdate" there is no key to take worth from, which leaves 0 for all types but
    // "fixed". With it, "multiple" gives 1.25 * 2 = 2.5 and "interval" the 0.5 of the update.
    const struct {
        const char* type;
        float withUpdate, without;
    } rows[] = {{"noSend", 0, 0},        {"interval", 0.5f, 0}, {"normal", 1.25f, 0}, {"x100", 125, 0},
                {"sumPortion", 0.1f, 0}, {"multiple", 2.5f, 0}, {"fixed", 2, 2},      {"odd", 0, 0}};
    run([&] {
        earn(700);
        for (const auto& [type, withUpdate, without] : rows) {
            const std::string kinds = base::format(R"("facebook": {"idx": 3, "send": "%s", "value": 2},
                                                      "firebase": {"name": "fire", "send": "%s", "value": 2})",
                                                   type, type);
            // Sets the worth anew for each row, as the row before has left 0.75.
            data().updataUnsendWorthUSD(0, 1.25f);
            for (const bool updates : {true, false}) {
                const float value = updates ? withUpdate : without;
                EXPECT_EQ(
                    send(kinds +
                         (updates ? R"(, "worthUpdate": {"key": 0, "update": "minusInterval", "value": 0.5})" : "")),
                    base::format("EventUserAdWorthEventAllIn1(3, %g)", value));
                // Facebook is called even with 0, whereas the Firebase event then has no value at
                // all.
                EXPECT_EQ(takeEvents("fire").at(0).has("value"), value != 0) << type;
            }
            // 1.25 less the interval of 0.5. The send without an update has taken nothing.
            EXPECT_EQ(data().getUnsendWorthUSD(0), 0.75f);
        }
    });
}

TEST_F(SendingTest, MistakesAreNamedAndSendLittle) {
    // Not every gap is told: a "fixed" without a value sends -1, and a name without a token or an
    // empty "googleARO" sends nothing, all without a line.
    const char* rows[][3] = {
        {R"("tiktok": {"name": "t", "send": "fixed", "value": 2.7})", "sendTiktokEvent(t, 2)",
         "value: is cut to a whole number"},
        {R"("tiktok": {"name": "t", "send": "fixed"})", "sendTiktokEvent(t, -1)", ""},
        {R"("tiktok": {"name": "t", "send": "normal"}, "worthUpdate": {"key": 1, "update": "all"})",
         "sendTiktokEvent(t, 0)", "all: 【AWE】update设置错误！"},
        {R"("googles2s": "START")", "", "START: 【AWE】GoogleS2S拼写错误！"},
        {R"("googleARO": {})", "", ""},
        {R"("adJust": {"name": "has no token"})", "", ""},
        {R"("facebook": {})", "", "idx: 【AWE】 配置文件缺少字段"},
    };
    run([&] {
        data().updataUnsendWorthUSD(1, 1);
        for (const auto& [members, calls, line] : rows) {
            EXPECT_EQ(send(members), calls);
            EXPECT_EQ(mistakes(), line);
        }
        // The unknown update "all" sent 0 and left the worth of its key untouched.
        EXPECT_EQ(data().getUnsendWorthUSD(1), 1);
    });
}

TEST_F(SendingTest, ASendMovesAStamp) {
    run([this] {
        HollixFile::getInstance()->addGameTotalTimeSec(500);
        ticks();
        send(R"("timeUpdate": {"key": 0, "update": "totalPlayTime"})");
        // Builds on the stamp that the send before has set, so the final number depends on both,
        // in this order.
        send(R"("timeUpdate": {"key": 0, "update": "addInterval", "value": 2})");
        EXPECT_EQ(settings().getInt("oldInGameTotalTimeName"), 620);
    });
}

TEST_F(SendingTest, TheFirstPlaceholderStandsForAll) {
    run([this] {
        // The text changes in steps, and a step begins at its own bound: 0.29 still gives "01",
        // 0.3 gives "03".
        for (const auto& [average, text] :
             {std::pair(0.f, "01"), {0.29f, "01"}, {0.3f, "03"}, {1.5f, "12"}, {25, "200"}}) {
            data().interAvgEcpmPre20 = average;
            EXPECT_EQ(nameFor("rev_${LvAvgEcpm}"), std::string("rev_") + text);
        }
        data().setV3SendedWorthLevel(1, 2.5f);
        // The text found for the first placeholder replaces the second too, whatever that one asks
        // for. The point of 2.5 becomes "_".
        EXPECT_EQ(nameFor("${day4WorthLevel}_${LvAvgEcpm}"), "Day4_Value2_5_Day4_Value2_5");
        // An unknown placeholder vanishes, while an empty one and one that isn't closed stay as
        // they are.
        EXPECT_EQ(nameFor("${}a${other}b${"), "${}ab${");
    });
}

}  // namespace
