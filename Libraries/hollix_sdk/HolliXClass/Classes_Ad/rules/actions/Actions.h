#pragma once

// All that a rule set can hold. An action is made from its member of the rule set, and makes do with what is there.

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdBiddingPoolAction.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdBoundPriceAction.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdCombinationStrategyAction.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdPauseShowAction.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdSetPieceAction.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdStopPreloadAction.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdUserGroupAction.h"
