#include "HotUpdateTest.h"

#include "Support/KillSwitch/KillSwitch.h"
#include "base/Busy.h"
#include "base/Md5.h"
#include "engine/files/Settings.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/hot_update/PatchFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/StateFiles.h"
#include "hollix_sdk/HolliXClass/hot_update/Transfer.h"
#include "servers/services/Downloads.h"

namespace {

namespace fs = std::filesystem;
using namespace HXHotUpdate;
using namespace std::string_literals;
using servers::Fault;
using servers::Servers;
using testing::ElementsAre;

TEST_F(HotUpdateTest, StateFilesKeepTheirBytes) {
    const std::string file = folder() + "/state";
    const std::string bytes = "\x08\x01\x12\x0b\x08\x03\x12\x01p\x22\x04/x/p\x78\x05";  // the last field is unknown
    LocalState state;
    base::replaceFile(file, bytes);
    ASSERT_TRUE(deserializeHotUpdateState(state, file));
    EXPECT_EQ(state.patches(0).version(), 3u);
    serializeHotUpdateState(state, file + "2");
    EXPECT_EQ(base::readFile(file + "2"), bytes);
    moveBelowRoot(state, "/today");
    EXPECT_EQ(state.patches(0).mainpath(), "/today/p");

    base::replaceFile(file, bytes.substr(0, 9));
    EXPECT_FALSE(deserializeHotUpdateState(state, file));
    EXPECT_EQ(state.ByteSizeLong(), 0u);
}

TEST_F(HotUpdateTest, WithoutATrustedHostNothingHappens) {
    for (const auto host : {"", "http://example.org", "http://127.0.0.1.example.org", "example.org"}) {
        asset("app.txt", "version = 3\n[hot_update]\nhost = "s + host);
        launch([] {
            EXPECT_FALSE(updates().startHotUpdate());
            EXPECT_FALSE(fs::exists(root()));
        });
    }
}

TEST_F(HotUpdateTest, ObserversHearTheStagesAndWhatHasChanged) {
    withServers([this](Servers&) {
        std::vector<HotUpdateStage> stages;
        DownloadSummary summary;
        updates().changeObservers.append([&](DownloadState state) {
            if (stages.empty() || stages.back() != state.stage()) stages.push_back(state.stage());
        });
        updates().hotUpdateEndObservers.append([&](DownloadSummary ended) { summary = ended; });
        run();
        EXPECT_THAT(std::exchange(stages, {}), ElementsAre(Start, SyncComplete, FetchListComplete, HotUpdateComplete));
        publish("p", {{"a", "same"}, {"b/c", "same"}, {"d", "same"}});
        run();
        EXPECT_THAT(stages, ElementsAre(Start, SyncComplete, FetchListComplete, DownloadResourcesComplete,
                                        CommitComplete, HotUpdateComplete));
        EXPECT_TRUE(summary.success);
        EXPECT_EQ(summary.downloadedCount, 1);
        EXPECT_THAT(summary.changedFiles, ElementsAre("a", "b/c", "d"));
        EXPECT_EQ(read("a") + read("b/c") + read("d"), "samesamesame");
        EXPECT_EQ(takeReports(), "");
    });
}

TEST_F(HotUpdateTest, VersionsFollowEachOtherOffAndOnAgain) {
    asset("sub/b", "packaged");
    withServers([this](Servers&) {
        for (const bool isZipped : {false, true}) {
            publish("p", {{"sub/a", "1"}, {"sub/b", "1"}, {"sub/c", "1"}}, isZipped);
            run();
            publish("p", {{"sub/a", "2"}, {"sub/c", "1"}}, isZipped);
            for (int again = 0; again < 2; ++again) {
                run();
                EXPECT_EQ(read("sub/a") + read("sub/b") + read("sub/c"), "2packaged1");
            }
            shelf.switchOff("p");
            run();
            EXPECT_EQ(read("sub/a") + read("sub/b"), "packaged");
        }
        publish("p", {{"x", "earlier"}});
        publish("q", {{"x", "later"}});
        run();
        EXPECT_EQ(read("x"), "later");
        EXPECT_EQ(updates().getCurrentHotUpdatePatchInfo(), "p:5_q:1");
    });
}

TEST_F(HotUpdateTest, ADownloadThatBrokeOffGoesOnAlone) {
    const std::string large(5000, 'b');
    publish("p", {{"a", "a"}, {"b", large}, {"c", "c"}});
    withServers([&](Servers& servers) {
        servers.settings().set("download_cut", "1000");
        servers.settings().set("download_only", base::md5(large));
        run();
        EXPECT_EQ(read("a"), "");
    });
    withServers([&](Servers& servers) {
        run();
        ASSERT_EQ(servers.requests("/patches/*").size(), 1u);
        EXPECT_EQ(servers.requests("/patches/*")[0].header("range"), "bytes=1000-");
        EXPECT_EQ(read("a") + read("b"), "a" + large);
    });
}

TEST_F(HotUpdateTest, APackedDownloadThatBrokeOffBeginsAnew) {
    std::string numbers;
    for (int i = 0; i < 5000; ++i) numbers += std::to_string(i * i);
    publish("p", {{"a", numbers}});
    for (const bool breaksOff : {true, false}) {
        withServers([&](Servers& servers) {
            servers.settings().set("download_packed", "on");
            if (breaksOff) servers.settings().set("download_cut", "1000");
            run();
            EXPECT_EQ(read("a") == numbers, !breaksOff);
        });
    }
}

TEST_F(HotUpdateTest, AVersionThatNeverCameWholeLeavesWithTheNext) {
    const std::string large(5000, 'a');
    publish("p", {{"a", large}});
    withServers([&](Servers& servers) {
        servers.settings().set("download_cut", "1000");
        servers.settings().set("download_only", base::md5(large));
        run();
        EXPECT_TRUE(fs::exists(root() + "/p___1"));
        publish("p", {{"a", "new"}});
        run();
        EXPECT_EQ(read("a"), "new");
        EXPECT_FALSE(fs::exists(root() + "/p___1"));
    });
}

TEST_F(HotUpdateTest, ADownloadCopesWithWhatIsOnTheDisk) {
    withServers([this](Servers& servers) {
        struct {
            std::string before;
            servers::Reply reply;
            std::string after;
        } rows[] = {
            {"", {"whole"}, "whole"},
            {"wh", {"whole"}, "whole"},
            {"wh", {.body = "whole", .honoursRange = false}, "whole"},
            {"far too long", {"whole"}, "whole"},
            {"whole", {"busy", 503}, "whole"},
            {"wh", {"busy", 503}, "wh"},
            {"xx", {"whole"}, ""},
        };
        AssetDownloadState entry;
        entry.set_fileid("file");
        entry.set_md5(base::md5("whole"));
        entry.set_downloadurl(servers.address("/file?sign=a+b,c d"));
        for (auto& row : rows) {
            row.reply.type = "application/octet-stream";  // which the listener doesn't pack
            base::replaceFile(folder() + "/file", row.before);
            servers.route("/file", [&](const auto&) { return row.reply; });
            EXPECT_EQ(downloadFile(entry, folder()), row.after == "whole") << row.before;
            EXPECT_EQ(base::readFile(folder() + "/file").value_or(""), row.after) << row.before;
        }
        EXPECT_EQ(servers.requests()[0].query, "sign=a+b,c%20d");
    });
}

TEST_F(HotUpdateTest, BadAnswersCostOneEventAndTheOldVersionStays) {
    publish("p", {{"a", "old"}});
    withServers([this](Servers& servers) {
        run();
        const auto fetch = [&](const std::string& list, const std::string& id, const std::string& md5,
                               std::string url = "") {
            if (url.empty()) url = offerFile(servers, "new", "new");
            return '"' + list + R"(": [{"file_id": ")" + id + R"(", "md5": ")" + md5 + R"(", "url": ")" + url +
                   R"("}])";
        };
        const auto patch = [](const std::string& name, const std::string& rest) {
            return R"({"patch": [{"patch_name": ")" + name + R"(", )" + rest + "}]}";
        };
        const auto second = [&](const std::string& rest) { return patch("p", R"("to_version": 2, )" + rest); };
        const std::string files = "file_download_list", md5 = base::md5("new"), off = R"("to_version": 0)";
        const auto expectFailure = [&](const std::string& what) {
            std::string events = takeReports();
            std::erase(events, '\0');
            EXPECT_THAT(events, testing::MatchesRegex("HotUpdateFail[^H]*patch_info=p:1")) << what;
            EXPECT_EQ(read("a"), "old") << what;
        };
        for (const std::string& answer : {
                 "no JSON"s,
                 patch("", off),
                 patch(".", off),
                 patch("..", off),
                 patch("p/q", off),
                 patch("p\\u0000", off),
                 patch("../x", R"("to_version": 1)"),
                 second(fetch(files, "f", "0")),
                 second(fetch(files, "../../x", md5)),
                 second(fetch(files, "f", md5, "ftp://127.0.0.1/new")),
                 second(fetch(files, "f", md5, "http://127.0.0.1:99999999999/new")),
                 second(fetch("zip_download_list", "f", md5)),
                 second(fetch(files, "f", md5) + R"(, "add": [{"file_assetId": "f", "config_path": "/../../x"}])"),
                 second(R"("add": [{"file_assetId": "../p/a", "config_path": "/b"}])"),
                 second(R"("add": [{"file_assetId": "gone", "config_path": "/b"}], "delete": [{"config_path": "/a"}])"),
                 second(R"("delete": [{"config_path": "../p/a"}])"),
             }) {
            servers.settings().set("hot_update_answer", answer);
            run();
            expectFailure(answer);
        }
        servers.setFault("/hot-update/*", {Fault::Endless});
        run(15);
        expectFailure("no end");
        EXPECT_FALSE(fs::exists(root() + "/../x"));
    });
}

