/*
 * Writes a run's record as compact text for reports, with each value at a fixed place between the
 * semicolons.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/RequestInfo.h"

#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace ad {

std::string RequestInfo::formatInfo2String() const {
    return base::format("%0.4f;[%s];[%s];%s;%d;%d", startPrice, joinNumbers(preloadFloors).c_str(),
                        joinNumbers(requestedIndices).c_str(), requestResults.c_str(), maxFilledIdx, algoRunType);
}

std::string RequestInfo::formatFeatures() const {
    // `%g` drops trailing zeros and keeps six significant digits, so 12.0 becomes "12".
    return "[" + join(features, ',', [](float feature) { return base::format("%g", feature); }) + "]";
}

}  // namespace ad
