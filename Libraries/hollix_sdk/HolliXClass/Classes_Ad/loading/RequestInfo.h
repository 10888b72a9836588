#pragma once

#include <string>
#include <vector>

namespace ad {

/// What one run of a pool did. The pool's preloader fills in the results, and its strategy what it knows of the rest.
struct RequestInfo {
    float startPrice = 0;
    int maxFilledIdx = 0;               ///< The highest position that loaded; -1 when none did.
    int algoRunType = 0;                ///< Of the algorithm that planned the run.
    std::string requestResults;         ///< "1" or "0" for each request.
    std::vector<int> preloadFloors;     ///< The positions that were planned.
    std::vector<int> requestedIndices;  ///< The positions that were asked for.
    std::vector<float> features;        ///< What the algorithm went by.

    /// Such as "0.4200;[3,5,7];[5,7];10;5;1", without the features.
    std::string formatInfo2String() const;
    /// Such as "[0.5,12]".
    std::string formatFeatures() const;
};

}  // namespace ad
