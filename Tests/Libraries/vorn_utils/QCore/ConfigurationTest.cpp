#include <filesystem>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "scene_format/VornFile.pb.h"
#include "vorn_utils/QCore/BaseConf.h"
#include "vorn_utils/QCore/SavedFiles.h"

using namespace vornutils;
using testing::ElementsAre;

namespace {

class ConfigurationTest : public testing::Test {
protected:
    void SetUp() override { engine::Files::get().setDataFolder(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }

    std::string write(const std::string& name, const std::string& text) {
        const std::string path = engine::Files::get().getWritablePath() + name;
        base::replaceFile(path, text);
        return path;
    }

    const std::string folder = std::filesystem::temp_directory_path() / ("conf_" + std::to_string(getpid()));
};

}  // namespace

TEST_F(ConfigurationTest, KeysWalkThroughGroups) {
    const BaseConf conf(write("conf.json", R"({ // what the game may change
        "global": { "a": {"b": "x", "": "nameless"}, "n": 5, "list": " 1, 2,", "number": "0.123456789", "a:b": "never",
                    "options": {"speed": "1", "size": "big"} },
        "groups": { "grp_7": {"options": {"speed": "", "size": "small"}} }, /* or not */
        "a:b": "root" })")
                            .c_str());
    ASSERT_TRUE(conf.isValid());
    struct Case {
        const char* key;
        const char* text;
        bool exists;
    };
    for (const Case& c : {Case{"a:b", "x", true},
                          {"a", "", true},
                          {"a:b:c", "", false},
                          {"a:", "nameless", true},
                          {"n", "", true},
                          {"missing", "", false},
                          {"n:deeper", "", false}}) {
        EXPECT_EQ(conf.getConf("global", c.key), c.text) << c.key;
        EXPECT_EQ(conf.hasConf("global", c.key), c.exists) << c.key;
    }
    EXPECT_EQ(conf.getConf("a:b"), "root");
    EXPECT_EQ(conf.getConf("nowhere", "a"), "");
    EXPECT_EQ(conf.getGrpOptions(7, "size"), "small");
    EXPECT_EQ(conf.getGrpOptions(7, "speed"), "1") << "an empty one counts as none";
    EXPECT_EQ(conf.getGrpOptions(8, "size"), "big");
    EXPECT_EQ(conf.getConfAsFloat("global", "number"), 0.1234567f);
    EXPECT_EQ(conf.getConfAsFloat("global", "n"), 0);
    EXPECT_THAT(conf.getConfAsFloatList("global", "list"), ElementsAre(1, 2, 0));
    EXPECT_TRUE(conf.getConfAsFloatList("global", "missing").empty());
}

TEST_F(ConfigurationTest, BrokenFilesAreEmpty) {
    for (const std::string& path :
         {write("broken.json", "{\"global\": {\"a\": \"x\"}"), write("empty.json", ""), std::string("missing.json")}) {
        const BaseConf conf(path.c_str());
        EXPECT_FALSE(conf.isValid());
        EXPECT_EQ(conf.getConf("global", "a"), "");
        EXPECT_FALSE(conf.hasConf("global", "a"));
        EXPECT_TRUE(getConfigWithName(path).isNull());
    }
    EXPECT_EQ(getConfigWithName(write("table.json", R"({"main_sheet": [1]})"))[0].asInt(), 1);
}
TEST_F(ConfigurationTest, MessagesAreReadWholeOrNotAtAll) {
    DrovikInfo::CallbackKeyframe message, read;
    message.set_time(1.5f);
    protobufSave("message.bin", message);
    EXPECT_TRUE(protobufLoad("message.bin", read));
    EXPECT_EQ(read.time(), 1.5f);
    EXPECT_FALSE(protobufLoad("missing.bin", read));
    EXPECT_EQ(read.time(), 1.5f);
    write("message.bin", std::string("\x0D\0\0\x80\x3F\xFF", 6));
    EXPECT_FALSE(protobufLoad("message.bin", read));
    EXPECT_EQ(read.time(), 0);
}
