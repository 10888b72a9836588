#include "Crossing.h"
#include "bake/files/BakeFile.h"

using bake::BakeFile;

TEST(BakeCrossing, AFileIsReadByItsTail) {
    crossing::expectCall("getLastTwoIntegers(x.vb); loadData(x.vb, 3, 9); loadData(x.vb, 0, 3)", [] {
        const BakeFile file = BakeFile::read("x.vb", BakeFile::Reading::Tail);
        ASSERT_TRUE(file.index.contains("a"));
        EXPECT_EQ(file.readRecord(file.index.at("a")), "\1\2\3");
    });
}
