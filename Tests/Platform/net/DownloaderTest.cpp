#include "Loopback.h"
#include "base/SafeFile.h"
#include "net/Downloader.h"
#include "servers/services/Downloads.h"

using namespace net;
using servers::Fault;
using testing::ElementsAre;

namespace {

struct DownloaderTest : Loopback {
    void makeDownloader(DownloaderHints hints = {}) {
        downloader = std::make_unique<Downloader>(hints);
        downloader->onFileTaskSuccess = [this](const DownloadTask& task) { ends.push_back(task.identifier); };
        downloader->onTaskError = [this](const DownloadTask& task, int error, int, const std::string&) {
            ends.push_back(task.identifier + " " + std::to_string(error));
        };
    }

    std::vector<std::string> files() const {
        std::vector<std::string> names;
        for (const auto& entry : std::filesystem::directory_iterator(folder + "to"))
            names.push_back(entry.path().filename());
        return names;
    }

    const std::string target = folder + "to/file", bytes = std::string(300'000, '\0').append("end");
    const std::string address = servers::offerFile(*server, "file", bytes);
    std::unique_ptr<Downloader> downloader;
    std::vector<std::string> ends;
};

TEST_F(DownloaderTest, AFileComesWholeAfterItsProgress) {
    makeDownloader();
    int64_t sum = 0;
    downloader->onTaskProgress = [&](const DownloadTask&, int64_t received, int64_t total, int64_t expected) {
        EXPECT_TRUE(ends.empty());
        EXPECT_EQ(sum += received, total);
        EXPECT_EQ(expected, std::ssize(bytes));
    };
    downloader->createDownloadFileTask(address, target, "mine");
    deliver();
    EXPECT_THAT(ends, ElementsAre("mine"));
    EXPECT_EQ(sum, std::ssize(bytes));
    EXPECT_EQ(base::readFile(target), bytes);
    EXPECT_THAT(files(), ElementsAre("file"));
}

TEST_F(DownloaderTest, WhatFailsLeavesTheOldFile) {
    base::replaceFile(target, "old");
    makeDownloader();
    for (const Fault fault :
         {Fault{Fault::CutOff}, Fault{Fault::Fail}, Fault{.kind = Fault::Fail, .status = 204}, Fault{Fault::Endless}}) {
        server->setFault("*", fault);
        downloader->createDownloadFileTask(address, target, "file");
        deliver();
        EXPECT_EQ(base::readFile(target), "old");
        EXPECT_THAT(files(), ElementsAre("file"));
    }
    server->setFault("*", {});
    downloader->createDownloadFileTask("", target, "nowhere");
    downloader->createDownloadFileTask(address, target + "/below", "no folder");
    deliver();
    EXPECT_THAT(ends, ElementsAre("file -1", "file -2", "file -2", "file -1", "nowhere -1", "no folder -3"));
}

TEST_F(DownloaderTest, TasksBeyondTheLimitWaitTheirTurn) {
    makeDownloader({.countOfMaxProcessingTasks = 1});
    for (const char* name : {"a", "b"}) downloader->createDownloadFileTask(address, target + name, name);
    deliver();
    EXPECT_THAT(ends, ElementsAre("a"));
    deliver();
    EXPECT_THAT(ends, ElementsAre("a", "b"));
}

TEST_F(DownloaderTest, DestroyedInsideItsHandlerItCallsNobody) {
    makeDownloader();
    downloader->onTaskProgress = [this](const DownloadTask& task, auto...) {
        downloader.reset();
        ends.push_back("progress");
    };
    for (const char* name : {"a", "b"}) downloader->createDownloadFileTask(address, target + name, name);
    deliver();
    deliver();
    EXPECT_THAT(ends, ElementsAre("progress"));
}

}  // namespace
