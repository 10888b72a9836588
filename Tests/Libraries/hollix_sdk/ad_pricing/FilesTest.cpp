/*
 * Tests how pricing files are fetched, checked, unpacked and read, and the small stores kept
 * beside them. The constructor bundles "old" files; an archive saved as rc_config.zip is unpacked
 * next to itself, and its files are then used instead. pack() builds archives, download() runs one
 * fetch to its end, and inUse() shows which files count. A refused archive must leave both files
 * old, and an unpacking cut short by a kill is finished by the next isDownLoadConfigExisting().
 * The last tests cover versions, floors, sessions, group folders and bid identifiers.
 */
#include <zip.h>

#include "Support/KillSwitch/KillSwitch.h"
#include "Support/Sdk/AdRules.h"
#include "base/Md5.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/AdGroupManager.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/GBidRequestIdentifierGenerator.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "servers/services/Downloads.h"

namespace {

using namespace ad;
using engine::Files;
using testing::ElementsAre;

struct FilesTest : AdRules {
    using Entries = std::vector<std::pair<std::string, std::string>>;

    FilesTest() {
        asset("dynamic_ad/a.txt", "old");
        asset("dynamic_ad/b.txt", "old");
    }

    static StrategyConfigUtils& config() { return *StrategyConfigUtils::getInstance(); }
    static std::string downloads() { return Files::get().getInsyncPath() + "dynamic_ad/"; }
    // Goes through getConfigPath() and not a fixed path, so the text tells which copy is chosen:
    // "old" is bundled, "new" unpacked.
    static std::string inUse() {
        return Files::get().readText(config().getConfigPath("a.txt")) + " " +
               Files::get().readText(config().getConfigPath("b.txt"));
    }

    std::string pack(const Entries& entries) const {
        const std::string path = folder() + "/packed.zip";
        zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
        for (const auto& [name, bytes] : entries) {
            // The final 0 leaves the bytes with the caller. libzip reads them in zip_close(), so
            // entries must live until then.
            const auto index =
                zip_file_add(archive, name.c_str(), zip_source_buffer(archive, bytes.data(), bytes.size(), 0), 0);
            // Deflating keeps the archive with the 64 MiB entry small.
            zip_set_file_compression(archive, index, ZIP_CM_DEFLATE, 1);
        }
        // Writes the archive to disk, so it has to come before readFile().
        zip_close(archive);
        return *base::readFile(path);
    }

