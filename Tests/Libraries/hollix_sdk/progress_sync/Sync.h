#pragma once

#include <gmock/gmock.h>

#include "Libraries/hollix_sdk/analytics/Online.h"
#include "hollix_sdk/HolliXClass/progress_sync/HXUtils.h"
#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "local_storage/spaces/DataSave.h"
#include "progress_sync/DataMessage.pb.h"

/// The progress sync, with the test in the place of the host's cloud.
class Sync : public Online {
protected:
    using Mode = HollixSDK::SyncDownloadCommitType;
    using Blobs = std::map<std::string, std::string>;

    Sync() { asset("data_sync_config.json", R"({"enableOldDataConvert": true, "insyncKVList": ["device"]})"); }

    static HollixSDK::ProgressSyncManager& manager() { return *HollixSDK::ProgressSyncManager::getInstance(); }
    static int64_t storedTime(const char* key) { return DataSave::getInstance()->InsyncSpace()->getInt64ForKey(key); }

    static std::string pack(const Blobs& blobs) {
        HollixSDK::DataMessage message;
        message.mutable_datamap()->insert(blobs.begin(), blobs.end());
        std::string bytes = message.SerializeAsString();
        EXPECT_TRUE(HXUtils::compressStringInplace(bytes));
        return bytes;
    }
    static Blobs unpack(std::string bytes) {
        HollixSDK::DataMessage message;
        EXPECT_TRUE(HXUtils::decompressStringInplace(bytes) && message.ParseFromString(bytes));
        return {message.datamap().begin(), message.datamap().end()};
    }

    /// Enabled and heard. What goes to the cloud is kept in `sent`.
    void begin() {
        using Text = const std::string&;
        for (const char* method : {"saveSnapshot", "forceSaveSnapshot"})
            answer(method,
                   [this](Text, Text, int64_t, int64_t, int64_t, const host::Bytes& data) { sent = data.data; });
        manager().registerProgressSyncDelegate("test", std::make_unique<Ear>(_heard));
        manager().setEnable(true);
    }

    void answerSave(bool success, int64_t time) {
        tell("nativeSaveSnapshotResult", success, success ? "" : "no", time, false, host::Bytes(), "", int64_t(0),
             int64_t(0), int64_t(0));
    }
    void answerLoad(const std::string& data, bool success = true) {
        tell("nativeLoadSnapshotResult", success, success ? "" : "no", "name", "", int64_t(7), int64_t(5000),
             host::Bytes{data});
    }
    /// Up to the host's answer; nobody has heard of its end yet.
    void download(Mode mode, const std::string& data, bool success = true) {
        ASSERT_TRUE(manager().startSyncDownloading(mode));
        frames();
        EXPECT_EQ(std::exchange(_heard, ""), "download");
        answerLoad(data, success);
    }

    /// What the delegate hears up to the end of the next frames, as "upload; saved".
    std::string heard() {
        frames(2);
        return std::exchange(_heard, "");
    }

    std::string sent;

private:
    struct Ear : HollixSDK::ProgressSyncDelegate {
        explicit Ear(std::string& heard) : heard(heard) {}
        void note(const std::string& what) { heard += (heard.empty() ? "" : "; ") + what; }

        void onUploadStart() override { note("upload"); }
        void onDownloadStart() override { note("download"); }
        void onUploadFinish(const HollixSDK::SaveSnapshotResult& end) override {
            note(end.success ? "saved" : end.message);
        }
        void onDownloadFinish(const HollixSDK::LoadSnapshotResult& end) override {
            note(end.success ? "loaded" : end.message);
        }
        void onCommitFinish(const HollixSDK::CommitSnapshotResult& end) override {
            note(end.success ? "live" : "not live");
        }

        std::string& heard;
    };

    std::string _heard;
};
