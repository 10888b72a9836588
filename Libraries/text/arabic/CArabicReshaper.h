#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "text/arabic/CArabicLigatures.h"
#include "text/arabic/CReshaperConfig.h"

/// Puts Arabic letters into the forms that join with their neighbours, and some of them together into one. For fonts
/// that only know one picture for each character.
class CArabicReshaper {
public:
    /// A switch that is missing is off.
    explicit CArabicReshaper(const CReshaperConfig::Switches& switches = CReshaperConfig::autoConfig());

    std::u32string reshape(std::u32string_view text) const;

    /// A text that is no UTF-8 stays as it is.
    std::string reshape(std::string_view text) const;

private:
    class Shaper;

    void _initLigatures(const CReshaperConfig::Switches& switches);

    bool _deletesMarks, _shiftsMarks, _deletesTatweel, _supportsJoiner, _leavesIsolatedUnshaped;
    std::vector<CArabicLigatures::Ligature> _ligatures;  ///< Only what is switched on.
};
