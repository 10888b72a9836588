#pragma once

#include <deque>
#include <optional>
#include <string>

#include "text/batching/areas/NameSets.h"
#include "text/batching/sheets/PackImages.h"

namespace mtp {

/// Somebody whose pictures are merged. Told of each stage, on the main thread.
class TaskInterface {
public:
    virtual ~TaskInterface() = default;

    virtual float getMergeScale() const = 0;
    /// Of the files, below the folder that no cloud takes along.
    virtual std::string getSaveFileNamePrefix() const = 0;
    virtual int getTextureMaxWH() const { return 4096; }
    virtual bool useWebpTexture() const { return true; }

    /// New sheets are there and will be loaded next. Gets the frames that the request lets go.
    virtual void removePreloadSpriteFrame(const Names& frames) = 0;
    /// They are loaded, under these names.
    virtual void finishLoadMergePlist(const Names& plists) = 0;
    /// Their content, by which an owner can clear their frames before its next merge.
    virtual void mustHoldDicForNextMergeClearCache(const std::vector<engine::Value>&) {}
    virtual void notifyDrovikRefreshSprite() = 0;
    /// Everybody has changed over to them. Gets the textures that the request lets go.
    virtual void removeAppointedTextures(const Names& textures) = 0;
    /// Their files will be there at the next start.
    virtual void dealTextureSaved(const Names& plists, const Names& frames) = 0;
};

/// Merges pictures for one owner after another, in the order of the requests.
///
/// What fails is tried again three times, later and later. After that its owner hears nothing.
class MergeCenter {
public:
    static MergeCenter& getInstance();

    /// Takes the place of an older request of the same owner, which then hears of the new one alone. It is handed the
    /// frames and textures that it may let go.
    void startMerge(TaskInterface& owner, FramesBySheet sources, Names framesToRelease = {},
                    Names texturesToRelease = {});
    /// For an owner that goes.
    void forget(const TaskInterface& owner);

private:
    struct Task {
        TaskInterface* owner;  ///< Null when nobody waits for it any more.
        FramesBySheet sources;
        Names framesToRelease, texturesToRelease;
        size_t failures = 0;
    };

    void checkDealATask();
    void hear(const pkr::CallBackParam& pages);
    void dealTextureFinish(const pkr::CallBackParam& pages);
    void dealTextureSaved(const pkr::CallBackParam& pages);
    void dealTextureSavedFail();

    std::deque<Task> _waiting;
    std::optional<Task> _current;
};

}  // namespace mtp
