#include "vorn_utils/QCore/BaseConf.h"

#include "engine/files/Files.h"
#include "vorn_utils/QCore/texts/Texts.h"

namespace vornutils {

namespace {

float toFloat(const std::string& text) {
    return engine::Value(text).asFloat();
}

std::vector<float> toFloatList(const std::string& text) {
    return text.empty() ? std::vector<float>() : parseAsFloatList(text);
}

}  // namespace

BaseConf::BaseConf(const char* path) {
    const std::string text = engine::Files::get().readText(path);
    std::string error;
    _document = json::parse(text, &error, json::Comments::Skipped);
    _isValid = error.empty();
}

const json::Value* BaseConf::find(std::string_view section, std::string_view key) const {
    const json::Value* group = &_document;
    if (!group->has(section)) return nullptr;
    group = &(*group)[section];
    for (;;) {
        const size_t colon = key.find(':');
        const std::string_view name = key.substr(0, colon);
        if (!group->has(name)) return nullptr;
        group = &(*group)[name];
        if (colon == key.npos) return group;
        key.remove_prefix(colon + 1);
    }
}

const std::string& BaseConf::getConf(std::string_view section, std::string_view key) const {
    static const json::Value none;
    const json::Value* found = find(section, key);
    return (found ? *found : none).asText();
}

const std::string& BaseConf::getConf(std::string_view key) const {
    return _document[key].asText();
}

bool BaseConf::hasConf(std::string_view section, std::string_view key) const {
    return find(section, key);
}

std::string BaseConf::getGrpOptions(int group, const char* name) const {
    const std::string& own = getConf("groups", "grp_" + std::to_string(group) + ":options:" + name);
    return own.empty() ? getConf("global", std::string("options:") + name) : own;
}

float BaseConf::getConfAsFloat(std::string_view key) const {
    return toFloat(getConf(key));
}

float BaseConf::getConfAsFloat(std::string_view section, std::string_view key) const {
    return toFloat(getConf(section, key));
}

std::vector<float> BaseConf::getConfAsFloatList(std::string_view key) const {
    return toFloatList(getConf(key));
}

std::vector<float> BaseConf::getConfAsFloatList(std::string_view section, std::string_view key) const {
    return toFloatList(getConf(section, key));
}

}  // namespace vornutils
