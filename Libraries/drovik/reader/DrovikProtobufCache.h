#pragma once

#include <memory>
#include <string>
#include <unordered_map>

#include "engine/values/Ref.h"
#include "scene_format/VornFile.pb.h"

namespace drovik {

/// Keeps every scene file that was read, by full path, so that a screen opens a second time without reading and
/// parsing. Main thread only.
class DrovikProtobufCache : public engine::Ref {
public:
    static DrovikProtobufCache* getInstance();

    /// Reads the file unless it is there. Null when it is broken; it is tried again then. All names without a file
    /// share one empty scene.
    const DrovikInfo::VornFile* addDrovikInfo(const std::string& name);

    // By a full path or a short name. Nobody may be reading a scene that is removed.
    const DrovikInfo::VornFile* getDrovikInfoForKey(const std::string& name) const;
    void removeDrovikInfoForKey(const std::string& name);
    void removeAllDrovikInfo() { _scenes.clear(); }

private:
    std::string findKey(const std::string& name) const;

    std::unordered_map<std::string, std::unique_ptr<DrovikInfo::VornFile>> _scenes;
};

}  // namespace drovik
