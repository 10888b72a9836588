/*
 * Checks what labels and language-dependent pictures show when texts, fonts and the current
 * language change. The fixture writes a small table of texts and points the shared
 * LocalizationMgrV2 at English; labels look up their key through the model and follow each later
 * change of language without being set again. Tests on layered labels compare sizes and positions,
 * and the last one checks line breaks with a font made on the spot.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "text/LabelPlus.h"
#include "text/LocalizationMgr.h"
#include "text/SpriteI18n.h"
#include "text/VornLabel.h"

using engine::Value;
using Kind = engine::Label::Kind;

namespace {

struct LabelsTest : tests::Stage {
    LocalizationMgrV2& languages = LocalizationMgrV2::getInstance();
    LocalizationModelV2 model{true, "labels.plist", ""};

    LabelsTest() {
        engine::Files::get().addSearchPath("bin");
        engine::Files::get().addSearchPath(dataFolder(), true);
        const Value::Map win{{"en", "Win #!1 coins in #!2 days"}, {"fr", "Gagnez #!1 en #!2"}};
        const Value::Map long_{{"en", "Go"}, {"fr", "Allez-y donc"}, {"ar", "\u0628\u0627"}, {"zh-cn", "开始"}};
        // This entry is both a text and a value to fill into "win", which shows that the filled-in
        // values are looked up too.
        const Value::Map coins{{"en", "fifty"}, {"fr", "cinquante"}};
        engine::writePropertyList(
            Value::Map{{"localization", Value::Map{{"win", win}, {"go", long_}, {"coins", coins}}}},
            dataFolder() + "/labels.plist");
        // The table has the same name in each test, so what the manager has kept is dropped before
        // a label reads it.
        languages.clearAllCache();
        languages.setCurrentLanguageCode("en");
    }
    ~LabelsTest() override {
        // The manager is shared and outlives the fixture; without this the next test would start
        // in the language of the last one.
        languages.setCurrentLanguageCode("en");
        languages.setOptLans({});
    }

    LocalizedLabel* addLabel(const std::string& key, const std::string& font = "") {
        LocalizedLabel* label = add(LocalizedLabel::create());
        label->setLocalizationModelV2(model);
        if (!font.empty()) label->setDefaultFont(font);
        // The model and the font must be there before the key, as the key is looked up in that
        // model.
        label->setLocalizationString(key);
        frames();
        return label;
    }
};

}  // namespace

TEST_F(LabelsTest, PlaceHoldersAreFilledAgainInTheNewLanguage) {
    LocalizedLabel* label = addLabel("win", "title.fnt");
    label->updatePlaceHolderContent("50", "3", "", "");
    EXPECT_EQ(label->getString(), "Win 50 coins in 3 days");
    // "coins" is itself a key, so it appears as "fifty" here and as "cinquante" after the change
    // to French. The value "3" is no key and appears as it is.
    label->updatePlaceHolderContent("coins", "3", "", "");
    EXPECT_EQ(label->getString(), "Win fifty coins in 3 days");
    languages.setCurrentLanguageCode("fr");
    EXPECT_EQ(label->getString(), "Gagnez cinquante en 3");
    languages.setCurrentLanguageCode("de");
    // The table has no German, so the English text returns with its places filled.
    EXPECT_EQ(label->getString(), "Win fifty coins in 3 days");

    label->setString("#!1 and #!1");
    // One value fills one place, so the second #!1 remains.
    label->updatePlaceHolderContent("x", "", "", "");
    EXPECT_EQ(label->getString(), "x and #!1");
}

TEST_F(LabelsTest, AMissingKeyShowsItself) {
    EXPECT_EQ(addLabel("nowhere", "title.fnt")->getString(), "nowhere");
    EXPECT_EQ(addLabel("nowhere")->getString(), "nowhere");
}

TEST_F(LabelsTest, TheFontFollowsLanguageAndScript) {
    LocalizedLabel* bitmap = addLabel("go", "title.fnt");
    EXPECT_EQ(bitmap->getKind(), Kind::BitmapFont);
    EXPECT_EQ(bitmap->getString(), "Go");

    LocalizedLabel* byLanguage = addLabel("go", "title.fnt");
    byLanguage->setLocalizationFonts({true, {{"zh-cn", "title-zh.fnt"}, {"en", "title-outline.fnt"}}});
    EXPECT_EQ(byLanguage->getBMFontFilePath(), "title-outline.fnt");
    languages.setCurrentLanguageCode("zh-cn");
    EXPECT_EQ(byLanguage->getBMFontFilePath(), "title-zh.fnt");
    EXPECT_EQ(byLanguage->getString(), "开始");
    byLanguage->setLocalizationString("42");
    EXPECT_EQ(byLanguage->getBMFontFilePath(), "title-zh.fnt") << "what is no key keeps the font";
    byLanguage->setLocalizationString("go");
    // "go" does have a French text, "Allez-y donc", but the font list names just zh-cn and en.
    // Text and font are chosen together.
    languages.setCurrentLanguageCode("fr");
    EXPECT_EQ(byLanguage->getString(), "Go") << "a language without a font shows English where others have one";

    LocalizedLabel* file = addLabel("");
    file->setTTFConfig({"font.ttf", 30});
    file->setString("abc");
    EXPECT_EQ(file->getKind(), Kind::Ttf);
    // Two characters beyond the Latin ones move the whole label to the system font, not just those
    // characters.
    file->setString("abc 你好");
    EXPECT_EQ(file->getKind(), Kind::SystemFont);
    EXPECT_EQ(file->getSystemFontName(), "Helvetica");
}

TEST_F(LabelsTest, OptionLanguagesUseTheirOwnFontAndLeaveNoTrace) {
    languages.setOptLans({"ar"});
    LocalizedLabel* bitmap = addLabel("go", "title.fnt");
    LocalizedLabel* without = addLabel("go", "");
    without->setLocalizationFonts({});
    // One label starts with a bitmap font and the other with a system font of size 31, so the way
    // back is tested for both kinds of font.
    without->setSystemFontSize(31);
    for (LocalizedLabel* label : {bitmap, without}) {
        label->setFontOptConfig({"DejaVu Sans", {1, 2, 3, 255}, 40, {0, 0, 0, 255}, 2});
        // Kind, size and outline are noted after the option font is configured but before it is in
        // use; setting it must not change the label while English is shown.
        const Kind kind = label->getKind();
        const engine::Size size = label->getContentSize();
        const engine::Color4B outline = label->getOutlineColor();
        languages.setCurrentLanguageCode("ar");
        EXPECT_EQ(label->getKind(), Kind::SystemFont);
        EXPECT_EQ(label->getSystemFontSize(), 40);
        EXPECT_EQ(label->getOutlineSize(), 2);
        EXPECT_EQ(label->getTextColor(), engine::Color4B(1, 2, 3, 255));
        languages.setCurrentLanguageCode("en");
        EXPECT_EQ(label->getKind(), kind);
        EXPECT_EQ(label->getTextColor(), engine::Color4B());
        EXPECT_EQ(label->getOutlineColor(), outline);
        EXPECT_EQ(label->getContentSize(), size);
    }
}

TEST_F(LabelsTest, TwoLayersAreAsLargeAsTheLargerOne) {
    VornLabel* label = add(VornLabel::create());
    label->setFrontBMFontFilePath("title.fnt");
    label->setString("Gems");
    const engine::Size small = label->getContentSize();
    EXPECT_GT(small.width, 0);
    label->setBackBMFontFilePath("title.fnt");
    // A font that can't be loaded adds nothing to the size, so the front layer alone decides it,
    // yet the path is still reported as it was set.
    label->setBackBMFontFilePath("missing-font.fnt");
    EXPECT_EQ(label->getContentSize(), small);
    EXPECT_EQ(label->getBackBMFontFilePath(), "missing-font.fnt");
}

TEST_F(LabelsTest, LayersLieAroundTheOrigin) {
    LabelPlus* label = add(LabelPlus::create());
    STLabelConfig first{"title.fnt"}, second{"title.fnt"};
    // The second layer lies 3 to the right and 3 below the first, so the box around both is 3
    // wider and 3 higher. Its lower left corner becomes the origin: everything moves up by 3,
    // which turns (0, 0) into (0, 3) and (3, -3) into (3, 0).
    second.offset = {3, -3};
    label->setLabelConfigs({first, second});
    label->setLocalizationString("Gems");
    const engine::Size layer = label->getLabel(0)->getContentSize();
    EXPECT_EQ(label->getContentSize(), engine::Size(layer.width + 3, layer.height + 3));
    EXPECT_EQ(label->getOffset(0), engine::Vec2(0, 3));
    EXPECT_EQ(label->getOffset(1), engine::Vec2(3, 0));

    // An empty list is ignored and the two layers stay.
    label->setLabelConfigs({});
    EXPECT_EQ(label->getLabelCount(), 2u);
    // Six configs are cut down to four layers.
    label->setLabelConfigs(std::vector<STLabelConfig>(6, first));
    EXPECT_EQ(label->getLabelCount(), 4u);
    // The pointer is taken before the move, since index 0 may stand for another layer afterwards.
    const LocalizedLabel* top = label->getLabel(0);
    label->moveLabelTo(0, 2);
    EXPECT_EQ(top->getLocalZOrder(), 2);
    label->setLabelConfigs({first});
    // The cast makes the argument an index; a bare 0 could also be read as a null pointer. One
    // layer must be left after the removal.
    label->removeLabel(size_t(0));
    EXPECT_EQ(label->getLabelCount(), 1u);
}

TEST_F(LabelsTest, OneLayerShowsInAnOptionLanguage) {
    languages.setOptLans({"fr"});
    LabelPlus* label = add(LabelPlus::create());
    label->setLabelConfigs({{"title.fnt"}, {"title-outline.fnt"}});
    label->setLocalizationModelV2(model);
    label->setLocalizationString("go");
    frames();
    const auto visible = [&] { return std::pair(label->getLabel(0)->isVisible(), label->getLabel(1)->isVisible()); };
    EXPECT_EQ(visible(), std::pair(true, true));
    languages.setCurrentLanguageCode("fr");
    // French is an option language here, so the first layer shows the text alone. The hidden one
    // must not count for the size either.
    EXPECT_EQ(visible(), std::pair(true, false));
    EXPECT_EQ(label->getContentSize(), label->getLabel(0)->getContentSize());
    languages.setCurrentLanguageCode("en");
    EXPECT_EQ(visible(), std::pair(true, true));
}

TEST_F(LabelsTest, APictureFollowsTheLanguage) {
    SpriteI18n* sprite = add(SpriteI18n::create());
    const auto place = [](const char* sheet, const char* frame) { return Value(Value::List{sheet, frame}); };
    // An entry is a pair of sheet and frame. With "Use regular file" in the first place, the
    // second is the path of a picture, which belongs to no sheet. The Italian entry has three
    // texts and is no valid pair.
    sprite->setSpriteFrameI18n({{"en", place("demo/words_en.plist", "banner.png")},
                                {"fr", place("demo/words_fr.plist", "banner.png")},
                                {"de", place("Use regular file", "demo/tile.png")},
                                {"it", Value(Value::List{"too", "many", "texts"})}});
    frames();
    const auto shown = [&](const char* language) {
        languages.setCurrentLanguageCode(language);
        const engine::SpriteFrame* frame = sprite->getSpriteFrame();
        return frame ? frame->getSheet() : "";
    };
    EXPECT_EQ(shown("fr"), "demo/words_fr.plist");
    EXPECT_EQ(shown("en"), "demo/words_en.plist");
    // The invalid entry leaves the English picture from the line before.
    EXPECT_EQ(shown("it"), "demo/words_en.plist");
    EXPECT_EQ(shown("de"), "");
}

TEST_F(LabelsTest, ArabicWrapsByItsJoinedLetters) {
    // A font with the joined forms alone, each 10 wide.
    std::string font = "info size=10\ncommon lineHeight=10 base=8 pages=1\npage id=0 file=\"joined.png\"\n";
    // These are the blank, the final alef and the initial and middle beh. The plain letters are
    // missing, so a width measured before joining would not fit this font.
    for (const int point : {0x20, 0xFE8E, 0xFE91, 0xFE92})
        font += "char id=" + std::to_string(point) + " x=0 y=0 width=4 height=4 xadvance=10 page=0\n";
    engine::Files::get().write(dataFolder() + "/joined.fnt", font);
    engine::Image(4, 4).savePng(dataFolder() + "/joined.png");

    // Beh, beh, beh, alef join to four glyphs, 40 wide in joined.fnt. Three words with two blanks
    // make 140.
    const std::string word = "\u0628\u0628\u0628\u0627";
    for (const char* file : {"joined.fnt", "title.fnt"}) {
        SCOPED_TRACE(file);
        LocalizedLabel* label = add(LocalizedLabel::create());
        label->setBMFontFilePath(file);
        label->setString(word + " " + word + " " + word);
        const engine::Size line = label->getContentSize();
        // One unit more than the line needs keeps rounding from breaking it.
        label->setDimensions(line.width + 1, 0);
        EXPECT_EQ(label->getContentSize().height, line.height);
        // In joined.fnt 0.8 of 140 is 112: two words with their blank take 90 and fit, the third
        // goes to a second line.
        label->setDimensions(line.width * 0.8f, 0);
        EXPECT_EQ(label->getContentSize().height, 2 * line.height);
    }
}
