/*
 * Draws opponents' names from a fixed table and sometimes puts a digit or two behind them. The
 * table belongs to the file and not to the object, and drawing reorders it in place, so one call
 * leaves its order to the next. No lock guards it, so calls from several threads must not overlap.
 */
#include "ActivityLib/Bots/BotNamePool.h"

#include <array>

#include "vorn_utils/QCore/Draws.h"

namespace actlib {

using vornutils::randomInt;

namespace {

// clang-format off
std::array<const char*, BotNamePool::Size> pool = {
    "Ranger", "Corius", "Proto", "Cyb", "Ejef", "Abap", "Qwerty", "Micro", "Spencer", "Socket", "Opip", "Ipan",
    "Corion", "Gigabit", "Sterling", "Clank", "Izif", "Eckroid", "Gear", "Ratchet", "Tera", "Spudnik", "Itiv", "Acoid",
    "Hammer", "Fiber", "Rob Oto", "Brainstorm", "Oveator", "Onq", "Auto", "Cylinder", "Norbit", "Andromeda", "Uriroid",
    "Anux", "Tink", "Fiber", "Rust", "Brainstorm", "Afi", "Ijz", "Ranger", "Qwerty", "Sona", "Rob Bitt", "Ovv",
    "Axutron", "Rob Oto", "Kitt", "Rubber", "Anne Droid", "Okf", "Epir", "Buttons", "Sparky", "Bult", "Cabe",
    "Unoyator", "Orexoid", "Beta", "Scythe", "Plier", "Terra", "Adx", "Ecoid", "Prime", "Sark", "Cyd", "Tracker",
    "Aqemator", "Ofa", "Otis", "Spud", "Mecha", "Knave", "Esu", "Izbator", "Dustie", "Gage", "Max", "Tin", "Asd",
    "Uloid", "Corius", "Mecha", "Data", "Scrappy", "Ucastron", "Ojator", "Norbit", "Led", "Bolt", "Bit", "Oti",
    "Apagoid", "Grezzer", "Mig", "Spirit", "Spencer", "Ocgator", "Isx", "Twobit", "Test", "Mace", "Cyl", "Axen",
    "Umilator", "Drillbit", "Dotty", "DeviTobor", "Rubber", "Skip", "Ohaloid", "Atrator", "Dotty", "Ahum", "Awt",
    "Cabe", "Scyther", "Wire", "Dot", "Umozator", "Ijooid", "Bracer", "Bult", "Mach", "Otis", "Asu", "Egv", "Drillbit",
    "Cylinder", "Cabe", "Beta", "Aq", "Ezx", "Andromeda", "Plex", "Andy Roid", "Tobor", "Eytron", "Obuf", "Cyborg",
    "Spudnik", "Plier", "Micro", "Plex", "Umo", "Obadator", "Cybel", "Silver", "Cyl", "Gigabit", "Exox", "Onmroid",
};
// clang-format on

std::string drawDigits() {
    // About three names in ten get digits, and about half of those a leading zero, as in "Gear7"
    // and "Gear07".
    if (randomInt(0, 99) > 29) return "";
    const char* zero = randomInt(0, 99) > 49 ? "" : "0";
    return zero + std::to_string(randomInt(0, 9));
}

}  // namespace

BotNamePool* BotNamePool::getInstance() {
    static BotNamePool only;
    return &only;
}

void BotNamePool::getBotName(int count, std::vector<std::string>& names) {
    if (count > Size) return;
    // Shuffles just as much of the table's end as is needed: for 3 names, slots 154, 153 and 152
    // in turn swap with a random slot no higher than themselves. An entry comes once per call, but
    // the table lists some names twice, such as "Ranger", so equal names can still occur.
    for (int last = Size - 1; last >= Size - count; --last) {
        std::swap(pool[size_t(randomInt(0, last))], pool[size_t(last)]);
        // `Size` has to match the table: with fewer names the last slots would be null pointers,
        // which can't be joined to a string.
        names.push_back(pool[size_t(last)] + drawDigits());
    }
}

}  // namespace actlib
