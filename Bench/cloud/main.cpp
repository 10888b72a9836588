// What a cloud save of almost 3 MiB costs, against what it may cost. Ends with 1 when something takes more.
// Frames and packing are measured in processor time; the commit waits for the disk, and is measured by the clock.

#include <filesystem>
#include <random>

#include "../Verdicts.h"
#include "base/Busy.h"
#include "base/Log.h"
#include "base/Packing.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "engine/stage/Program.h"
#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "host/Phone.h"
#include "local_storage/Utils.h"
#include "local_storage/spaces/DataSave.h"
#include "tidemere_utils/AccountModule/AccountSystem.h"
#include "tidemere_utils/AccountModule/controllers/HollixProgressSyncAdapter.h"
#include "tidemere_utils/AccountModule/services/ProgressSyncService.h"

using HollixSDK::ProgressSyncManager;

namespace {

// The clock decides what counts: this thread, the whole process or the time that passes. The
// nanoseconds may come out negative and still add up: from 1.9 s to 2.1 s it is 1000 - 800 = 200
// ms.
double milliseconds(clockid_t clock, const std::function<void()>& work) {
    timespec begin, end;
    clock_gettime(clock, &begin);
    work();
    clock_gettime(clock, &end);
    return double(end.tv_sec - begin.tv_sec) * 1e3 + double(end.tv_nsec - begin.tv_nsec) / 1e6;
}

class Storage : public engine::Application {
    bool applicationDidFinishLaunching() override {
        base::log::setLowest(base::log::Priority::Error);
        engine::Files::get().setSearchPaths({"bin"});
        DataSave::getInstance();
        AccountSystem::commitRestoredSave();
        engine::Director::get().setView(engine::View::create(""));
        engine::Director::get().runWithScene(engine::Scene::create());
        return true;
    }
};

// Success alone sets the flag. Failures and conflicts leave it as it was, so whoever starts
// something has to find it cleared.
struct Outcome : HollixProgressSyncAdapterListener {
    void onUploadSuccess() override { isGood = true; }
    void onDownloadSuccess(int) override { isGood = true; }
    void onUploadFailed() override {}
    void onUploadConflict(int, const std::string&) override {}
    void onDownloadFailed() override {}

    bool isGood = false;
};

/// Files that can't be packed any smaller.
void makeProgress() {
    // Starts from its default seed, so every run packs the same bytes.
    std::minstd_rand chance;
    std::string noise(100'000, '\0');
    for (int i = 0; i < 31; ++i) {
        // Passed by reference, as a copy would start over for each file and fill all 31 with the
        // same noise. Together they hold 3,100,000 bytes, or 2.96 MiB.
        std::ranges::generate(noise, std::ref(chance));
        base::replaceFile(engine::Files::get().getWritablePath() + "board" + std::to_string(i), noise);
    }
}

/// Of a second of frames, the first of which starts the work.
double longestFrame(std::function<void()> work) {
    double longest = 0;
    for (int frame = 0; frame < 60; ++frame) {
        longest = std::max(longest, milliseconds(CLOCK_THREAD_CPUTIME_ID, [&] {
                               // The work starts inside the first timed frame, so what it does on
                               // this thread before handing over counts as well.
                               if (frame == 0) work();
                               engine::Director::get().playFrame();
                           }));
        // Lets the work in the background get on between frames without adding to their time.
        base::Busy::waitUntilIdle(60);
    }
    return longest;
}

void measurePacking() {
    // The yardstick: the same folder packed and deflated, with nothing around it.
    const auto alone = [] {
        base::deflate(Utils::compress_folder_to_string(Utils::getSyncDir()), base::Wrapper::Zlib, 9);
    };
    double ours = 1e9, theirs = 1e9;
    for (int turn = 0; turn < 5; ++turn) {
        // Measured for the whole process, so work that goes to another thread isn't missed. The
        // best of five turns counts on both sides, which take turns.
        ours = std::min(ours, milliseconds(CLOCK_PROCESS_CPUTIME_ID,
                                           [] { ProgressSyncManager::getInstance()->getSyncDataSize(); }));
        theirs = std::min(theirs, milliseconds(CLOCK_PROCESS_CPUTIME_ID, alone));
    }
    bench::withinTimes("packing 3 MiB, against libzip and zlib alone", ours, 1.5, theirs);
}

// Answers what went wrong, or an empty text. The order matters: the download needs what the upload
// has stored, and the commit needs the waiting download.
std::string measure() {
    Outcome outcome;
    auto adapter = std::make_unique<HollixProgressSyncAdapter>();
    adapter->setListener(&outcome);
    ProgressSyncManager::getInstance()->registerProgressSyncDelegate("bench", std::move(adapter));
    makeProgress();
    measurePacking();

    longestFrame([] {});  // the driver's first frames
    // Taken off below, so the limits apply to what the sync adds and not to the frame itself.
    const double idle = longestFrame([] {});
    bench::atMost("what an upload adds to a frame", longestFrame([] { ProgressSyncService::saveDataTrial(1); }) - idle,
                  4, "ms");
    // Reads the flag and clears it in one go, or the success of the upload would pass for that of
    // the download.
    if (!std::exchange(outcome.isGood, false)) return "The upload has failed.";
    bench::atMost("what a download adds to a frame", longestFrame(ProgressSyncService::loadDataFromRemote) - idle, 4,
                  "ms");
    if (!std::exchange(outcome.isGood, false)) return "The download has failed.";

    // Reports through its return value instead of the listener, so the flag is set here.
    const auto commit = [&] { outcome.isGood = ProgressSyncService::commitWaitingDownload([] {}); };
    bench::atMost("what its commit adds to a launch", milliseconds(CLOCK_MONOTONIC, commit), 200, "ms");
    return outcome.isGood ? "" : "The commit has failed.";
}

}  // namespace

int main() {
    std::string folder = (std::filesystem::temp_directory_path() / "bench-XXXXXX").string();
    // Writes the name it has chosen over the X's in place, so the arguments can take their copy
    // only after this.
    if (!mkdtemp(folder.data())) return 1;
    std::string arguments[] = {"cloud", "--offscreen", "--size", "108x208", "--data", folder};
    // These point into the strings above, which therefore have to stay as they are until
    // runProgram is through.
    char* pointers[std::size(arguments)];
    std::ranges::transform(arguments, pointers, [](std::string& argument) { return argument.data(); });
    const auto makeApplication = [] {
        // The phone has to be there before the application is made.
        desktop::Phone::install();
        return std::make_unique<Storage>();
    };
    const int failure = engine::runProgram(std::size(pointers), pointers, "", makeApplication, measure);
    // A folder that can't be removed doesn't change the verdict.
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
    return failure || bench::hasFailed;
}
