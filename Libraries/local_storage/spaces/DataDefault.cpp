#include "local_storage/spaces/DataDefault.h"

#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/stage/Director.h"

namespace ririr {

using engine::Files;
using engine::Settings;

DataDefault::~DataDefault() {
    if (_backListener) engine::Director::get().getEventDispatcher().removeListener(_backListener.get());
    flush();
}

std::string DataDefault::getFilePath() const {
    return Files::get().getWritablePath() + _mainDataKey + ".json";
}

std::string DataDefault::readText() const {
    return _savesToFile ? Files::get().readText(getFilePath()) : Settings::get().getText(_mainDataKey);
}

bool DataDefault::writeText(const std::string& text) const {
    if (_savesToFile) return Files::get().write(getFilePath(), text);
    Settings::get().set(_mainDataKey, text);
    Settings::get().flush();
    return Settings::get().getText(_mainDataKey) == text;
}

void DataDefault::setMainDataKey(const std::string& key, bool encrypt) {
    setDataEncrypt(encrypt);
    if (key == _mainDataKey) return;
    _mainDataKey = key;
    readJsonData();
}

bool DataDefault::readJsonData() {
    const std::string text = readText();
    _noStoredData = text.empty();
    return !_noStoredData && initWithString(text);
}

void DataDefault::flush() {
    if (_changed && writeText(dumpString())) _changed = false;
}

void DataDefault::setDataEncrypt(bool encrypt) {
    if (encrypt != _encrypt) _changed = true;
    _encrypt = encrypt;
    flush();
}

void DataDefault::clearData() {
    _store.clear();
    _changed = false;
}

void DataDefault::setBackEvent(const std::string& eventName) {
    if (_backListener) return;
    constexpr int Last = 2147483647;
    _backListener = engine::Director::get().getEventDispatcher().addCustomListener(
        eventName, [this](engine::CustomEvent*) { toBackground(); }, Last);
}

void DataDefault::progressChanged(bool isReplaced) {
    if (!isReplaced) return;
    clearData();
    readJsonData();
}

}  // namespace ririr
