#pragma once

#include "ActivityLib/Base/pages/Pages.h"

namespace actlib {

struct PBSystemData;

/// The piggy bank's icon on the map.
class PBCtlEntry : public engine::Ref {
public:
    /// The caller holds one reference.
    static PBCtlEntry* create(PBSystemData* bank);
    void init(PBSystemData* bank);
    /// Lets go of the layer, and the bank lets go of this.
    void exit();

    engine::RefPtr<Page> layer;

    void refresh();
    /// `done` comes when the scene says that the coins are in; at once when it can't play that.
    void showCollectAnim(int coins, Continuation done);
    /// Its `done` never comes.
    void skipCollectAnim();
    void showDetailPage();
    void onNotifyDevelopment(const QuiverNotifyData& told);

private:
    /// False when the scene has no such function.
    bool show(const char* function);

    PBSystemData* _bank = nullptr;
    Continuation _collectCallback;
};

}  // namespace actlib
