#include <climits>
#include <cmath>
#include <set>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "json/Value.h"

using json::Value;

TEST(Json, ReadsWhatIsThereAndAnswersTheDefaultOtherwise) {
    const Value all = json::parse(
        R"({"null":null,"bool":true,"whole":5000000000,"fraction":-3.7,"text":"a\u00e9","list":[1,"2"],"object":{"x":1}})");
    struct Case {
        const char* member;
        bool asBool;
        int asInt;
        int64_t asInt64;
        double asNumber;
        std::string asText;
        size_t items, members;
    };
    const Case cases[] = {
        {"null", true, 7, 7, 7.5, "", 0, 0},        {"missing", true, 7, 7, 7.5, "", 0, 0},
        {"bool", true, 7, 7, 7.5, "", 0, 0},        {"whole", true, INT_MAX, 5000000000, 5e9, "", 0, 0},
        {"fraction", true, -3, -3, -3.7, "", 0, 0}, {"text", true, 7, 7, 7.5, "aé", 0, 0},
        {"list", true, 7, 7, 7.5, "", 2, 0},        {"object", true, 7, 7, 7.5, "", 0, 1},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.member);
        const Value& value = all[c.member];
        EXPECT_EQ(value.asBool(true), c.asBool);
        EXPECT_EQ(value.asInt(7), c.asInt);
        EXPECT_EQ(value.asInt64(7), c.asInt64);
        EXPECT_EQ(value.asNumber(7.5), c.asNumber);
        EXPECT_EQ(value.asText(), c.asText);
        EXPECT_EQ(value.asList().size(), c.items);
        EXPECT_EQ(value.asObject().size(), c.members);
    }
    EXPECT_EQ(all["list"][1].asText(), "2");
    EXPECT_TRUE(all["list"][2]["deeper"][0].isNull());
    EXPECT_TRUE(all.has("null"));
    EXPECT_FALSE(all.has("missing"));
    EXPECT_EQ(json::parse("1e300").asInt64(), INT64_MAX);
    Value part = json::parse(R"({"outer":{"inner":"text"}})");
    for (const char* member : {"outer", "inner"}) part = part[member];
    EXPECT_EQ(part.asText(), "text");
}

TEST(Json, NamesWhatDoesNotParse) {
    const std::string deep(100000, '[');
    for (const std::string text :
         {"", "{", "[1,]", "{\"a\":1}x", "'a'", "01", "\"\\q\"", "/**/1", "nul", deep.c_str()}) {
        std::string error;
        EXPECT_TRUE(json::parse(text, &error).isNull());
        EXPECT_FALSE(error.empty()) << text.substr(0, 20);
    }

    const std::string whole = R"({"text": "é\u00e9", "list": [1.5e3, true, null], "object": {"a": -1}})";
    for (size_t size = 0; size < whole.size(); ++size) EXPECT_TRUE(json::parse(whole.substr(0, size)).isNull()) << size;

    std::string error = "from before";
    const Value commented = json::parse("{ // line\n\"a\": /* block */ 1}", &error, json::Comments::Skipped);
    EXPECT_EQ(error, "");
    EXPECT_EQ(commented["a"].asInt(), 1);
}

TEST(Json, WritesCompactTextThatCanBeReadAgain) {
    const json::Object object{{"b", 1},
                              {"a", json::List{true, nullptr, 0.1f, 3.0, -1e-7}},
                              {"Z", "\"\\\n\x01"},
                              {"é", std::vector<std::string>{"x", "y"}.size()},
                              {"inf", INFINITY}};
    const std::string text = Value(object).toText();
    EXPECT_EQ(
        text,
        R"({"Z":"\"\\\n\u0001","a":[true,null,0.10000000149011612,3,-9.9999999999999995e-08],"b":1,"inf":null,"é":2})");
    EXPECT_EQ(json::parse(text).toText(), text);
    EXPECT_EQ(Value(std::set<int>{2, 1}).toText(), "[1,2]");
    EXPECT_EQ(Value(3), Value(3.0));

    const Value broken = json::parse(Value(json::Object{{"name", "Zo\xC3"}}).toText());
    EXPECT_EQ(broken["name"].asText(), "Zo\uFFFD");
    EXPECT_EQ(json::parse("[\"Zo\xC3\",5]")[1].asInt(), 5) << "a file from elsewhere may hold such a text too";
}

TEST(JsonSpacing, BlanksFollowCommasAndColonsOutsideOfTexts) {
    EXPECT_EQ(json::parse(R"({"b":[1,{"c":"x,y:z"}],"a":{}})").toText(json::Spacing::Blanks),
              R"({"a": {}, "b": [1, {"c": "x,y:z"}]})");
}
