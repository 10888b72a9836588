/*
 * Takes requests to merge the pictures and fonts of an area and answers what has become of them. A
 * request waits in a queue, is added to the state of its area, has its smaller fonts built and is
 * then handed to the MergeCenter. Only one request at a time is in the font step, which `_picking`
 * marks; its end starts the next. The results are read from the same area state, and labels get
 * the pages of their fonts through findFontPage().
 */
#include "text/batching/TexBatchService.h"

#include <algorithm>
#include <set>

#include "base/Log.h"
#include "base/Utf8.h"
#include "engine/events/EventDispatcher.h"
#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/stage/Director.h"
#include "engine/text/BitmapFont.h"
#include "text/LocalizationMgr.h"
#include "text/Script.h"
#include "text/arabic/CArabicTransformer.h"
#include "text/batching/MergeFolder.h"
#include "text/batching/fonts/PickNewFontTaskManager.h"
#include "text/batching/sheets/SheetNames.h"

namespace mtp {
namespace {

/// The characters that a label draws. Arabic letters change their shapes beside others.
std::string toDrawnText(const std::string& text) {
    // Text that can't be decoded stays as it is. Arabic text keeps its plain letters and gets the
    // shaped ones added. Both wantedCharacters() and getMergeResultOfFnt() go through here, so a
    // font is checked for the same characters that were collected for it.
    const auto points = base::toCodePoints(text);
    const bool changes = points && findScript(*points) == Script::Arabic;
    return changes ? text + CArabicTransformer::TransformToString(text) : text;
}

CodePoints wantedCharacters(const RequestMergeFont1::ReqFnt& request) {
    std::vector<std::string> texts{request.text};
    // Without a file, the key has no effect and only the request's own text counts.
    if (!request.localizationFile.empty()) {
        const LocalizationMgrV2& languages = LocalizationMgrV2::getInstance();
        const LocalizationModelV2 model{true, request.localizationFile, request.localizationKey};
        if (request.localizationKey.empty())
            std::ranges::copy(languages.getLocalizationValues(model), std::back_inserter(texts));
        else
            texts.push_back(languages.getString(model));
    }
    CodePoints points;
    for (const std::string& text : texts) stringInsertToUtf32CodePoint(toDrawnText(text), points);
    return points;
}

/// Whether there was a new name among them.
bool addNames(const Names& names, Names& known) {
    const size_t before = known.size();
    known.insert(names.begin(), names.end());
    return known.size() > before;
}

/// Whether a smaller font waits to be built, whichever request has asked for it. Its page changes the sheets.
bool lacksFont(const ModAreaDat& dat) {
    return std::ranges::any_of(dat.oldFntInfo, [&](const auto& entry) {
        const auto font = dat.newFntInfo.find(entry.second.newFntName);
        return entry.second.needPickFnt && font != dat.newFntInfo.end() && !font->second.isMerged;
    });
}

bool hasFrame(const ModAreaDat& dat, const std::string& name) {
    return std::ranges::any_of(dat.rawPlistInfo, [&](const auto& sheet) { return sheet.second.contains(name); });
}

}  // namespace

TexBatchService& TexBatchService::getInstance() {
    // Never destroyed, so the page finder can still use it while the program ends.
    static auto* service = new TexBatchService;
    return *service;
}

TexBatchService::TexBatchService() {
    useMergeFolder();
    // The finder must not be called before this constructor is done: getInstance() would then
    // enter its own unfinished initialization.
    engine::BitmapFont::setPageFinder([](const std::string& fontFile, const std::string& page) {
        return getInstance().findFontPage(fontFile, page);
    });
}

TexBatchService::~TexBatchService() = default;

ModArea& TexBatchService::getArea(const std::string& areaId) {
    auto& area = _areas[areaId];
    if (!area) area = std::make_unique<ModArea>(areaId, this);
    return *area;
}

// ---- Requests

void TexBatchService::preSetMerge(const RequestMergeImage& images, const RequestMergeFont1& fonts) {
    // A later request for the same area replaces the one that is kept; the two aren't joined.
    if (__TextureBatchService_Enable) _presetTasks[images.areaId] = {images, fonts};
}

void TexBatchService::requestMerge(const std::string& areaId) {
    if (!__TextureBatchService_Enable) return;
    // Taking the request out makes it run once. A second call finds nothing and does nothing.
    if (const auto task = _presetTasks.extract(areaId)) requestMerge(task.mapped().images, task.mapped().fonts);
}

void TexBatchService::requestMerge(const RequestMergeImage& images, const RequestMergeFont1& fonts) {
    if (!__TextureBatchService_Enable) return;
    _taskQueue.push_back({images, fonts});
    checkMergeTask();
}

void TexBatchService::notifyMergeFinish(std::string areaId) {
    // The event points at this call's own copy of the id, so a listener that needs it later has to
    // copy it.
    engine::Director::get().getEventDispatcher().dispatchCustomEvent(ModArea::MergeFinished, &areaId);
}

void TexBatchService::checkMergeTask() {
    // Called after each new request and after each finished font step. While one is under way the
    // request just stays in the queue.
    if (_picking || _taskQueue.empty()) return;
    const MergeTaskData task = std::move(_taskQueue.front());
    _taskQueue.pop_front();
    updateMergeArea(task);
}

/// The state is stored before any file of the area changes: a start that finds it half way uses none of them.
void TexBatchService::updateMergeArea(const MergeTaskData& task) {
    ModArea& area = getArea(task.images.areaId);
    area.requestVersion = task.images.version;
    area.clearOldMergedFrames = task.images.clearOldMergedFrames;
    area.clearSourceFrames = task.images.clearSourceFrames;

    updateRequestFont(task.fonts, area);
    // Kept apart from the condition below: inside it, an earlier true would skip the call, and the
    // new names would never be recorded.
    const bool hasNewFrames = updateRequestPlist(task.images, area);
    // With version 3 merged, a request of version 3 without new names, letters or force changes
    // nothing, while version 4 merges anew. A status other than Merged also leads here, so a merge
    // that was cut short is done again.
    const bool changed = task.images.forceMerge || area.dat.version < task.images.version ||
                         area.dat.status != ModAreaDat::Merged || hasNewFrames || lacksFont(area.dat);
    if (changed) {
        area.dat.status = ModAreaDat::Merging;
        area.saveData(0);
    }
    // Set before start(), because the callback clears it. The callback may hold on to the area,
    // which lives behind a pointer in `_areas` and keeps its place when others are added.
    _picking =
        std::make_unique<PickNewFontTaskManager>(area, [this, &area, changed] { endPickNewFontTask(area, changed); });
    _picking->start();
}

bool TexBatchService::isFontNameTaken(const RequestMergeFont1::ReqFnt& wanted, const ModArea& area) const {
    // If "big.fnt" has become "small.fnt" in this area, it may ask for that name again.
    // "other.fnt" may not, nor may any font of another area: findFontPage() knows a smaller font
    // by its name alone.
    for (const auto& [id, other] : _areas)
        for (const auto& [file, old] : other->dat.oldFntInfo)
            if (old.newFntName == wanted.newFntName && (other.get() != &area || file != wanted.fntFile)) return true;
    return false;
}

void TexBatchService::updateRequestFont(const RequestMergeFont1& request, ModArea& area) {
    for (const RequestMergeFont1::ReqFnt& wanted : request.fonts) {
        if (isFontNameTaken(wanted, area)) {
            base::log::warning("batching", "%s stays as it is in \"%s\": there is another %s.", wanted.fntFile.c_str(),
                               area.getAreaId().c_str(), wanted.newFntName.c_str());
            continue;
        }
        OldFNTData& old = area.dat.oldFntInfo[wanted.fntFile];
        // Stores the new name and looks up its entry in one step.
        NewFNTData& font = area.dat.newFntInfo[old.newFntName = wanted.newFntName];
        const CodePoints points = wantedCharacters(wanted);
        if (!points.empty()) old.needPickFnt = true;
        // The set only grows, and only growth asks for a new build. With A and B known, "AB"
        // leaves the font as it is, while "BC" raises the count from 2 to 3 and clears isMerged.
        const size_t before = font.charSet.size();
        font.charSet.insert(points.begin(), points.end());
        if (font.charSet.size() > before) font.isMerged = false;
    }
}

bool TexBatchService::updateRequestPlist(const RequestMergeImage& request, ModArea& area) {
    FramesBySheet& known = area.dat.rawPlistInfo;
    bool changed = false;
    // An empty list of frames stands for all frames of the sheet. The call has to run for every
    // sheet, even once a change is found, since it also records the names.
    for (const auto& [plist, frames] : request.plists)
        if (addNames(frames.empty() ? getSpriteFramesNamesFromPlistFile(plist) : frames, known[plist])) changed = true;
    if (addNames(request.singleImages, area.dat.sigleFrameNames)) {
        // Single pictures are recorded twice: by themselves, to notice new ones, and under "",
        // from where they are merged together with the pages of fonts.
        addNames(request.singleImages, known[""]);
        changed = true;
    }
    return changed;
}

void TexBatchService::endPickNewFontTask(ModArea& area, bool changed) {
    startMerge(area, changed);
    // Has to come before checkMergeTask(), which starts nothing while this is set; otherwise the
    // queue would stand still.
    _picking.reset();
    checkMergeTask();
}

void TexBatchService::startMerge(ModArea& area, bool changed) {
    // Runs first and in any case, as a new font page calls for a merge even if the request itself
    // brought nothing new.
    if (pickFnt2Plist(area)) changed = true;
    if (changed)
        MergeCenter::getInstance().startMerge(area, area.dat.rawPlistInfo);
    else
        area.dat.status = ModAreaDat::Merged;
    area.saveData(0.1f);
}

/// The pages of the smaller fonts are merged as single pictures. True when there is a new one.
bool TexBatchService::pickFnt2Plist(ModArea& area) {
    Names pages;
    for (const auto& [name, font] : area.dat.newFntInfo) pages.insert(name.substr(0, name.rfind('.')) + ".png");
    // "small.fnt" has the page "small.png". Without fonts the test for empty pages keeps an entry
    // "" from being made. A page that is already known isn't new, even if its font was built
    // again; lacksFont() covers that case.
    return !pages.empty() && addNames(pages, area.dat.rawPlistInfo[""]);
}

// ---- Results

ResponseMergeResult TexBatchService::getMergeResult(const std::string& areaId) {
    if (!__TextureBatchService_Enable) return {};
    const ModAreaDat& dat = getArea(areaId).dat;
    return {dat.status, dat.version, dat.status == ModAreaDat::Merged ? dat.plist : Names()};
}

ResponseMergeResult TexBatchService::getMergeResultOfSigleImg(const std::string& areaId, const std::string& name) {
    if (!__TextureBatchService_Enable) return {};
    const ModAreaDat& dat = getArea(areaId).dat;
    // The second test also finds the pages of fonts, which are merged like single pictures but
    // aren't in sigleFrameNames. findFontPage() relies on it.
    if (!dat.sigleFrameNames.contains(name) && !hasFrame(dat, name)) return {};
    return getMergeResult(areaId);
}

ResponseMergeResult TexBatchService::getMergeResultOfPlist(const std::string& areaId, const std::string& name) {
    // The name is looked up among the frames, not among the names of the sheets.
    if (!__TextureBatchService_Enable || !hasFrame(getArea(areaId).dat, name)) return {};
    return getMergeResult(areaId);
}

ResponseMergeFnt TexBatchService::getMergeResultOfFnt(const std::string& areaId, const std::string& font,
                                                      const std::string& text) {
    if (!__TextureBatchService_Enable) return {};
    const ModAreaDat& dat = getArea(areaId).dat;
    const auto old = dat.oldFntInfo.find(font);
    // A font without a smaller one may be a smaller one itself, and then needs no replacement.
    if (old == dat.oldFntInfo.end())
        return {false, dat.newFntInfo.contains(font) ? ResponseMergeFnt::IsMergedItself : ResponseMergeFnt::Unknown};
    const std::string& name = old->second.newFntName;
    const auto merged = dat.newFntInfo.find(name);
    if (merged == dat.newFntInfo.end()) return {false, ResponseMergeFnt::NotBuilt};
    // Three cases share this code: the font isn't built yet, lacks a character of the text, or its
    // file is gone.
    if (!merged->second.isMerged || !isInCharSet(toDrawnText(text), merged->second.charSet) ||
        !engine::Files::get().isFile(name))
        return {false, ResponseMergeFnt::LacksLetters, name};
    // The code can be Known while ok is still false, as long as the area's sheets aren't merged.
    // Callers have to look at ok.
    return {dat.status == ModAreaDat::Merged, ResponseMergeFnt::Known, name};
}

engine::SpriteFrame* TexBatchService::findFontPage(const std::string& fontFile, const std::string& page) {
    const std::string font = fontFile.substr(fontFile.rfind('/') + 1);
    engine::SpriteFrameCache& cache = engine::SpriteFrameCache::get();
    for (const auto& [areaId, area] : _areas) {
        if (!area->dat.newFntInfo.contains(font)) continue;
        // Empty until the area is merged; the search then goes on and may end with null.
        const Names sheets = getMergeResultOfSigleImg(areaId, page).plists;
        // The sheets must be in the cache before the frame is looked up there.
        for (const std::string& sheet : sheets) cache.addSheet(sheet);
        if (!sheets.empty()) return cache.getFrame(page, {sheets.begin(), sheets.end()});
    }
    return nullptr;
}

}  // namespace mtp
