#pragma once

#include "ActivityLib/Base/pages/ScenePart.h"
#include "ActivityLib/TilePass/TPConf.h"
#include "ActivityLib/TilePass/TPUserData.h"

namespace actlib {

/// The picture and the amount of one reward of the pass.
class TPCtlRewardItem : public ScenePart {
public:
    /// The caller holds one reference.
    static TPCtlRewardItem* create(drovik::QuiverVornManager* manager, TPConf* conf, TPUserData* userData);
    void init(drovik::QuiverVornManager* manager, TPConf* conf, TPUserData* userData);
    void doOwnInit(int step, bool freeRow);

private:
    engine::RefPtr<TPConf> _conf;
};

}  // namespace actlib