TEST_F(HotUpdateTest, TheSecondOfTwoVersionsDeletesWhatTheFirstBrought) {
    publish("p", {{"a", "old"}});
    withServers([this](Servers& servers) {
        run();
        servers.settings().set("hot_update_answer", R"({"patch": [
            {"patch_name": "p", "to_version": 2, "add": [{"file_assetId": "f", "config_path": "/a"}],
             "file_download_list": [{"file_id": "f", "md5": ")" +
                                                        base::md5("new") + R"(", "url": ")" +
                                                        offerFile(servers, "new", "new") + R"("}]},
            {"patch_name": "p", "to_version": 3, "delete": [{"config_path": "/a"}]}]})");
        for (int again = 0; again < 2; ++again) {
            run();
            EXPECT_EQ(updates().getCurrentHotUpdatePatchInfo(), "p:3");
            EXPECT_EQ(read("a"), "");
            servers.settings().set("hot_update_answer", "{}");
        }
    });
}

TEST_F(HotUpdateTest, ABadPatchHoldsNoOtherBack) {
    withServers([this](Servers& servers) {
        servers.settings().set("hot_update_answer", R"({"key_value": [{"id": "s"}], "patch": [
            {"patch_name": "bad", "to_version": 1, "add": [{"file_assetId": "gone", "config_path": "/a"}]},
            {"patch_name": "good", "to_version": 1},
            {"patch_name": "good", "to_version": 2, "add": [{"file_assetId": "f", "config_path": "/b"}],
             "file_download_list": [{"file_id": "f", "md5": ")" +
                                                        base::md5("new") + R"(", "url": ")" +
                                                        offerFile(servers, "new", "new") + R"("}]}]})");
        run();
        EXPECT_EQ(updates().getCurrentHotUpdatePatchInfo(), "bad:0_good:2");
        EXPECT_THAT(takeReports(), testing::MatchesRegex("HotUpdateComplete.*HotUpdateFail.*下载资源不存在: /a.*"));
        EXPECT_FALSE(fs::exists(root() + "/bad___1"));
    });
}

