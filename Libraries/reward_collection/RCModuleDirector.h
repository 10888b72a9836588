#pragma once

#include <memory>

#include "reward_collection/RCTypes.h"

namespace engine {
class Node;
}

namespace rc {

class ConfigService;
class RCCollectionModel;
class RCCollectionView;
class RCCollectionViewModel;
class ResourceService;
class StorageService;

/// What the album asks the game, and tells it.
class RCModuleDelegate {
public:
    virtual ~RCModuleDelegate() = default;

    /// Where panel and popup go. May be null.
    virtual engine::Node* getPopupLayerNode() = 0;
    /// The levels that the album starts with.
    virtual std::vector<RCLevelInfo> getCompletedLevelInfos() const = 0;
    /// It has just been saved.
    virtual void onStorageDataChanged(const RCStorageData& data) = 0;
};

/// The one door to the album of finished boards. Until `init` has succeeded, nothing that is asked of it shows or saves
/// anything.
class RCModuleDirector {
public:
    static RCModuleDirector* create();
    /// Takes all that it shows along. Sheets stay loaded.
    void release() { delete this; }
    ~RCModuleDirector();

    /// Once. The delegate isn't owned. False without one, or when a configuration can't be read.
    bool init(RCModuleDelegate* delegate, const std::string& globalConfigPath);
    void preloadRes();
    void unloadRes();

    /// Every level below this one is finished. When the entry is shown, a card flies into it for those that are new.
    void setCollectionCountByLevel(int level, RCLevelDifficulty difficulty);

    // ---- The entry, whose tap opens the panel

    void addEntry(engine::Node* parent);
    void rmvEntry();
    void setEntryInteractionEnabled(bool enabled);

    // ---- The panel

    /// Without a parent, where the delegate says.
    void show(engine::Node* parent);
    void hide();

private:
    RCModuleDirector();

    RCModuleDelegate* _delegate = nullptr;
    // Each may use those above it, which go later.
    std::unique_ptr<ConfigService> _configService;
    std::unique_ptr<ResourceService> _resourceService;
    std::unique_ptr<StorageService> _storageService;
    std::unique_ptr<RCCollectionModel> _model;
    std::unique_ptr<RCCollectionViewModel> _viewModel;
    std::unique_ptr<RCCollectionView> _view;
};

}  // namespace rc
