/*
 * Fills a Value message from the written text of a property. read asks readNumberValue first, for
 * types whose text is enough, then readRecord, for those that may need the string table or a look
 * at the content; each returns false for a type it doesn't handle. readCustom has no declared type
 * and picks one from the text. The smaller readers write straight into the message they are given
 * and report mistakes by throwing, so after a mistake a message can be half filled.
 */
#include "scenes/notation/Values.h"

#include <algorithm>

#include "base/WholeNumber.h"
#include "scenes/notation/ParticleValues.h"
#include "scenes/notation/Units.h"

namespace scenes {

using namespace drovik::VORNNodeProperty;

// Leaves it to the caller what to do with text that is no number; readNumber throws, and
// readCustom goes on to take it as a string.
std::optional<float> findNumber(std::string_view text) {
    return base::wholeNumber<float>(text);
}

float readNumber(std::string_view text) {
    const std::optional<float> number = findNumber(text);
    if (!number) fail("\"" + std::string(text) + "\" is no number");
    return *number;
}

int readInteger(std::string_view text) {
    const auto number = base::wholeNumber<int>(text);
    if (!number) fail("\"" + std::string(text) + "\" is no whole number");
    return *number;
}

bool readFlag(std::string_view text) {
    if (text == "yes" || text == "true") return true;
    if (text == "no" || text == "false") return false;
    fail("\"" + std::string(text) + "\" is neither yes nor no");
}

// The count has to match exactly. An empty text has no pieces and so fails for any count but 0.
std::vector<float> readNumbers(std::string_view text, size_t count) {
    std::vector<float> numbers;
    for (const std::string& piece : split(text, ',')) numbers.push_back(readNumber(piece));
    if (numbers.size() != count) fail("\"" + std::string(text) + "\" should be " + std::to_string(count) + " numbers");
    return numbers;
}

// Lets a sheet be named with or without its ending: "ui" and "ui.plist" give the same name, and so
// the same index in the string table.
std::string sheetFile(const std::string& sheet) {
    return sheet.ends_with(".plist") ? sheet : sheet + ".plist";
}

int StringTable::indexOf(const std::string& text) {
    // The size of the cache is the place that a new text will get. If the text is known,
    // try_emplace changes nothing and the earlier index is returned, so equal texts share one. The
    // map and the cache have to grow together, or the indices would point to other texts.
    const auto [entry, added] = _indices.try_emplace(text, _file.stringcache_size());
    if (added) _file.add_stringcache(text);
    return entry->second;
}

void ValueReader::read(const scene_format::SceneProperty& property, const std::string& text, DrovikInfo::Value& value) {
    // The order of the two doesn't decide anything, as no type is handled by both. A type that
    // neither handles is a mistake of its own, named after the property.
    if (!readNumberValue(property, text, value) && !readRecord(property.type, text, value))
        fail("\"" + std::string(property.name) + "\" can't be written in a scene text yet");
}

bool ValueReader::readNumberValue(const scene_format::SceneProperty& property, const std::string& text,
                                  DrovikInfo::Value& value) {
    switch (property.type) {
        case Integer:
        case Integer2:
        case Byte:
            value.set_intvalue(readInteger(text));
            return true;
        case TimelineInteger:
            // A property without words takes a plain number. With words, either a word or its
            // number will do.
            value.set_intvalue(property.words.empty() ? readInteger(text) : readLabeled(text, property.words));
            return true;
        case IntegerLabeled:
            value.set_intvalue(readLabeled(text, property.words));
            return true;
        case Degrees:
        case Float:
        case FloatScale:
            value.set_floatvalue(readNumber(text));
            return true;
        case Check:
        case SeparatorCheck:
            value.set_boolvalue(readFlag(text));
            return true;
        case Percent:
            value.mutable_percent()->set_value(readInteger(text));
            return true;
        case ToggleGroup:
            value.set_togglegroup(readInteger(text));
            return true;
        case ScaleLock:
            // One number serves both axes: "1.5" gives 1.5 and 1.5. With a comma the text is an
            // ordinary pair and goes on to the cases below.
            if (text.find(',') == text.npos) {
                value.mutable_vec2()->set_x(readNumber(text));
                value.mutable_vec2()->set_y(readNumber(text));
                return true;
            }
            [[fallthrough]];
        case Point:
        case PointLock:
        case FloatVar:
        case FloatXY: {
            const std::vector<float> pair = readNumbers(text, 2);
            value.mutable_vec2()->set_x(pair[0]);
            value.mutable_vec2()->set_y(pair[1]);
            return true;
        }
        case FloatXYZ: {
            const std::vector<float> triple = readNumbers(text, 3);
            value.mutable_vec3()->set_x(triple[0]);
            value.mutable_vec3()->set_y(triple[1]);
            value.mutable_vec3()->set_z(triple[2]);
            return true;
        }
        case Color3:
            *value.mutable_color3() = readColor3(text);
            return true;
        case Color4:
            *value.mutable_color4() = readColor4(text);
            return true;
        case Color4FVar:
            *value.mutable_color4fvar() = readColorWithVariance(text);
            return true;
        case BlendFunc:
            *value.mutable_mode() = readBlend(text);
            return true;
        case Flip:
            *value.mutable_flip() = readFlip(text);
            return true;
        case MinMaxCurveData:
            *value.mutable_minmaxcurvedata() = readMinMaxCurve(text);
            return true;
        case MinMaxGradientData:
            *value.mutable_minmaxgradientdata() = readMinMaxGradient(text);
            return true;
        case EmissionData:
            *value.mutable_emissiondata() = readBursts(text);
            return true;
        // Not a mistake yet, since readRecord may handle the type.
        default:
            return false;
    }
}

bool ValueReader::readRecord(PropertyType type, const std::string& text, DrovikInfo::Value& value) {
    // Done for every type before it is known whether the type uses commas, so nothing here may
    // fail. The lambdas below check their part of the text only when a case calls them.
    const std::vector<std::string> pieces = split(text, ',');
    // Pieces left out at the end have defaults: an empty text, false and 0. "run,yes" gives the
    // name "run", the flag true and a number(2) of 0.
    const auto piece = [&](size_t i) { return i < pieces.size() ? pieces[i] : std::string(); };
    const auto flag = [&](size_t i) { return i < pieces.size() && readFlag(pieces[i]); };
    const auto number = [&](size_t i) { return i < pieces.size() ? readNumber(pieces[i]) : 0; };
    // "key" or "key@file"
    const std::string key = text.substr(0, text.rfind('@'));
    const std::string keyFile = key.size() < text.size() ? text.substr(key.size() + 1) : "";
    // "target:name"
    const auto target = [&] { return static_cast<int>(readTarget(text.substr(0, text.find(':')))); };
    const auto handler = [&] {
        const std::vector<std::string> parts = split(text, ':');
        // Needs a name behind the first ":", so "owner:" and "owner::down" both fail. A third
        // part, with the events, is left to readControlEvents.
        if (parts.size() < 2 || parts[1].empty()) fail("a handler is written owner:name or root:name");
        return index(parts[1]);
    };

    switch (type) {
        case Position:
            readPosition(text, *value.mutable_position());
            return true;
        case Size:
            readSize(text, *value.mutable_size());
            return true;
        case SpriteFrame:
            readFrame(text, *value.mutable_spriteframe());
            return true;
        case Text:
        case String:
        case FontTTF:
        case FntFile:
        case SpineSkel:
        case SpineAtlas:
        case PbVertsFile:
        case BakeDataFile:
        case PolygonFile:
            // The message holds the place in the string table instead of the text. Whether such a
            // file exists is not checked for these types.
            value.set_intvalue(index(text));
            return true;
        case MaterialFile:
            // Checks before calling index, so that a wrong name doesn't get into the string table.
            // The pictures below do the same.
            if (!_content.hasFile(text)) fail("there is no material \"" + text + "\"");
            value.set_intvalue(index(text));
            return true;
        case Texture:
            if (!_content.hasPicture(text)) fail("there is no picture \"" + text + "\"");
            value.set_intvalue(index(text));
            return true;
        case VornFile:
        case TableviewVornFile:
            value.set_intvalue(index(readScenePath(text)));
            return true;
        case SpineSkin:
            value.set_stringvalue(text);
            return true;
        case Block:
            value.mutable_block()->set_selectortarget(target());
            value.mutable_block()->set_selectorname(handler());
            return true;
        case BlockControl:
            value.mutable_block_control()->set_selectortarget(target());
            value.mutable_block_control()->set_selectorname(handler());
            value.mutable_block_control()->set_controlevents(readControlEvents(text));
            return true;
        case Callbacks:
            value.mutable_callbacks()->set_callbacktarget(target());
            value.mutable_callbacks()->set_callbackname(handler());
            return true;
        case FrameSet:
            // An empty piece still adds a frame, which stays empty: "a.png,,b.png" gives three.
            for (const std::string& frame : pieces) readFrame(frame, *value.mutable_frameset()->add_frames());
            return true;
        case SkelFrame:
            // The name of this animation goes through the string table, whereas BakeAnimation
            // below keeps its name as text.
            value.mutable_skelframe()->set_animation(index(piece(0)));
            value.mutable_skelframe()->set_loop(flag(1));
            return true;
        case BakeAnimation:
            value.mutable_bakeanimation()->set_animationname(piece(0));
            value.mutable_bakeanimation()->set_loop(flag(1));
            value.mutable_bakeanimation()->set_time(number(2));
            return true;
        case VideoConfig:
            value.mutable_videoconfig()->set_videofile(index(piece(0)));
            value.mutable_videoconfig()->set_keepaspectratio(flag(1));
            value.mutable_videoconfig()->set_loop(flag(2));
            return true;
        case PolygonVerts:
            // Blanks divide the corners and a comma the two numbers of each, so "0,0 10,0 5,8" is
            // a triangle. A blank behind a comma would tear a pair apart.
            for (const Word& corner : splitWords(text)) {
                const std::vector<float> pair = readNumbers(corner.text, 2);
                DrovikInfo::Vec2& point = *value.mutable_polygonverts()->add_verts();
                point.set_x(pair[0]);
                point.set_y(pair[1]);
            }
            return true;
        case Wise:
            readWise(text, *value.mutable_wise());
            return true;
        case MaterialBall:
            readMaterial(text, *value.mutable_materialball());
            return true;
        case Localization:
            value.mutable_localization()->set_enabled(true);
            value.mutable_localization()->set_key(key);
            // A file counts as custom as soon as one is written behind the "@". Neither key nor
            // file is looked up here, unlike in LocalizationV2.
            value.mutable_localization()->set_usecustomfile(!keyFile.empty());
            value.mutable_localization()->set_customfilepath(keyFile);
            return true;
        case LocalizationV2:
            // Without an "@" the file is empty and is passed on like that, so the content decides
            // about it.
            if (!_content.hasText(keyFile, key)) fail("there is no text \"" + key + "\" in \"" + keyFile + "\"");
            value.mutable_localizationv2()->set_enabled(true);
            value.mutable_localizationv2()->set_lankey(key);
            value.mutable_localizationv2()->set_lanfile(keyFile);
            return true;
        case SpriteFrameI18n:
            for (const std::string& entry : pieces) {
                const auto [language, frame] = splitEntry(entry);
                // The access creates the language's frame before it is read, so "en=" leaves an
                // empty frame for "en".
                readFrame(frame, (*value.mutable_spriteframei18n()->mutable_value())[language]);
            }
            return true;
        case FontI18n:
            readFonts(text, *value.mutable_fonti18n());
            return true;
        case FontOptConfig:
            readFontOption(text, *value.mutable_fontoptconfig());
            return true;
        case LabelConfig:
            // The text is cut at ";" before the words are read, so quotes don't protect a ";"
            // inside a layer.
            for (const std::string& layer : split(text, ';'))
                readLayer(layer, *value.mutable_labelconfig()->add_items());
            // Counts after reading, so a mistake in a layer is reported before a wrong number of
            // layers. An empty text has no layers and fails here.
            if (value.labelconfig().items_size() < 1 || value.labelconfig().items_size() > 4)
                fail("a label has one to four layers");
            return true;
        default:
            return false;
    }
}

// Returns the type that was chosen, which tells the caller the field that was set. The tries go
// from narrow to wide: "yes" is a Check, "12" an Integer, "1.5" a Float, and whatever is left a
// String.
int ValueReader::readCustom(const std::string& text, DrovikInfo::Value& value) {
    if (text == "yes" || text == "no" || text == "true" || text == "false") {
        value.set_boolvalue(readFlag(text));
        return Check;
    }
    if (const std::optional<float> number = findNumber(text)) {
        // The spelling decides and not the value: any sign besides digits and "-" makes it a
        // Float, so "2.0" is one although it is whole.
        if (text.find_first_not_of("-0123456789") != text.npos) {
            value.set_floatvalue(*number);
            return Float;
        }
        value.set_intvalue(readInteger(text));
        return Integer;
    }
    value.set_intvalue(index(text));
    return String;
}

void ValueReader::readPosition(const std::string& text, DrovikInfo::Position& position) {
    const std::vector<std::string> parts = split(text, '@');
    // An empty text has no parts, so parts[0] must not be touched; the pair is then empty and
    // fails below.
    const std::vector<std::string> pair = split(parts.empty() ? "" : parts[0], ',');
    if (pair.size() != 2) fail("\"" + text + "\" should be x,y");
    const Measure x = readMeasure(pair[0]), y = readMeasure(pair[1]);
    // A position has no field for an inset, so "full" would otherwise be stored as a plain 0.
    if (x.inset || y.inset) fail("only sizes are measured from the full size");
    position.set_x(x.value);
    position.set_xunit(x.unit);
    position.set_y(y.value);
    position.set_yunit(y.unit);
    // The place of the word is the corner's number: "50%,20@top-left" gives x 50 in unit 2, y 20
    // in unit 0 and corner 1. Without an "@" the corner stays unset.
    if (parts.size() > 1)
        position.set_referencecorner(readLabeled(parts[1], "bottom-left top-left top-right bottom-right"));
}

void ValueReader::readPlace(const std::string& text, const DrovikInfo::Position& base, DrovikInfo::Vec2& place) {
    const std::vector<std::string> pair = split(text, ',');
    if (pair.size() != 2) fail("\"" + text + "\" should be x,y");
    const auto coordinate = [](const std::string& part, int unit) {
        const Measure measure = readMeasure(part);
        // A place holds two bare numbers and borrows its units from the base position. If that has
        // x in percent and y in points, "50%,20" passes and "50,20" fails.
        if (measure.inset || measure.unit != unit)
            fail("\"" + part + "\" is in another unit than the node's own position");
        return measure.value;
    };
    place.set_x(coordinate(pair[0], base.xunit()));
    place.set_y(coordinate(pair[1], base.yunit()));
}

void ValueReader::readSize(const std::string& text, DrovikInfo::Size& size) {
    const std::vector<std::string> pair = split(text, ',');
    if (pair.size() != 2) fail("\"" + text + "\" should be width,height");
    // Insets use the numbers behind the plain units: "full" and "full-20" give 3, "full-20s" gives
    // 4. An inset never has percent, so 5 doesn't occur.
    const auto unit = [](const Measure& measure) { return measure.inset ? measure.unit + 3 : measure.unit; };
    const Measure width = readMeasure(pair[0]), height = readMeasure(pair[1]);
    size.set_width(width.value);
    size.set_widthunit(unit(width));
    size.set_height(height.value);
    size.set_heightunit(unit(height));
}

void ValueReader::readFrame(const std::string& text, DrovikInfo::SpriteFrame& frame) {
    // No text means no picture: the frame stays as it is, and that is not a mistake.
    if (text.empty()) return;
    const size_t colon = text.find(':');
    // Without a colon the text is a single picture, and the field for the sheet stays unset.
    if (colon == text.npos) {
        if (!_content.hasPicture(text)) fail("there is no picture \"" + text + "\"");
        frame.set_framename(index(text));
        return;
    }
    // The first colon divides, so the name of the picture may contain more of them. The sheet gets
    // its ending before the lookup, so the same name is checked and stored.
    const std::string sheet = sheetFile(text.substr(0, colon)), name = text.substr(colon + 1);
    if (!_content.hasFrame(sheet, name)) fail("there is no picture \"" + name + "\" in the sheet \"" + sheet + "\"");
    frame.set_spritesheet(index(sheet));
    frame.set_framename(index(name));
}

std::string ValueReader::readScenePath(const std::string& text) {
    // Whatever follows the first dot is dropped and replaced by the extension of the scene that is
    // found. A reference therefore stays right even if it is written with another ending.
    const std::string path = text.substr(0, text.find('.'));
    const SceneText* scene = _content.findScene(path);
    if (!scene) fail("there is no scene \"" + path + "\"");
    return path + "." + scene->extension;
}

/// bank:event[,force][,parameter=number…]
void ValueReader::readWise(const std::string& text, DrovikInfo::Wise& event) {
    const std::vector<std::string> pieces = split(text, ',');
    // An empty text goes to splitEntry as well, which reports the missing ":".
    const auto [bank, name] = splitEntry(pieces.empty() ? "" : pieces[0], ':');
    event.set_bnkfile(bank);
    event.set_eventname(name);
    for (size_t i = 1; i < pieces.size(); ++i) {
        // "force" may stand anywhere behind the event, between the parameters too. Any other piece
        // has to be a parameter with a number.
        if (pieces[i] == "force") {
            event.set_isforce(true);
            continue;
        }
        const auto [key, value] = splitEntry(pieces[i]);
        DrovikInfo::WiseParam& parameter = *event.add_params();
        parameter.set_key(key);
        parameter.set_value(readNumber(value));
    }
}

void ValueReader::readMaterial(const std::string& text, DrovikInfo::MaterialBall& material) {
    const std::vector<std::string> pieces = split(text, ',');
    if (pieces.empty()) fail("a material needs its file");
    // The path is stored as text, not through the string table, and is not looked up.
    material.set_materialballpath(pieces[0]);
    for (size_t i = 1; i < pieces.size(); ++i) {
        // The parameters are a map, so a key written twice keeps its last value, whereas readWise
        // would list both.
        const auto [key, value] = splitEntry(pieces[i]);
        (*material.mutable_params())[key] = readNumber(value);
    }
}

// Adds to the languages that are already there; readLayer relies on this when it calls it once per
// word. A language that comes again gets the later font.
void ValueReader::readFonts(const std::string& text, DrovikInfo::FontI18n& fonts) {
    fonts.set_enabled(true);
    for (const std::string& entry : split(text, ',')) {
        const auto [language, file] = splitEntry(entry);
        (*fonts.mutable_value())[language] = index(file);
    }
}

/// font size colour [outline colour]
void ValueReader::readFontOption(const std::string& text, DrovikInfo::FontOptConfig& option) {
    const std::vector<std::string> pieces = split(text, ',');
    // The outline's size and colour come together or not at all. Since commas divide the pieces, a
    // colour has to be written with "#" here; as separate numbers it would be torn apart.
    if (pieces.size() != 3 && pieces.size() != 5) fail("the font is written name,size,colour[,outline,colour]");
    option.set_fontttf(pieces[0]);
    option.set_fontsize(readNumber(pieces[1]));
    *option.mutable_fontcolor() = readColor4(pieces[2]);
    // The outline stays unset when it isn't written.
    if (pieces.size() == 3) return;
    option.set_outlinesize(readInteger(pieces[3]));
    *option.mutable_outlinecolor() = readColor4(pieces[4]);
}

/// font colour opacity x,y [language=font…], divided by blanks
void ValueReader::readLayer(const std::string& text, DrovikInfo::LabelConfigItem& layer) {
    // A font whose name contains blanks needs quotes, which splitWords removes. Colour and offset
    // may contain commas but no blanks.
    const std::vector<Word> words = splitWords(text);
    if (words.size() < 4) fail("a layer is written font colour opacity x,y");
    layer.set_defaultfont(index(words[0].text));
    *layer.mutable_fontcolor() = readColor3(words[1].text);
    // The opacity is a number of its own, because the colour is read without its alpha.
    layer.set_opacity(readInteger(words[2].text));
    const std::vector<float> offset = readNumbers(words[3].text, 2);
    layer.mutable_offset()->set_x(offset[0]);
    layer.mutable_offset()->set_y(offset[1]);
    // Whatever follows the fourth word is fonts for single languages. With none, the loop doesn't
    // run and the fonts stay disabled.
    for (size_t i = 4; i < words.size(); ++i) readFonts(words[i].text, *layer.mutable_fonti18n());
}

}  // namespace scenes
