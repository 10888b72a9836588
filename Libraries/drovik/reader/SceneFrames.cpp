#include "drovik/reader/SceneFrames.h"

#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/values/EngineConfig.h"
#include "text/batching/TexBatchService.h"

namespace drovik {
namespace {

engine::SpriteFrameCache& cache() {
    return engine::SpriteFrameCache::get();
}

/// The whole picture of a file, which keeps the file's name.
engine::SpriteFrame* pictureOf(const std::string& file) {
    engine::Texture* texture = file.empty() ? nullptr : engine::TextureCache::get().addImage(file);
    engine::SpriteFrame* frame = texture ? engine::SpriteFrame::create(texture) : nullptr;
    if (frame) frame->setName(file);
    return frame;
}

}  // namespace

engine::SpriteFrame* SceneFrames::getSpriteFrameByName(const std::string& name, const std::string& sheet,
                                                       bool useDefault) {
    engine::SpriteFrame* frame = findMerged(name, findKnown(name, sheet));
    const bool isFileFirst = EngineConfig::getIgnoreCCBPath();
    if (!frame && isFileFirst) frame = pictureOf(rootPath + name);
    if (!frame) {
        for (const std::string& each : sheets) cache().addSheet(each);
        frame = cache().getFrame(name, sheets);
    }
    if (!frame && !isFileFirst) {
        loadSheet(sheet.empty() ? std::string() : rootPath + sheet);
        frame = sheet.empty() ? pictureOf(rootPath + name) : cache().getFrame(name, {rootPath + sheet});
    }
    return frame || !useDefault ? frame : pictureOf(EngineConfig::getDefaultEmptyPic());
}

/// One name may live in several sheets, so the one that the scene names comes before any other.
engine::SpriteFrame* SceneFrames::findKnown(const std::string& name, const std::string& sheet) {
    if (name.empty()) return nullptr;
    if (sheets.empty() && !sheet.empty() && !EngineConfig::getIgnoreCCBPath()) {
        loadSheet(rootPath + sheet);
        if (engine::SpriteFrame* frame = cache().getFrame(name, {rootPath + sheet})) return frame;
    }
    return cache().getFrame(name, sheets);
}

/// Asks for a merge when the area never had one.
engine::SpriteFrame* SceneFrames::findMerged(const std::string& name, engine::SpriteFrame* original) const {
    if (areaId.empty()) return original;
    mtp::TexBatchService& service = mtp::TexBatchService::getInstance();
    const mtp::ResponseMergeResult result = service.getMergeResult(areaId);
    if (result.status == mtp::ResponseMergeResult::NotRequested) service.requestMerge(areaId);
    if (result.status != mtp::ResponseMergeResult::Done) return original;
    for (const std::string& sheet : result.plists) cache().addSheet(sheet);
    return cache().getFrame(name, {result.plists.begin(), result.plists.end()});
}

/// A merge may have dropped the sheet from the cache since it was loaded last.
void SceneFrames::loadSheet(const std::string& path) {
    if (path.empty()) return;
    _loaded.insert(path);
    cache().addSheet(path);
}

}  // namespace drovik