TEST_F(HotUpdateTest, ASetIsWrittenOnceAndOnlyWhatFitsItsType) {
    shelf.addSet("i", "whole", "int", "12ab");
    shelf.addSet("f", "number", "float", "1.5");
    shelf.addSet("b", "on", "bool", "true");
    withServers([](Servers&) {  // ends before the main thread's turn
        updates();
        engine::Director::get().playFrame();
        ASSERT_TRUE(base::Busy::waitUntilIdle(60));
    });
    withServers([this](Servers& servers) {
        run();
        EXPECT_THAT(takeReports(), testing::MatchesRegex("HotUpdateComplete[^H]*=i_f_b [^H]*"));
        EXPECT_EQ(servers.requests("/hot-update/*").size(), 1u);
        servers.settings().set("hot_update_answer", R"({"key_value": [{"id": "bad", "key_value": [
            {"key": "whole", "type": "int", "value": "99999999999"}, {"key": "on", "type": "bool", "value": "no"}]}]})");
        run();
    });
    shelf.addSet("de-1", "language", "string", "de");
    withServers([this](Servers&) {
        run();
        engine::Settings& settings = engine::Settings::get();
        EXPECT_EQ(settings.getText("language"), "de");
        EXPECT_EQ(settings.getInt("whole"), 12);
        EXPECT_EQ(settings.getFloat("number"), 1.5f);
        EXPECT_TRUE(settings.getBool("on"));
        EXPECT_THAT(takeReports(), testing::MatchesRegex("HotUpdateComplete[^H]*=i_f_b_bad_de-1 [^H]*"));
        settings.set("language", engine::Value("fr"s));
    });
    withServers([this](Servers&) {
        run();
        EXPECT_EQ(engine::Settings::get().getText("language"), "fr");
        EXPECT_EQ(takeReports(), "");
    });
}

