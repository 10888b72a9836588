#include "Support/Sdk/AdRules.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdGlobalData.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/CountryPriceUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/Actions.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"

namespace {

using namespace ad;
using enum AdType;
using base::clock::jump;
using testing::HasSubstr;

struct ActionsTest : AdRules {
    /// Until just after the day has become an active one.
    void playTenMinutes() {
        while (GameTimeDataMonitor::getInstance()->getActiveLoginDays(false) == 0) frames();
    }
};

TEST_F(ActionsTest, StopsWhatIsListedAndPausesAfterAnInterstitial) {
    launch([this] {
        applyRuleSet(
            R"({"StopPreload": {"adId": [7, "a"], "adType": ["AdType_Video_Unity"], "adShowType": ["BANNER", "video"]}})");
        EXPECT_TRUE(rules().stopPreload(Video, AdType_Video_Admob, "a"));
        EXPECT_TRUE(rules().stopPreload(Video, AdType_Video_Unity, "b"));
        EXPECT_TRUE(rules().stopPreload(Banner, AdType_Banner_Admob, "b"));
        EXPECT_FALSE(rules().stopPreload(Video, AdType_Video_Admob, "b"));
        EXPECT_FALSE(rules().adShowTypeStopShow(Video)) << "The number must not ban the empty id.";

        const auto rest = [](const std::string& format, const std::string& time) {
            return AdPauseShowAction(
                parsed(R"({"pause_show_type_normal": {}, "pause_show_type_fix_time": {"showTypes": [")" + format +
                       R"("], "duration_seconds": )" + time + "}}"));
        };
        EXPECT_FALSE(rest("INTERSTITIAL", "60").isShowPaused(Interstitial, ""));
        AdGlobalData::getInstance()->updateLastInstersitialAdShowTime();
        jump(59.875);
        EXPECT_TRUE(rest("INTERSTITIAL", "60").isShowPaused(Interstitial, ""));
        EXPECT_FALSE(rest("VIDEO", "60").isShowPaused(Interstitial, ""));
        EXPECT_FALSE(rest("VIDEO", "60").isShowPaused(Video, ""));
        jump(0.125);
        EXPECT_FALSE(rest("INTERSTITIAL", "60").isShowPaused(Interstitial, ""));
        jump(30 * Day);
        EXPECT_FALSE(rest("INTERSTITIAL", "60").isShowPaused(Interstitial, ""));
        EXPECT_TRUE(rest("INTERSTITIAL", "3000000").isShowPaused(Interstitial, ""));
        jump(-31 * Day);
        EXPECT_FALSE(rest("INTERSTITIAL", "3000000").isShowPaused(Interstitial, ""));

        applyRuleSet(R"({"PauseShow": {"pause_show_type_normal": {"showTypes": ["VIDEO"]}}})");
        EXPECT_TRUE(rules().isShowPausePage(Banner, "banner"));
    });
}

TEST_F(ActionsTest, AFloorIsThatOfTheNarrowestTarget) {
    launch([this] {
        show(Interstitial, {4, 10, 7, 20});
        const AdBoundPriceAction action(parsed(R"([
            {"target": {"adShowType": "VIDEO"}, "type": "ActiveDayFix", "value": [{"activeDay": 0, "bound": 1}]},
            {"target": {"adShowType": "VIDEO"}, "type": "first_max_ratio", "ad_show_type": "INTERSTITIAL", "show_count": 3, "ratio": 0.5},
            {"target": {"adType": "AdType_Video_Unity"}, "type": "active_day_ratio", "ad_show_type": "INTERSTITIAL",
             "show_count": 2, "value": [{"activeDay": 3, "ratio": 9}, {"activeDay": 0, "ratio": 2}]},
            {"target": {"adId": "a", "adType": "AdType_Video_Admob"}, "type": "ActiveDayFix", "value": [{"activeDay": 2, "bound": 5}]},
            {"target": {"adId": "b"}, "type": "first_max_ratio", "ad_show_type": "video", "show_count": 1, "ratio": 1},
            {"target": {"adId": "b"}, "type": "guess"}])"));
        EXPECT_EQ(action.getBoundPrice(Video, AdType_Video_Unity, "a"), 0);
        EXPECT_EQ(action.getBoundPrice(Video, AdType_Video_Unity, "b"), 14);
        EXPECT_EQ(action.getBoundPrice(Video, AdType_Video_Admob, "b"), 5);
        EXPECT_EQ(action.getBoundPrice(Banner, AdType_Banner_Admob, "b"), 0);
        EXPECT_EQ(takeMistakes(),
                  "AdPreMaxShowPriceFixBoundPrice config error, invalid ad_show_type, "
                  "AdBoundPriceAction config error, invalid type");
    });
}

