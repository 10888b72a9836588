#pragma once

#include "ActivityLib/Base/ALBaseConf.h"
#include "vorn_utils/QCore/texts/Texts.h"

namespace actlib {

/// The file of the darts: a ranking's, with a trail and a chain of ratios.
class DartsConf : public ALBaseConf {
public:
    using ALBaseConf::ALBaseConf;
    /// The caller holds one reference.
    static DartsConf* create(vornutils::BaseConf* file) { return new DartsConf(file); }
    std::string findFault() const override { return namesEvent(getCfgFN4CTreasure()) ? "" : "ctConf"; }

    const std::string& getCfgFN4CTreasure() const { return text("global", "ctConf"); }
    const std::string& getCfgFN4PParty() const { return text("global", "ppConf"); }
    /// In the order in which wins climb them.
    const std::vector<int>& getMagRatios() const { return _magRatios; }

private:
    std::vector<int> _magRatios = vornutils::parseAsIntList(text("global", "magRatios"));
};

}  // namespace actlib
