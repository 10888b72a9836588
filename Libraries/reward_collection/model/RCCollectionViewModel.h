#pragma once

#include "engine/nodes/Node.h"
#include "reward_collection/model/RCCollectionModel.h"

namespace rc {

struct RCVMShowEntryEvent {
    engine::Node* parent = nullptr;
    bool hasNewCollection = false;
};

struct RCVMHideEntryEvent {};

struct RCVMShowPanelEvent {
    engine::Node* parent = nullptr;  ///< Null leaves the choice to the view.
    std::vector<RCLevelInfo> levels;
};

struct RCVMHidePanelEvent {};

struct RCVMEntryStateEvent {
    bool hasNewCollection = false, entryClicked = false;
};

struct RCVMCompletedLevelsEvent {
    std::vector<RCLevelInfo> levels;
};

/// Turns changes of the model, and requests of game and player, into events for the view.
class RCCollectionViewModel : public RCObservable {
public:
    static RCCollectionViewModel* create() { return new RCCollectionViewModel; }
    void release() { delete this; }
    ~RCCollectionViewModel() override;
    /// The model must outlive this object. Without one, the album is empty.
    void init(RCCollectionModel* model);

    void addEntry(engine::Node* parent);
    void rmvEntry() { publishEvent(RCVMHideEntryEvent()); }
    /// The parent is remembered for the entry's taps, as long as it lives.
    void show(engine::Node* parent);
    void hide() { publishEvent(RCVMHidePanelEvent()); }
    void setCollectionCountByLevel(int level, RCLevelDifficulty difficulty);

    void onEntryButtonClicked();
    void onClosePanelClicked() { hide(); }

private:
    void _bindModelEvents();

    RCCollectionModel* _model = nullptr;
    engine::WeakPtr<engine::Node> _panelParent;
};

}  // namespace rc