    bool download(const std::string& url, const std::string& md5) {
        std::optional<bool> outcome;
        config().startDownloadRCConfigFile(url, md5, [&](bool success) { outcome = success; });
        frames(3);
        // Asks whether the callback came within the three frames, not what it said. A missing
        // answer thus fails the test instead of passing for a refusal.
        EXPECT_TRUE(outcome);
        return outcome == true;
    }
};

TEST_F(FilesTest, AnArchiveReplacesAllFilesOrNone) {
    launch([this] {
        servers::Servers servers(folder() + "/servers");
        const auto offer = [&](const std::string& bytes) { return servers::offerFile(servers, "secret.zip", bytes); };
        const std::string good = pack({{"a.txt", "new"}, {"b.txt", "new"}}), digest = base::md5(good);
        // A refusal must keep the old files in use and leave a line in the log, but without the
        // address, which "secret" in its name gives away.
        const auto expectRefusal = [this](const std::string& url, const std::string& md5) {
            EXPECT_FALSE(download(url, md5));
            EXPECT_EQ(inUse(), "old old");
            const std::string lines = takeLines("ad models") + takeLines("Zip");
            EXPECT_NE(lines, "");
            EXPECT_THAT(lines, testing::Not(testing::HasSubstr("secret")));
        };
        // The digest matches in each of these, so the contents must cause the refusal: an archive
        // cut in half, a path that climbs out, a subfolder, and an entry of 64 MiB. The last three
        // also hold a good a.txt, which must not come into use on its own.
        for (const std::string& bad : {good.substr(0, good.size() / 2), pack({{"a.txt", "new"}, {"../x", "x"}}),
                                       pack({{"a.txt", "new"}, {"sub/b.txt", "x"}}),
                                       pack({{"a.txt", "new"}, {"b.txt", std::string(64 << 20, 'x')}})})
            expectRefusal(offer(bad), base::md5(bad));
        expectRefusal(offer(good), base::md5("another"));
        EXPECT_FALSE(download(offer(good), ""));
        expectRefusal(servers.address("/files/secret-and-gone"), digest);
        brokenTarget = downloads() + "rc_config.zip";
        expectRefusal(offer(good), digest);
        // The write that fails is now that of an unpacked file, after the archive has been saved.
        // That is why the folder then lists rc_config.zip and nothing else.
        brokenTarget = downloads() + "a.txt";
        expectRefusal(offer(good), digest);
        EXPECT_THAT(Files::get().listFolder(downloads()), ElementsAre("rc_config.zip"));
        EXPECT_FALSE(Files::get().isFile(downloads() + "x"));

        brokenTarget.clear();
        bool isSecondDone = false;
        // Replaced by the next start, so its callback stays silent. The second fetch fails on its
        // digest and starts a third from inside its callback, which must work there too. Two
        // fetches in a row need six frames, not three.
        config().startDownloadRCConfigFile(offer(good), digest, [](bool) { ADD_FAILURE() << "It was replaced."; });
        config().startDownloadRCConfigFile(offer(good), base::md5("another"), [&](bool) {
            config().startDownloadRCConfigFile(offer(good), digest, [&](bool success) { isSecondDone = success; });
        });
        frames(6);
        EXPECT_TRUE(isSecondDone);
        EXPECT_EQ(inUse(), "new new");
        EXPECT_FALSE(config().isDownLoadConfigExisting(base::md5("another")));
        for (const char* tag : {"ad models", "net", "Zip"})
            EXPECT_THAT(takeLines(tag), testing::Not(testing::HasSubstr("secret")));
    });
}

TEST_F(FilesTest, AfterAKillTheNextFetchFinishesTheUnpacking) {
    launch([this] {
        const std::string archive = pack({{"a.txt", "new"}, {"b.txt", "new"}}), digest = base::md5(archive);
        config();
        int change = 1;
        // Each round kills the separate process one file change later than the round before, until
        // a round gets through without reaching its kill.
        for (bool hasSurvived = false; !hasSurvived; ++change) {
            Files::get().remove(downloads());
            base::replaceFile(downloads() + "rc_config.zip", archive);
            hasSurvived = runApart([&] {
                killAt(change);
                config().isDownLoadConfigExisting(digest);
            });
            // a.txt is put in place before b.txt, so a kill in between gives "new old"; "old new"
            // must not occur.
            EXPECT_THAT(inUse(), testing::AnyOf("old old", "new old", "new new"));
            // The surviving process has to see that the unpacking is unfinished and complete it,
            // whatever files are there already.
            EXPECT_TRUE(config().isDownLoadConfigExisting(digest));
            EXPECT_EQ(inUse(), "new new");
            // Nothing temporary may stay behind from the killed round.
            EXPECT_THAT(Files::get().listFolder(downloads()), ElementsAre("a.txt", "b.txt", "rc_config.zip"));
        }
        // ++change also runs after the round that survives, so change is that round's number plus
        // one. Above 5 means that at least rounds 1 to 4 were killed.
        EXPECT_GT(change, 5);
    });
}

TEST_F(FilesTest, AnArchiveThatIsThereAlreadyGetsItsVersion) {
    launch([this] {
        const std::string archive = pack({{"a.txt", "new"}, {"b.txt", "new"}});
        // The digest is that of the archive put in place below. The fetched settings therefore
        // find it there, unpack it and take over version 9; the test starts no server.
        const std::string offer =
            R"({"0": {"strategy": "rc"}, "RCFiles": {"url": "", "ver": 9, "md5": ")" + base::md5(archive) + "\"}}";
        base::replaceFile(downloads() + "rc_config.zip", archive);
        answer("getGoogleRemoteConfigString", [=](std::string key) { return key == "DyPricingConfig" ? offer : ""; });
        AdConfig::initAdConfig();
        tell("nativeRemoteConfigFetchComplete");
        frames();
        EXPECT_EQ(config().getModelConfigVersion(), 9);
        EXPECT_EQ(inUse(), "new new");
    });
}

