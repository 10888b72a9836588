#pragma once

#include "ActivityLib/Bots/ALBotData.h"
#include "ActivityLib/Tips/CtlTableViewTip.h"

namespace actlib {

class ALBaseRuntime;

/// One row of a ranking: place, face, name, count and reward. It gets its scene when it first comes on stage.
class CtlListItem4Bots : public engine::Node {
public:
    /// Places count from 1. `tips` may be null.
    static CtlListItem4Bots* create(ALBaseRuntime* runtime, const ALBotData& player, int place, CtlTableViewTip* tips);

    void onEnter() override;
    void onNotifyDevelopment(const QuiverNotifyData& told);

private:
    void setVariables(Page& scene) const;
    CtlTip* showRewardTip(engine::Node* button) const;

    ALBaseRuntime* _runtime = nullptr;
    ALBotData _player;
    int _place = 0;
    engine::WeakPtr<CtlTableViewTip> _tips;
    bool _built = false;
};

/// At most ten bytes of it, in whole characters.
std::string shortName(const std::string& name);

}  // namespace actlib
