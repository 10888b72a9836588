/*
 * Reads the two JSON files into the global settings and the skin data. Each load function hands
 * the file's text to its parser, and a failed parse ends in complain, which logs the path and
 * supplies the false result. The parsers change stored values only once the text has been parsed.
 */
#include "reward_collection/model/ConfigService.h"

#include "base/Log.h"
#include "engine/files/Files.h"
#include "json/Members.h"

namespace rc {

using json::Members;
using rapidjson::Value;

namespace {

bool complain(const std::string& path) {
    base::log::warning("album", "The configuration \"%s\" can't be read.", path.c_str());
    return false;
}

RCSkinLevelItem readSkin(const Value& object) {
    RCSkinLevelItem skin;
    Members::take(object, "level", skin.level);
    Members::take(object, "popupImageName", skin.popupImageName);
    Members::take(object, "popupPlistName", skin.popupPlistName);
    Members::take(object, "thumbImageName", skin.thumbImageName);
    Members::take(object, "thumbPlistName", skin.thumbPlistName);
    return skin;
}

}  // namespace

bool ConfigService::loadGlobalConfig(const std::string& path) {
    return _parseGlobalConfig(engine::Files::get().readText(path)) || complain(path);
}

bool ConfigService::loadSkinConfig(const std::string& path) {
    return _parseSkinConfig(engine::Files::get().readText(path)) || complain(path);
}

bool ConfigService::_parseGlobalConfig(const std::string& text) {
    rapidjson::Document root;
    if (!Members::parse(text, root)) return false;
    // Back to the usual name first, so that a name from an earlier file doesn't linger.
    GlobalConfig::reset();
    Members::take(root, "SkinConfig", GlobalConfig::skinConfigFileName);
    return true;
}

bool ConfigService::_parseSkinConfig(const std::string& text) {
    rapidjson::Document root;
    if (!Members::parse(text, root)) return false;
    if (!_skinConfig) _skinConfig = std::make_unique<SkinConfig>();
    // The object is made once and refilled in place, so pointers from getSkinData stay valid
    // across readings. Missing lists stay empty and still count as success.
    RCSkinConfigData& data = _skinConfig->data = {};
    if (const Value* plists = Members::findArray(root, "preloadPlists"))
        for (const Value& plist : plists->GetArray())
            if (plist.IsString()) data.preloadPlists.push_back(plist.GetString());
    if (const Value* skins = Members::findArray(root, "levelSkinList"))
        data.levelSkinList = Members::objectsOf(*skins, readSkin);
    return true;
}

}  // namespace rc
