#pragma once

#include "ActivityLib/Base/ALBaseConf.h"

namespace actlib {

/// The reward of one step on one row.
struct StepParams4TP {
    std::string reward;
    std::string rewardStyle;
    std::string rewardCnt;
    RewardList rewardContent;  ///< Of the style "box".

    RewardList contents() const { return ALRewardItem{reward, rewardStyle, rewardCnt, rewardContent}.contents(); }
};

/// Keys beyond the last step fill rounds, and each round puts coins into the safe.
struct SteelSafe {
    int capacity = 0;
    int keysEachStep = 0;
    int coinsEachStep = 0;
};

/// How far so many keys lead.
struct PassPosition {
    int reached = 0;   ///< Steps that are paid.
    int step = 1;      ///< The one in progress; the safe's rounds count on behind the last.
    int progress = 0;  ///< Keys in it.
};

/// The file of the pass. Steps count from 1.
class TPConf : public ALBaseConf {
public:
    static constexpr int MostSteps = 99;

    explicit TPConf(vornutils::BaseConf* file);
    /// The caller holds one reference.
    static TPConf* create(vornutils::BaseConf* file) { return new TPConf(file); }
    std::string findFault() const override;

    int getTotalSteps() const { return number("steps", "total"); }
    /// Keys for each step.
    const std::vector<int>& getResCnts() const { return _resCnts; }
    const SteelSafe& getParams4SteelSafe() const { return _steelSafe; }
    StepParams4TP getStepParamsAt(int step, bool isFree) const;

    /// Of a step, or of a round of the safe.
    int costOf(int step) const;
    bool isSafeRound(int step) const { return step > int(_resCnts.size()); }
    PassPosition walk(int keys) const;
    /// What the way from one step to another puts into the safe.
    int coinsBetween(int from, int to) const;

    const std::string& getPassItemResName() const { return getPageResName("stepPage"); }
    const std::string& getHdrItemResName() const { return getPageResName("hdrPage"); }
    int getHeaderHeight() const { return number("resources", "header.height"); }
    int getPassItemHeight() const { return number("resources", "step.height"); }
    int getCount4Hint1() const { return number("global", "hint1"); }
    const std::string& getTip(bool isFree, bool isLocked, bool passActive) const;
    const std::string& getTip4Step() const { return text("tips", "step"); }

private:
    std::vector<int> _resCnts;
    SteelSafe _steelSafe;
};

}  // namespace actlib
