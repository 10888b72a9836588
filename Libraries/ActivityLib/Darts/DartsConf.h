#pragma once

#include "ActivityLib/Base/ALBaseConf.h"
#include "vorn_utils/QCore/texts/Texts.h"

namespace actlib {

/// The file of the darts: a ranking's, with a trail and a chain of ratios.
class DartsConf : public ALBaseConf {
public:
    explicit DartsConf(vornutils::BaseConf* file) : ALBaseConf(file) {
        if (const std::string& ratios = text("global", "magRatios"); !ratios.empty())
            _magRatios = vornutils::parseAsIntList(ratios);
    }
    /// The caller holds one reference.
    static DartsConf* create(vornutils::BaseConf* file) { return new DartsConf(file); }
    std::string findFault() const override { return namesEvent(getCfgFN4CTreasure()) ? "" : "ctConf"; }

    const std::string& getCfgFN4CTreasure() const { return text("global", "ctConf"); }
    const std::string& getCfgFN4PParty() const { return text("global", "ppConf"); }
    /// In the order in which wins climb them. Without any, each win counts once.
    const std::vector<int>& getMagRatios() const { return _magRatios; }

private:
    std::vector<int> _magRatios;
};

}  // namespace actlib
