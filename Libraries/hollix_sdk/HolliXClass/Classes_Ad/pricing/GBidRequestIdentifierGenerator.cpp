/*
 * Makes an identifier for a bid request and leaves it in the slot of its format, where the next
 * load picks it up. There is one static slot per format, so requests of different formats don't
 * disturb each other.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/GBidRequestIdentifierGenerator.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/AdCommonUtils.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

std::string GBidRequestIdentifierGenerator::generateIdentifier(AdShowType showType) {
    std::string identifier =
        HollixFile::getInstance()->getRandomUUID() + std::to_string(AdCommonUtils::millisecondNow());
    identifier += getAdshowTypeString(showType) + HollixTool::randomString(4);
    // A format without a slot still gets its identifier, but `getPoolIDentifier` will answer ""
    // for it.
    if (std::string* slot = findSlot(showType)) *slot = identifier;
    return identifier;
}

std::string GBidRequestIdentifierGenerator::getPoolIDentifier(AdShowType showType) {
    std::string* slot = findSlot(showType);
    // Reading and emptying are one step, so a second load can't reuse the identifier.
    return slot ? std::exchange(*slot, "") : "";
}

std::string* GBidRequestIdentifierGenerator::findSlot(AdShowType showType) {
    if (showType == AdShowType::Banner) return &identifierBanner;
    if (showType == AdShowType::Interstitial) return &identifierInter;
    return showType == AdShowType::Video ? &identifierVideo : nullptr;
}

}  // namespace ad
