/*
 * Reads texts in several languages from the indented notation and writes them as an XML property
 * list. readTexts takes the tree that readLines builds: an outer line is a key, and each line
 * below it holds a language, a blank and the text. toPropertyList walks those entries once,
 * gathers the languages on the way and joins the parts last, because the list of languages stands
 * before the entries.
 */
#include "scenes/Texts.h"

#include <algorithm>
#include <set>

#include "base/Texts.h"

namespace scenes {
namespace {

// Searches from the start after each replacement. That ends, because the line feed put in can't be
// part of another backslash and "n".
std::string withLineBreaks(std::string text) {
    for (size_t place; (place = text.find("\\n")) != text.npos;) text.replace(place, 2, "\n");
    return text;
}

// Escapes the text alone; the name goes into both tags as it is.
std::string element(const std::string& name, const std::string& text) {
    return "<" + name + ">" + base::escapeXml(text) + "</" + name + ">";
}

}  // namespace

std::vector<TextEntry> readTexts(std::string_view source) {
    std::vector<TextEntry> entries;
    std::set<std::string> keys;
    for (const Line& line : readLines(source)) {
        atLine(line.number, [&] {
            if (!keys.insert(line.text).second) fail("the key \"" + line.text + "\" is there already");
            if (line.below.empty()) fail("\"" + line.text + "\" has no text in any language");
        });
        TextEntry& entry = entries.emplace_back(TextEntry{line.text, {}});
        for (const Line& each : line.below) {
            // When there is no blank, begin is npos as well, so it may be used only after the
            // check below. Lines come trimmed, so a blank that is found has text behind it.
            const size_t blank = each.text.find(' '), begin = each.text.find_first_not_of(' ', blank);
            if (blank == each.text.npos) atLine(each.number, [&] { fail("a text is written: language, blank, text"); });
            const std::string language = each.text.substr(0, blank), text = withLineBreaks(each.text.substr(begin));
            if (language != "all") {
                entry.texts.emplace_back(language, text);
                continue;
            }
            // The new entry is in the list already, so a size of 1 means that this is the first
            // key, which has no earlier languages to copy for "all".
            if (entries.size() == 1) atLine(each.number, [&] { fail("the first key has to name its languages"); });
            for (const auto& known : entries.front().texts) entry.texts.emplace_back(known.first, text);
        }
    }
    return entries;
}

std::string toPropertyList(const std::vector<TextEntry>& entries) {
    std::vector<std::string> languages;
    std::string list;
    for (const TextEntry& entry : entries) {
        list += "    <dict>" + element("key", entry.key) + "<dict>\n";
        for (const auto& [language, text] : entry.texts) {
            // Keeps the languages in the order in which they first appear, each once.
            if (std::ranges::find(languages, language) == languages.end()) languages.push_back(language);
            list += "      " + element("key", language) + element("string", text) + "\n";
        }
        list += "    </dict></dict>\n";
    }
    std::string codes;
    for (const std::string& language : languages) codes += element("string", language);
    return "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n  <key>lans</key><array>" +
           codes + "</array>\n  <key>localization</key>\n  <array>\n" + list + "  </array>\n</dict>\n</plist>\n";
}

}  // namespace scenes
