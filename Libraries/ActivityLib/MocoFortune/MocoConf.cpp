#include "ActivityLib/MocoFortune/MocoConf.h"

#include "base/Numbers.h"
#include "vorn_utils/QCore/texts/Texts.h"

namespace actlib {

int MocoConf::getJackPotNumber(int symbol, const std::string& name) const {
    return int(base::leadingInteger(getJackPotParam(symbol, name)));
}

const std::vector<int>& MocoConf::getMagRatios() const {
    const std::string& ratios = getGlobalParam("magRatios");
    if (_magRatios.empty() && !ratios.empty()) _magRatios = vornutils::parseAsIntList(ratios);
    return _magRatios;
}

float MocoConf::real(std::string_view section, std::string_view key) const {
    return float(base::leadingNumber(text(section, key)));
}

std::string MocoConf::findFault() const {
    if (getJackPotTotalType() < 3) return "total_type";
    for (int stage = 1; stage <= Stages; ++stage)
        if (getRewardTimes(stage) < 1) return "rewardTimes:" + std::to_string(stage);
    return StepsConf::findFault();
}

}  // namespace actlib
