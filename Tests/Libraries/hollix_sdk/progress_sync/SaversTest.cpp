#include <filesystem>

#include "Libraries/hollix_sdk/progress_sync/Sync.h"
#include "Support/KillSwitch/KillSwitch.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/progress_sync/BaseDataSaver.h"
#include "local_storage/Utils.h"

namespace fs = std::filesystem;

namespace {

/// With the real storage. The cloud holds a snapshot in which everything reads "new"; on the phone all is "old".
struct SaversTest : Sync {
    SaversTest() {
        onPhone([this] {
            setProgress("new");
            base::replaceFile(prefs("Other.xml"), "theirs");
            ASSERT_TRUE(manager().startSyncUploading(false, "", 1));
            frames();
            base::replaceFile(folder() + "/snapshot", sent);
            setProgress("old");
            base::replaceFile(prefs("Other.xml"), "ours");
        });
        snapshot = base::readFile(folder() + "/snapshot").value_or("");
    }

    std::string prefs(const std::string& name = "") const { return folder() + "/data/prefs/" + name; }

    /// A launch commits what waits.
    void start() {
        answer("getUserDefaultFilePath", [this] { return prefs(); });
        answer("prepareReloadUserDefault", [this] { return isHostReady; });
        begin();
    }
    void onPhone(const std::function<void()>& story) {
        launch([&] {
            start();
            story();
        });
    }

    std::vector<std::string> files() const {
        return {engine::Files::get().getWritablePath() + "save.json", prefs("EnginePrefsFile.xml"),
                prefs("EnginePrefsFiles.xml")};
    }
    void setProgress(const std::string& text) {
        for (const char* key : {"player", "device"}) engine::Settings::get().set(key, text);
        for (const std::string& file : files()) base::replaceFile(file, text);
    }
    std::string progress() const {
        std::string all = engine::Settings::get().getText("player");
        for (const std::string& file : files()) all += " " + base::readFile(file).value_or("?");
        return all;
    }

    static constexpr char Old[] = "old old old old", New[] = "new new new new";
    std::string snapshot;
    bool isHostReady = true;
};

TEST_F(SaversTest, BothHalvesBecomeLiveAtTheNextLaunchWithoutWhatIsTheDevices) {
    onPhone([this] {
        base::replaceFile(folder() + "/forged/Other.xml", "theirs");
        Blobs blobs = unpack(snapshot);
        ASSERT_TRUE(Utils::extract_zip_from_string(blobs["__user_default_sync"], folder() + "/taken"));
        EXPECT_FALSE(fs::exists(folder() + "/taken/Other.xml"));
        fs::copy(folder() + "/taken", folder() + "/forged");
        blobs["__user_default_sync"] = Utils::compress_folder_to_string(folder() + "/forged");

        download(Mode::Wait, pack(blobs));
        EXPECT_EQ(heard(), "loaded");
        EXPECT_EQ(takeCalls(), "loadDefaultSnapshot(AutoSaveSnapshot); wroteToUserDefaultFileSuccess()");
        EXPECT_EQ(progress(), Old);
    });
    onPhone([this] {
        EXPECT_EQ(progress(), New);
        EXPECT_EQ(heard(), "live");
        EXPECT_EQ(takeCalls(), "wroteToUserDefaultFileSuccess()");
        EXPECT_EQ(engine::Settings::get().getText("device"), "");
        EXPECT_EQ(base::readFile(prefs("Other.xml")), "ours");
    });
}

TEST_F(SaversTest, WhatAFailedDownloadLeftIsNotCommittedWithAnEmptyOne) {
    onPhone([this] {
        for (const char* broken : {"__hollix_data_sync", "__user_default_sync"}) {
            Blobs blobs = unpack(snapshot);
            blobs[broken] = "no archive";
            download(Mode::Wait, pack(blobs));
            EXPECT_EQ(heard(), "数据解压应用失败");
            download(Mode::Immediate, "");
            EXPECT_FALSE(HollixSDK::BaseDataSaver::isProgressStaged());
            EXPECT_EQ(heard(), "loaded; not live");
            EXPECT_EQ(progress(), Old) << broken;
        }
    });
}

TEST_F(SaversTest, SettingsFilesStayWhenTheHostIsNotReadyOrTheyCannotMove) {
    onPhone([this] {
        isHostReady = false;
        download(Mode::Immediate, snapshot);
        EXPECT_EQ(heard(), "loaded; not live");
        EXPECT_EQ(progress(), "new new old old");
        EXPECT_EQ(engine::Settings::get().getText("device"), "");

        isHostReady = true;
        brokenTarget = prefs("EnginePrefsFile.xml");
        takeCalls();
        EXPECT_FALSE(HollixSDK::processAndroidSP());
        EXPECT_EQ(takeCalls(), "wroteToUserDefaultFileFailed()");
        EXPECT_EQ(progress(), "new new old old");
    });
}

TEST_F(SaversTest, AKillAtAnyMomentLeavesTheOldProgressOrTheNewOne) {
    const std::string data = folder() + "/data", kept = folder() + "/kept", finished = folder() + "/finished";
    const auto killEverywhere = [&](const std::function<void(int change)>& work, const auto& afterKill) {
        fs::remove_all(kept);
        fs::remove(finished);
        fs::copy(data, kept, fs::copy_options::recursive);
        int change = 0;
        while (!fs::exists(finished) && !HasFailure()) {
            SCOPED_TRACE(++change);
            fs::remove_all(data);
            fs::copy(kept, data, fs::copy_options::recursive);
            launch([&] {
                if (runApart([&] { work(change); })) base::replaceFile(finished, "");
            });
            if (!fs::exists(finished)) onPhone([&] { EXPECT_THAT(progress(), afterKill); });
        }
        EXPECT_GT(change, 4);
    };
    const auto downloads = [&](int change) {
        start();
        frames();
        Blobs half = unpack(snapshot);
        half["__user_default_sync"] = "no archive";
        download(Mode::Wait, pack(half));  // so that there is something to throw away
        heard();
        killAt(change);
        download(Mode::Wait, snapshot);
    };
    const auto commits = [&](int change) {
        killAt(change);
        start();
    };
    killEverywhere(downloads, testing::AnyOf(Old, New));
    killEverywhere(commits, testing::Eq(New));
}

}  // namespace
