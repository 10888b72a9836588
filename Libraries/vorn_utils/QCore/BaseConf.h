#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "json/Value.h"

namespace vornutils {

/// One configuration file, read once: sections of texts, which may lie in groups.
///
/// A key names a text by its way through the groups, parted by ":", such as "rewards:3:sp". Whatever is missing, or is
/// no text, answers "". Texts live as long as this object.
class BaseConf {
public:
    /// Looks the file up through the search paths. It may hold comments.
    explicit BaseConf(const char* path);

    /// Whether the file was there and could be read.
    bool isValid() const { return _isValid; }

    const std::string& getConf(std::string_view section, std::string_view key) const;
    /// A text beside the sections, by its exact name.
    const std::string& getConf(std::string_view key) const;
    bool hasConf(std::string_view section, std::string_view key) const;

    /// What the group says under "options", or else what holds for all.
    std::string getGrpOptions(int group, const char* name) const;

    float getConfAsFloat(std::string_view key) const;
    float getConfAsFloat(std::string_view section, std::string_view key) const;
    /// Numbers between commas; empty without a text.
    std::vector<float> getConfAsFloatList(std::string_view key) const;
    std::vector<float> getConfAsFloatList(std::string_view section, std::string_view key) const;

private:
    /// Null when there is none, which differs from a value that is null.
    const json::Value* find(std::string_view section, std::string_view key) const;

    json::Value _document;
    bool _isValid = false;
};

}  // namespace vornutils
