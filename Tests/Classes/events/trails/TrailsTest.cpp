#include "Trails.h"

namespace {

TEST_F(Trails, TheButterflyTakesTheCloversPlaceInItsGroup) {
    setGroup(33);
    beginAt(7);
    start([&] {
        EXPECT_TRUE(waitFor("butterfly_treasure"));
        EXPECT_FALSE(sees("clover_treasure"));
    });
}

class LostScene : public Trails, public testing::WithParamInterface<std::pair<const char*, const char*>> {};

TEST_P(LostScene, NeverCostsTheMapItsButtons) {
    const auto [name, scene] = GetParam();
    open(name);
    loseScenes(name + std::string(".json"), {scene});
    start([&, name = name] {
        waitForMap();
        win();
        waitForMap();
        openPage(name);
        wait(2);
        if (sees("frame/close")) closePage();
        waitForMap();
        EXPECT_GT(countLines("lost_"), 0);
        tap("play");
        EXPECT_TRUE(waitFor("pause"));
    });
}

INSTANTIATE_TEST_SUITE_P(Trails, LostScene,
                         testing::Values(std::pair("tile_pass", "tile_pass/page"),
                                         std::pair("tile_pass", "tile_pass/row"),
                                         std::pair("tile_pass", "tile_pass/token"),
                                         std::pair("island_treasure", "island/page"),
                                         std::pair("island_treasure", "island/raft")));

}  // namespace
