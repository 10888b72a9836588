#pragma once

#include <map>
#include <string>

#include "scene_format/VornFile.pb.h"
#include "scenes/Content.h"

namespace scenes {

struct CompiledScene {
    DrovikInfo::VornFile file;
    std::string extension;                     ///< "drovik", "batchdrovik", "vornanim" or "ccbi"
    std::map<std::string, std::string> trees;  ///< Name and XML text of each script.
};

/// Turns the text of a scene into what the game reads. `path` is the scene's name, "demo/ask". The same text gives the
/// same result. Throws the author's first `Mistake`.
CompiledScene compileScene(const std::string& path, std::string_view text, Content& content);

/// The bytes of the file, the same ones each time.
std::string toBytes(const DrovikInfo::VornFile& file);

}  // namespace scenes