TEST_F(ActionsTest, ABiddingPoolMovesWithTheActiveDays) {
    asset("ad_worth.json", R"({"package": "org.example.gems", "bidder_default": {"US": {"B": 6, "C": 8}}})");
    launch([this] {
        liveIn("US");
        for (const char* unit : {"B", "C"})
            AdBidderFactory::getInstance()->getOrCreateAdapter(Interstitial, "bigo", unit);
        loadRules(R"({"groups": [{"ruleSets": ["pool"]}],
            "global_config": {"bidding_pool": [{"adType": "AdType_Interstitial_Facebook_Bid", "pool": {"A": 1, "B": 3, "C": 5}},
                                               {"adType": "unknown", "pool": {"D": 2}}]},
            "ruleSet": {"pool": {"BiddingPool": {
                "AdType_Interstitial_Facebook_Bid": [{"level": 1, "adid_type": "biddingpool", "bound": {
                    "type": "ActiveDayFix", "value": [{"activeDay": 0, "bound": 1}, {"activeDay": 1, "bound": 4.5}]}}],
                "AdType_Video_Bigo_Bid": [{"level": 2, "adid_type": "fixed", "adid": "two", "bound": {"type": "guess"}},
                                          {"level": 3, "adid_type": "fixed", "adid": "three"}]}}}})");
        const auto allowed = [] {
            std::string units;
            for (const char* unit : {"A", "B", "C"})
                if (!rules().stopPreload(Interstitial, AdType_Interstitial_Facebook_Bid, unit)) units += unit;
            return units;
        };
        EXPECT_EQ(allowed(), "A");
        EXPECT_FALSE(rules().stopPreload(Video, AdType_Video_Admob, "any"));
        EXPECT_EQ(rules().getBoundPrice(Video, AdType_Video_Bigo_Bid, "two"), 6);
        EXPECT_EQ(rules().getBoundPrice(Video, AdType_Video_Bigo_Bid, "three"), 8);
        EXPECT_EQ(rules().getBiddingPoolAdId(AdType_Interstitial_Facebook_Bid, 3), "B");
        EXPECT_EQ(rules().getBiddingPoolAdId(AdType_Interstitial_Facebook_Bid, 0.5), "");

        playTenMinutes();
        seconds(31);
        EXPECT_EQ(allowed(), "A");
        rules().updateGroup();
        EXPECT_EQ(allowed(), "B");
        EXPECT_EQ(rules().getBoundPrice(Interstitial, AdType_Interstitial_Facebook_Bid, "B"), 4.5);
    });
}

TEST_F(ActionsTest, StartPricesOfASetPiece) {
    asset("Country_75ecpm_video.json", R"([{"system_country": "US", "真实p75_ecpm": 2}, 5, {"system_country": 1},
                                           {"system_country": "US", "真实p75_ecpm": 15, "v1": 3.5}])");
    launch([this] {
        const Texts units = unitsWorth({30, 20, 12, 8, 3});
        const auto method = [](const std::string& start) {
            return AdSetPieceDynamicMethod(
                parsed(R"({"value": [0, "x", 1, "3", 5.9, 6], "start_layer_type": ")" + start + "\"}"));
        };
        EXPECT_EQ(method("nearby_avg").getAdSetPieceResult(Video, &units).adIdList, (Texts{"5", "6"}));
        show(Video, {1, 4, 2, 40});
        jump(Day);
        show(Video, {6, 1, 1, 1});
        liveIn("US");
        for (const auto& [start, price] : {std::pair("nearby_avg", 1),
                                           {"country_price", 15},
                                           {"today_initial", 6},
                                           {"three_day_avg_initial", 5},
                                           {"history_first_three_max", 4},
                                           {"last_success_max_layer", 10}})
            EXPECT_EQ(method(start).getStartEcpm(Video), price) << start;
        EXPECT_EQ(method("country_price").findStartLayerIndex(Video, &units), 3);
        EXPECT_EQ(method("nearby_avg").findStartLayerIndex(Video, &units), 0);
        EXPECT_EQ(method("country_price").getAdSetPieceResult(Video, nullptr).adIdList.size(), 6u);

        CountryPriceUtils& countries = *CountryPriceUtils::getInstance();
        asset("Country_75ecpm_video.json", "{}");
        asset("Country_75ecpm_Interstitial.json", R"([{"system_country": "DE"}])");
        countries.reloadConfig();
        EXPECT_EQ(countries.getCountryPrice("US", Video), 3.5);
        EXPECT_EQ(countries.getCountryPrice("DE", Video), 10);
        EXPECT_EQ(countries.getCountryPrice("DE", Interstitial), 0);
    });
}

