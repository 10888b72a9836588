#pragma once

#include <map>
#include <set>

#include "deruvo/views/strip/StripGrowth.h"

namespace Vellora {

/// An element flies to each cell, which opens when it lands. A flight that can't start, or takes too long, counts as
/// landed.
class FlyUnlockLogic : public StripGrowth {
public:
    explicit FlyUnlockLogic(UnlockHandlerManager& manager, const std::string& keyPrefix = "fly_")
        : StripGrowth(manager, keyPrefix) {}
    ~FlyUnlockLogic() override { removeFlights(); }

    void setupFlyContainer(engine::Node* node) override;
    void initializeAllCells() override;
    void unlockFly(int count, engine::Vec2 from) override;
    bool isFlying() const override { return _state != State::Idle; }
    void stopAllFlying() override;

protected:
    virtual const char* getContainerName() const { return "FlyUnlockFlyContainer"; }
    void onBatchOver() override;

private:
    void openNext() override;
    /// The rows of all cells come first, so that the elements fly in one go.
    int getNeededRow() const override { return rowOf(_queue.back().cell); }
    void waitToLaunch(const Request& next);
    void _launchOneFly(const Request& request);
    void _onFlyLanded(int cell);
    void goOnOnceAllLanded();
    void removeFlights();

    std::map<int, engine::RefPtr<vornutils::QUQuiverLayer>> _flights;  ///< By cell.
    std::set<int> _landedCells;                                        ///< Of this batch.
    engine::RefPtr<engine::Node> _flyContainer;
};

}  // namespace Vellora
