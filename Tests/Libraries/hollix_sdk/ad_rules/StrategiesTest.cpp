#include "Support/Sdk/AdRules.h"
#include "Support/Sdk/Walks.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyBinary.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyCombination.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyGroupping.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyReduce.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyStatic.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"

namespace {

using namespace ad;
using base::RefPtr;

struct StrategiesTest : AdRules {
    /// Of the one event since the last call, with ";" between; "" without one.
    std::string takeReport(const char* event, const Texts& fields) {
        const json::List events = takeEvents(event);
        EXPECT_LE(events.size(), 1u);
        std::string report;
        for (const std::string& field : events.empty() ? Texts() : fields)
            report += events[0]["vornctm_" + field].asText() + ";";
        return report;
    }
};

TEST_F(StrategiesTest, WalksThatNeedNoRules) {
    launch([] {
        const auto fixed = [](int count) { return PreloadStrategyStatic::create(Video, "p", unitsByPosition(count)); };
        const auto binary = [](int count, int low = 0, int high = -1) {
            return PreloadStrategyBinary::create(Video, "p", unitsByPosition(count), low, high);
        };
        const auto reduce = [](int count, int step, int start, AdShowType format = Video) {
            return PreloadStrategyReduce::create(format, "admob", unitsByPosition(count), step, start);
        };
        const std::tuple<PreloadStrategy*, const char*, const char*> cases[] = {
            {fixed(0), "1", ""},
            {fixed(1), "1", "0"},
            {fixed(2), "1", "0 1"},
            {fixed(2), "0", "0"},
            {fixed(4), "1", "1 2 3"},
            {fixed(5), "0", "2 1 0"},
            {fixed(5), "10", "2 3"},
            {fixed(5), "01", "2 1"},
            {PreloadStrategyStatic::create(Video, "p", {"a", "a", "b"}), "0", "a"},

            {binary(0), "1", ""},
            {binary(1), "1", ""},
            {binary(2), "1", "0"},
            {binary(2), "0", "0"},
            {binary(8), "1", "3 5 6"},
            {binary(8), "0", "3 1"},
            {binary(10, 2, 6), "0", "4 3"},
            {binary(5, 6), "1", ""},

            {reduce(0, 1, 0), "0", ""},
            {reduce(1, 1, 0), "0", "0"},
            {reduce(2, 1, 20), "0", "1 0"},
            {reduce(10, 3, 7), "0", "7 4 1 0"},
            {reduce(10, 3, 6), "0", "6 3 0"},
            {reduce(10, 3, -5), "1", "0"},
            {reduce(10, 0, 2), "0", "2 1 0"},
            {reduce(10, -2, 2), "0", "2 1 0"},
            {reduce(10, 2, 2, Banner), "110", "2 4 6"},
            {reduce(10, 4, 2, Banner), "1", "2 6"},
            {reduce(10, 2, 4, Banner), "01", "4 2"},
            {reduce(10, INT32_MAX, 2, Banner), "1", "2"},
        };
        for (int row = 0; const auto& [strategy, results, requests] : cases) {
            ++row;
            for (int run = 0; run < 2; ++run) EXPECT_EQ(walk(*strategy, results), requests) << "row " << row;
        }
    });
}

TEST_F(StrategiesTest, GroupingRequestsItsLayersUntilOneLoads) {
    launch([this] {
        const Texts units = {"a", "b", "c"};
        const RefPtr strategy(PreloadStrategyGroupping::create(Video, "unity", units));
        const char* const byGroup =
            R"({"SetUserGroup": {"adShowType": ["VIDEO"], "groups": [{"group": "g", "value": [2]}]}})";
        const std::tuple<const char*, const char*, const char*, const char*> cases[] = {
            {R"({"SetPiece": {"value": [3, 9, "x", 1, 2]}})", "01", "c a", "success;3,1;c,a;null;unity;VIDEO;"},
            {R"({"SetPiece": {"value": [3, 9, 1]}})", "0", "c a", "failed;3,9,1;c,a;null;unity;VIDEO;"},
            {R"({"SetPiece": {"value": [0, -2]}})", "1", "", ""},
            {byGroup, "1", "b", "success;2;b;g;unity;VIDEO;"},
            {"{}", "1", "", ""},
        };
        for (const auto& [ruleSet, results, requests, report] : cases) {
            applyRuleSet(ruleSet);
            EXPECT_EQ(walk(*strategy, results), requests) << ruleSet;
            EXPECT_EQ(
                takeReport("Ad_Request_Analytics_Grouping", {"request_result", "involved_layers", "involved_ad_keys",
                                                             "user_group", "platform", "ad_show_type"}),
                report);
        }
        applyRuleSet(R"({"SetPiece": {"value": [2, 1]}})");
        for (const auto& [count, requests] : {std::pair(0, ""), {1, "0"}, {2, "1 0"}}) {
            const Texts few = unitsByPosition(count);
            EXPECT_EQ(walk(*PreloadStrategyGroupping::create(Video, "unity", few), "0"), requests);
        }
    });
}

TEST_F(StrategiesTest, HighMidLowAsksForItsLastLayerEverMoreRarely) {
    launch([this] {
        const Texts units = {"a", "b"};
        RefPtr strategy(PreloadStrategyGroupping::create(Video, "unity", units));
        int retries = 0;
        strategy->_retryCallback = [&] { ++retries; };
        const char* const ruleSet = R"({"SetPiece": {"layer_type": "high_mid_low", "value": [2, 1]}})";
        applyRuleSet(ruleSet);
        EXPECT_EQ(walk(*strategy, "0"), "b a");
        for (const int pause : {2, 4, 8, 16, 32, 64, 64}) {
            seconds(pause - 0.1f);
            EXPECT_TRUE(strategy->_isRetryPending && !strategy->_hasNext) << pause;
            applyRuleSet("{}");  // An open run keeps its layers.
            seconds(0.2f);
            EXPECT_TRUE(strategy->_hasNext && !strategy->_isRetryPending) << pause;
            EXPECT_EQ(strategy->getCurrentAdKey(), "a");
            strategy->onAdPreloadFailed("a");
        }
        EXPECT_EQ(takeEvents("Ad_Request_Analytics_Grouping").size(), 0u);
        strategy->onAdPreloadSuccess("a");
        EXPECT_EQ(takeReport("Ad_Request_Analytics_Grouping", {"request_result", "involved_layers"}), "success;2,1;");

        applyRuleSet(ruleSet);
        walk(*strategy, "0");
        strategy.reset();
        seconds(3);
        EXPECT_EQ(retries, 7);
    });
}

// ---- Combinations, over units that are worth 0 to 11

std::string reduce(const std::string& operation, const std::string& value, const std::string& start = "") {
    return R"({"subStrategy": "reduce", "step_reduce": 4, "start_layer": ")" + start +
           R"(", "layer_adjustment": {"operation": ")" + operation + R"(", "value": )" + value + "}}";
}

