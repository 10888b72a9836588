#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/Condition.h"
#include "json/Value.h"

namespace ad {

/// The tree for a group's "condition"; never null. What says nothing always holds, and an unknown "type" never does.
std::shared_ptr<HollixSDK::Condition> parseConfig(const json::Value& config);

}  // namespace ad
