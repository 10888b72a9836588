/*
 * Answers settings from two files. The groups file is read under the player's group, and its
 * "app_cfg" entry names the second file, which becomes `_application`. `initWith` has to come
 * first and `setUserGroup` next, since the group's own settings depend on it. Pictures are parsed
 * from the second file when first asked for, then kept.
 */
#include "config/GameConf.h"

#include <sstream>

#include "base/Numbers.h"
#include "vorn_utils/QCore/texts/Texts.h"

namespace {

// Group 3 and "act_cfg" give "grp_3:act_cfg".
std::string groupPath(int group, const std::string& key) {
    return "grp_" + std::to_string(group) + ":" + key;
}

/// The first word of each piece between commas.
std::vector<std::string> readWords(const std::string& text) {
    std::vector<std::string> words;
    if (text.empty()) return words;
    for (const std::string& piece : vornutils::parseAsStringList(text, ",")) {
        std::istringstream stream(piece);
        std::string word;
        // Reading a word skips the blanks around it and fails on a blank piece, so " a b, ,c"
        // gives "a" and "c".
        if (stream >> word) words.push_back(word);
    }
    return words;
}

}  // namespace

void GameConf::initWith(const vornutils::BaseConf* groups) {
    if (_instance) return;
    _instance = new GameConf;
    _instance->_groups = groups;
}

void GameConf::setUserGroup(int group) {
    // Set before the file is looked up, because `ofGroup` reads it.
    _userGroup = group;
    _application = std::make_unique<vornutils::BaseConf>(ofGroup("app_cfg").c_str());
}

bool GameConf::isValidUserGroup(int group) const {
    return _groups->hasConf("groups", "grp_" + std::to_string(group));
}

std::string GameConf::getConf(const vornutils::BaseConf& conf, const std::string& section, const std::string& path) {
    const std::string& own = conf.getConf(section, path);
    // The part up to the first colon is cut off, so "grp_3:act_cfg" falls back to "act_cfg".
    // Without a colon, `npos + 1` wraps to 0 and the whole path is used.
    return own.empty() ? conf.getConf("global", path.substr(path.find(':') + 1)) : own;
}

std::string GameConf::getoptions(int group, const std::string& name) const {
    // Asks the file directly, so a missing option stays "" instead of falling back to "global".
    return _groups->getConf("groups", groupPath(group, "options:" + name));
}

std::string GameConf::ofGroup(const std::string& key) const {
    return getConf(*_groups, "groups", groupPath(_userGroup, key));
}

int GameConf::getStorySysGroup() const {
    return int(base::leadingInteger(ofGroup("story_sys_group")));
}

std::vector<std::string> GameConf::getDailyLvs() const {
    // Here too there is no fallback: a group without daily levels gets an empty list.
    return readWords(_groups->getConf("groups", groupPath(_userGroup, "daily_lvs")));
}

// ---- The application's settings

std::string GameConf::text(const std::string& key, const std::string& section) const {
    return _application ? _application->getConf(section, key) : "";
}

int GameConf::number(const std::string& key, const std::string& section) const {
    return _application ? int(base::leadingInteger(_application->getConf(section, key))) : 0;
}

std::vector<std::string> GameConf::getBuildingObjectGroupIds() const {
    return readWords(text("object_groupIds"));
}

// ---- Pictures

void GameConf::loadAllPictures() {
    if (!_pictures.empty()) return;
    for (const std::string& piece : vornutils::parseAsStringList(text("profilePictures"), ",")) {
        const auto parts = vornutils::parseAsStringList(piece, ":");
        // "7:cat" files "cat" under 7. A piece without a colon is skipped, and a repeated id keeps
        // its first name.
        if (parts.size() > 1) _pictures.emplace(int(base::leadingInteger(parts[0])), parts[1]);
    }
}

void GameConf::fetchAllPictureIds(std::vector<int>& ids) {
    loadAllPictures();
    // Ids are added behind whatever the list already holds, in ascending order.
    for (const auto& [id, name] : _pictures) ids.push_back(id);
}

std::string GameConf::getPictureName(int id) {
    loadAllPictures();
    const auto found = _pictures.find(id);
    return found == _pictures.end() ? "" : found->second + ".png";
}
