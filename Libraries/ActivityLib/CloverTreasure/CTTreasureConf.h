#pragma once

#include "ActivityLib/Base/ALBaseConf.h"
#include "engine/values/Geometry.h"

namespace actlib {

/// One step of a clover trail: what it takes, and what it pays.
struct StepParams {
    std::string task;
    int cnt = 0;
    std::string reward;
    std::string reward_style;
    std::string reward_cnt;
    RewardList content;  ///< Of the reward "box".

    ALRewardItem item() const { return {reward, reward_style, reward_cnt, content}; }
};

/// The file of a clover trail. Steps count from 1.
class CTTreasureConf : public ALBaseConf {
public:
    using ALBaseConf::ALBaseConf;
    /// The caller holds one reference.
    static CTTreasureConf* create(vornutils::BaseConf* file) { return new CTTreasureConf(file); }

    /// Whether the trail lies inside another event's page.
    bool isInEmbededMode() const { return flag("global", "embeded"); }
    /// For the bubble of a reward that is no box.
    const std::string& getTip() const { return text("global", "tip"); }

    int getTotalSteps() const { return number("steps", "total"); }
    StepParams getStepParams(int step) const;
    const std::string& getTaskName(int step) const { return text("steps", keyOf(step) + ":task"); }
    int getCount(int step) const { return number("steps", keyOf(step) + ":cnt"); }

    // ---- Pictures and scenes

    using ALBaseConf::getRewardResPlist;
    using ALBaseConf::getRewardResPng;
    const std::string& getRewardResPng(int step) const { return getResPng(getStepParams(step).reward); }
    const std::string& getRewardResPlist(int step) const { return getResPlist(getStepParams(step).reward); }
    const std::string& getResPng(const std::string& reward) const { return getRewardResPng(reward); }
    const std::string& getResPlist(const std::string& reward) const { return getRewardResPlist(reward); }
    const std::string& getTaskResPng(int step) const { return getPageResName("task:" + getTaskName(step) + ":sp"); }
    const std::string& getTaskResPlist(int step) const {
        return getPageResName("task:" + getTaskName(step) + ":plist");
    }
    const std::string& getProgressBarResName() const { return getPageResName("progressBar"); }
    const std::string& getStepInfoPageResName() const { return getPageResName("stepInfoPage"); }
    engine::Size getStepInfoPageSize() const;

    /// Tells a bar, or whoever holds one, where the fill starts and how long it is: on the map, then on the page.
    template <class Bar>
    void layOut(Bar& bar) const {
        bar.setProgressData(length("topbar_startPos"), length("topbar_pngLength"), length("ui_startPos"),
                            length("ui_pngLength"));
    }

private:
    static std::string keyOf(int step) { return "step_" + std::to_string(step); }
    float length(std::string_view key) const { return baseConf->getConfAsFloat("resources", key); }
};

}  // namespace actlib
