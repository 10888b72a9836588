/*
 * Keeps the state of one area's merge in `dat`, through the steps of a merge and from one start to
 * the next. The constructor reads the stored record and drops its result if the files don't add
 * up. The merging methods clear old frames, take over the new sheets, tell the scene and record
 * the files once they are saved. Frames are cleared by what `dat` lists, so those of the old
 * sheets must go before `finishLoadMergePlist` replaces the list.
 */
#include "text/batching/areas/ModArea.h"

#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "engine/text/BitmapFont.h"
#include "text/batching/MergeFolder.h"
#include "text/batching/UnusedPictures.h"
#include "text/batching/sheets/SheetNames.h"

namespace mtp {
namespace {

constexpr const char *KeyPrefix = "mergetexture_", *SaveJob = "TexBatchService_ModAreaData_savedata";

int sizeOfMergedFiles(const ModAreaDat& dat) {
    const engine::Files& files = engine::Files::get();
    size_t size = 0;
    for (const std::string& sheet : dat.plist)
        size += files.getFileSize(sheet) + files.getFileSize(getExistTextureFullPathOfPlistName(sheet));
    for (const auto& [font, state] : dat.newFntInfo) size += files.getFileSize(font);
    return int(size);
}

}  // namespace

ModArea::ModArea(std::string areaId, ModAreaDelegate* delegate) : _areaId(std::move(areaId)), _delegate(delegate) {
    setMainDataKey(KeyPrefix + _areaId, false);
    setBackEvent("appEnterBackground");
    readData();
}

ModArea::~ModArea() {
    // A delayed save that still waits holds `this`.
    engine::Director::get().getScheduler().unscheduleAll(this);
    MergeCenter::getInstance().forget(*this);
}

/// A merge that an earlier start did not finish never was. Neither was one whose files are gone, nor that of another
/// device, which may have come with the player's progress.
void ModArea::readData() {
    dat.initWithJson(getJsonForKey("dat"));
    if (dat.status == ModAreaDat::Merged && !dat.plist.empty() && dat.mergedSize == sizeOfMergedFiles(dat)) return;
    // Only the result is dropped; character sets and the frames asked for stay known for the next
    // merge.
    dat.status = ModAreaDat::Never;
    dat.plist.clear();
    for (auto& [name, font] : dat.newFntInfo) font.isMerged = false;
}

void ModArea::saveData(float delay) {
    if (delay <= 0) return saveDataNoDelay();
    engine::Scheduler& scheduler = engine::Director::get().getScheduler();
    // The first deadline stands: `saveData(5)` followed two seconds later by `saveData(1)` is
    // written at second 5, with `dat` as it is then.
    if (!scheduler.isScheduled(this, SaveJob))
        scheduler.scheduleOnce([this](float) { saveDataNoDelay(); }, this, SaveJob, delay);
}

void ModArea::saveDataNoDelay() {
    setJsonForKey("dat", dat.dump2Obj());
    flush();
}

std::string ModArea::getSaveFileNamePrefix() const {
    return std::string(MergeFolder) + KeyPrefix + _areaId;
}

void ModArea::removePreloadSpriteFrame(const Names&) {
    engine::SpriteFrameCache& frames = engine::SpriteFrameCache::get();
    if (clearOldMergedFrames)
        for (const std::string& sheet : dat.plist) frames.removeSheet(sheet);
    if (!clearSourceFrames) return;
    // Single pictures have no sheet to remove; their frames go one by one below.
    for (const auto& [sheet, names] : dat.rawPlistInfo)
        if (!sheet.empty()) frames.removeSheet(sheet);
    for (const std::string& name : dat.sigleFrameNames) frames.removeFrame(name);
}

/// Fonts find their pages anew, on the merged sheets.
void ModArea::notifyDrovikRefreshSprite() {
    // Status and fonts are put right before the event, so that whoever hears it finds the new
    // state.
    dat.status = ModAreaDat::Merged;
    for (const auto& [font, state] : dat.newFntInfo) engine::BitmapFont::forget(font);
    engine::Director::get().getEventDispatcher().dispatchCustomEvent(MergeFinished, &_areaId);
    if (_delegate) _delegate->areaDealTextureFinish(_areaId);
}

void ModArea::removeAppointedTextures(const Names& textures) {
    if (textures.empty()) return;
    // Waits and spares what is still in use, whereas the source sheets' textures below are removed
    // by key at once.
    pkr::removeUnusedTexturesDely(textures);
    if (!clearSourceFrames) return;
    for (const auto& [sheet, names] : dat.rawPlistInfo)
        engine::TextureCache::get().removeTextureForKey(getExistTextureFullPathOfPlistName(sheet));
}

void ModArea::dealTextureSaved(const Names& plists, const Names&) {
    dat.status = ModAreaDat::Merged;
    dat.plist = plists;
    // Measured after `plist` is replaced, since it sums the files of that list; `readData`
    // compares it at the next start.
    dat.mergedSize = sizeOfMergedFiles(dat);
    dat.version = requestVersion;
    saveDataNoDelay();
    if (_delegate) _delegate->areaTextureSaved(_areaId, plists);
}

}  // namespace mtp
