#include <filesystem>
#include <random>

#include "Classes/account/Account.h"
#include "base/SafeFile.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/progress_sync/HXUtils.h"
#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "local_storage/Utils.h"
#include "progress_sync/DataMessage.pb.h"
#include "puzzle/MetaGameController.h"
#include "tidemere_utils/AccountModule/AccountSystem.h"

namespace {

/// At level 3, signed in, with a save in the cloud and the settings open.
struct FaultsTest : Account {
    void story(const std::function<void()>& steps) {
        beginAt(3);
        start([&] {
            openSettings();
            saveAndSignIn(10);  // the game would wait for 8 s
            ASSERT_EQ(takeNotice(), "成功1");
            steps();
        });
    }

    /// As if another phone had saved this at level 9.
    void putIntoCloud(const std::string& data) {
        desktop::Snapshot{"", 9, snapshot()->time + 1, 0, data}.write(cloud(), "AutoSaveSnapshot");
    }
    void saveByItself() { AccountSystem::getInstance()->onAutoSaveProgress(engine::Director::get().getRunningScene()); }

    void expectNoticeAfter(float seconds, const char* words, const char* line) {
        SCOPED_TRACE(line);
        const int lines = countLines(line);
        tap("card/save");
        wait(seconds - 0.3f);
        EXPECT_TRUE(seesLoadPage() && !sees("notice"));
        wait(0.6f);
        EXPECT_EQ(notice(), words);
        takeNotice();
        EXPECT_EQ(countLines(line), lines + 1);
    }

    std::string leadingOut() {
        base::replaceFile(folder() + "/forged/zz/x", "x");
        std::string archive = Utils::compress_folder_to_string(folder() + "/forged");
        for (size_t at; (at = archive.find("zz/")) != archive.npos;) archive.replace(at, 2, "..");
        HollixSDK::DataMessage message;
        (*message.mutable_datamap())["__hollix_data_sync"] = (*message.mutable_datamap())["__user_default_sync"] =
            archive;
        std::string bytes = message.SerializeAsString();
        HXUtils::compressStringInplace(bytes);
        return bytes;
    }
};

TEST_F(FaultsTest, AHostThatIsSilentOrFailsCostsAPageAndTheNextSaveWorks) {
    story([this] {
        setHost("signin", "silent");
        expectNoticeAfter(8, "失败1", "登录失败");
        setHost("signin", "");
        setHost("cloud", "silent");
        expectNoticeAfter(30.1f, "失败2", "上传超时");
        setHost("cloud", "fail");
        expectNoticeAfter(0.6f, "失败2", "can't be reached");
        setHost("cloud", "");
        setHost("memory", "200");
        tap("card/save");
        wait(0.2f);
        EXPECT_EQ(notice(), "失败2");
        EXPECT_EQ(countLines("进度同步未能开始"), 1);
        takeNotice();

        setHost("memory", "2000");
        expectNoticeAfter(0.6f, "成功1", "上传进度成功");

        putIntoCloud("");
        tap("card/save");
        conflict();
        setHost("memory", "200");
        tap("keep");
        EXPECT_EQ(takeNotice(), "失败3");
    });
}

TEST_F(FaultsTest, ADamagedSnapshotIsNotRestored) {
    story([this] {
        const std::string good = snapshot()->data;
        std::string noise(5000, '\0');
        std::ranges::generate(noise, std::minstd_rand(1));
        int failures = 0;
        for (const std::string& data : {std::string(), good.substr(0, good.size() / 2), noise, leadingOut()}) {
            putIntoCloud(data);
            tap("card/save");
            ASSERT_EQ(conflict(), "3 against 9, cloud chosen");
            tap("keep");
            EXPECT_EQ(takeNotice(), "失败3") << failures;
            EXPECT_EQ(countLines("下载进度失败"), ++failures);
            EXPECT_EQ(HollixSDK::getWaitCommitMode(), 0);
        }
        wait(3.5f);
        EXPECT_EQ(countLines("restart with"), 0);
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder() + "/A"))
            EXPECT_NE(entry.path().filename(), "x");
    });
    start([this] {
        ASSERT_TRUE(waitFor("play"));
        EXPECT_EQ(text("play/number") + takeNotice(), "3");
    });
}

TEST_F(FaultsTest, ACommitThatFailsIsToldOnce) {
    story([this] {
        putIntoCloud(snapshot()->data);
        tap("card/save");
        conflict();
        tap("keep");
        EXPECT_EQ(takeNotice(), "成功2");
    });
    std::filesystem::remove_all(folder() + "/A/host/shared_prefs/temp");
    for (const char* words : {"失败3", ""}) {
        start([&] {
            ASSERT_TRUE(waitFor("play"));
            wait(1);
            EXPECT_EQ(takeNotice(), words);
        });
    }
}

TEST_F(FaultsTest, AnAutomaticSaveShowsOnlyAConflictAndARestore) {
    story([this] {
        const auto expectNothingShown = [&](float seconds, const char* line) {
            const int lines = countLines(line);
            for (int i = 0; i < seconds * 60; ++i, frames()) ASSERT_FALSE(seesLoadPage() || sees("notice")) << line;
            EXPECT_EQ(countLines(line), lines + 1) << line;
        };
        tap("card/close");  // The conflict waits for a free map.
        wait(0.5f);
        saveByItself();
        saveByItself();
        expectNothingShown(1, "上传进度成功");
        setHost("signin", "silent");
        saveByItself();
        expectNothingShown(8.5f, "登录失败");
        setHost("signin", "");
        setHost("cloud", "fail");
        saveByItself();
        expectNothingShown(1, "上传进度失败");
        setHost("cloud", "");

        const std::string good = snapshot()->data;
        putIntoCloud("damaged");
        saveByItself();
        conflict();
        saveByItself();
        tap("keep");
        expectNothingShown(1, "下载进度失败");
        EXPECT_EQ(countLines("自动存档拉起"), 4);

        putIntoCloud(good);
        saveByItself();
        conflict();
        tap("keep");
        EXPECT_EQ(takeNotice(), "成功2");
    });
}

TEST_F(FaultsTest, AManualSaveTakesOverAndOutlivesItsScene) {
    story([this] {
        setHost("cloud", "slow");
        saveByItself();
        wait(1);
        expectNoticeAfter(9.1f, "成功1", "上传进度成功");
        EXPECT_EQ(countLines("上传进度开始"), 2);

        tap("card/close");
        tapOnceThere("play");
        tapOnceThere("pause");
        tapOnceThere("card/save");
        wait(1);
        MetaGameController::getInstance()->quitMetaGame(false);
        wait(8);
        EXPECT_TRUE(sees("play"));
        EXPECT_EQ(takeNotice(), "成功1");
    });
}

}  // namespace
