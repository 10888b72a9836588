#pragma once

#include <optional>
#include <string>

#include "json/Value.h"

namespace servers {

/// The patches and settings that the hot-update service hands out. A plain folder, read anew each time: "shelf.json"
/// lists every version, and "files/" holds their files, each named by its MD5.
class Shelf {
public:
    explicit Shelf(std::string folder) : _folder(std::move(folder)) {}

    // ---- Filling it

    struct PatchOptions {
        std::string assets;  ///< A file that equals the one packaged there is left out.
        bool isZipped = false;
    };

    /// The folder holds the whole patch and becomes its next version. Answers a line for each file that this adds,
    /// replaces or deletes; nothing when it failed, or when no game takes a patch of that name.
    std::optional<std::string> addVersion(const std::string& name, const std::string& folder,
                                          const PatchOptions& options) const;
    /// Until its next version. False when there is no such patch.
    bool switchOff(const std::string& name) const;
    /// False when the id is taken, as a client takes each id only once, or when the value doesn't fit its type.
    bool addSet(const std::string& id, const std::string& key, const std::string& type, const std::string& value) const;

    // ---- Handing out

    /// What the client of this request lacks. Downloads are addressed as `downloads` and their MD5.
    json::Object answer(const json::Value& request, const std::string& downloads) const;
    std::optional<std::string> download(const std::string& md5) const;

private:
    json::Value read() const;
    bool write(const std::string& section, json::Value content) const;
    bool writePatch(const std::string& name, json::Object patch) const;
    /// Answers its MD5, "" when it failed.
    std::string keep(const std::string& bytes) const;
    std::string keepArchiveOf(const json::Object& files) const;
    json::Object difference(const json::Value& patch, size_t from, const std::string& downloads) const;

    std::string _folder;
};

}  // namespace servers
