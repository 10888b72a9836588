#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/values/Ref.h"
#include "vorn_utils/QCore/BaseConf.h"

namespace actlib {

/// An event's configuration file, in which all values are texts. Whatever is missing reads as "", 0 or false.
class EventFile : public engine::Ref {
public:
    /// Owns the file from now on.
    explicit EventFile(vornutils::BaseConf* file) : baseConf(file) {}

    /// A new one for a constructor. Null, with a line in the log, when it can't be read or names no event.
    static vornutils::BaseConf* read(const std::string& path);
    /// Whether `read` would answer one. Says nothing.
    static bool namesEvent(const std::string& path);

    const std::string& text(std::string_view section, std::string_view key) const {
        return baseConf->getConf(section, key);
    }
    int number(std::string_view section, std::string_view key) const;
    /// Of a text such as "1d12h".
    int seconds(std::string_view section, std::string_view key) const;
    bool flag(std::string_view section, std::string_view key, bool otherwise = false) const;

    /// With it begin all of the event's stored keys.
    const std::string& getKey4UserData() const { return text("global", "name"); }
    int getIdxGT2() const { return number("global", "idxGT2"); }
    const std::string& getEntryResName() const { return text("resources", "entry"); }
    const std::string& getDetailPageResName() const { return text("resources", "detailPage"); }

protected:
    std::unique_ptr<vornutils::BaseConf> baseConf;
};

}  // namespace actlib
