// Puts what is installed in force: folders in front of the search paths, values into the stored settings.

#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"

using engine::Files;

namespace HXHotUpdate {

namespace {

auto isSameFolderAs(const std::string& folder) {
    const auto closed = [](const std::string& path) { return path.ends_with('/') ? path : path + "/"; };
    return [=](const std::string& other) { return closed(other) == closed(folder); };
}

void addFileSearchPath(const std::string& folder, const std::vector<std::string>& paths) {
    if (std::ranges::none_of(paths, isSameFolderAs(folder))) Files::get().addSearchPath(folder, true);
}

void removeFileSearchPath(const std::string& folder, std::vector<std::string> paths) {
    if (!folder.empty() && std::erase_if(paths, isSameFolderAs(folder))) Files::get().setSearchPaths(std::move(paths));
}

}  // namespace

void HotUpdateController::applyLocalPatch(const LocalState& state) {
    updateSearchPaths(state);
    applyKVInfos(state);
}

void HotUpdateController::updateSearchPaths(const LocalState& state) {
    const Files& files = Files::get();
    for (const LocalPatchInfo& patch : state.patches()) {
        const auto place = [&](const std::string& folder) {
            if (patch.version() != 0) return addFileSearchPath(folder, files.getSearchPaths());
            removeFileSearchPath(folder, files.getSearchPaths());
        };
        place(patch.mainpath());
        std::ranges::for_each(patch.temppaths(), place);
        for (const std::string& bin : patch.needdeletetemppaths()) removeFileSearchPath(bin, files.getSearchPaths());
    }

    const std::lock_guard guard(_stateLock);
    for (LocalPatchInfo& patch : *_local->mutable_patches()) {
        auto& folders = *patch.mutable_temppaths();
        for (const std::string& bin : patch.needdeletetemppaths())
            folders.erase(std::remove(folders.begin(), folders.end(), bin), folders.end());
    }
}

void HotUpdateController::applyKVInfos(const LocalState& state) {
    for (const KVInfo& set : state.kvinfos()) {
        if (set.applied()) continue;
        for (const LocalKeyValuePairs& pair : set.pairs())
            if (const auto value = valueOf(pair)) engine::Settings::get().set(pair.key(), *value);
    }
}

bool HotUpdateController::_applyLocalPatchSync() {
    const bool hasNewSets = _takeNewSets();
    _putInForce();
    return _finishApplying(hasNewSets);
}

bool HotUpdateController::_applyLocalPatch() {
    const bool hasNewSets = _takeNewSets();
    engine::Scheduler::get().runOnMainThread([this] {
        _putInForce();
        _asyncStoreState();
    });
    return _finishApplying(hasNewSets);
}

/// A set is marked only once it is written: the program may end at any moment.
void HotUpdateController::_putInForce() {
    const LocalState state = getCurrentLocalState();
    applyLocalPatch(state);
    const std::lock_guard guard(_stateLock);
    for (int i = 0; i < state.kvinfos_size(); ++i) _local->mutable_kvinfos(i)->set_applied(true);
}

bool HotUpdateController::_finishApplying(bool hasNewSets) {
    _progress->set_stage(hasNewSets ? ApplyLocalPatchComplete : HotUpdateComplete);
    _onStateChanged();
    return hasNewSets;
}

/// Each set is new once, also when the main thread hasn't come round to it before the next run.
bool HotUpdateController::_takeNewSets() {
    const std::lock_guard guard(_stateLock);
    const auto& sets = _local->kvinfos();
    return !std::all_of(sets.begin() + std::exchange(_setsTaken, sets.size()), sets.end(),
                        [](const KVInfo& set) { return set.applied(); });
}

}  // namespace HXHotUpdate
