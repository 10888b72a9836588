#pragma once

#include "deruvo/views/SceneScripts.h"
#include "deruvo/views/strip/FlyUnlockLogic.h"

namespace Vellora {

/// The flying way, with a button that opens further cells for a video.
class Group11UnlockLogic : public FlyUnlockLogic {
public:
    explicit Group11UnlockLogic(UnlockHandlerManager& manager) : FlyUnlockLogic(manager, "group11_") {}
    ~Group11UnlockLogic() override { _deleteAdUnlockButton(); }

    void handleNotify(const vornutils::QuiverNotifyData& data) override;
    void refreshAllCellStates() override;
    void unlockCellsAd() override;
    void stopAllFlying() override;
    /// Whether the strip grows for a finished colour, and whether for a video. Both may be.
    bool isFlyFlying() const { return isFlying() && _growsForColor; }
    bool isAdFlying() const { return isFlying() && _growsForVideo; }

private:
    const char* getContainerName() const override { return "Group11FlyContainer"; }
    void onBatchOver() override;
    void updateButton();
    void _createAdUnlockButton();
    void _deleteAdUnlockButton();
    void askForVideo();

    ScenePopup _adButton;
    engine::WeakPtr<engine::Node> _adButtonAnchor;
    int _level = 0;  ///< Counts levels: a video may end after the one that it was watched for.
};

}  // namespace Vellora
