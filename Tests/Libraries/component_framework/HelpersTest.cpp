#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/SafeFile.h"
#include "component_framework/CallBackNode.h"
#include "component_framework/ObjectPool.h"
#include "component_framework/PackagedFiles.h"
#include "component_framework/Texts.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"

using namespace ririr;
using testing::ElementsAre;
using testing::Pair;

TEST(Helpers, Texts) {
    struct Case {
        const char *text, *search, *replacement, *result;
        unsigned count;
    };
    for (const Case& c :
         {Case{"aaa", "a", "aa", "aaaaaa", 3}, {"abc", "x", "y", "abc", 0}, {"abc", "", "y", "abc", 0}}) {
        std::string text = c.text;
        EXPECT_EQ(replace_all(text, c.search, c.replacement), c.count);
        EXPECT_EQ(text, c.result);
    }
    EXPECT_THAT(split_str("a b  c ", ' '), ElementsAre("a", "b", "c"));
    EXPECT_TRUE(split_str("", ' ').empty());
}

TEST(Helpers, JsonAsPlainLists) {
    EXPECT_THAT(jsonToIntArray(json::parse("[1.9,\"2\",-3.7]")), ElementsAre(1, 0, -3));
    EXPECT_THAT(jsonToIntArray2(json::parse("[[1],2]")), ElementsAre(ElementsAre(1), ElementsAre()));
    EXPECT_THAT(jsonToStrArray2(json::parse(R"([["a"],5,["b",1]])")),
                ElementsAre(ElementsAre("a"), ElementsAre("b", "")));
    EXPECT_THAT(jsonToMapII(json::parse(R"({"10":1,"2x":7,"x":9})")), ElementsAre(Pair(0, 9), Pair(2, 7), Pair(10, 1)));
    EXPECT_EQ(mapIIToJson({{-1, 5}}).toText(), R"({"-1":5})");
}

TEST(Helpers, PicturesUnderTheirFirstEnding) {
    const std::string folder = std::filesystem::temp_directory_path() / ("pictures_" + std::to_string(getpid()));
    engine::Files::get().setAssetsFolder(folder);
    base::replaceFile(folder + "/ui/a.b/pic.jpg", "");
    EXPECT_EQ(getImagePath("ui/a.b/pic.png"), "ui/a.b/pic.jpg");
    base::replaceFile(folder + "/ui/a.b/pic.webp", "");
    EXPECT_EQ(getImagePath("ui/a.b/pic.png"), "ui/a.b/pic.webp");
    EXPECT_EQ(getImagePath("ui/a.b/pic"), "");
    EXPECT_EQ(getImagePath("plain"), "");
    std::filesystem::remove_all(folder);
}

TEST(DelayedCalls, ComeOnceAndGoBackToThePool) {
    engine::Scheduler& scheduler = engine::Director::get().getScheduler();
    std::string calls;
    CallBackNode* late = addCallBack([&] { calls += "late "; }, 0.5f);
    CallBackNode* early = addCallBack([&] { calls += "early "; }, 0.1f)->setDebugLog("early");
    CallBackNode* stopped = addCallBack([&] { calls += "never "; }, 0.2f);
    stopped->stopCallBack();
    stopped->stopCallBack();
    for (int frame = 0; frame < 60; ++frame) scheduler.update(1.0f / 60);
    EXPECT_EQ(calls, "early late ");
    late->stopCallBack();

    auto& pool = ObjectPoolManager::getInstance().getObjectPool<CallBackNode>();
    for (CallBackNode* expected : {late, early, stopped}) {
        CallBackNode* lent = pool.acquireObject();
        EXPECT_EQ(lent, expected) << "the last one back comes first, each once";
        lent->release();
    }
}
