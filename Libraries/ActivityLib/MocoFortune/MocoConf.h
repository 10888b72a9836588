#pragma once

#include "ActivityLib/StepGames/StepsConf.h"

namespace actlib {

/// The slot machine's file: steps, odds, the symbols of the reels (from 1) and the stakes.
class MocoConf : public StepsConf {
public:
    static constexpr int Stages = 5;

    using StepsConf::StepsConf;
    /// Owns the file. The caller holds one reference.
    static MocoConf* create(vornutils::BaseConf* file) { return new MocoConf(file); }
    std::string findFault() const override;

    int getStepBoneCnt(int step) const { return getStepCnt(step); }
    const std::string& getRewardPageResName() const override { return getPageResName("rewardListPage"); }
    const std::string& getSettlePagePageResName() const { return getPageResName("settlePage"); }

    /// The weight of a spin with so many alike.
    float getPro(int outcome) const { return real("probability", "perSpin:x" + std::to_string(outcome)); }
    /// The weight of a symbol in such a spin; for three alike in percent.
    float getPro(int outcome, int symbol) const {
        return real("probability", "x" + std::to_string(outcome) + ":" + std::to_string(symbol));
    }
    /// After so many spins without three alike, the next has them.
    int getFloors2BigReward() const { return number("probability", "floors"); }

    int getJackPotTotalType() const { return number("jackPot", "total_type"); }
    const std::string& getJackPotParam(int symbol, const std::string& name) const {
        return text("jackPot", std::to_string(symbol) + ":" + name);
    }
    int getJackPotNumber(int symbol, const std::string& name) const;
    /// What a spin costs, and by how much its winnings are multiplied.
    int getRewardTimes(int stage) const { return number("rewardTimes", std::to_string(stage)); }

    /// What the tokens of levels that are won in a row are multiplied by.
    const std::vector<int>& getMagRatios() const;
    /// The x of the bar's pictures when it is full to this part.
    float getBarX(float part) const {
        return real("resources", "topbar_startPos") + real("resources", "topbar_pngLength") * std::min(part, 1.f);
    }

private:
    float real(std::string_view section, std::string_view key) const;

    mutable std::vector<int> _magRatios;
};

}  // namespace actlib
