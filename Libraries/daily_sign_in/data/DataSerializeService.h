#pragma once

#include <string>
#include <unordered_map>

#include "daily_sign_in/data/ActivityData.h"

namespace dsi_activity {

/// Keeps the records of all calendars in one file of the writable folder, each under its id.
class DataSerializeService {
public:
    using Records = std::unordered_map<std::string, ActivityData>;

    static DataSerializeService* create() { return new DataSerializeService; }
    void release() { delete this; }

    /// A missing or damaged file empties the map; an object without "activities" leaves it as it is.
    void load(Records& records) const;
    /// As `load`, for a text that was read elsewhere.
    static void parse(const std::string& text, Records& records);
    /// Replaces the file. A damaged one is kept as ".bad"; a failure is logged, and answered with false.
    bool save(const Records& records) const;

    /// False, and `data` stays as it is, when the file has no such record.
    bool loadActivity(const std::string& id, ActivityData& data) const;
    /// Replaces this one record in the file.
    bool saveActivity(const ActivityData& data) const;

    static std::string _getSaveFilePath();
    /// Makes the folder in which the path ends.
    static void _ensureDirectoryExists(const std::string& path);
    /// Reads one record. One with an empty id gives the default.
    static void _parseJsonContent(const std::string& text, ActivityData& data);
};

}  // namespace dsi_activity
