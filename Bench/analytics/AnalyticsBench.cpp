// What an event costs, and the log in the cloud with a full backlog. Ends with 1 when something takes more than it may.

#include <chrono>
#include <filesystem>

#include <malloc.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include "../Verdicts.h"
#include "base/Busy.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"
#include "host/Table.h"
#include "servers/Servers.h"
#include "servers/services/CloudLog.h"

namespace fs = std::filesystem;
using Hub = vornAnalytics::VornGoogleAnalytics;

namespace {

// Each round of withAFullBacklog fills the backlog twice, so 2 * 21 * 400 = 16,800 records have to
// reach the server.
constexpr int FullBacklog = 400, Rounds = 21;

// The answer to isNetworkAvailable reads this at the time of the call, so a measure can go online
// and offline without registering anything again.
bool hasNetwork = false;
std::string lastJson;
// Counted per thread by fsync and fdatasync below, so a worker's waits don't show in the main
// thread's number.
thread_local int diskWaits = 0;

double timeOf(const std::function<void()>& work) {
    return bench::timeOf(CLOCK_THREAD_CPUTIME_ID, work);
}

/// Answers what the longest of them took.
double frames(int count) {
    double longest = 0;
    for (int i = 0; i < count; ++i) {
        // Waiting stays outside the timed part: what counts is the update on this thread, not the
        // work it waited for.
        base::Busy::waitUntilIdle(60);
        longest = std::max(longest, timeOf([] { engine::Scheduler::get().update(0); }));
    }
    return longest;
}

void sendEvents(int count) {
    for (int i = 0; i < count; ++i) Hub::getInstance()->onLevelEnd(i, Hub::LevelWon, 40, 12, {});
}

/// The same as the hub's, without the hub.
void writeEvents(int count) {
    // As long as the answer of getStringForKey, so that both texts carry a user of 50 characters.
    const std::string user(50, 'u');
    for (int i = 0; i < count; ++i) {
        json::Object event{{"level_id", i},
                           {"end_type", 1},
                           {"level_time", 40},
                           {"moves", 12},
                           {"idx", i},
                           {"mediation", "inhouse"},
                           {"user_id", user},
                           {"time", 1'800'000'000},
                           {"ver", 1},
                           {"local_time", "2027-01-15 08:00:00"},
                           {"group", 0},
                           {"adGroup", 0},
                           {"group_dynamic", ""},
                           {"use_special_bind", false}};
        lastJson = json::Value(std::move(event)).toText();
    }
}

void fillBacklog() {
    // The network stays off until the frames are over, or records could leave before the backlog
    // is complete. It is on again at the end, so that the caller's onResume or onPause can send
    // them.
    hasNetwork = false;
    sendEvents(FullBacklog);
    frames(4);
    hasNetwork = true;
}

// ---- The measures

void withTheLogClosed(servers::Servers&) {
    double own = 0, bare = 0;
    for (int round = 0; round < 100; ++round) {
        // Both kinds take turns, so a slow spell of the machine weighs on both sums.
        own += timeOf([] { sendEvents(200); });
        bare += timeOf([] { writeEvents(200); });
    }
    // 100 rounds of 200 make 20,000 events, so a sum in milliseconds divided by 20 is microseconds
    // per event: 60 ms are 3 us.
    bench::withinTimes("an event with the log closed, against its JSON alone", own / 20, 5, bare / 20, "us");
}

void offlineForLong(servers::Servers&) {
    const std::string file = engine::Files::get().getInsyncPath() + "vorn.hollix.log/values";
    // Blocks in use in the heap plus those mapped on their own, without which large buffers would
    // be missed.
    const auto heap = [] { return double(mallinfo2().uordblks + mallinfo2().hblkhd) / 1024; };
    double time = 0, heapEarly = 0, largestFile = 0;
    // Forgets the waits of the launch, which are no part of this measure.
    diskWaits = 0;
    for (int sent = 100; sent <= 100'000; sent += 100) {
        time += timeOf([] { sendEvents(100); });
        frames(3);
        // Taken after ten steps, so what the first events set up belongs to the baseline and only
        // later growth counts.
        if (sent == 1000) heapEarly = heap();
        // file_size throws when there is no file, so the store has to be on the disk after the
        // first 100 events and their three frames.
        largestFile = std::max(largestFile, double(fs::file_size(file)) / (1 << 20));
    }
    bench::atMost("an event, log open", time / 100'000, 0.1, "ms");
    bench::atMost("the main thread's waits for the disk", diskWaits, 0);
    bench::atMost("memory after 100,000 events offline, against 1,000", heap() - heapEarly, 64, "KiB more");
    bench::atMost("the store's file at its largest", largestFile, 2, "MiB");
}

void withAFullBacklog(servers::Servers& servers) {
    // Lets out what the launch left behind before the records are counted, or it would pass for
    // records of the rounds.
    hasNetwork = true;
    vornlog::onResume();
    frames(12);
    const auto countAccepted = [&] { return servers.state<servers::CloudLog>().records().size(); };
    const size_t before = countAccepted();
    std::vector<double> flushes, pauses;
    for (int round = 0; round < Rounds; ++round) {
        fillBacklog();
        const double asking = timeOf(vornlog::onResume);
        // The call itself may be the slow part, so it competes with the eight frames that follow
        // it.
        flushes.push_back(std::max(asking, frames(8)));

        fillBacklog();
        const auto begin = std::chrono::steady_clock::now();
        vornlog::onPause();  // By the wall clock, as it waits for its worker.
        pauses.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count());
        frames(8);
    }
    bench::atMost("a flush of 400 records, its longest frame", bench::median(flushes), 4, "ms");
    bench::atMost("a pause with a full backlog", bench::median(pauses), 20, "ms");
    // The difference is unsigned: one record too many wraps around to a huge number, so duplicates
    // break the limit of 0 just as losses do.
    bench::atMost("records of these that didn't arrive", double(before + 2 * Rounds * FullBacklog - countAccepted()),
                  0);
}

// ---- Around them

void answerAsThePhone() {
    const auto answer = [](const char* name, auto function) {
        host::table()->answer("common/platform", name, function);
    };
    answer("isNetworkAvailable", [] { return hasNetwork; });
    answer("getAppVersion", [] { return 1; });
    answer("getTotalMemory", [] { return 4096; });
    answer("getPackageName", [] { return std::string("org.example.gems"); });
    answer("getStringForKey", [](const std::string&) { return std::string(50, 'u'); });
    answer("getIntForKey", [](const std::string&, int) { return 1; });
    answer("SetGoogleAnalyticsUserID", [](const std::string&) {});
    answer("SendGoogleAnalyticsEventLog", [](const std::string&, const std::string& json) { lastJson = json; });
}

void launch(const std::string& folder, bool isLogOpen, void (*measure)(servers::Servers&)) {
    base::clock::step(1'800'000'000);
    servers::Servers servers(folder);
    servers.setAppValue("VornGoolgLog", "isOpen", isLogOpen ? "true" : "false");
    // Both files have to be in the plain folder before writeContent makes the served one from it,
    // where the assets are then read.
    base::replaceFile(folder + "/plain/bin/app.txt", "version = 3\n");
    base::replaceFile(folder + "/plain/bin/sdk_event.json", R"({"activated": {"ANA_kLevelEnd": true}})");
    servers.writeContent(folder + "/plain", folder + "/served");
    engine::Files::get().setDataFolder(folder + "/data");
    engine::Files::get().setAssetsFolder(folder + "/served/bin");
    // The answers are in place before the hub is first asked for, so it can't miss one while it is
    // made.
    answerAsThePhone();
    Hub::getInstance();
    frames(4);
    measure(servers);
}

/// In a process of its own: the log is opened once for good.
bool fits(bool isLogOpen, void (*measure)(servers::Servers&)) {
    // Named before the fork, so parent and child agree on the folder and the parent can remove it.
    const std::string folder = fs::temp_directory_path() / ("analytics-" + std::to_string(getpid()));
    if (fork() == 0) {
        launch(folder, isLogOpen, measure);
        // Leaving here keeps the child from returning into main and running the other measures as
        // well.
        std::exit(bench::hasFailed);
    }
    // Stays -1 when the fork failed and there is no child to wait for, which then counts as a
    // failure. So does a child ended by a signal.
    int status = -1;
    wait(&status);
    fs::remove_all(folder);
    return status == 0;
}

}  // namespace

// These take the place of the C library's.
extern "C" int fsync(int file) {
    // Goes to the kernel directly, as a call of fsync would end up here again.
    return ++diskWaits, int(syscall(SYS_fsync, file));
}
extern "C" int fdatasync(int file) {
    return ++diskWaits, int(syscall(SYS_fdatasync, file));
}

int main() {
    // The list runs its entries from left to right, and a failed one doesn't keep the next from
    // running.
    const bool results[] = {fits(false, withTheLogClosed), fits(true, offlineForLong), fits(true, withAFullBacklog)};
    return !std::ranges::all_of(results, std::identity());
}