TEST_F(HotUpdateTest, TheShelfTakesWhatTheGameTakes) {
    const std::string source = folder() + "/source";
    base::replaceFile(source + "/a", "a");
    for (const std::string& name :
         {"autumn"s, "a b"s, "..."s, ""s, "."s, ".."s, "a/b"s, "../a"s, "a\0"s, "hx_hot_update_data.bin"s})
        EXPECT_EQ(shelf.addVersion(name, source, {}).has_value(), isPatchName(name)) << name;

    const std::pair<const char*, const char*> rows[] = {
        {"int", "12"},     {"int", "-7x"}, {"int", "x"},     {"int", "99999999999"}, {"int", ""},   {"float", "1.5"},
        {"float", "1e99"}, {"float", "."}, {"bool", "true"}, {"bool", "True"},       {"bool", "1"}, {"string", ""},
        {"text", "words"}, {"", ""},
    };
    for (const auto& [type, value] : rows) {
        LocalKeyValuePairs pair;
        pair.set_type(type);
        pair.set_value(value);
        EXPECT_EQ(shelf.addSet(type + " "s + value, "key", type, value), valueOf(pair).has_value()) << type << value;
    }
}

TEST_F(HotUpdateTest, AHangingServiceHoldsUpNeitherQueriesNorTheEnd) {
    withServers([this](Servers& servers) {
        servers.setFault("*", {Fault::Hang});
        run();
        EXPECT_FALSE(updates().startHotUpdate());
        EXPECT_EQ(updates().getCurrentLocalStateDebugInfo()["last_local_request_time"].asInt(), Morning);
        HotUpdateController::stop();
        frames(2);
        EXPECT_EQ(servers.requests().size(), 1u);
        EXPECT_EQ(takeReports(), "");
    });
}

TEST_F(HotUpdateTest, FilesAreReadWhileTheyMove) {
    std::map<std::string, std::string> files;
    for (int i = 0; i < 300; ++i) files["sub/" + std::to_string(i)] = "patched";
    publish("p", files);
    withServers([&](Servers&) {
        run();
        ASSERT_TRUE(updates().startHotUpdate());
        do {
            for (const auto& [name, bytes] : files) ASSERT_EQ(read(name), bytes) << name;
        } while (!base::Busy::waitUntilIdle(0));
        EXPECT_FALSE(fs::exists(root() + "/p___1"));
    });
}

/// The parameter is what the two files say in the end.
struct KilledUpdate : HotUpdateTest, testing::WithParamInterface<std::string> {};
INSTANTIATE_TEST_SUITE_P(NewerOrSwitchedOff, KilledUpdate, testing::Values("22", ""));

TEST_P(KilledUpdate, LeavesTheOldVersionOrTheNew) {
    const std::string data = folder() + "/data", saved = folder() + "/saved";
    const auto version = [] { return read("sub/a") + read("sub/b"); };
    publish("p", {{"sub/a", "1"}, {"sub/b", "1"}, {"gone", "1"}});
    withServers([this](Servers&) { run(); });
    fs::copy(data, saved, fs::copy_options::recursive);
    if (GetParam().empty())
        shelf.switchOff("p");
    else
        publish("p", {{"sub/a", "2"}, {"sub/b", "2"}});

    launch([&] {
        bool hasSurvived = false;
        for (int change = 1; !hasSurvived && !HasFailure(); ++change) {
            SCOPED_TRACE(change);
            fs::remove_all(data);
            fs::copy(saved, data, fs::copy_options::recursive);
            const auto update = [&](Servers&) {
                killAt(change);
                run();
                run();
                killAt(0);
            };
            const auto recover = [&](Servers&) {
                updates();
                EXPECT_THAT(version(), testing::AnyOf("11", GetParam()));
                run();
                EXPECT_EQ(version() + read("gone"), GetParam());
            };
            hasSurvived = runApart([&] { serve(update); });
            EXPECT_TRUE(runApart([&] { serve(recover); }));
            EXPECT_FALSE(hasSurvived && change == 1) << "Nothing is killed.";
        }
    });
}

}  // namespace
