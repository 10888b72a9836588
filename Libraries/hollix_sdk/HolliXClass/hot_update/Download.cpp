// Brings each patch's files into a folder of that version's own.

#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/Transfer.h"
#include "hollix_sdk/HolliXClass/tools/Closing.h"

namespace HXHotUpdate {

namespace {

bool _extractZipedFile(AssetDownloadState& entry, const std::string& folder) {
    const std::string archive = folder + "/" + entry.fileid();
    const bool isExtracted = makeFolder(folder) && unzipFile(archive, folder);
    if (isExtracted) removeAll(archive);
    entry.set_downloadstage(isExtracted ? ASSET_UNZIPED : ASSET_DOWNLOAD_ERROR);
    return isExtracted;
}

}  // namespace

void HotUpdateController::_downloadResources() {
    if (_progress->patches().empty() && _progress->kvinfos().empty()) return _progress->set_stage(HotUpdateComplete);
    for (PatchUpdateInfo& patch : *_progress->mutable_patches()) {
        if (patch.toversion() == 0)
            patch.set_downloadstage(PATCH_DOWNLOADED);
        else if (!_downloadPatch(patch))
            return _setErrorState("下载资源失败: " + patch.patchname());
    }
    _progress->set_stage(DownloadResourcesComplete);
}

bool HotUpdateController::_downloadPatch(PatchUpdateInfo& patch) {
    if (patch.downloadstage() == PATCH_DOWNLOADED) return true;
    const std::string& folder = patch.patchfoldername();
    if (!isPatchName(patch.patchname()) || !makeFolder(folder)) {
        patch.set_downloadstage(PATCH_DOWNLOAD_ERROR);
        _setErrorState("创建补丁目录失败: " + folder);
        return false;
    }
    patch.set_downloadstage(PATCH_DOWNLOADING);
    bool isWhole = true;
    for (AssetDownloadState& entry : *patch.mutable_downloadlist())
        isWhole &= !closing::hasBegun() && _downloadAndExtractProcess(entry, folder);
    patch.set_downloadstage(isWhole ? PATCH_DOWNLOADED : PATCH_DOWNLOAD_ERROR);
    if (!isWhole) _setErrorState("下载资源失败: " + patch.patchname());
    return isWhole;
}

bool HotUpdateController::_downloadAndExtractProcess(AssetDownloadState& entry, const std::string& folder) {
    if (entry.downloadstage() == (entry.iszip() ? ASSET_UNZIPED : ASSET_DOWNLOADED)) return true;
    bool isDone = true;
    if (entry.downloadstage() == ASSET_WAIT_DOWNLOAD || entry.downloadstage() == ASSET_DOWNLOADING) {
        isDone = downloadFile(entry, folder);
        _onEntryChanged();
    }
    if (entry.iszip() && entry.downloadstage() == ASSET_DOWNLOADED) {
        isDone = _extractZipedFile(entry, folder);
        _onEntryChanged();
    }
    _progress->set_downloadedbytes(_progress->downloadedbytes() + entry.countedsize());
    _progress->set_downloadedcount(_progress->downloadedcount() + 1);
    _notifyObserversOnChange();
    return isDone;
}

}  // namespace HXHotUpdate
