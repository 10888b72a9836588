#pragma once

#include "hollix_sdk/HolliXClass/bridge/SnapshotResults.h"

/// Hears how a transfer has ended, on the main thread.
class HollixProgressSyncAdapterListener {
public:
    virtual ~HollixProgressSyncAdapterListener() = default;

    virtual void onUploadSuccess() = 0;
    virtual void onUploadFailed() = 0;
    /// The date is the local one, as "2026-03-04".
    virtual void onUploadConflict(int remoteLevel, const std::string& remoteDate) = 0;
    /// The save now waits for the next launch. Nobody may enable or disable the SDK's sync until then.
    virtual void onDownloadSuccess(int progress) = 0;
    virtual void onDownloadFailed() = 0;
};

/// Turns what the SDK's progress sync reports into the outcomes of the account module.
class HollixProgressSyncAdapter : public HollixSDK::ProgressSyncDelegate {
public:
    /// Not owned; may be null.
    void setListener(HollixProgressSyncAdapterListener* listener) { _listener = listener; }

    void onUploadStart() override;
    void onUploadFinish(const HollixSDK::SaveSnapshotResult& result) override;
    void onDownloadStart() override;
    void onDownloadFinish(const HollixSDK::LoadSnapshotResult& result) override;
    void onCommitFinish(const HollixSDK::CommitSnapshotResult&) override {}

private:
    void _failDownload(const std::string& message);

    HollixProgressSyncAdapterListener* _listener = nullptr;
};
