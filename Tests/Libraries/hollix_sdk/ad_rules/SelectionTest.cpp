#include "Support/Sdk/AdRules.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"

namespace {

using testing::HasSubstr;

struct SelectionTest : AdRules {
    static std::string file(const std::string& groups, const std::string& ruleSets = "") {
        return R"({"version": "7", "global_config": {"bidding_pool": []}, "groups": [)" + groups +
               R"(], "ruleSet": {)" + ruleSets + "}}";
    }

    static std::string fixedFloor(const char* price) {
        return R"("BoundPrice": [{"type": "ActiveDayFix", "target": {"adShowType": "VIDEO"}, "value": [{"activeDay": 0, "bound": )" +
               std::string(price) + "}]}]";
    }

    static float videoFloor() { return rules().getBoundPrice(Video, ad::AdType::AdType_Video_Admob, "unit"); }

    Texts takeSummaries() {
        Texts summaries;
        for (const json::Value& event : takeEvents("UpdateAdRuleGroups"))
            summaries.push_back(event["vornctm_active_groups"].asText());
        return summaries;
    }

    void endHotUpdate(bool success, const std::string& changed) {
        HXHotUpdate::HotUpdateController::getInstance()->hotUpdateEndObservers(
            {.success = success, .changedFiles = {changed}});
        frames(2);
    }
};

TEST_F(SelectionTest, EachNamespaceHasItsBestGroupAndAChangeIsReportedOnce) {
    std::string equals;
    for (int i = 0; i < 40; ++i) equals += R"(, {"name": "tie )" + std::to_string(i) + R"(", "namespace": "ties"})";
    asset("ad_rule.json", file(R"(
        {"name": "low", "priority": "99", "ruleSets": ["a", "b"]},
        {"name": "high", "namespace": "default", "priority": 1.9, "condition": {"type": "video_show_count", "value": 1}},
        {"name": "never", "namespace": "empty", "condition": {"type": "video_show_count", "value": 9}})" +
                               equals));
    launch([this] {
        EXPECT_EQ(rules().getVersion(), "7");
        EXPECT_EQ(rules().getGroupName(), "low");
        EXPECT_EQ(rules().getRuleSetNameStr(), "a,b,");
        show(Video, {1});
        EXPECT_EQ(rules().getGroupName(), "low");
        rules().updateGroup();
        rules().updateGroup();
        frames(2);
        EXPECT_EQ(takeSummaries(), (Texts{"default:low;ties:tie 0", "default:high;ties:tie 0"}));
    });
    launch([this] {
        EXPECT_EQ(rules().getActiveGroupsByNamespace(),
                  (std::map<std::string, std::string>{{"default", "high"}, {"ties", "tie 0"}}));
        frames(2);
        EXPECT_EQ(takeSummaries(), Texts());
    });
}

TEST_F(SelectionTest, TheLastRuleSetWinsItsKindAndNamespacesCombine) {
    launch([this] {
        const std::string sets =
            R"("nine": {"StopPreload": {"adShowType": ["BANNER"]}, "SetPiece": {"value": [9]}, )" + fixedFloor("9") +
            R"(}, "two": {)" + fixedFloor("2") + R"(}, "negative": {)" + fixedFloor("-1") +
            R"(}, "five": {"SetPiece": {"value": [5]}, "CombinationStrategy": [{"subStrategy": "binary"}], )" +
            fixedFloor("5") + R"(}, "plan": {"CombinationStrategy": [{"subStrategy": "reduce"}]})";
        loadRules(file(R"({"ruleSets": ["nine", "two"]})", sets));
        EXPECT_EQ(videoFloor(), 2);
        EXPECT_TRUE(rules().adShowTypeStopShow(Banner));
        EXPECT_FALSE(rules().adShowTypeStopShow(Video));
        EXPECT_EQ(rules().getCombinationStrategyConfig(Video, ""), nullptr);

        loadRules(file(R"({"ruleSets": ["nine", "two"]}, {"namespace": "a", "ruleSets": ["five"]},
                          {"namespace": "z", "ruleSets": ["plan"]})",
                       sets));
        EXPECT_EQ(videoFloor(), 5);
        EXPECT_EQ(rules().getSetPieceAdIdList(Video), Texts{"5"});
        EXPECT_EQ(rules().getCombinationStrategyConfig(Video, "z")->subStrategies[0].subStrategy, "reduce");
        EXPECT_EQ(rules().getCombinationStrategyConfig(Video, "default")->subStrategies[0].subStrategy, "binary");
        EXPECT_EQ(rules().getCombinationStrategyConfig(Unknown, "z"), nullptr);

        loadRules(file(R"({"ruleSets": ["negative"]})", sets));
        EXPECT_EQ(videoFloor(), 0);
        EXPECT_FALSE(rules().getSetPieceResult(Video).isValid);
    });
}

TEST_F(SelectionTest, MistakesAreHeardOnceForEachLoadAndSpareTheRest) {
    const std::string text = file(R"(
        {"name": "typo", "priority": 3, "condition": {"type": "sesion_count"}, "ruleSets": []},
        {"name": "sets", "priority": 2, "condition": {"type": "login_day", "operator": "IN", "value": 0}, "ruleSets": []},
        {"name": "good", "condition": {}, "ruleSets": ["gone", "floor"]})",
                                  R"("floor": {"StopPreload": {"adType": ["x"]}, )" + fixedFloor("3") + "}");
    asset("ad_rule.json", text);
    launch([&] {
        for (int load = 0; load < 2; ++load) {
            rules().updateGroup();
            EXPECT_EQ(videoFloor(), 3);
            EXPECT_EQ(takeMistakes(),
                      "group \"typo\": AdRuleGroupCondition config error, invalid type, "
                      "rule set \"floor\": AdBanFixAdTypeMethod config error, invalid ad type, "
                      "group \"good\": 【ADRule】配置文件中存在不存在的ruleSet \"gone\", "
                      "group \"sets\": Unsupported operation for type");
            rules().init();
        }
        takeMistakes();
        loadRules(text.substr(0, text.size() / 2));
        EXPECT_THAT(takeMistakes(), HasSubstr("ad_rule.json: 【ADRule】配置文件解析出错"));
        EXPECT_EQ(videoFloor(), 0);
        EXPECT_EQ(rules().getVersion(), "");
        seconds(31);  // The job of the floor that is gone must not run.

        loadRules(R"({"groups": [{"name": "without rule sets"}]})");
        EXPECT_EQ(rules().getGroupName(), "");
    });
}

TEST_F(SelectionTest, AHotUpdateReloadsOnlyAFileThatWasThereAtFirst) {
    launch([this] {
        rules();
        asset("ad_rule.json", file(R"({"name": "old"})"));
        endHotUpdate(true, "ad_rule.json");
        EXPECT_EQ(rules().getGroupName(), "");
    });
    launch([this] {
        rules();
        asset("ad_rule.json", file(R"({"name": "new"})"));
        endHotUpdate(false, "ad_rule.json");
        endHotUpdate(true, "ad.json");
        EXPECT_EQ(rules().getGroupName(), "old");
        endHotUpdate(true, "ad_rule.json");
        EXPECT_EQ(rules().getGroupName(), "new");
    });
}

}  // namespace
