#include <gmock/gmock.h>

#include "StorageTest.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "local_storage/spaces/DataDefault.h"

using ririr::Json11Utils;
using testing::ElementsAre;
using testing::Pair;

namespace {

class JsonStoreTest : public StorageTest {};

class FileStore : public ririr::DataDefault {
public:
    FileStore() { _savesToFile = true; }
};

}  // namespace

TEST_F(JsonStoreTest, GettersAnswerWhatFitsAndTheDefaultOtherwise) {
    Json11Utils store;
    ASSERT_TRUE(store.initWithString(
        R"({"b":true,"n":3.7,"s":"YWI=","l":[1.9,"2",-3.7,[4]],"o":{"10":1,"2x":7,"x":"w"},"p":[1,2,3.5,4],"odd":[1]})"));
    struct Case {
        const char* key;
        bool asBool;
        int asInteger;
        std::string asString, asData;
        size_t ints, members;
    };
    const Case cases[] = {
        {"b", true, 5, "no", "no", 0, 0},  {"n", false, 3, "no", "no", 0, 0}, {"s", false, 5, "YWI=", "ab", 0, 0},
        {"l", false, 5, "no", "no", 4, 0}, {"o", false, 5, "no", "no", 0, 3}, {"missing", false, 5, "no", "no", 0, 0},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.key);
        EXPECT_EQ(store.getBoolForKey(c.key, false), c.asBool);
        EXPECT_EQ(store.getIntegerForKey(c.key, 5), c.asInteger);
        EXPECT_EQ(store.getStringForKey(c.key, "no"), c.asString);
        EXPECT_EQ(store.getDataForKey(c.key, "no"), c.asData);
        EXPECT_EQ(store.getIntArrayForKey(c.key).size(), c.ints);
        json::Object members;
        store.getMapForKey(c.key, members);
        EXPECT_EQ(members.size(), c.members);
    }

    EXPECT_THAT(store.getIntArrayForKey("l"), ElementsAre(1, 0, -3, 0));
    EXPECT_THAT(store.getStringArrayForKey("l"), ElementsAre("", "2", "", ""));
    std::set<int> set{9};
    store.getIntSetForKey("l", set);
    EXPECT_THAT(set, ElementsAre(-3, 1, 9));
    std::map<int, int> numbers{{10, 0}, {11, 1}};
    store.getMap_IntIntForKey("o", numbers);
    EXPECT_THAT(numbers, ElementsAre(Pair(0, 0), Pair(2, 7), Pair(10, 1), Pair(11, 1)));
    std::vector<engine::Vec2> points;
    store.getVec2ListForKey("p", points);
    store.getVec2ListForKey("odd", points);
    EXPECT_THAT(points, ElementsAre(engine::Vec2(1, 2), engine::Vec2(3.5f, 4)));
    EXPECT_THAT(store.dumpString(), testing::HasSubstr(R"("missing":null)"));
}

TEST_F(JsonStoreTest, WritesPlainJsonThatReadsBack) {
    Json11Utils store;
    store.setFloatForKey("float", 0.1f);
    store.setStringForKey("name", "cut Zo\xC3");
    store.setVec2ListForKey("whole", {{1.9f, -1.9f}}, true);
    store.setMap_IntArrForKey("map", {{-1, {1, 2}}});
    store.setMultIntArrayForKey("lists", {{1}, {}});
    const std::string text = store.dumpString();
    EXPECT_EQ(text,
              R"({"float":0.10000000149011612,"lists":[[1],[]],"map":{"-1":[1,2]},"name":"cut Zo�","whole":[1,-1]})");
    EXPECT_TRUE(store.initWithString("[]"));
    EXPECT_EQ(store.dumpString(), "{}");
    EXPECT_FALSE(store.initWithString("{broken"));
    EXPECT_TRUE(store.initWithString(text));
    EXPECT_EQ(store.getStringForKey("name", ""), "cut Zo�");
}

TEST_F(JsonStoreTest, DigitListsTakeSoManyCharactersEach) {
    Json11Utils store;
    struct Case {
        const char* text;
        int width;
        std::vector<int> numbers;
    };
    for (const Case& c :
         {Case{"010_10", 2, {1, 63, 64}}, {"010_10", 4, {}}, {"0+", 2, {62}}, {"", 2, {}}, {"01", 0, {}}}) {
        store.setStringForKey("list", c.text);
        std::vector<int> numbers;
        store.getInt64ListForKey("list", numbers, c.width);
        EXPECT_EQ(numbers, c.numbers) << c.text;
    }
    for (const auto& [value, text] :
         {std::pair(1000, "0Fe"), {0, "000"}, {262143, "___"}, {262144, ".00"}, {-1, "00,"}}) {
        store.setInt64ListForKey("list", {value}, 3);
        EXPECT_EQ(store.getStringForKey("list", ""), text);
    }
}

TEST_F(JsonStoreTest, ChangesAreSavedOnceAndNotForgotten) {
    start();
    FileStore store;
    EXPECT_FALSE(store.readJsonData());
    store.setMainDataKey("player", true);
    const std::string obstacle = engine::Files::get().getWritablePath() + "player.json/";
    base::replaceFile(obstacle + "x", "");
    store.setIntegerForKey("a", 1);
    store.flush();
    std::filesystem::remove_all(obstacle);
    store.flush();
    EXPECT_EQ(inWritable("player.json"), R"({"a":1})") << "what could not be written is written later";

    store.setBackEvent("appEnterBackground");
    store.setBackEvent("another");
    store.setIntegerForKey("a", 2);
    engine::Director::get().getEventDispatcher().dispatchCustomEvent("another");
    EXPECT_EQ(inWritable("player.json"), R"({"a":1})");
    engine::Director::get().getEventDispatcher().dispatchCustomEvent("appEnterBackground");
    EXPECT_EQ(inWritable("player.json"), R"({"a":2})");
    store.clearData();
    store.flush();
    EXPECT_EQ(inWritable("player.json"), R"({"a":2})");
}

TEST_F(JsonStoreTest, AnotherKeyIsAnotherText) {
    engine::Settings::get().set("second", std::string(R"({"a":5})"));
    ririr::DataDefault store;
    store.setIntegerForKey("a", 1);
    store.setMainDataKey("first", false);
    EXPECT_EQ(engine::Settings::get().getText("dat"), R"({"a":1})") << "written where it was made";
    EXPECT_EQ(store.getIntegerForKey("a", 0), 1) << "nothing is stored there, so it stays";
    store.setMainDataKey("second", false);
    EXPECT_EQ(store.getIntegerForKey("a", 0), 5);
}
