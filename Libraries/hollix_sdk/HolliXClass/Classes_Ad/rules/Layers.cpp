/*
 * Turns layer entries into ad units and finds where a search through them begins. A caller reads
 * the entries, gets a start price by its configured name, and looks for the first entry whose unit
 * costs no more. The start prices sit in one table with a column of names for each kind of caller,
 * so both kinds share the same calculations.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Layers.h"

#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/CountryPriceUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"

namespace ad::layers {
namespace {

using player::shows;
using Name = std::optional<std::string_view>;

// A name without a value means that this caller can't ask for the price. An empty optional equals
// no text, so the lookup passes over it.
struct StartPrice {
    Name inSetPiece, inCombination;
    float (*find)(AdShowType format);
};

// clang-format off
constexpr StartPrice StartPrices[] = {
    {"nearby_avg", "nearby_avg_ecpm",
        [](AdShowType format) { return shows().getAvgPriceOfAdShow(format, 3); }},
    {"country_price", "country_start_price",
        [](AdShowType format) { return CountryPriceUtils::getInstance()->getCountryRealP75Ecpm(player::country(), format); }},
    {"today_initial", "today_first_three_max_ecpm",
        [](AdShowType format) { return shows().getMaxPriceOfTodayBeginAdShow(format, 3); }},
    {"three_day_avg_initial", "three_day_avg_initial_ecpm",
        [](AdShowType format) { return shows().getAvgInitialEcpmOfRecentDays(format, 3, 3); }},
    {"history_first_three_max", "history_first_three_max_ecpm",
        [](AdShowType format) { return shows().getMaxPriceOfBeginAdShow(format, 3); }},
    {std::nullopt, "last_success_max_layer",
        [](AdShowType format) { return shows().getMaxPriceOfAdShow(format, 1); }},
};
// clang-format on

std::optional<float> getStartPrice(Name StartPrice::*column, std::string_view name, AdShowType format) {
    // The column is a pointer to a member, which picks whose names are compared. Only the matching
    // row's price is calculated.
    for (const StartPrice& price : StartPrices)
        if (price.*column == name) return price.find(format);
    return std::nullopt;
}

}  // namespace

// Skipped entries leave no gap, so positions in the result can differ from those in the file.
Texts read(const json::Value& entries) {
    Texts texts;
    for (const json::Value& entry : entries.asList()) {
        if (entry.isNumber()) texts.push_back(std::to_string(entry.asInt()));
        if (entry.isText()) texts.push_back(entry.asText());
    }
    return texts;
}

// The bounds are checked before the step from counting by 1 to counting by 0: with three units,
// layer 3 gives units[2], while 0 and 4 give null.
const std::string* findUnit(const std::string& entry, const Texts& units) {
    const int64_t layer = base::leadingInteger(entry);
    return layer >= 1 && layer <= std::ssize(units) ? &units[layer - 1] : nullptr;
}

// With units worth 12, 8 and 5 in the order of the entries, a price of 9 gives 1. Entries without
// a unit are passed over. An answer of 0 doesn't prove that the first is affordable, nor that
// there is one.
int findAffordable(const Texts& entries, const Texts* units, float price) {
    for (int index = 0; units && index < std::ssize(entries); ++index) {
        const std::string* unit = findUnit(entries[index], *units);
        if (unit && AdWorthUtils::getInstance()->getStaticEcpmForAdKey(*unit) <= price) return index;
    }
    return 0;
}

std::optional<float> getSetPieceStartPrice(std::string_view name, AdShowType format) {
    return getStartPrice(&StartPrice::inSetPiece, name, format);
}

std::optional<float> getCombinationStartPrice(std::string_view name, AdShowType format) {
    return getStartPrice(&StartPrice::inCombination, name, format);
}

}  // namespace ad::layers
