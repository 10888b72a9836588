#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"
#include "json/Value.h"

/// Layer entries, which count a pool's units from 1, and the prices at which a search through them begins.
namespace ad::layers {

using Texts = std::vector<std::string>;

/// Numbers become whole and then texts; what is neither is skipped.
Texts read(const json::Value& entries);

/// Null when the entry names none of these.
const std::string* findUnit(const std::string& entry, const Texts& units);

/// The first entry whose unit's fixed worth is no more than the price. Without one, or without units, the first of all.
int findAffordable(const Texts& entries, const Texts* units, float price);

/// Set pieces and combinations have names of their own for the same prices. Nothing for an unknown name.
std::optional<float> getSetPieceStartPrice(std::string_view name, AdShowType format);
std::optional<float> getCombinationStartPrice(std::string_view name, AdShowType format);

}  // namespace ad::layers
