#pragma once

#include <unordered_map>

#include "deruvo/controllers/interfaces/ITutorialController.h"
#include "deruvo/controllers/screens/TutorialConfig.h"

namespace Vellora {

/// Shows a guide, waits for the player, sends the guide away, shows the next. No touch gets through in between. A step
/// that can't be done on the board of the level ends it, or keeps it from starting.
class TutorialController : public ITutorialController {
public:
    ~TutorialController() override { reset(); }

    void init(ITutorialView* view) override;
    /// Not owned. Without one every step counts as possible.
    void setBoard(const BoardModel* board) { _board = board; }
    bool load(const std::string& file) override;
    bool tryStart(int level) override;
    bool isActive() const override { return _isActive; }
    int getCurrentStep() const override { return _currentStep; }
    bool isCurrentStepBoardGridGuide() const override { return isCurrentStep(TutorialStepConfig::BoardGrid); }
    bool isCurrentStepSlotStripGuide() const override { return isCurrentStep(TutorialStepConfig::SlotStrip); }
    void advanceByGameplay() override;
    void setStepAdvanceCondition(int step, std::function<bool()> condition) override;
    void notifyResultEvent() override;
    void reset() override;
    void setOnComplete(std::function<void()> callback) override { _onComplete = std::move(callback); }

private:
    void _advance();
    void _onDismissComplete();
    void showStep();
    void finish();
    bool canStepBeDone() const;
    /// False, with a line in the log.
    bool refuse(int step) const;
    bool isCurrentStep(int type) const;
    int stepCount() const { return int(_config.steps.size()); }

    ITutorialView* _view = nullptr;
    const BoardModel* _board = nullptr;
    TutorialConfig _config;
    bool _isActive = false;
    bool _isDismissing = false;
    bool _hasPendingResult = false;  ///< Something happened while a guide left.
    int _currentStep = 0;
    std::function<void()> _onComplete;
    std::unordered_map<int, std::function<bool()>> _stepConditions;
};

}  // namespace Vellora
