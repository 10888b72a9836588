/*
 * Checks labels with bitmap fonts, system fonts and font files: their size, line breaks,
 * alignment, colours and the caching behind them. Most bitmap tests use a font of plain squares
 * that the fixture writes to the writable folder, so sizes can be added up by hand and letters
 * recognised by their colour. Text and settings go into a label, and the result is read from its
 * content size or from the rendered picture. The tests of outline fonts compare sizes and count
 * lit pixels instead, since the shapes of their letters aren't fixed here.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"
#include "engine/text/BitmapFont.h"
#include "engine/text/Label.h"
#include "engine/text/OutlineFont.h"
#include "fonts/Face.h"

using namespace engine;

namespace {

/// A font of plain squares: "a" is red and 10 wide, "b" is blue and 20 wide, '"' is green and 5 wide.
constexpr const char* Squares =
    "info face=\"Squares\" size=20 spacing=1,2\n"
    "common lineHeight=20 base=16 scaleW=64 scaleH=32 pages=1\n"
    "page id=0 file=\"squares.png\"\n"
    "chars count=4\n"
    "char id=32 x=0 y=0 width=0 height=0 xoffset=0 yoffset=0 xadvance=10 page=0 chnl=0 letter=\" \"\n"
    "char id=34 x=40 y=4 width=5 height=10 xoffset=0 yoffset=5 xadvance=5 page=0 chnl=0 letter=\"\"\"\n"
    "char id=97 x=4 y=4 width=10 height=10 xoffset=0 yoffset=5 xadvance=10 page=0 chnl=0 letter=\"a\"\n"
    "char id=98 x=16 y=4 width=20 height=10 xoffset=0 yoffset=5 xadvance=20 page=0 chnl=0 letter=\"b\"\n"
    "kernings count=1\n"
    "kerning first=98 second=98 amount=-2\n";

// The far edges are left out: {4, 4, 10, 10} fills 4 to 13 both ways. The rectangle isn't cut to
// the image, so callers must stay within it.
void fill(Image& image, const Rect& rect, Color3B color) {
    for (int y = int(rect.minY()); y < int(rect.maxY()); ++y) {
        for (int x = int(rect.minX()); x < int(rect.maxX()); ++x) {
            const uint8_t pixel[] = {color.r, color.g, color.b, 255};
            std::copy(pixel, pixel + 4, image.getPixel(x, y));
        }
    }
}

constexpr Color3B Red{255, 0, 0}, Blue{0, 0, 255}, Green{0, 255, 0};

struct LabelTest : tests::DrawnStage {
    LabelTest() {
        Files& files = Files::get();
        folder = files.getWritablePath();
        // Makes the plain name "squares.fnt" lead to the file written next.
        files.addSearchPath(folder, true);
        files.write(folder + "squares.fnt", Squares);
        Image page(64, 32);
        // These rectangles repeat x, y, width and height of the characters 97, 98 and 34 in
        // Squares; a change in one place needs the same in the other.
        fill(page, {4, 4, 10, 10}, Red);
        fill(page, {16, 4, 20, 10}, Blue);
        fill(page, {40, 4, 5, 10}, Green);
        page.savePng(folder + "squares.png");
    }

    Label* squares(const std::string& text) {
        Label* label = add(Label::createWithBMFont("squares.fnt", text));
        // The lower left corner as anchor lets the tests count points from the label's position.
        label->setAnchorPoint({0, 0});
        return label;
    }

    std::string folder;
};

}  // namespace

TEST_F(LabelTest, TheSizeIsRightAfterEachSetter) {
    Label* label = squares("aab a");
    // Three "a" of 10, one "b" of 20 and a space of 10 make 60; one line is 20 high.
    EXPECT_EQ(label->getContentSize(), Size(60, 20));
    label->setString("bb\"");
    // The kerning draws the second "b" back by 2: 20 - 2 + 20 + 5 = 43.
    EXPECT_EQ(label->getContentSize(), Size(43, 20));
    label->setString("a\nab");
    // The wider line decides the width, and two lines of 20 give the height.
    EXPECT_EQ(label->getContentSize(), Size(30, 40));
    label->setLineSpacing(3);
    // The spacing counts between lines, so two lines add it once.
    EXPECT_EQ(label->getContentSize(), Size(30, 43));
    label->setBMFontSize(40);
    // The font is made for 20, so 40 doubles the letters and lines, but not the spacing: 2 * 40 +
    // 3 = 83.
    EXPECT_EQ(label->getContentSize(), Size(60, 83));
    EXPECT_EQ(label->getBoundingBox(), Rect(0, 0, 60, 83));
    label->setDimensions(100, 0);
    // A given width replaces the measured one, while a height of 0 leaves the height to the text.
    EXPECT_EQ(label->getContentSize(), Size(100, 83));
    label->setString("");
    // An empty text has no size, even though a width of 100 is still set.
    EXPECT_EQ(label->getContentSize(), Size(0, 0));
}

TEST_F(LabelTest, BreaksLinesAtTheGivenWidth) {
    Label* label = squares("");
    // "aa aa" is 20 + 10 + 20 = 50 and just fits, while "aa bb" is 20 + 10 + 38 = 68 and breaks. A
    // word of seven "a" is 70 wide and is broken within itself.
    label->setDimensions(50, 0);
    // Spaces at a break make no line of their own, but an empty line and the one after a closing
    // "\n" do count. Letters the font doesn't have still leave one line.
    const struct {
        const char* text;
        bool wrap;
        int lines;
    } cases[] = {
        {"aa bb aa", true, 3},      {"aa aa aa", true, 2}, {"aa bb aa", false, 1}, {"aaaaaaa", true, 2},
        {"bb          a", true, 2}, {"a\n\na", true, 3},   {"a\n", true, 2},       {"你好", true, 1},
    };
    for (const auto& row : cases) {
        label->enableWrap(row.wrap);
        label->setString(row.text);
        EXPECT_EQ(label->getStringNumLines(), row.lines) << row.text;
    }
}

TEST_F(LabelTest, AlignsItsLinesInItsPlace) {
    Label* label = squares("ab\na");
    label->setDimensions(100, 100);
    // The points are the middle of the second line's "a". At the top, that line covers y from 60
    // to 80; the letter begins 5 below its upper edge and is 10 high, so its middle is at 70.
    // Centred, the two lines fill 30 to 70, which gives 40.
    const struct {
        HorizontalAlignment horizontal;
        VerticalAlignment vertical;
        Vec2 secondLine;
    } cases[] = {
        {HorizontalAlignment::Left, VerticalAlignment::Top, {5, 70}},
        {HorizontalAlignment::Center, VerticalAlignment::Center, {50, 40}},
        {HorizontalAlignment::Right, VerticalAlignment::Bottom, {95, 10}},
    };
    for (const auto& row : cases) {
        label->setHorizontalAlignment(row.horizontal);
        label->setVerticalAlignment(row.vertical);
        expectColor(row.secondLine, Red);
        // Ten above the middle lies the gap between the squares of both lines, so a line at a
        // wrong height is noticed.
        expectColor(row.secondLine + Vec2(0, 10), Color3B::Black);
    }
}

TEST_F(LabelTest, IsTintedAndFades) {
    Label* label = squares("ab\"");
    label->setPosition(100, 100);
    // The letters stand 5 above the lower edge of the line, so y = 110 meets them and y = 103
    // passes beneath.
    expectColors({{{105, 110}, Red}, {{120, 110}, Blue}, {{132, 110}, Green}, {{120, 103}, Color3B::Black}});
    label->setColor({255, 255, 0});
    label->setOpacity(128);
    // The colour multiplies that of the page: yellow leaves red as it is and turns blue to black.
    // The opacity of 128 then halves the red over the black ground.
    expectColors({{{105, 110}, {128, 0, 0}}, {{120, 110}, Color3B::Black}});
}

TEST_F(LabelTest, FollowsAPageThatWasTrimmedAndTurned) {
    // The page without its empty edges, from (4, 4) to (45, 14), lies turned clockwise at (50, 20) of another picture.
    Image picture(80, 80);
    // Turned clockwise, the page's x runs down the picture: y = 20 + (x - 4). So "a" at 4 begins
    // at 20, "b" at 16 begins at 32 and the quote at 40 begins at 56.
    fill(picture, {50, 20, 10, 10}, Red);
    fill(picture, {50, 32, 10, 20}, Blue);
    fill(picture, {50, 56, 10, 5}, Green);
    const RefPtr<Texture> texture = Texture::create(picture);
    // The trimmed part's centre is (4 + 41 / 2, 4 + 10 / 2) = (24.5, 9) and the page's is (32,
    // 16). The y difference is taken the other way round because offsets count upwards.
    const Vec2 offset(24.5f - 32, 16 - 9);
    // While a finder is set, it is asked for the font's pages, and its frame stands in for the
    // picture file.
    BitmapFont::setPageFinder([&](const std::string& font, const std::string& page) -> SpriteFrame* {
        EXPECT_EQ(font, folder + "squares.fnt");
        if (page != "squares.png") return nullptr;
        return SpriteFrame::create(texture.get(), {50, 20, 41, 10}, true, offset, {64, 32});
    });
    squares("ab\"")->setPosition(100, 100);
    // The finder refers to variables of this test and is shared by all bitmap fonts, so it has to
    // go before they do.
    BitmapFont::setPageFinder(nullptr);
    // The points for "a" and "b" lie one unit inside opposite corners, so a small shift or a wrong
    // turn shows.
    expectColors({{{101, 106}, Red}, {{109, 114}, Red}, {{111, 106}, Blue}, {{129, 114}, Blue}, {{132, 110}, Green}});
}

TEST_F(LabelTest, ReordersBrokenLinesOfBitmapFonts) {
    struct Reversed : Label {
        void arrangeLine(std::u32string& line) const override { std::reverse(line.begin(), line.end()); }
    };
    Reversed* label = add(create<Reversed>());
    label->setBMFontFilePath("squares.fnt");
    label->setAnchorPoint({0, 0});
    // "ab" is exactly 30 wide, so the text breaks into two lines and each becomes "ba": blue from
    // 0 to 20, then red up to 30.
    label->setDimensions(30, 0);
    label->setString("ab ab");
    expectColors({{{10, 30}, Blue}, {{25, 30}, Red}, {{10, 10}, Blue}});
}

TEST_F(LabelTest, BadFontsAreNamedAndChangeNothing) {
    Label* label = squares("a");
    const std::string text = Squares;
    Files::get().write(folder + "pageless.fnt",
                       "common lineHeight=20\npage id=0 file=\"missing.png\"\nchar id=97 page=0\n");
    // One file doesn't exist, one is a picture instead of a font, and one names a page that is
    // missing. Each must give exactly one complaint with the file's name.
    for (const char* file : {"missing.fnt", "squares.png", "pageless.fnt"}) {
        EXPECT_FALSE(label->setBMFontFilePath(file));
        EXPECT_THAT(takeComplaints(), testing::ElementsAre(testing::HasSubstr(file)));
    }
    // After three failures the label still measures one "a" in its first font.
    EXPECT_EQ(label->getContentSize(), Size(10, 20));
    // Cuts the font file off at every seventh byte. The answers aren't compared; loading and
    // drawing just have to get through whatever is left.
    for (size_t size = 0; size < text.size(); size += 7) {
        const std::string file = "cut" + std::to_string(size) + ".fnt";
        Files::get().write(folder + file, text.substr(0, size));
        squares("ab")->setBMFontFilePath(file);
    }
    frames();
}

TEST_F(LabelTest, TheCacheLetsGoOfUnusedFonts) {
    EXPECT_EQ(BitmapFont::find("squares.fnt"), nullptr);
    // Forgetting a font the cache doesn't hold answers false.
    EXPECT_FALSE(BitmapFont::forget("squares.fnt"));
    Label* label = squares("a");
    frames();
    // One reference is the cache's own; anything above it means that somebody still uses the font.
    EXPECT_GT(BitmapFont::find("squares.fnt")->getReferenceCount(), 1u);
    label->removeFromParent();
    // A frame has to pass before the references of the removed label are counted out.
    frames();
    EXPECT_EQ(BitmapFont::find("squares.fnt")->getReferenceCount(), 1u);
    EXPECT_TRUE(BitmapFont::forget("squares.fnt"));
}

TEST_F(LabelTest, AnyNameGivesASystemFontForAnyScript) {
    Label* label = add(Label::createWithSystemFont("", "No Such Font", 40), "", {200, 200});
    for (const char* text : {"Gems", "مرحبا 12 gems", "你好", "こんにちは", "안녕"}) {
        label->setString(text);
        const Size size = label->getContentSize();
        EXPECT_GT(size.width, 40) << text;
        EXPECT_NEAR(size.height, 47, 5) << text;
        const Image shown = picture();
        int lit = 0;
        // Reads the first byte of each pixel, its red, along a row through the middle of the
        // label. White letters light some of them up, so a font that draws nothing fails.
        for (int x = 0; x < 400; ++x) lit += *shown.getPixel(x, 200) > 128;
        EXPECT_GT(lit, 8) << text;
    }
    label->setString("Gems");
    const Size plain = label->getContentSize();
    label->setSystemFontName("No Such Font:bold");
    EXPECT_GT(label->getContentSize().width, plain.width);
    label->setSystemFontName("No Such Font");
    label->enableOutline({255, 0, 0}, 3);
    // An outline of 3 adds its width on both sides, hence 6 to the width and to the height.
    EXPECT_EQ(label->getContentSize(), Size(plain.width + 6, plain.height + 6));
    // The missing file changes nothing: once the outline is gone, the label has the size of the
    // former font again.
    label->setTTFConfig({"missing.ttf", 40});
    label->disableOutline();
    EXPECT_EQ(label->getContentSize(), plain);
}

TEST_F(LabelTest, AFontFileIsReadOnceForAllSizes) {
    const FT_Stream font = fonts::Face::findByName("Helvetica")->get()->stream;
    const std::string path = Files::get().getWritablePath() + "own.ttf";
    // Writes the font's bytes from memory into a file of a new path, so that no size of it can
    // have been read before. This needs a face whose stream lies in memory, as base is read
    // directly.
    Files::get().write(path, {reinterpret_cast<const char*>(font->base), font->size});
    int reads = 0;
    // The hook is called when a file's content is read, so it counts the reads without changing
    // them.
    Files::get().setPacking({.decode = [&](const std::string&, std::string&) { ++reads; }});
    for (const float size : {20.f, 30.f, 40.f}) {
        EXPECT_GT(add(Label::createWithTTF({path, size}, "Gem"))->getContentSize().width, size);
    }
    // The hook refers to the local count and has to be removed before the test ends.
    Files::get().setPacking({});
    EXPECT_EQ(reads, 1);
}

TEST_F(LabelTest, LettersAreAsFineAsTheWindow) {
    const auto addLetter = [this] { return add(Label::createWithSystemFont("I", "Helvetica", 40), "", {50, 50}); };
    Label* plain = addLetter();
    const Size size = plain->getContentSize();
    plain->removeFromParent();

    // The window shows 400 pixels for a width of 100 now, four for each unit. The label's size in
    // units must stay the same while its letters are drawn finer.
    Director::get().getView()->setDesignResolutionSize(100, 100, ResolutionPolicy::FixedWidth);
    EXPECT_EQ(addLetter()->getContentSize(), size);
    const Image shown = picture();
    int lit = 0, edges = 0;
    for (int x = 0; x < 400; ++x) {
        const int light = *shown.getPixel(x, 200);
        // Counts full and half-lit pixels across the stem of the "I". A coarse letter blown up
        // four times would spread its soft edges over more than 4 pixels.
        lit += light > 247;
        edges += light > 8 && light <= 247;
    }
    EXPECT_GT(lit, 10);
    EXPECT_LE(edges, 4);
}

TEST_F(LabelTest, EachLineRunsAsItsParagraphDoes) {
    const RefPtr<OutlineFont> font = OutlineFont::get("Helvetica", 30);
    // Learns the glyph that stands for "g", by which the layout's glyphs are searched below.
    std::vector<PlacedGlyph> letter;
    font->place(U"g", false, letter);

    // Answers where the pen stands for the first "g", or -1 without one. The texts hold a single
    // "g", the one in "gems".
    const auto placeOfLetter = [&](std::u32string_view text) {
        TextLayout layout;
        layout.layOut(
            *font, text, {.dimensions = {200, 0}}, [](std::u32string&) {}, [](std::u32string&) {});
        EXPECT_EQ(layout.getLineCount(), 2u);
        for (const PlacedGlyph& glyph : layout.getGlyphs()) {
            if (glyph.id == letter[0].id) return glyph.pen.x;
        }
        return -1.f;
    };
    // The second line is "gems" and an Arabic word each time.
    EXPECT_GT(placeOfLetter(U"مرحبا بالعالم gems مرحبا"), 50);
    // The paragraph's first letters decide the direction of its lines. Here it starts in English,
    // so "gems" begins the second line at 0; in the Arabic paragraph it stands to the right of the
    // Arabic word, although the line itself begins with "gems".
    EXPECT_EQ(placeOfLetter(U"Hello, world, gems مرحبا"), 0);
}

TEST_F(LabelTest, ThePackagedFontsFitOverEachOther) {
    Label* fill = add(Label::createWithBMFont("demos/title.fnt", "Ab"));
    Label* outline = add(Label::createWithBMFont("demos/title-outline.fnt", "Ab"));
    EXPECT_GT(fill->getContentSize().width, 40);
    // Equal sizes let the two labels lie on top of each other as letter and outline.
    EXPECT_EQ(fill->getContentSize(), outline->getContentSize());
    fill->setString("\uFEB3");  // a joined Arabic letter
    EXPECT_GT(fill->getContentSize().width, 10);
}
