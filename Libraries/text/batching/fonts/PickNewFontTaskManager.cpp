/*
 * Works through a queue of an area's old fonts and builds one replacement at a time: the callback
 * of each build records the result and calls checkFntTask again, until the queue is empty and the
 * caller is told.
 */
#include "text/batching/fonts/PickNewFontTaskManager.h"

#include "text/batching/fonts/VornFontTool.h"

namespace mtp {

PickNewFontTaskManager::PickNewFontTaskManager(ModArea& area, std::function<void()> done)
    : _area(area), _done(std::move(done)) {
    for (const auto& [file, font] : area.dat.oldFntInfo) _fonts.push_back(file);
}

void PickNewFontTaskManager::checkFntTask() {
    while (!_fonts.empty()) {
        const std::string file = _fonts.front();
        _fonts.pop_front();
        const OldFNTData& old = _area.dat.oldFntInfo[file];
        NewFNTData& font = _area.dat.newFntInfo[old.newFntName];
        if (!old.needPickFnt || font.isMerged) continue;
        if (font.charSet.empty()) {
            font.isMerged = true;
            continue;
        }
        VornFontTool::getInstance().createUserLetterWithNewAtlasName(
            file, old.newFntName, codePointSetToUtf8String(font.charSet), [this, &font](bool written) {
                font.isMerged = written;
                if (written) _area.saveData(0);
                checkFntTask();
            });
        // The callback may already have run and even destroyed this object, so no member may be
        // used from here on.
        return;
    }
    // Held locally, because the call may destroy the member.
    const auto done = std::move(_done);
    done();
}

}  // namespace mtp