std::string binary(const std::string& bottom, const std::string& top) {
    return R"({"subStrategy": "binary", "bottom": ")" + bottom + R"(", "top": ")" + top + "\"}";
}

struct PlansTest : StrategiesTest {
    void plan(const Texts& steps) {
        json::List list;
        for (const std::string& step : steps) list.push_back(parsed(step));
        applyRuleSet(json::Value(json::Object{{"CombinationStrategy", list}}).toText());
    }

    std::string takeResult() {
        return takeReport("Ad_Request_Analytics_Combination",
                          {"final_request_result", "involved_layers", "involved_layer_status"});
    }
};

TEST_F(PlansTest, StepsHandOverToEachOther) {
    launch([this] {
        const Texts units = unitsWorth({0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11});
        show(Video, {3});
        HollixUserData::setLastAdPreloadSuccessEcpm(int(Video), 5.5);
        const std::string fromNine = reduce("fixed", "9"), empty = binary("5", "5"),
                          unknown = R"({"subStrategy": "guess"})";
        const std::string between = binary("reduce_success_layer", "last_fail_reduce_layer");
        const std::tuple<Texts, const char*, const char*, const char*> cases[] = {
            {{}, "1", "", ""},
            {{fromNine, between}, "0110", "9 5 7 8", "failed;10,6,8,9;0,1,1,0;"},
            {{fromNine, between}, "11", "9 10", "success;10,11;1,1;"},
            {{fromNine, between}, "0", "9 5 1 0", "failed;10,6,2,1;0,0,0,0;"},
            {{binary("2", "6"), fromNine}, "001", "4 2 9", "success;5,3,10;0,0,1;"},
            {{fromNine, reduce("fixed", "3")}, "10", "9 3 0", "failed;10,4,1;1,0,0;"},
            {{binary("2", "3"), binary("7", "9")}, "1", "2 3 8", "success;3,4,9;1,1,1;"},

            {{empty, fromNine}, "1", "9", "success;10;1;"},
            {{fromNine, empty, binary("2", "4")}, "1", "9 3", "success;10,4;1,1;"},
            {{fromNine, empty}, "1", "9", "success;10;1;"},
            {{binary("0", "1"), empty}, "0", "1", "failed;2;0;"},
            {{empty, empty}, "1", "", "failed;;;"},
            {{fromNine, binary("20", "30"), binary("2", "4")}, "1", "9 3", "success;10,4;1,1;"},
            {{binary("20", "30"), fromNine}, "1", "", ""},
            {{unknown, fromNine}, "1", "", ""},
            {{fromNine, unknown}, "1", "9", ""},

            {{binary("", "")}, "1", "5 8 9 10", "success;6,9,10,11;1,1,1,1;"},
            {{binary("9", "2147483647")}, "0", "9", "failed;10;0;"},
            {{binary("9", "99999999999")}, "0", "9", "failed;10;0;"},
            {{binary("-3", "40")}, "1", "", "failed;;;"},
            {{binary("last_success_max_layer", "7")}, "0", "6", "failed;7;0;"},
            {{reduce("multiply", "1.5", "nearby_avg_ecpm")}, "1", "5", "success;6;1;"},
            {{reduce("add", "-4", "last_success_max_layer")}, "1", "0", "success;1;1;"},
            {{reduce("add", "1e30", "history_first_three_max_ecpm")}, "1", "11", "success;12;1;"},
            {{reduce("guess", "1", "guess")}, "1", "10", "success;11;1;"},
            {{R"({"subStrategy": "reduce", "start_layer": "today_first_three_max_ecpm"})"},
             "001",
             "3 2 1",
             "success;4,3,2;0,0,1;"},
        };
        for (int row = 0; const auto& [steps, results, requests, report] : cases) {
            SCOPED_TRACE(++row);
            plan(steps);
            EXPECT_EQ(walk(*PreloadStrategyCombination::create(Video, "p", units), results), requests);
            EXPECT_EQ(takeResult(), report);
        }
        EXPECT_THAT(takeMistakes(), testing::HasSubstr("video pool \"p\": 未知的策略类型: guess"));

        plan({fromNine, between});
        for (const auto& [count, requests] : {std::pair(0, ""), {1, "0"}, {2, "1 0"}})
            EXPECT_EQ(walk(*PreloadStrategyCombination::create(Video, "p", unitsByPosition(count)), "01"), requests);
    });
}

TEST_F(PlansTest, APoolGivesUpAfterThreeEmptyRunsInARow) {
    launch([this] {
        plan({reduce("fixed", "0")});
        PreloadStrategy& strategy = *PreloadStrategyCombination::create(Video, "p", {"a"});
        for (const char* result : {"0", "0", "1", "0", "0", "0"}) EXPECT_EQ(walk(strategy, result), "a");
        EXPECT_EQ(takeEvents("Ad_Request_Analytics_Combination").size(), 6u);
        EXPECT_EQ(walk(strategy, "1"), "");
        EXPECT_EQ(takeResult(), "");
    });
}

}  // namespace