TEST_F(ActionsTest, HighMidAndLowFollowTheRecentWorth) {
    launch([this] {
        const Texts units = unitsWorth({50, 40, 30, 20, 10});
        const auto choose = [&](const std::string& members) {
            applyRuleSet(R"({"SetPiece": {"layer_type": "high_mid_low", "value": [1, 2, 3, 4, 5])" + members + "}}");
            std::string layers;
            for (const std::string& layer : rules().getSetPieceResult(Video, &units).adIdList) layers += layer;
            return layers;
        };
        const std::string recent = R"(, "ecpm_high": "mix_rolling3_max_mean_ecpm", "ecpm_high_min_threshold": 9)";
        for (const auto& [worths, layers] :
             std::initializer_list<std::pair<std::vector<float>, const char*>>{{{35, 35, 35}, "345"},
                                                                               {{50, 1, 1}, "245"},
                                                                               {{8, 8, 8}, "5"},
                                                                               {{10, 10, 10}, "555"},
                                                                               {{55, 55, 55}, "135"}}) {
            show(Video, worths);
            EXPECT_EQ(choose(recent), layers) << worths[0];
        }
        jump(Day);
        EXPECT_EQ(choose(R"(, "ecpm_high": "prevday_first3_mean_ecpm")"), "345");
        EXPECT_EQ(choose(""), "12345");
        EXPECT_EQ(choose(R"(, "ecpm_high": "guess")"), "125");
        EXPECT_THAT(takeMistakes(),
                    HasSubstr("rule set \"set\": AdSetPieceHighMidLowMethod config error, invalid ecpm high"));
    });
}

TEST_F(ActionsTest, UserGroupsByWorthDayAndCount) {
    launch([this] {
        const json::Value config = parsed(R"({"adShowType": ["VIDEO"], "groups": [
            {"ecpm": 5, "group": "A", "value": [1, "2", null], "day": 1, "count": [2, 4]},
            {"ecpm": 20, "group": "A", "value": [3], "day": 3, "count": [2, -1]},
            {"ecpm": 10, "group": "B", "value": [4], "count": [9]}]})");
        const auto first = [](const UserGroupConfig* group) { return group ? group->adIdList[0] : ""; };
        const AdSetUserGroupMethod byWorth(config);
        for (const auto& [price, layer] : {std::pair(3, "1"), {10, "4"}, {12, "4"}, {25, "3"}})
            EXPECT_EQ(first(byWorth.determineUserGroup(price)), layer) << price;
        const AdSetUserGroupDayHourMethod byDay(config);
        for (const auto& [price, days, count, layer] : {std::tuple(5, 1, 2, "1"),
                                                        {5, 1, 5, ""},
                                                        {4, 1, 2, ""},
                                                        {20, 2, 2, "4"},
                                                        {20, 3, 99, "3"},
                                                        {20, 7, 2, "3"},
                                                        {20, 7, 1, "4"}})
            EXPECT_EQ(first(byDay.determineUserGroupByDayAndCount(price, days, count)), layer) << days << " " << count;

        const auto layers = [&](const std::string& key) {
            applyRuleSet(json::Value(json::Object{{"DynamicSetUserGroupDayHour", config}, {key, config}}).toText());
            EXPECT_EQ(rules().getUserGroupResult(Interstitial), nullptr);
            return rules().getUserGroupAdIdList(Video);
        };
        show(Interstitial, {1, 1, 1, 300});
        EXPECT_EQ(layers("SetUserGroup"), (Texts{"1", "2"}));
        EXPECT_EQ(layers("DynamicSetUserGroup"), Texts());
        EXPECT_EQ(layers("DynamicSetUserGroupDayHour"), Texts{"4"});
        show(Interstitial, {300.5});
        show(Video, {1, 1});
        EXPECT_EQ(layers("DynamicSetUserGroup"), (Texts{"1", "2"}));
        EXPECT_EQ(layers("SetUserGroupDayHour"), Texts());
        EXPECT_EQ(layers("DynamicSetUserGroupDayHour"), (Texts{"1", "2"}));
    });
}

}  // namespace
