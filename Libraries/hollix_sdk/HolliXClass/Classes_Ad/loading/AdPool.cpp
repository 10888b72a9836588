/*
 * Sorts a pool's units by ecpm, lowest first, and can mark them all as unavailable.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPool.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdFlowLogHandle.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"

namespace ad {

void AdPool::init() {
    std::ranges::sort(_adIds, {},
                      [](const std::string& id) { return AdWorthUtils::getInstance()->getEcpmForAdKey(id); });
}

void AdPool::resestAdapterState() {
    for (const std::string& id : _adIds)
        if (AdAdapter* unit = AdAdapterFactory::getInstance()->getAdapter(id))
            unit->enter(AdAdapterState::Unavailable, AdFlowLogState::Unavailable);
}

}  // namespace ad
