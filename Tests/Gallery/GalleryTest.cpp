/*
 * Draws the gallery's wall of cards and checks the picture: the colours that the cards promise at
 * their probes, and the same picture after the graphics context was lost.
 */
#include <gmock/gmock.h>

#include "Gallery/Page.h"
#include "Gallery/Wall.h"
#include "Support/Stage.h"
#include "engine/stage/Director.h"

namespace {

struct GalleryTest : tests::DrawnStage {
    GalleryTest() : DrawnStage({1080, 2080}) {}
};

TEST_F(GalleryTest, EveryCardShowsWhatItShould) {
    gallery::Wall* wall = gallery::Wall::create();
    engine::Director::get().runWithScene(wall);
    seconds(1);
    const engine::Image shown = picture();
    EXPECT_THAT(takeComplaints(), testing::IsEmpty());
    for (size_t i = 0; i < wall->getCards().size(); ++i) {
        // The wall's cards and the announced ones are paired by index, so the wall must keep the
        // order of Page::all().
        const gallery::Card& card = gallery::Page::all()[i];
        SCOPED_TRACE(card.title);
        for (const gallery::Probe& probe : card.probes) {
            // A probe is given from the card's middle, the picture in world space.
            const engine::Vec2 place = wall->getCards()[i]->convertToWorldSpace(probe.place);
            expectColors(shown, {{place, probe.color}}, probe.tolerance);
        }
    }
}

TEST_F(GalleryTest, EveryCardComesBackInANewGraphicsContext) {
    engine::Director::get().runWithScene(gallery::Wall::create());
    seconds(1);
    engine::Director::get().setNextDeltaTimeZero();
    frames();  // now materials no longer move with each drawing
    const std::string before = picture().toPng();
    loseContext();
    // Compared as a bool, so that a failure does not print two PNG files.
    EXPECT_TRUE(picture().toPng() == before);
    EXPECT_THAT(takeComplaints(), testing::IsEmpty());
}

}  // namespace
