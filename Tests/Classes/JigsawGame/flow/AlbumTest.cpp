/*
 * Opens the album over a jigsaw without the rest of the game, and taps, drags and closes it.
 * Pictures before the current one are finished and open on a tap, the others answer with a message
 * box, whose words are collected in boxes. Time passes by frames, so a wait follows each opening
 * or closing before the nodes are looked at. Tests that change the content do so before begin,
 * which launches the jigsaw anew.
 */
#include "JigsawStage.h"
#include "base/SafeFile.h"
#include "host/Table.h"
#include "json/Value.h"

namespace {

using testing::ElementsAre, testing::IsEmpty;

struct AlbumTest : JigsawStage {
    AlbumTest() {
        host::table()->answer(host::NativeUtils, "showMessageBox",
                              [this](std::string title, std::string words) { boxes += title + ": " + words + ", "; });
    }

    void open() {
        tap("pictures");
        seconds(0.5f);
    }

    // The place counts the frames now visible, not the pictures, so after scrolling 0 is another
    // picture. A place beyond them throws instead of tapping elsewhere.
    void tapPicture(int place) { tap(placeOf(shown("frame").at(place))); }

    std::vector<std::string> texts(std::string_view name) const {
        std::vector<std::string> found;
        for (const engine::Node* node : shown(name))
            found.push_back(dynamic_cast<const engine::ShowsText&>(*node).getString());
        return found;
    }

    // Cuts the list to its first pictures and puts the result in a folder that is searched first.
    // It starts from the text read at construction, so a later call can keep more than an earlier
    // one.
    void keepPictures(size_t count) {
        json::Object config = json::parse(_config).asObject();
        const json::List pictures = config["拼图配置"].asList();
        config["拼图配置"] = json::List(pictures.begin(), pictures.begin() + long(count));
        base::replaceFile(dataFolder() + "/JigsawConfig_默认.json", json::Value(config).toText());
        engine::Files::get().addSearchPath(dataFolder() + "/", true);
    }

    std::string boxes;

private:
    const std::string _config = engine::Files::get().readText("JigsawConfig_默认.json");
};

TEST_F(AlbumTest, ShowsWhatIsFinishedCurrentAndLocked) {
    begin(1, 0);
    open();
    EXPECT_EQ(shown("row").size(), 3u);
    EXPECT_THAT(texts("levels"), ElementsAre("Level 1 - 5", "Level 6 - 12", "Level 13 - 20", "Level 21 - 30",
                                             "Level 31 - 40", "Level 41 - 52", "Level 53 - 64"));
    EXPECT_EQ(texts("day").front(), "2024/05/01");
    EXPECT_EQ(shown("drawing").size(), 1u);
    EXPECT_EQ(shown("glowing").size(), 1u);
    // Of seven pictures one is finished and one is current, which leaves 7 - 2 = 5 locked.
    EXPECT_EQ(shown("lock").size(), 5u);
    EXPECT_THAT(takeComplaints(), IsEmpty());
}

TEST_F(AlbumTest, OnlyAFinishedPictureOpens) {
    begin(1, 0);
    open();
    for (const int place : {3, 1, 0}) tapPicture(place);
    EXPECT_EQ(boxes, "提示: 该拼图未解锁, 提示: 该拼图未完成, ");
    seconds(0.6f);
    text("title", "Picture 1");
    text("words/day", "2024/05/01");

    // The open picture lies over the album, so this tap closes it and doesn't reach the locked one
    // below. It shrinks towards the icon and is gone after 0.45 + 0.2 s.
    tapPicture(3);
    seconds(0.45f);
    EXPECT_LT(placeOf(find("flight")).distance(map.icon->getPosition()), 300);
    seconds(0.2f);
    EXPECT_THAT(shown("title"), IsEmpty());
    EXPECT_EQ(boxes, "提示: 该拼图未解锁, 提示: 该拼图未完成, ") << "The picture has swallowed the tap.";
    tap("close");
    seconds(0.4f);
    EXPECT_THAT(shown("wall"), IsEmpty());
    EXPECT_THAT(takeComplaints(), IsEmpty());
}

TEST_F(AlbumTest, TheFirstRowIsWholeHoweverManyThereAre) {
    for (const size_t count : {0, 1, 3, 7}) {
        keepPictures(count);
        begin();
        open();
        ASSERT_EQ(shown("frame").size(), count);
        // Without pictures there is no row, and front() needs one.
        if (count == 0) continue;
        const engine::Node *list = find("list"), *row = shown("row").front();
        const auto corner = [](const engine::Node* node) {
            // The content size taken as a point is the upper right corner, so equal corners mean
            // that the row isn't cut off at the top.
            return node->convertToWorldSpace(node->getContentSize().asPoint());
        };
        EXPECT_EQ(corner(row), corner(list));
        drag({540, 1200}, {540, 600});
        EXPECT_LT(corner(row).y, corner(list).y - 100);
        seconds(2);
        EXPECT_LT(corner(row).distance(corner(list)), 1) << "It comes back.";
    }
}

TEST_F(AlbumTest, ADragScrollsAndOpensNothingAndClippedPicturesTakeNoTap) {
    begin(40, 0);  // 19 rows, more than the pool has
    map.director->preInitAlbumPools(10, 1);
    frames(4);
    open();
    EXPECT_LE(shown("row").size(), 5u);
    // Place 9 is in the fourth row, beyond the edge of the list. Its picture is finished, so a tap
    // that got through would bring up a title.
    tapPicture(9);
    const engine::Vec2 picture = placeOf(shown("frame")[6]);
    drag(picture, picture + engine::Vec2(0, 900), 0.5f);
    seconds(2);
    EXPECT_THAT(shown("title"), IsEmpty());
    EXPECT_NE(texts("levels").front(), "Level 1 - 5");

    for (int i = 0; i < 8; ++i) drag({540, 400}, {540, 1600});
    seconds(2);
    // Eight rounds of 64 levels end at 512. They have 8 * 7 = 56 pictures, which fill 19 rows of
    // three.
    EXPECT_EQ(texts("levels").back(), "Level 501 - 512");
    EXPECT_EQ(boxes, "");
}

TEST_F(AlbumTest, ClosesWhicheverSceneIsMissing) {
    for (const char* scene : {"展示页_主页", "展示页_主页_展示行", "展示页_主页_展示行_奖励物",
                              "展示页_浮层_奖励物展示浮层", "浮层_奖励物浮层"}) {
        SCOPED_TRACE(scene);
        leaveOut("拼图收集模块_" + std::string(scene) + ".drovik");
        begin(1, 0);
        const size_t closed = countNodes();
        map.director->preInitAlbumPools(10, 1);
        open();
        // Taps go to fixed places, as a scene left out takes its named nodes with it.
        for (const engine::Vec2 place : {engine::Vec2(212, 1500), {540, 200}, {990, 1803}}) {
            tap(place);
            seconds(0.7f);
        }
        EXPECT_EQ(countNodes(), closed);
        EXPECT_THAT(takeComplaints(), testing::Not(IsEmpty()));
    }
}

TEST_F(AlbumTest, QuitClosesItAndTheIconStaysAway) {
    begin(1, 0);
    open();
    tapPicture(0);
    map.director->quit();
    // Drawing after quit must not bring the icon back.
    map.director->draw();
    seconds(1);
    for (const char* name : {"wall", "title", "pictures"}) EXPECT_THAT(shown(name), IsEmpty()) << name;
    see("sill");
}

}  // namespace
