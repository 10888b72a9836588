#pragma once

#include "Market.h"
#include "json/Value.h"

namespace floors {

/// A model, as JSON, whose second value is the chance that a bid reaches a row's floor. Throws when the library fails.
std::string trainModel(const std::vector<Auction>& auctions);

/// For each position the tenths of the bids of players whose highest load was there or near it.
json::Value measureCurves(const std::vector<Auction>& auctions, size_t positions);

/// "00", "01" and so on, which sort by their bytes as the positions do.
std::string nameOfPosition(size_t position, size_t positions);

}  // namespace floors
