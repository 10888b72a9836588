/*
 * Builds the album's services, model, view model and view, and passes the game's calls on to them.
 * Most calls go to the view model, which publishes events; stored data comes back through a
 * callback that saves it and then tells the delegate. Calls made before init find null pointers
 * and do nothing.
 */
#include "reward_collection/RCModuleDirector.h"

#include "reward_collection/model/ConfigService.h"
#include "reward_collection/model/ResourceService.h"
#include "reward_collection/model/StorageService.h"
#include "reward_collection/view/RCCollectionView.h"

namespace rc {

// Constructor and destructor are defined here because the header only declares the owned classes,
// and unique_ptr needs the full types to delete them.
RCModuleDirector::RCModuleDirector() = default;
RCModuleDirector::~RCModuleDirector() = default;

RCModuleDirector* RCModuleDirector::create() {
    return new RCModuleDirector;
}

bool RCModuleDirector::init(RCModuleDelegate* delegate, const std::string& globalConfigPath) {
    // The delegate is kept even when init fails further down, so a second attempt also answers
    // false.
    if (!delegate || _delegate) return false;
    _delegate = delegate;
    _configService.reset(ConfigService::create());
    _resourceService.reset(ResourceService::create());
    _storageService.reset(StorageService::create());
    _model.reset(RCCollectionModel::create());
    _viewModel.reset(RCCollectionViewModel::create());
    _view.reset(RCCollectionView::create());

    // The global file must be read first, as it may name the skin file. Both are read before the
    // check, so that each failure gets its own line in the log.
    const bool hasGlobal = _configService->loadGlobalConfig(globalConfigPath);
    const bool hasSkins = _configService->loadSkinConfig(GlobalConfig::skinConfigFileName);
    if (!hasGlobal || !hasSkins) return false;

    const RCSkinConfigData* skin = _configService->getSkinData();
    _model->init(skin, _storageService->load(), [this](const RCStorageData& data) {
        _storageService->save(data);
        _delegate->onStorageDataChanged(data);
    });
    // Comes before the view model subscribes, so it hears none of these first events; addEntry and
    // show ask the model for its state instead.
    _model->setCompletedLevels(delegate->getCompletedLevelInfos());
    _viewModel->init(_model.get());
    // The layer is asked for at each use instead of being stored, as the delegate may answer
    // differently later.
    _view->init(_viewModel.get(), skin, [delegate] { return delegate->getPopupLayerNode(); });
    return true;
}

void RCModuleDirector::preloadRes() {
    // The skin config is still null when init failed, although the model already exists.
    if (_model && _model->getSkinConfig())
        _resourceService->preloadRes(*_model->getSkinConfig(), _model->getCompletedLevels());
}

void RCModuleDirector::unloadRes() {
    if (_resourceService) _resourceService->unloadRes();
}

void RCModuleDirector::setCollectionCountByLevel(int level, RCLevelDifficulty difficulty) {
    if (_viewModel) _viewModel->setCollectionCountByLevel(level, difficulty);
}

void RCModuleDirector::addEntry(engine::Node* parent) {
    if (_viewModel) _viewModel->addEntry(parent);
}

void RCModuleDirector::rmvEntry() {
    if (_viewModel) _viewModel->rmvEntry();
}

void RCModuleDirector::setEntryInteractionEnabled(bool enabled) {
    if (_view) _view->setEntryInteractionEnabled(enabled);
}

void RCModuleDirector::show(engine::Node* parent) {
    if (_viewModel) _viewModel->show(parent ? parent : _delegate->getPopupLayerNode());
}

void RCModuleDirector::hide() {
    if (_viewModel) _viewModel->hide();
}

}  // namespace rc
