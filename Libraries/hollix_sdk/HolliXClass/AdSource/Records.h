/*
 * Spares its callers the pointers of two single instances, which belong to their own classes.
 */
#pragma once

#include "hollix_sdk/HolliXClass/AdSource/AdSourceData.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceNetStates.h"

namespace adsource {

inline AdSourceData& data() {
    return *AdSourceData::getInstance();
}

inline AdSourceNetStates& states() {
    return *AdSourceNetStates::getInstance();
}

}  // namespace adsource
