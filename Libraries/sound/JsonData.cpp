/*
 * Holds numbers in memory and mirrors them as one JSON text in a file or a settings entry. `setup`
 * comes first, since name and flag choose the place. `loadData` replaces what is in memory, and
 * `set` writes the whole map back, so a `set` before `loadData` overwrites the numbers stored
 * earlier.
 */
#include "sound/JsonData.h"

#include "engine/files/Files.h"
#include "engine/files/Settings.h"

namespace qw {

void JsonData::setup(std::string name, bool isFile) {
    _name = std::move(name);
    _isFile = isFile;
}

std::string JsonData::filePath() const {
    return engine::Files::get().getWritablePath() + _name;
}

void JsonData::set(int id, int value) {
    // JSON keys are text, so id 7 is kept under "7"; `get` must convert the same way.
    _data[std::to_string(id)] = value;
    saveData();
}

int JsonData::get(int id, int missing) const {
    const auto found = _data.find(std::to_string(id));
    return found == _data.end() ? missing : found->second.asInt();
}

void JsonData::saveData() const {
    const std::string text = json::Value(_data).toText();
    if (_isFile) {
        engine::Files::get().write(filePath(), text);
    } else {
        engine::Settings::get().set(_name, text);
        engine::Settings::get().flush();
    }
}

std::string JsonData::loadData() {
    const std::string text =
        _isFile ? engine::Files::get().readText(filePath()) : engine::Settings::get().getText(_name);
    std::string error;
    _data = json::parse(text, &error).asObject();
    return error;
}

void JsonData::deleteData() const {
    if (_isFile) {
        engine::Files::get().remove(filePath());
    } else {
        engine::Settings::get().set(_name, "");
        engine::Settings::get().flush();
    }
}

}  // namespace qw
