/*
 * Turns the SDK's reports on uploads and downloads into calls to one listener, if one is set. The
 * start reports are only logged, while each finish report leads to a single outcome. A download
 * counts as good only if it has also staged progress data.
 */
#include "tidemere_utils/AccountModule/controllers/HollixProgressSyncAdapter.h"

#include "base/Clock.h"
#include "hollix_sdk/HolliXClass/progress_sync/BaseDataSaver.h"
#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "tidemere_utils/ModuleLog.h"

using tidemere::accountLog;

namespace {

std::string localDate(int64_t milliseconds) {
    // The SDK gives milliseconds; the integer division drops the fraction of a second.
    const std::tm fields = base::clock::toLocal(double(milliseconds / 1000));
    char date[20];
    // strftime returns the length without the closing null, 10 for "2026-03-04", and that becomes
    // the length of the string.
    return {date, std::strftime(date, sizeof date, "%Y-%m-%d", &fields)};
}

}  // namespace

void HollixProgressSyncAdapter::onUploadStart() {
    accountLog.info("[{}] 上传进度开始");
}

void HollixProgressSyncAdapter::onUploadFinish(const HollixSDK::SaveSnapshotResult& result) {
    if (result.success) {
        accountLog.info("[{}] 上传进度成功: {}", result.message);
        if (_listener) _listener->onUploadSuccess();
    } else if (result.onConflict) {
        // A conflict also arrives with success false, so it is tested before the plain failure.
        const std::string date = localDate(result.onConflictLastModified);
        accountLog.info("[{}] 有冲突: {}, 云端最后修改时间: {}", result.message, date);
        if (_listener) _listener->onUploadConflict(int(result.onConflictProgress), date);
    } else {
        accountLog.warn("[{}] 上传进度失败: {}", result.message);
        if (_listener) _listener->onUploadFailed();
    }
}

void HollixProgressSyncAdapter::onDownloadStart() {
    accountLog.info("[{}] 下载进度开始");
}

/// After a good download the sync stays enabled: switching it off would commit, under a game that is still running.
void HollixProgressSyncAdapter::onDownloadFinish(const HollixSDK::LoadSnapshotResult& result) {
    if (!result.success) return _failDownload(result.message);
    accountLog.info("[{}] 下载进度结果详情: {}", result.toDebugString());
    if (!HollixSDK::BaseDataSaver::isProgressStaged()) {
        // Has to come before _failDownload, which switches the sync off: with the mode still set,
        // that would commit a save without progress.
        HollixSDK::setCommitMode(HollixSDK::SyncDownloadCommitType::None);
        return _failDownload("存档中没有进度数据");
    }
    accountLog.info("[{}] 下载进度成功: {} progress 为 {}", result.message, result.progress);
    if (_listener) _listener->onDownloadSuccess(int(result.progress));
}

void HollixProgressSyncAdapter::_failDownload(const std::string& message) {
    // Takes back the enabling in loadDataFromRemote, which leaves the sync on once a download has
    // started.
    HollixSDK::ProgressSyncManager::getInstance()->setEnable(false);
    accountLog.warn("[{}] 下载进度失败: {}", message);
    if (_listener) _listener->onDownloadFailed();
}
