#pragma once

#include "JigsawGame/model/JigsawConfig.h"
#include "json/Value.h"

namespace ns_JigsawPlay {

/// Reads the jigsaw's configuration file. What the file doesn't name stays as it is; so does everything when the file
/// can't be read.
struct JigsawConfigParseService {
    /// Also sets the scenes of `GlobalConfig`.
    static void parse(const std::string& path, JigsawCellConfig* cells, JigsawConfig* pictures);

    static void parseJigsawConfig(const json::Object& root, JigsawConfig* pictures);
    static void parseCellConfig(const json::Object& root, JigsawCellConfig* cells);
};

}  // namespace ns_JigsawPlay
