#include <random>

#include "Libraries/hollix_sdk/progress_sync/Sync.h"
#include "base/Packing.h"
#include "base/SafeFile.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "local_storage/Utils.h"
#include "servers/services/CloudLog.h"

using namespace HollixSDK;

namespace {

/// With data of the test's own in place of the game's.
struct ManagerTest : Sync {
    void story(const std::function<void()>& steps) {
        launch([&] {
            beginAlone();
            steps();
        });
    }
    void beginAlone() {
        begin();
        for (const char* key : {"__hollix_data_sync", "__user_default_sync"}) {
            manager().removeSaveCallback(key);
            manager().removeDownloadCommitCallback(key);
        }
    }

    static bool upload() { return manager().startSyncUploading(false, "about", 9); }
    static void saves(const std::string& key, const std::string& data) {
        manager().registerSaveCallback(key, [=] { return SyncData{true, data}; });
    }

    /// Notes its calls in `calls`, and fails where `failing` says so.
    void takesPart(const std::string& key) {
        const auto note = [this](const std::string& call) {
            calls += (calls.empty() ? "" : ", ") + call;
            if (failing == "throw " + call) throw std::runtime_error("broken");
            return failing != call;
        };
        manager().registerLoadCallback(key, [=](const std::string& data) { return note("load " + data); });
        manager().registerDownloadCommitCallback(key, [=] { return note("commit " + key); });
    }

