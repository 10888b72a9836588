#pragma once

#include "ActivityLib/Base/ALBaseConf.h"

namespace actlib {

/// The file of the race. Stages count from 1.
class SpaceMConf : public ALBaseConf {
public:
    using ALBaseConf::ALBaseConf;
    /// The caller holds one reference.
    static SpaceMConf* create(vornutils::BaseConf* file) { return new SpaceMConf(file); }

    /// The player included.
    int getPlayersAtStage(int stage) const { return number("stages", keyOf(stage, "playersCnt")); }
    /// The wins in a row that finish it.
    int getTotalProgressAtStep(int stage) const { return number("stages", keyOf(stage, "progTotal")); }
    const std::string& getDetailPageResNameAtStage(int stage) const {
        return text("stages", keyOf(stage, "detailPage"));
    }
    ALRewardItem getRewardAtStage(int stage) const { return readPrize("stages", keyOf(stage, "rewards")); }

    std::string findFault() const override;

private:
    static std::string keyOf(int stage, const char* key) { return std::to_string(stage) + ":" + key; }
};

}  // namespace actlib
