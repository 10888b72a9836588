#pragma once

#include "ActivityLib/Base/Continuation.h"
#include "ActivityLib/PiggyBank/PBSystemData.h"

namespace actlib {

/// The piggy bank: won levels fill it, and the player breaks it. Full and left alone, it goes for a few levels.
///
/// It counts levels and knows neither cycles nor rounds.
class PiggyBankSystem : public engine::Ref {
public:
    /// The caller holds one reference. Null for a broken file.
    static PiggyBankSystem* create(const std::string& configFile);
    bool init(const std::string& configFile);

    /// Starts the event.
    void setDelegate(PiggyBankDelegate* delegate);
    PiggyBankDelegate* getDelegate() const { return _data->delegate; }
    bool isActive() const { return _data->active; }
    void addEntry();
    void removeEntry();

    /// With the coins that a won level adds.
    void levelFinished(int level, const std::string& rewardName, int coins);

    // ---- On the map

    void showEfxWhileCollectingRes(int coins, Continuation done);
    void skipCollectingRes();
    bool needsPopup() const { return _needsPopup; }
    /// Shows the page of a bank that has become full.
    void update(Continuation done);

private:
    void activate();
    void fill(const std::string& rewardName, int coins);
    void expire();
    void coolDown();
    void askForPopup();

    engine::RefPtr<PBSystemData> _data = engine::make<PBSystemData>();
    bool _needsPopup = false;
};

}  // namespace actlib
