#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "text/batching/TexBatchService.h"
#include "text/batching/areas/ByteTexts.h"
#include "text/batching/areas/DataDefault.h"
#include "text/batching/areas/ReaderTool.h"
#include "text/batching/fonts/CodePoints.h"
#include "text/batching/fonts/VornFontTool.h"

using namespace mtp;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(LargeNumbers, TakeBothForms) {
    const uint64_t large = 0xFEDCBA9876543210;
    Json11Utils store;
    std::vector<uint64_t> values;
    store.setUInt64ListForKey("fixed", {1, 64}, 2);
    EXPECT_EQ(store.getStringForKey("fixed", ""), "0110");
    store.getUInt64ListForKey("fixed", values, 3);
    EXPECT_THAT(values, IsEmpty());

    store.setHeaderLengthUInt64ListForKey("short", {0, 5, 64});
    EXPECT_EQ(store.getStringForKey("short", ""), "000150210");
    store.setHeaderLengthUInt64ListForKey("short", {0, 5, large});
    store.getHeaderLengthUInt64ListForKey("short", values);
    store.setUInt64ListForKey("fixed", {large}, 11);
    store.getUInt64ListForKey("fixed", values, 11);
    EXPECT_THAT(values, ElementsAre(0, 5, large, large));
}

TEST(ByteTexts, KeepEveryByte) {
    const std::string bytes("a\0b\xFF", 4);
    EXPECT_EQ(Base64String2ProtobufString(ProtobufString2Base64String(bytes)), bytes);
    EXPECT_EQ(Base64String2ProtobufString(""), "");
}

TEST(FontPage, LaysLettersOutInASquare) {
    FontPlan font{.spacingX = 2, .spacingY = 3};
    const auto letter = [](float width) { return engine::Glyph{.rect = {0, 0, width, 12}, .advance = 11}; };
    font.letters = {{'A', letter(10)}};
    EXPECT_EQ(VornFontTool::generateCharacterMapMinimum(font).width, 12);
    EXPECT_EQ(VornFontTool::generateCharacterMapMinimum(font).height, 18);
    font.letters = {{'A', letter(30)}, {'B', letter(10)}, {'C', letter(10)}};
    EXPECT_THAT(VornFontTool::generateCharacterMapMinimum(font).lines,
                ElementsAre(ElementsAre('A'), ElementsAre('B', 'C')));
    EXPECT_THAT(VornFontTool::generateCharacterMap(font).lines, ElementsAre(ElementsAre('A', 'B'), ElementsAre('C')));
    EXPECT_EQ(VornFontTool::generateCharacterMap(font).width, 26);
}

TEST(CodePoints, OfBrokenTextsAreAscii) {
    CodePoints points;
    stringInsertToUtf32CodePoint("a\xFF中", points);
    EXPECT_EQ(codePointSetToUtf8String(points), "a");
    EXPECT_TRUE(isInCharSet("abc", "cab"));
    EXPECT_FALSE(isInCharSet("abd", "cab"));
    EXPECT_TRUE(isInCharSet("", ""));
}

struct StoresTest : tests::Stage {};

TEST_F(StoresTest, AFailedWriteIsMadeUpForByTheNextFlush) {
    struct Store : DataDefault {
        Store() { _savesToFile = true; }
        std::string getFilePath() const override { return path; }
        std::string path;
    } store;
    store.path = "/proc/none/store.json";
    store.setIntegerForKey("count", 3);
    store.flush();
    store.path = dataFolder() + "/store.json";
    store.flush();
    EXPECT_EQ(engine::Files::get().readText(store.path), R"({"count":3})");
    takeComplaints();
}

TEST_F(StoresTest, ScenesAreFiledWhenTheyAreSeenFirst) {
    ReaderTool tool;
    EXPECT_EQ(tool.getAreaIdByDrovikName("ui/Shop.drovik"), "");
    EXPECT_EQ(tool.getAreaIdByDrovikName("ui/Shop.drovik"), "default");
    tool.addDrovikVector2Area("a", {"ui/Shop.drovik", "ui/Map.drovik"});
    EXPECT_EQ(tool.getAreaIdByDrovikName("ui/Shop.batchdrovik"), "a");

    __TextureBatchService_Enable = false;
    EXPECT_EQ(tool.getAreaIdByDrovikName("ui/Map.drovik"), "");
    __TextureBatchService_Enable = true;
}
