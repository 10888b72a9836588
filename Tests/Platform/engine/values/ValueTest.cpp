/*
 * Checks the loosely typed Value, the parsing of geometry from text, the retaining containers and
 * the inverse of transforms. Values are read as each kind in turn from one table. The other tests
 * look at the edges: missing entries, broken text, null pointers and matrices without a true
 * inverse.
 */
#include <gtest/gtest.h>

#include "engine/values/Containers.h"
#include "engine/values/Parse.h"
#include "engine/values/Value.h"

using namespace engine;

TEST(Value, ReadsAsAnyKind) {
    // Fractions are cut towards zero, and 1e20 stops at the largest int. Text gives the number it
    // starts with, and its digits after the seventh decimal are dropped, not rounded. Text such as
    // "none" counts as true, "0" as false.
    const struct {
        Value value;
        int asInt;
        float asFloat;
        bool asBool;
        std::string asString;
    } cases[] = {
        {{}, 0, 0, false, ""},
        {300, 300, 300, true, "300"},
        {-2.9f, -2, -2.9f, true, "-2.9"},
        {1e20, 2147483647, 1e20f, true, "1e+20"},
        {true, 1, 1, true, "true"},
        {"12.7 coins", 12, 12.7f, true, "12.7 coins"},
        {"0.123456789", 0, 0.1234567f, true, "0.123456789"},
        {"none", 0, 0, true, "none"},
        {"0", 0, 0, false, "0"},
        {Value::List{1, 2}, 0, 0, false, ""},
    };
    for (const auto& row : cases) {
        EXPECT_EQ(row.value.asInt(), row.asInt) << row.asString;
        EXPECT_EQ(row.value.asFloat(), row.asFloat) << row.asString;
        EXPECT_EQ(row.value.asBool(), row.asBool) << row.asString;
        EXPECT_EQ(row.value.asString(), row.asString);
    }
    // Just the lowest eight bits stay: 263 becomes 7.
    EXPECT_EQ(Value(256 + 7).asByte(), 7);
}

TEST(Value, CopiesAreDeepAndMissingEntriesAreNull) {
    Value value;
    value["list"].list().push_back("first");
    Value copy = value;
    copy["list"].list()[0] = "changed";
    // Reading through a const reference answers null for what is missing and adds nothing, so the
    // map still has one entry.
    const Value& read = value;
    EXPECT_EQ(read["list"][0].asString(), "first");
    EXPECT_TRUE(read["list"][7].isNull());
    EXPECT_TRUE(read["missing"]["deeper"].isNull());
    EXPECT_EQ(value.asMap().size(), 1u);
    // Without const, the same look-up creates the entry, and the map grows from 1 to 2.
    EXPECT_TRUE(value["missing"].isNull());
    EXPECT_EQ(value.asMap().size(), 2u);
    // The source is a part of the value being replaced, so it must be preserved until the
    // assignment is done.
    value = value["list"];
    EXPECT_EQ(std::as_const(value)[0].asString(), "first");
}

TEST(Parse, ReadsGeometryOfPropertyLists) {
    EXPECT_EQ(parsePoint("{-1.5, 2}"), Vec2(-1.5f, 2));
    EXPECT_EQ(parseRect("{{1,2},{3,4}}"), Rect(1, 2, 3, 4));
    // What was read before the text broke off is kept; the missing size is zero.
    EXPECT_EQ(parseRect("{{1,2}"), Rect(1, 2, 0, 0));
    EXPECT_EQ(parseSize("nonsense"), Size());
}

TEST(Containers, CopiesRetain) {
    struct Thing : Ref {};
    const auto thing = make<Thing>(), other = make<Thing>();
    const Vector<Thing> list{other, thing};
    const Vector<Thing> copy = list;
    // One reference is held by the local pointer and one by each of the two lists.
    EXPECT_EQ(thing->getReferenceCount(), 3u);
    EXPECT_EQ(indexOf(copy, thing.get()), 1);
    EXPECT_EQ(indexOf<Thing>(copy, nullptr), -1);
    const Map<std::string, Thing> map{{"a", thing}};
    EXPECT_EQ(find<std::string>(map, "a"), thing.get());
    EXPECT_EQ(find<std::string>(map, "b"), nullptr);
}

TEST(Geometry, ALostAxisStillHasAFiniteInverse) {
    // A scale of 0 loses the x axis, so the determinant is 0 and a plain inverse would divide by
    // it.
    const Mat4 flat = glm::scale(glm::rotate(Mat4(1), 1.f, Vec3(0, 0, 1)), Vec3(0, 2, 1));
    for (const Mat4& transform : {flat, Mat4(0), glm::scale(Mat4(1), Vec3(0))}) {
        const Vec2 point = transformed({100, 50}, inverse(transform));
        EXPECT_TRUE(std::isfinite(point.x) && std::isfinite(point.y));
    }
    const Vec2 there = transformed({3, 4}, glm::rotate(Mat4(1), 1.f, Vec3(0, 0, 1)));
    EXPECT_EQ(transformed(there, inverse(glm::rotate(Mat4(1), 1.f, Vec3(0, 0, 1)))), Vec2(3, 4));
}
