#pragma once

#include <unordered_map>

#include "scene_format/SceneClasses.h"
#include "scene_format/VornFile.pb.h"
#include "scenes/Content.h"

namespace scenes {

/// Nothing when the text isn't one number and no more.
std::optional<float> findNumber(std::string_view text);

// Each throws a mistake when the text is something else.
float readNumber(std::string_view text);
int readInteger(std::string_view text);
bool readFlag(std::string_view text);
std::vector<float> readNumbers(std::string_view text, size_t count);

/// "demo/ui" and "demo/ui.plist" are the same sheet.
std::string sheetFile(const std::string& sheet);

/// Gives every text one index. Index 0 is the empty text.
class StringTable {
public:
    explicit StringTable(DrovikInfo::VornFile& file) : _file(file) { indexOf(""); }
    int indexOf(const std::string& text);

private:
    DrovikInfo::VornFile& _file;
    std::unordered_map<std::string, int> _indices;
};

/// Turns the text of a property into the value that is stored.
class ValueReader {
public:
    ValueReader(StringTable& strings, Content& content) : _strings(strings), _content(content) {}

    void read(const scene_format::SceneProperty& property, const std::string& text, DrovikInfo::Value& value);

    /// A property that the class doesn't know: a number, yes or no, or a text. Answers the type it became.
    int readCustom(const std::string& text, DrovikInfo::Value& value);

    /// A place on the way of a node whose own position is `base`: only x and y, in the same units.
    void readPlace(const std::string& text, const DrovikInfo::Position& base, DrovikInfo::Vec2& place);

    int index(const std::string& text) { return _strings.indexOf(text); }
    Content& content() { return _content; }

    void readPosition(const std::string& text, DrovikInfo::Position& position);
    void readFrame(const std::string& text, DrovikInfo::SpriteFrame& frame);
    void readWise(const std::string& text, DrovikInfo::Wise& event);
    std::string readScenePath(const std::string& text);

private:
    void readSize(const std::string& text, DrovikInfo::Size& size);
    void readFonts(const std::string& text, DrovikInfo::FontI18n& fonts);
    void readLayer(const std::string& text, DrovikInfo::LabelConfigItem& layer);
    void readFontOption(const std::string& text, DrovikInfo::FontOptConfig& option);
    void readMaterial(const std::string& text, DrovikInfo::MaterialBall& material);
    bool readNumberValue(const scene_format::SceneProperty& property, const std::string& text,
                         DrovikInfo::Value& value);
    bool readRecord(drovik::VORNNodeProperty::PropertyType type, const std::string& text, DrovikInfo::Value& value);

    StringTable& _strings;
    Content& _content;
};

}  // namespace scenes
