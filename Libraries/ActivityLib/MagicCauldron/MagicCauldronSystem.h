#pragma once

#include "ActivityLib/Base/ALBaseEntry.h"
#include "ActivityLib/Base/pages/SceneHandle.h"
#include "ActivityLib/MagicCauldron/MagicConf.h"
#include "ActivityLib/MagicCauldron/MagicUserData.h"
#include "ActivityLib/StepGames/StepsRuntime.h"

namespace actlib {

/// Won levels bring potions, with which the player looks for the hidden order of a row of bottles.
class MagicCauldronSystem : public ALBaseSystem {
public:
    /// The caller holds one reference. Null for a file that is broken or can't work.
    static MagicCauldronSystem* create(const std::string& file);
};

/// The cauldron's clock, icon and pages.
class MagicCtlRuntime : public StepsRuntime {
public:
    const MagicConf& file() const { return static_cast<const MagicConf&>(*conf); }
    MagicUserData& data() const { return static_cast<MagicUserData&>(*userData); }
    /// Of the current step.
    int bottleCnt() const { return file().getStepBottleCnt(data().getStepIndex()); }

    ALBaseEntry* createEntry() override;
    void showDetailPage(Continuation done) override;
};

/// Its icon, which shows the step.
class MagicCtlEntry : public ALBaseEntry {
public:
    void refresh() override;
    void onNotifyDevelopment(const QuiverNotifyData& told) override;

private:
    void showStep() const;

    SceneHandle _entryManager;
};

}  // namespace actlib
