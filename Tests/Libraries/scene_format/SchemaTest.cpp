#include <gtest/gtest.h>

#include "scene_format/VornFile.pb.h"

using namespace DrovikInfo;

namespace {

std::string hex(const google::protobuf::MessageLite& message) {
    std::string text;
    char digits[4];
    for (const unsigned char byte : message.SerializeAsString()) {
        snprintf(digits, sizeof digits, "%02X ", byte);
        text += digits;
    }
    if (!text.empty()) text.pop_back();
    return text;
}

const std::string MinusOne = "FF FF FF FF FF FF FF FF FF 01";

}  // namespace

TEST(Schema, StoresValuesInTheBytesThatOldFilesHave) {
    VornFile file;
    file.set_autoplaysequenceid(-1);
    EXPECT_EQ(hex(file), "20 " + MinusOne);

    Node node;
    node.set_classname(1);
    node.add_children();
    EXPECT_EQ(hex(node), "08 01 AA 06 00");

    Value value;
    EXPECT_EQ(hex(value), "");
    value.set_intvalue(0);
    EXPECT_EQ(hex(value), "08 00");
    value.set_stringvalue("");
    EXPECT_EQ(hex(value), "E2 01 00");
    value.set_togglegroup(-1);
    EXPECT_EQ(hex(value), "A0 02 " + MinusOne);

    MaterialBall ball;
    (*ball.mutable_params())["k"] = 0;
    EXPECT_EQ(hex(ball), "12 08 0A 01 6B 15 00 00 00 00");

    FontI18n fonts;
    (*fonts.mutable_value())[""] = 0;
    EXPECT_EQ(hex(fonts), "12 04 0A 00 10 00");

    Keyframe keyframe;
    keyframe.mutable_easing();
    EXPECT_EQ(hex(keyframe), "12 00");
}

TEST(Schema, LastOfSeveralMembersWins) {
    Value value;
    ASSERT_TRUE(value.ParseFromString(std::string("\x15\0\0\x80\x3F\x08\x05", 7)));
    EXPECT_EQ(value.attri_case(), Value::kIntValue);
    EXPECT_EQ(value.intvalue(), 5);
    EXPECT_EQ(value.floatvalue(), 0);
}
