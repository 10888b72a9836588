#include <gtest/gtest.h>

#include "drovik/reader/Geometry.h"

using namespace drovik;
using engine::Size, engine::Vec2;

TEST(SceneGeometry, MeasuresPositionsFromCornersInUnits) {
    const struct {
        Vec2 stored;
        int corner, xUnit, yUnit;
        float scale;
        Size container;
        Vec2 place;
    } cases[] = {
        {{10, 20}, 0, 0, 0, 2, {100, 50}, {20, 40}},   {{10, 20}, 2, 0, 0, 1, {100, 50}, {90, 30}},
        {{50, 25}, 0, 2, 2, 1, {200, 80}, {100, 20}},  {{50, 25}, 1, 2, 2, 1, {200, 80}, {100, 60}},
        {{50, 0}, 0, 2, 0, 1, {301, 80}, {150.5f, 0}}, {{10, 5}, 0, 1, 1, 3, {100, 50}, {30, 15}},
        {{10, 5}, 3, 7, 0, 1, {100, 50}, {100, 5}},    {{10, 5}, 5, 0, 0, 1, {100, 50}, {10, 5}},
    };
    for (const auto& row : cases) {
        setResolutionScale(row.scale);
        const Vec2 place = getAbsolutePosition(1, row.stored, PositionReferenceCorner(row.corner),
                                               PositionUnit(row.xUnit), PositionUnit(row.yUnit), row.container);
        EXPECT_EQ(place, row.place) << place.x << ", " << place.y;
    }
    setResolutionScale(1);
}

TEST(SceneGeometry, MeasuresSizes) {
    const Size container(320, 480);
    const auto size = [&](int widthUnit, int heightUnit) {
        return getAbsoluteSize(1, {10, 10}, SizeUnit(widthUnit), SizeUnit(heightUnit), container);
    };
    EXPECT_EQ(size(3, 4), Size(310, 470));
    EXPECT_EQ(size(2, 9), Size(32, 0));
    setResolutionScale(2);
    EXPECT_EQ(size(0, 3), Size(20, 460));
    setResolutionScale(1);
}

TEST(SceneGeometry, KnowsTheOlderForm) {
    EXPECT_EQ(getAbsolutePosition({50, 33.3f}, PositionType::Percent, {201, 100}), Vec2(100, 33));
    EXPECT_EQ(getAbsolutePosition({10, 20}, PositionType::TopLeft, {100, 50}), Vec2(10, 30));
    EXPECT_EQ(getAbsolutePosition({10, 20}, PositionType(6), {100, 50}), Vec2());
}
