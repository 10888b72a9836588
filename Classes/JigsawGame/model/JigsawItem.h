#pragma once

#include <cstdint>

#include "JigsawGame/model/JigsawConfig.h"

namespace ns_JigsawPlay {

enum class JigsawStatus : int32_t { Locked = 0, Current = 1, Finished = 2 };

/// One picture of the album.
struct JigsawItem : JigsawData {
    JigsawStatus status = JigsawStatus::Locked;
    int index = 0;  ///< In the configuration, also when the picture comes again.
};

}  // namespace ns_JigsawPlay
