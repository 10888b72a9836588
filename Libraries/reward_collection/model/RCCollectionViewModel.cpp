/*
 * Stands between model and view: it turns the model's events into its own and publishes requests
 * to show the entry or the panel.
 */
#include "reward_collection/model/RCCollectionViewModel.h"

namespace rc {

RCCollectionViewModel::~RCCollectionViewModel() {
    // The handlers capture this, so they must go first; the model has to outlive this object.
    if (_model) _model->unsubscribe(this);
}

void RCCollectionViewModel::init(RCCollectionModel* model) {
    _model = model;
    _bindModelEvents();
}

void RCCollectionViewModel::_bindModelEvents() {
    if (!_model) return;
    _model->subscribe<RCEntryStateChangedEvent>(this, [this](const auto& event) {
        publishEvent(RCVMEntryStateEvent{event.hasNewCollection, event.entryClicked});
    });
    _model->subscribe<RCCollectedLevelsChangedEvent>(
        this, [this](const auto& event) { publishEvent(RCVMCompletedLevelsEvent{event.levels}); });
}

void RCCollectionViewModel::addEntry(engine::Node* parent) {
    publishEvent(RCVMShowEntryEvent{parent, _model && _model->hasNewCollection()});
}

void RCCollectionViewModel::show(engine::Node* parent) {
    // Remembered because a tap on the entry brings no parent of its own.
    _panelParent = parent;
    publishEvent(RCVMShowPanelEvent{parent, _model ? _model->getCompletedLevels() : std::vector<RCLevelInfo>()});
}

void RCCollectionViewModel::setCollectionCountByLevel(int level, RCLevelDifficulty difficulty) {
    if (_model) _model->setCollectionCountByLevel(level, difficulty);
}

void RCCollectionViewModel::onEntryButtonClicked() {
    // Marking comes first, so the data is saved and the entry's new state published before the
    // panel opens.
    if (_model) _model->markEntryClicked();
    show(_panelParent.get());
}

}  // namespace rc
