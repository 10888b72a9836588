#include "deruvo/controllers/screens/TutorialController.h"

#include "base/Log.h"
#include "deruvo/controllers/interfaces/ITutorialView.h"

namespace Vellora {

void TutorialController::init(ITutorialView* view) {
    _view = view;
    if (!_view) return;
    _view->setOnStepAdvanced([this] { _advance(); });
    _view->setOnDismissComplete([this] { _onDismissComplete(); });
}

bool TutorialController::load(const std::string& file) {
    return _config.read(file) && stepCount() > 0;
}

bool TutorialController::tryStart(int level) {
    if (level != _config.triggerLevel || stepCount() < 1 || !_view) return false;
    _currentStep = 0;
    if (!canStepBeDone()) return false;
    // Made for another picture, its hand would point astray from the first step on.
    for (int step = 1; _board && step < stepCount(); ++step)
        if (!isWithinReach(_config.steps[step], *_board)) return refuse(step);
    _isActive = true;
    _isDismissing = false;
    _view->showMask();
    showStep();
    _view->setTouchLocked(false);
    return true;
}

void TutorialController::showStep() {
    if (_currentStep < stepCount()) _view->applyTutorialGuide(_config.steps[_currentStep]);
    _view->updateStep(_currentStep + 1);
    _view->setTouchInterceptEnabled(true);
}

void TutorialController::_advance() {
    if (!_isActive || _isDismissing) return;
    _isDismissing = true;
    ++_currentStep;
    _view->setTouchLocked(true);
    _view->playDismissAnimation();
}

void TutorialController::_onDismissComplete() {
    if (!_isActive || !_isDismissing) return;  // The level was left meanwhile.
    if (_currentStep >= stepCount() || !canStepBeDone()) return finish();
    showStep();
    _isDismissing = false;
    _view->setTouchLocked(false);
    if (std::exchange(_hasPendingResult, false)) notifyResultEvent();
}

bool TutorialController::canStepBeDone() const {
    return !_board || findTap(_config.steps[_currentStep], *_board) >= 0 || refuse(_currentStep);
}

bool TutorialController::refuse(int step) const {
    base::log::error("puzzle", "Step %d of the tutorial can't be done in this level.", step + 1);
    return false;
}

void TutorialController::finish() {
    _isActive = false;
    _isDismissing = false;
    _view->removeMask();
    if (_onComplete) _onComplete();
}

void TutorialController::advanceByGameplay() {
    if (_view && _view->consumeGuideHitToken()) _advance();
}

void TutorialController::setStepAdvanceCondition(int step, std::function<bool()> condition) {
    _stepConditions[step] = std::move(condition);
}

void TutorialController::notifyResultEvent() {
    if (!_isActive) return;
    if (_isDismissing) {
        _hasPendingResult = true;
        return;
    }
    const auto found = _stepConditions.find(_currentStep);
    if (found == _stepConditions.end() || !found->second) return;
    const auto condition = found->second;
    if (condition()) _advance();
}

void TutorialController::reset() {
    if (_view) _view->cancelScheduledUnlock();
    _isActive = false;
    _isDismissing = false;
    _hasPendingResult = false;
    _currentStep = 0;
    _stepConditions.clear();
    if (_view) _view->removeMask();
}

bool TutorialController::isCurrentStep(int type) const {
    return _isActive && _currentStep < stepCount() && _config.steps[_currentStep].type == type;
}

}  // namespace Vellora
