/*
 * Checks which language a text is taken from when the wanted one may be missing, and how tables of
 * different shapes are read. Each table is written to a new file and then asked for by key. Two
 * managers are compared: LocalizationMgr and LocalizationMgrV2, which have separate current
 * languages and expect different layouts. The last test concerns listeners that are removed during
 * a change of language.
 */
#include <gmock/gmock.h>

#include "Support/Stage.h"
#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "text/LocalizationMgr.h"

using engine::Value;
using testing::ElementsAre;

namespace {

/// A text in each of these languages, which says its own language.
Value::Map textsIn(const std::vector<std::string>& languages) {
    Value::Map texts;
    for (const std::string& language : languages) texts[language] = language;
    return texts;
}

struct LanguagesTest : tests::Stage {
    LocalizationMgrV2& languages = LocalizationMgrV2::getInstance();

    LanguagesTest() { languages.clearAllCache(); }
    ~LanguagesTest() override {
        languages.setCurrentLanguageCode("en");
        languages.setOptLans({});
    }

    /// Tables are kept for the life of the program, so each has a name of its own.
    std::string write(const Value& content) {
        // The counter is static because each test has a fixture of its own, and a member would
        // start again at the same name.
        static int count = 0;
        const std::string path = dataFolder() + "/texts" + std::to_string(++count) + ".plist";
        EXPECT_TRUE(engine::writePropertyList(content, path));
        return path;
    }
    std::string writeTexts(const Value::Map& entry) {
        // LocalizationMgrV2 expects its entries below "localization"; LocalizationMgr takes them
        // at the top of the file.
        return write(Value::Map{{"localization", Value::Map{{"key", entry}}}});
    }
};

}  // namespace

TEST_F(LanguagesTest, TheNearestLanguageIsFound) {
    struct Case {
        std::string language;
        std::vector<std::string> there;
        std::string first, second;  ///< What the two managers answer.
    };
    for (const Case& each : {
             // Both managers shorten zh-Hans to find zh and also accept zh-cn. For pt-BR with just
             // pt-PT and English, the first falls back to English while the second takes the
             // related pt-PT. With neither a relative nor English, the key itself is the answer.
             Case{"fr", {"fr", "en"}, "fr", "fr"},
             Case{"zh-Hans", {"zh", "en"}, "zh", "zh"},
             Case{"zh-Hans", {"zh-cn", "en"}, "zh-cn", "zh-cn"},
             Case{"pt-BR", {"pt-PT", "en"}, "en", "pt-PT"},
             Case{"fr", {"en", "de"}, "en", "en"},
             Case{"en", {"de"}, "key", "key"},
             Case{"pt-BR", {"de"}, "key", "key"},
         }) {
        const Value::Map texts = textsIn(each.there);
        LocalizationMgr::getInstance().setCurrentLanguageCode(each.language);
        languages.setCurrentLanguageCode(each.language);
        EXPECT_EQ(LocalizationMgr::getInstance().getString("key", write(Value::Map{{"key", texts}})), each.first)
            << each.language;
        EXPECT_EQ(languages.getString("key", writeTexts(texts)), each.second) << each.language;
    }
}

TEST_F(LanguagesTest, TextAndFontBelongTogether) {
    const LocalizationModelV2 model{true, writeTexts(textsIn({"fr", "en"})), "key"};
    languages.setCurrentLanguageCode("fr");
    const auto find = [&](std::unordered_map<std::string, std::string> fonts) {
        std::string text, font;
        languages.getStringAndFont("key", model, {}, {true, std::move(fonts)}, text, font);
        return text + " in " + font;
    };
    EXPECT_EQ(find({{"fr", "f.fnt"}, {"en", "e.fnt"}}), "fr in f.fnt");
    // French has a text but no font here, so both come from English. With no fonts at all, the
    // text is English and the font stays empty.
    EXPECT_EQ(find({{"en", "e.fnt"}}), "en in e.fnt");
    EXPECT_EQ(find({}), "en in ");
}

TEST_F(LanguagesTest, AListKeepsItsOrderAndItsLastEntry) {
    const auto entry = [](const char* key, const char* text) {
        return Value(Value::Map{{key, Value::Map{{"en", text}}}});
    };
    const std::string file =
        write(Value::Map{{"lans", Value::List{"en"}},
                         {"localization", Value::List{entry("b", "1"), "no entry", entry("a", "2"), entry("b", "3")}}});
    const LocalizationModelV2 model{true, file, ""};
    EXPECT_THAT(languages.getLocalizationKeys(model), ElementsAre("b", "a", "b"));
    EXPECT_THAT(languages.getLocalizationValues(model), ElementsAre("2", "3"));
    EXPECT_EQ(languages.getString("b", file), "3");

    // A plain string instead of a map or list counts as an empty table, so the key comes back.
    EXPECT_EQ(languages.getString("b", write(Value::Map{{"lans", Value::List{"en"}}, {"localization", "odd"}})), "b");
}

TEST_F(LanguagesTest, ListenersMayLeaveWhileTheyAreTold) {
    struct Listener : I18nListener {
        Listener* other = nullptr;
        int heard = 0;
        void onLanguageChanged(const std::string&) override {
            ++heard;
            // Whoever is told first removes the other, who must then hear nothing. The sum of 1
            // leaves open which of them comes first.
            LocalizationMgrV2::getInstance().removeListener(other);
        }
    } one, two;
    one.other = &two;
    two.other = &one;
    languages.addListener(&one);
    languages.addListener(&two);
    languages.setCurrentLanguageCode("fr");
    EXPECT_EQ(one.heard + two.heard, 1);
    // The listeners are local, and the fixture's destructor changes the language again after they
    // are gone. Both must be out by then; one of these calls names a listener that was already
    // removed.
    languages.removeListener(&one);
    languages.removeListener(&two);
}
