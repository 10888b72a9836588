#include "hollix_sdk/HolliXClass/AdSource/AdSourceData.h"

#include "base/Texts.h"
#include "base/Utf8.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

namespace adsource {

using hollix::statistics::settings;

namespace {

constexpr char SourceKey[] = "asd213_b1", BestSourceKey[] = "asd213_z1", FinishedKey[] = "asd213_c1",
               IgnoreSentKey[] = "asd213_a1", LogKey[] = "adsource_logs2", SynchedKey[] = "asd213_d1";
constexpr size_t FullLog = 2000, LongestEntry = 500;

std::string keyOf(const char* key, AdSourceFromType kind) {
    return base::format("%s_%d", key, kind);
}

AdSource* load(const std::string& key) {
    auto* source = new AdSource;
    source->autorelease();
    source->initWithJsonObject(json::parse(settings().getText(key, "{}")).asObject());
    return source;
}

void save(const std::string& key, const AdSource& source) {
    settings().set(key, json::Value(source.toJson()).toText());
}

}  // namespace

AdSourceData* AdSourceData::getInstance() {
    static auto* instance = new AdSourceData;
    return instance;
}

// ---- Records

AdSource* AdSourceData::getSource(AdSourceFromType kind) const {
    return load(keyOf(SourceKey, kind));
}

void AdSourceData::saveAdSource(const AdSource* source) {
    save(keyOf(SourceKey, source->fromType), *source);
}

AdSource* AdSourceData::getMaxPrioritySource() const {
    return load(BestSourceKey);
}

void AdSourceData::saveMaxPrioritySource(const AdSource* source) {
    save(BestSourceKey, *source);
}

// ---- Requests

bool AdSourceData::isSourceRequestFinished(AdSourceFromType kind) const {
    return settings().getBool(_key_isSourceReuestFinished(kind));
}

void AdSourceData::setSourceReuestFinished(AdSourceFromType kind) {
    settings().set(_key_isSourceReuestFinished(kind), true);
}

std::string AdSourceData::_key_isSourceReuestFinished(AdSourceFromType kind) {
    return keyOf(FinishedKey, kind);
}

bool AdSourceData::isIgnoreS2SRequestSent() const {
    return settings().getBool(IgnoreSentKey);
}

void AdSourceData::onIgnoreS2SRequestSent() {
    settings().set(IgnoreSentKey, true);
}

// ---- The log

std::string AdSourceData::getSourceLogString() const {
    return settings().getText(LogKey);
}

void AdSourceData::addAndSaveLog(const std::string& entry) {
    const std::string log = getSourceLogString();
    if (log.size() >= FullLog) return;
    settings().set(LogKey, log + "@@_@@" + entry);
    setLogSynched(false);
}

void AdSourceData::addAndSaveLog(const std::string& tag, const std::string& message) {
    const std::string entry = tag + "@_@" + message;
    addAndSaveLog(entry.size() > LongestEntry ? base::cutUtf8(entry, LongestEntry - 1) + "_cutted" : entry);
}

bool AdSourceData::isLogSynched() const {
    return settings().getBool(SynchedKey, true);
}

void AdSourceData::setLogSynched(bool isSynched) {
    settings().set(SynchedKey, isSynched);
}

}  // namespace adsource