    std::string calls, failing;
};

// ---- Uploads

TEST_F(ManagerTest, AnUploadTakesAllBlobsToTheHostAndKeepsItsTime) {
    story([this] {
        saves("a", "old");
        saves("a", std::string("x\0y", 3));
        saves("b", "");
        ASSERT_TRUE(upload());
        EXPECT_EQ(heard(), "upload");
        EXPECT_THAT(takeCalls(), testing::StartsWith("saveSnapshot(AutoSaveSnapshot, about, 9, 0, 0, "));
        EXPECT_EQ(unpack(sent), (Blobs{{"a", std::string("x\0y", 3)}, {"b", ""}}));
        EXPECT_EQ(manager().getSyncDataSize(), int64_t(sent.size()));
        EXPECT_FALSE(upload()) << "Measuring has ended the transfer.";

        answerSave(true, 4000);
        EXPECT_EQ(storedTime("SyncTime"), 4000);
        EXPECT_EQ(heard(), "saved");
        seconds(31);
        EXPECT_EQ(heard(), "");
    });
    story([this] {
        HollixFile::getInstance()->setMaxLevel(12);
        for (const auto& [success, time] : {std::pair(true, 0), {false, 6000}}) {
            ASSERT_TRUE(manager().startSyncUploading(true, "about", 0));
            frames();
            EXPECT_THAT(takeCalls(), testing::StartsWith("forceSaveSnapshot(AutoSaveSnapshot, about, 12, 4000, "));
            answerSave(success, time);
            EXPECT_EQ(heard(), success ? "upload; saved" : "upload; no");
        }
        EXPECT_EQ(storedTime("SyncTime"), 4000);
    });
}

TEST_F(ManagerTest, NobodyHearsOfARefusedStart) {
    story([this] {
        const auto expectRefused = [&](const char* why) {
            EXPECT_FALSE(upload() || manager().startSyncDownloading(Mode::Wait)) << why;
            EXPECT_EQ(heard(), "") << why;
        };
        manager().setEnable(false);
        expectRefused("disabled");
        manager().setEnable(true);
        answer("getAvailableMemory", [] { return 200; });
        expectRefused("short of memory");
        answer("getAvailableMemory", [] { return 2000; });
        ASSERT_TRUE(upload());
        EXPECT_EQ(heard(), "upload");
        expectRefused("busy");
    });
}

TEST_F(ManagerTest, ACallbackThatFailsOrThrowsEndsTheUpload) {
    story([this] {
        manager().registerSaveCallback("a", [] { return SyncData(); });
        manager().registerSaveCallback("b", []() -> SyncData { throw std::runtime_error("broken"); });
        ASSERT_TRUE(upload());
        EXPECT_EQ(heard(), "upload; 【a】数据同步保存失败; 数据收集失败");
        manager().removeSaveCallback("a");
        ASSERT_TRUE(upload());
        EXPECT_EQ(heard(), "upload; 数据收集失败");
        EXPECT_EQ(takeCalls(), "");
        EXPECT_EQ(manager().getSyncDataSize(), 0);
        EXPECT_TRUE(upload());
        frames();
    });
}

TEST_F(ManagerTest, ThreeMebibytesGoAndOneByteMoreDoesNot) {
    story([this] {
        constexpr int64_t Limit = 3 << 20;
        std::string noise(Limit, '\0');
        std::ranges::generate(noise, std::minstd_rand(1));
        noise.resize(size_t(2 * Limit) - pack({{"a", noise}}).size());  // what packing adds is the same for both
        saves("a", noise);
        ASSERT_TRUE(upload());
        EXPECT_EQ(heard(), "upload");
        ASSERT_EQ(int64_t(sent.size()), Limit);
        answerSave(true, 1);
        EXPECT_EQ(heard(), "saved");
        takeCalls();

        saves("a", noise + "!");
        ASSERT_TRUE(upload());
        EXPECT_EQ(heard(), "upload; 数据过大，上传失败");
        EXPECT_THAT(takeCalls(), testing::Not(testing::HasSubstr("saveSnapshot")));
    });
}

TEST_F(ManagerTest, ASilentHostFailsAfterThirtySecondsAndItsLateAnswerChangesNothing) {
    story([this] {
        takesPart("a");
        ASSERT_TRUE(upload());
        seconds(29.8f);
        EXPECT_EQ(heard(), "upload");
        seconds(0.4f);
        EXPECT_EQ(heard(), "上传超时");
        answerSave(true, 4000);

        ASSERT_TRUE(manager().startSyncDownloading(Mode::Wait));
        seconds(30.2f);
        EXPECT_EQ(heard(), "download; 下载超时");
        answerLoad(pack({{"a", "A"}}));
        EXPECT_EQ(heard() + calls, "");
        EXPECT_EQ(storedTime("SyncTime") + getWaitCommitMode(), 0);
        EXPECT_TRUE(upload());
        frames();
    });
}

TEST_F(ManagerTest, ADelegateCannotTakeAKeyThatIsInUse) {
    story([this] {
        struct Other : ProgressSyncDelegate {
            MOCK_METHOD(void, onUploadStart, ());
            MOCK_METHOD(void, onUploadFinish, (const SaveSnapshotResult&));
            MOCK_METHOD(void, onDownloadStart, ());
            MOCK_METHOD(void, onDownloadFinish, (const LoadSnapshotResult&));
            MOCK_METHOD(void, onCommitFinish, (const CommitSnapshotResult&));
        };
        std::unique_ptr<ProgressSyncDelegate> other = std::make_unique<testing::StrictMock<Other>>();
        manager().registerProgressSyncDelegate("test", std::move(other));
        manager().registerProgressSyncDelegate("none", nullptr);
        EXPECT_TRUE(other);
        ASSERT_TRUE(upload());
        EXPECT_EQ(heard(), "upload");
    });
}

TEST_F(ManagerTest, TheLargestEntriesAreListedFirst) {
    story([this] {
        const std::string root = Utils::getHostDir();
        base::replaceFile(root + "/a.db", std::string(53'210, 'x'));
        base::replaceFile(root + "/cache/one", std::string(12'999, 'x'));
        base::replaceFile(root + "/cache/deeper/two", std::string(90'000, 'x'));
        for (char name = 'b'; name < 'm'; ++name) base::replaceFile(root + "/" + name, std::string(1000, 'x'));
        EXPECT_THAT(getAllFileWithSize(), testing::MatchesRegex("a.db:53_cache:12_(.:1_){8}"));
    });
}

// ---- Downloads

TEST_F(ManagerTest, TheModeSaysWhenADownloadBecomesLive) {
    const std::string snapshot = pack({{"a", "A"}, {"nobody's", "N"}});
    story([&] {
        takesPart("a");
        takesPart("b");
        download(Mode::Wait, snapshot);
        EXPECT_EQ(getWaitCommitMode(), 2) << "It is stored before it is told.";
        EXPECT_EQ(heard(), "loaded");
        download(Mode::None, snapshot);
        EXPECT_EQ(heard(), "loaded");
        EXPECT_FALSE(manager().manualStartCommit());
        EXPECT_EQ(std::exchange(calls, ""), "load A, load A");
        EXPECT_EQ(storedTime("SyncTime"), 0);

        download(Mode::Immediate, snapshot);
        EXPECT_EQ(heard(), "loaded; live");
        EXPECT_EQ(calls, "load A, commit a, commit b");
        EXPECT_EQ(storedTime("SyncTime"), 5000);
        EXPECT_EQ(storedTime("SyncTimeTemp"), 0);

        download(Mode::Wait, "");
        EXPECT_TRUE(manager().manualStartCommit());
        EXPECT_EQ(heard(), "loaded; live");
        download(Mode::Wait, snapshot);
        manager().setEnable(false);
        EXPECT_EQ(heard(), "loaded; live");
    });
}

TEST_F(ManagerTest, WhatCannotBeReadLeavesTheWaitingDownloadAlone) {
    const std::string good = pack({{"a", "A"}});
    const std::pair<const char*, std::string> cases[] = {
        {"cut off", good.substr(0, good.size() - 3)},
        {"no stream", "any bytes"},
        {"gzip", *base::deflate("", base::Wrapper::Gzip)},
        {"no message", *base::deflate("\x0A\x7F", base::Wrapper::Zlib)},
        {"too large", pack({{"a", std::string(64 << 20, 'a')}})},
    };
    story([&] {
        takesPart("a");
        download(Mode::Wait, good + "bytes after the end");
        EXPECT_EQ(heard(), "loaded");
        for (const auto& [name, bytes] : cases) {
            download(Mode::Immediate, bytes);
            EXPECT_EQ(heard(), "数据解压应用失败") << name;
        }
        download(Mode::Immediate, good, false);
        EXPECT_EQ(heard(), "no");
        EXPECT_EQ(calls, "load A");
        EXPECT_EQ(getWaitCommitMode(), 2);
    });
}

TEST_F(ManagerTest, ACallbackThatFailsOrThrowsEndsDownloadOrCommit) {
    const struct {
        const char *failing, *calls, *heard;
    } cases[] = {
        {"load A", "load A, load B", "数据解压应用失败"},
        {"throw load A", "load A", "数据解压应用失败"},
        {"commit a", "load A, load B, commit a", "loaded; not live"},
        {"throw commit a", "load A, load B, commit a", "loaded; not live"},
    };
    story([&] {
        takesPart("a");
        takesPart("b");
        for (const auto& each : cases) {
            SCOPED_TRACE(failing = each.failing);
            setCommitMode(Mode::Wait);
            download(Mode::Immediate, pack({{"a", "A"}, {"b", "B"}}));
            EXPECT_EQ(heard(), each.heard);
            EXPECT_EQ(std::exchange(calls, ""), each.calls);
            EXPECT_EQ(storedTime("SyncTime") + getWaitCommitMode(), 0);
        }
        EXPECT_EQ(storedTime("SyncTimeTemp"), 5000);
    });
}

// ---- Events

TEST_F(ManagerTest, TheEventLogHearsHowEachTransferWent) {
    online([this] {
        beginAlone();
        ASSERT_TRUE(upload());
        heard();
        answerSave(true, 4000);
        std::string noise(3 << 20, '\0');
        std::ranges::generate(noise, std::minstd_rand(1));
        saves("a", noise);
        ASSERT_TRUE(upload());
        heard();
        for (const auto& [data, success] : {std::pair("", false), {"damaged", true}, {"", true}}) {
            download(Mode::Immediate, data, success);
            heard();
        }
        // The first answer comes before the time-out's report is delivered, the second after it.
        for (const int framesLate : {0, 2}) {
            ASSERT_TRUE(manager().startSyncDownloading(Mode::Wait));
            heard();
            engine::Scheduler::get().beginFrame();
            engine::Scheduler::get().update(31);
            frames(framesLate);
            answerLoad("");
        }
        vornlog::onResume();
        settle();

        const auto expectOne = [&](const char* name, const std::string& property) {
            const json::List records = servers().state<servers::CloudLog>().records(name);
            ASSERT_EQ(records.size(), 1) << name;
            EXPECT_THAT(records[0].toText(), testing::HasSubstr(property));
        };
        expectOne("GSYNC_KSaveSnapShot", R"("savedTime":"4000")");
        expectOne("GSYNC_KSyncDataTooLarge", std::to_string(pack({{"a", noise}}).size()) + ".000000");
        expectOne("GSYNC_KLoadSnapshotFailed", R"("message":"no")");
        expectOne("GSYNC_KDecompressDataFailed", "");
        expectOne("GSYNC_KLoadSnapshotSuccess", R"("progress":"7")");
        expectOne("GSYNC_KLoadSnapshotResult", R"("result":"1")");
        expectOne("GSYNC_KLoadSnapshotTimeout", "");
    });
}

}  // namespace
