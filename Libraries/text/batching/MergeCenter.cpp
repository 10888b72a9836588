/*
 * Packs pictures for one owner at a time. startMerge queues a task, checkDealATask moves the first
 * one into _current and starts the packing, and hear receives its stages: Built changes the owner
 * over to the new sheets, while Written or a failure ends the task and begins the next. Owners are
 * bare pointers, so each must call forget before it is destroyed.
 */
#include "text/batching/MergeCenter.h"

#include <utility>

#include "base/Log.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "text/batching/MergeFolder.h"
#include "text/batching/sheets/PictureFiles.h"

namespace mtp {
namespace {

constexpr float RetryDelays[] = {1, 10, 60};
constexpr const char* RetryJob = "MergeCenter_retry";

engine::Scheduler& scheduler() {
    return engine::Director::get().getScheduler();
}

pkr::PackCfg toPackCfg(const TaskInterface& owner, const FramesBySheet& sources) {
    pkr::PackCfg config;
    config.maxWidth = config.maxHeight = owner.getTextureMaxWH();
    config.sizeIsLimit = true;
    config.scale = owner.getMergeScale();
    config.outputName = owner.getSaveFileNamePrefix();
    config.useWebp = owner.useWebpTexture();
    for (const auto& [sheet, frames] : sources) {
        const std::vector<std::string> names(frames.begin(), frames.end());
        // An empty sheet name stands for loose pictures. A sheet without frames is left out.
        if (sheet.empty())
            config.singleImages = names;
        else if (!names.empty())
            config.plists.push_back({sheet, names});
    }
    return config;
}

Names sheetNamesOf(const pkr::CallBackParam& pages) {
    Names names;
    for (const std::string& path : pages.plistPaths) names.insert(pkr::lastPathComponent(path));
    return names;
}

}  // namespace

MergeCenter& MergeCenter::getInstance() {
    // Not destroyed at exit, so owners that go late can still call forget.
    static auto* center = new MergeCenter;
    return *center;
}

void MergeCenter::startMerge(TaskInterface& owner, FramesBySheet sources, Names framesToRelease,
                             Names texturesToRelease) {
    forget(owner);
    _waiting.push_back({&owner, std::move(sources), std::move(framesToRelease), std::move(texturesToRelease)});
    checkDealATask();
}

void MergeCenter::forget(const TaskInterface& owner) {
    scheduler().unschedule(&owner, RetryJob);
    std::erase_if(_waiting, [&](const Task& task) { return task.owner == &owner; });
    // The running packing carries on without an owner, and its later stages then do nothing but
    // free the place.
    if (_current && _current->owner == &owner) _current->owner = nullptr;
}

void MergeCenter::checkDealATask() {
    if (_current || _waiting.empty()) return;
    // Has to be set before the packing starts, as hear works on it.
    _current = std::move(_waiting.front());
    _waiting.pop_front();
    useMergeFolder();
    pkr::packImages(toPackCfg(*_current->owner, _current->sources),
                    [this](const pkr::CallBackParam& pages) { hear(pages); });
}

void MergeCenter::hear(const pkr::CallBackParam& pages) {
    // Not the end yet: _current stays for the stage that is still to come.
    if (pages.status == pkr::CallBackParam::Built) return dealTextureFinish(pages);
    if (pages.status == pkr::CallBackParam::Written)
        dealTextureSaved(pages);
    else
        dealTextureSavedFail();
    // Cleared first, because checkDealATask does nothing while a task is current.
    _current.reset();
    checkDealATask();
}

void MergeCenter::dealTextureFinish(const pkr::CallBackParam& pages) {
    TaskInterface* owner = _current->owner;
    if (!owner) return;
    // The old frames go before the new ones are cached, and the old textures last, after the
    // sprites have been refreshed.
    owner->removePreloadSpriteFrame(_current->framesToRelease);
    pkr::cacheParamsImages(pages);
    owner->finishLoadMergePlist(sheetNamesOf(pages));
    owner->mustHoldDicForNextMergeClearCache(pages.dicts);
    owner->notifyDrovikRefreshSprite();
    owner->removeAppointedTextures(_current->texturesToRelease);
}

void MergeCenter::dealTextureSaved(const pkr::CallBackParam& pages) {
    if (_current->owner) _current->owner->dealTextureSaved(sheetNamesOf(pages), _current->framesToRelease);
}

void MergeCenter::dealTextureSavedFail() {
    TaskInterface* owner = _current->owner;
    if (!owner) return;
    // Counts the delays already used: failures one to three wait 1, 10 and 60, and the fourth
    // finds 3 here and gives up.
    if (_current->failures == std::size(RetryDelays)) {
        base::log::warning("batching", "The pictures of \"%s\" could not be merged.",
                           owner->getSaveFileNamePrefix().c_str());
        return;
    }
    const float delay = RetryDelays[_current->failures++];
    // The task is copied because hear clears _current right after this. Scheduling it under the
    // owner lets forget cancel it; otherwise it rejoins at the end of the queue.
    scheduler().scheduleOnce(
        [this, task = *_current](float) {
            _waiting.push_back(task);
            checkDealATask();
        },
        owner, RetryJob, delay);
}

}  // namespace mtp