TEST_F(FilesTest, FloorsVersionsAndSessions) {
    asset("app.txt", "version = 3\n[DyPricing]\nmodel_ver = 4");
    asset("dynamic_ad/config_channel_idx.json", R"({"admob": {"a": 3, "b": 1, "c": 2}})");
    launch([this] {
        EXPECT_EQ(config().getModelCurVersion(), 4);
        // A new version does not count until initConfigFile(): the 4 from app.txt holds until
        // then, and 6 afterwards.
        config().setModelConfigVersion(6);
        EXPECT_EQ(config().getModelCurVersion(), 4);
        config().initConfigFile();
        EXPECT_EQ(config().getModelCurVersion(), 6);
        config().dropConfigCache();
        // other is not in the file. Its price vector is that of admob, sorted from 3, 1, 2,
        // whereas getPrice() gives it 0, as it does for positions outside 0 to 2.
        EXPECT_THAT(config().getPriceVector("other"), ElementsAre(1, 2, 3));
        EXPECT_EQ(config().getPrice("admob", 2), 3);
        EXPECT_EQ(config().getPrice("admob", -1) + config().getPrice("admob", 3) + config().getPrice("other", 0), 0);
        // The 3 comes after the 5 and must not lower it. The next launch still reads 5, so the
        // floor is stored.
        for (const int position : {5, 3}) config().updateMaxFloor(Video, position);

        // A new session needs both a pause and at least 1800 s away: 1799 s after a pause, or 5000
        // s without one, leave the number at 1.
        const auto sessionAfter = [](int away, bool wasPaused) {
            if (wasPaused) config().onPause();
            base::clock::jump(away);
            config().onResume();
            return StrategyConfigUtils::_sessionNum;
        };
        EXPECT_EQ(sessionAfter(0, false), 1);
        EXPECT_EQ(sessionAfter(1799, true), 1);
        EXPECT_EQ(sessionAfter(5000, false), 1);
        EXPECT_FALSE(StrategyConfigUtils::_isNewSession);
        EXPECT_EQ(sessionAfter(1800, true), 2);
        EXPECT_TRUE(StrategyConfigUtils::_isNewSession);
    });
    launch([] {
        EXPECT_EQ(config().getMaxFloor(Video), 5);
        // The launch itself opens a session, one more than the 2 reached before.
        EXPECT_EQ(StrategyConfigUtils::_sessionNum, 3);
    });
}

TEST_F(FilesTest, AGroupHasAFolderOfItsOwn) {
    launch([this] {
        AdGroupManager& groups = *AdGroupManager::getInstance();
        groups.addAdSearchPathByUserGroup(2);
        EXPECT_EQ(Files::get().getSearchPaths().front(), "Resources/ad/ad_group_default/");
        // Broken JSON counts like a file that is not there: the built-in folder name is used.
        asset("ad_group_config.json", "{");
        EXPECT_EQ(groups.getAdFolderNameByUserGroup(2), "ad_group_default");
        // Group 3 is listed without a folder_name, so it gets default_folder and not the built-in
        // name.
        asset("ad_group_config.json",
              R"({"group_mappings": {"2": {"folder_name": "two"}, "3": {}}, "default_folder": "rest"})");
        EXPECT_EQ(groups.getAdFolderNameByUserGroup(3), "rest");
        asset("two/ad.json", "of two");
        // The group's folder joins the search paths, so the bare name ad.json leads to the copy in
        // "two".
        groups.addAdSearchPathByUserGroup(2);
        EXPECT_EQ(Files::get().readText("ad.json"), "of two");
        asset("ad_group_config.json", R"({"default_folder": ""})");
        EXPECT_TRUE(groups.reloadConfig());
        EXPECT_EQ(groups.getAdFolderNameByUserGroup(2), "ad_group_default");
    });
}

TEST_F(FilesTest, TheNewestIdentifierGoesToOneLoad) {
    launch([] {
        using Identifiers = GBidRequestIdentifierGenerator;
        // Overtaken by the next call, as the newest identifier of a format is the one handed out.
        // getPoolIDentifier() gives it once and then an empty text; Banner has none because none
        // was generated for it.
        Identifiers::generateIdentifier(Video);
        const std::string newest = Identifiers::generateIdentifier(Video);
        EXPECT_THAT(newest, testing::MatchesRegex("[a-z0-9]{50}1800000000000video[a-z0-9]{4}"));
        EXPECT_THAT(Identifiers::generateIdentifier(Unknown), testing::HasSubstr("unknown"));
        EXPECT_EQ(Identifiers::getPoolIDentifier(Banner), "");
        EXPECT_EQ(Identifiers::getPoolIDentifier(Video), newest);
        EXPECT_EQ(Identifiers::getPoolIDentifier(Video), "");
    });
}

}  // namespace
