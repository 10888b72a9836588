#pragma once

#include <string>

#include "json/Value.h"
#include "skeleton/SkeletonData.h"

namespace skeleton {

/// Why a document is no skeleton.
struct SkeletonProblem {
    std::string reason;
};

/// Makes a skeleton of its document, which Content/skeletons.md describes. Throws a `SkeletonProblem`.
engine::RefPtr<SkeletonData> readSkeleton(const json::Value& document, const Atlas* atlas, float scale);

}  // namespace skeleton
