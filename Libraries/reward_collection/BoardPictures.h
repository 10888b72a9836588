#pragma once

#include <string>

#include "engine/files/Files.h"

/// Where the picture of a finished board lies. The puzzle writes it, the album shows it.
namespace rc {

inline std::string rc_collectionLevelBoardSnapshotRelativeFilename(int level) {
    return "rc_collection_level_" + std::to_string(level) + ".png";
}

inline std::string rc_collectionLevelBoardSnapshotFullPath(int level) {
    return engine::Files::get().getWritablePath() + rc_collectionLevelBoardSnapshotRelativeFilename(level);
}

}  // namespace rc
