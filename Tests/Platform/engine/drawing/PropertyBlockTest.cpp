/*
 * Parses texts of nested blocks and checks the tree that comes out: the order of blocks and
 * properties, the kind each value is given, and what remains of a text that breaks off.
 */
#include <gtest/gtest.h>

#include "engine/drawing/PropertyBlock.h"

using namespace engine;

TEST(PropertyBlock, BlocksKeepTheirOrderAndValuesTheirKind) {
    const PropertyBlock all = parseProperties(R"(
// a remark
material shine
{
    technique first { pass { } pass p2 { a = 1 } }
    uniforms {
        text = WORLD
        quoted = "two words"
        one = 0.5        // half
        two = 1, 2
        four = 1,2,3, 4
        five = 1,2,3,4,5
        on = true
        matrix = 1,0,0,0, 0,1,0,0, 0,0,1,0, 7,8,9,1
    }
}
)");
    ASSERT_EQ(all.blocks.size(), 1u);
    const PropertyBlock& material = all.blocks[0];
    EXPECT_EQ(material.space, "material");
    EXPECT_EQ(material.identifier, "shine");
    ASSERT_EQ(material.blocks.size(), 2u);
    ASSERT_EQ(material.blocks[0].blocks.size(), 2u);
    EXPECT_EQ(material.blocks[0].blocks[1].getText("a"), "1");

    const PropertyBlock& uniforms = material.blocks[1];
    // In the order of the text above. The count of numbers decides the kind: one, two, four and
    // sixteen have types of their own, while five stay text. So does "true", which getBool reads
    // on request.
    const PropertyBlock::Value expected[] = {
        "WORLD",          "two words", 0.5f,   Vec2(1, 2),
        Vec4(1, 2, 3, 4), "1,2,3,4,5", "true", Mat4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 7, 8, 9, 1),
    };
    ASSERT_EQ(uniforms.properties.size(), std::size(expected));
    for (size_t i = 0; i < std::size(expected); ++i)
        EXPECT_TRUE(uniforms.properties[i].getValue() == expected[i]) << uniforms.properties[i].key;
    EXPECT_TRUE(uniforms.properties[6].getBool());
}

TEST(PropertyBlock, ACutTextGivesWhatItHolds) {
    const std::string whole = "material m { pass { shader { a = 1 } } b = 2 }";
    // Tries each shorter beginning just to see the parser return; the results are not looked at.
    for (size_t length = 0; length < whole.size(); ++length) parseProperties(whole.substr(0, length), "cut");
    // A missing brace keeps what was read so far, whereas a stray closing one ends the reading
    // before m.
    EXPECT_EQ(parseProperties("m { a = 1").blocks[0].getText("a"), "1");
    EXPECT_TRUE(parseProperties("} m { }").blocks.empty());
}
