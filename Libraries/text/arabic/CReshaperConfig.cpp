/*
 * Builds the switches on the first call and hands out the same map from then on.
 */
#include "text/arabic/CReshaperConfig.h"

#include "text/arabic/CArabicLigatures.h"

const CReshaperConfig::Switches& CReshaperConfig::autoConfig() {
    static const Switches all = [] {
        Switches switches{
            {"delete_harakat", false},
            {"shift_harakat_position", true},
            {"delete_tatweel", false},
            {"support_zwj", true},
            {"use_unshaped_instead_of_isolated", false},
            {"support_ligatures", true},
            {"ARABIC LIGATURE ALLAH", true},
            {"ARABIC LIGATURE LAM WITH ALEF", true},
            {"ARABIC LIGATURE LAM WITH ALEF WITH HAMZA ABOVE", true},
            {"ARABIC LIGATURE LAM WITH ALEF WITH HAMZA BELOW", true},
            {"ARABIC LIGATURE LAM WITH ALEF WITH MADDA ABOVE", true},
            {"ARABIC LIGATURE SHADDA WITH SUPERSCRIPT ALEF ISOLATED FORM", false},
        };
        // Has to follow the list above: emplace leaves names that are already there alone, so
        // those ligatures keep their setting, and the others are entered as off.
        for (const auto& ligature : CArabicLigatures::getAll()) switches.emplace(ligature.name, false);
        return switches;
    }();
    return all;
}
