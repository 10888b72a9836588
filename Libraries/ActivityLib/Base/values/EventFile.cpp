/*
 * Reads typed values from a configuration file whose entries are texts. The null that `read` may
 * answer must be caught before an object is used, since the getters go to the file without a
 * check.
 */
#include "ActivityLib/Base/values/EventFile.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "vorn_utils/QCore/time/Durations.h"

namespace actlib {

vornutils::BaseConf* EventFile::read(const std::string& path) {
    auto file = std::make_unique<vornutils::BaseConf>(path.c_str());
    // From here on the caller owns the file; on the other path it is freed on return.
    if (!file->getConf("global", "name").empty()) return file.release();
    base::log::warning("events", "The file \"%s\" %s. Its event stays off.", path.c_str(),
                       file->isValid() ? "has no \"name\"" : "can't be read");
    return nullptr;
}

bool EventFile::namesEvent(const std::string& path) {
    return !vornutils::BaseConf(path.c_str()).getConf("global", "name").empty();
}

int EventFile::number(std::string_view section, std::string_view key) const {
    return int(base::leadingInteger(text(section, key)));
}

int EventFile::seconds(std::string_view section, std::string_view key) const {
    return vornutils::parseStringAsTime(text(section, key));
}

bool EventFile::flag(std::string_view section, std::string_view key, bool otherwise) const {
    const std::string& value = text(section, key);
    // Just "1" is true, so "true" reads as false. `otherwise` stands in for an empty or missing
    // text, not for an odd one.
    return value.empty() ? otherwise : value == "1";
}

}  // namespace actlib
