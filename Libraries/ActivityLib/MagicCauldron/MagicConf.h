#pragma once

#include "ActivityLib/StepGames/StepsConf.h"

namespace actlib {

/// The cauldron's file: steps, and the scenes and looks of bottles. The reward of step 0 is the final chest.
class MagicConf : public StepsConf {
public:
    /// Colours count from 1.
    static constexpr int Colors = 7, GuideBottles = 3;

    using StepsConf::StepsConf;
    /// Owns the file. The caller holds one reference.
    static MagicConf* create(vornutils::BaseConf* file) { return new MagicConf(file); }
    std::string findFault() const override {
        if (std::string key = StepsConf::findFault(); !key.empty()) return key;
        for (int step = 1; step <= getTotalSteps(); ++step)
            if (getStepCnt(step) > Colors || (step == 1 && getStepCnt(step) < GuideBottles))
                return groupOf(step) + ":cnt";
        return "";
    }

    int getStepBottleCnt(int step) const { return getStepCnt(step); }

    const std::string& getRewardPageResName() const override { return getPageResName("rewardPage"); }
    const std::string& getBottlePageResName() const { return getPageResName("bottlePage"); }
    const std::string& getDumpingPageResName() const { return getPageResName("dumpingPage"); }

    const std::string& getBottleSkinName(int color) const { return look(color, "skin_name"); }
    const std::string& getBottleResPng(int color) const { return look(color, "sp_bottle"); }
    const std::string& getBottleResPlist(int color) const { return look(color, "plist"); }
    const std::string& getBrokenResPng(int color) const { return look(color, "sp_broken"); }

private:
    const std::string& look(int color, const char* part) const {
        return getPageResName("bottles:" + std::to_string(color) + ":" + part);
    }
};

}  // namespace actlib
