// What the hot update costs: a large file, many small ones, and a service that hangs. The service runs in the
// benchmark's first process, so its time and memory aren't counted. Times are real ones, the least of three.

#include <fstream>
#include <thread>

#include <httplib.h>
#include <sys/resource.h>

#include "../DeafHost.h"
#include "../Verdicts.h"
#include "Libraries/hollix_sdk/hot_update/HotUpdateTest.h"
#include "base/Busy.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "base/Md5.h"
#include "engine/stage/Director.h"

namespace {

double millisecondsOf(const std::function<void()>& work) {
    const auto begin = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

// Linux gives this figure in KiB, so 204,800 become 200. It is the highest use so far and never
// falls, so a difference of two readings shows only growth beyond the earlier peak.
double mostMebibytes() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return double(usage.ru_maxrss) / 1024;
}

struct PatchesBench : HotUpdateTest {
    servers::Servers service{folder() + "/servers"};

    PatchesBench() {
        base::log::setLowest(base::log::Priority::Error);
        useHost(service.address(""));
    }
    // The tests don't look at what the limits answer, so a missed one turns into a failed test
    // here.
    ~PatchesBench() override { EXPECT_FALSE(bench::hasFailed); }

    // Takes effect in later launches, so it has to be called before the launch that should use the
    // host.
    void useHost(const std::string& host) { asset("app.txt", "version = 3\n[hot_update]\nhost = " + host); }

    /// The least of each figure that three launches answer.
    std::vector<double> measure(bool isNewPlayer, const std::function<json::List()>& story) {
        std::vector<double> least;
        for (int turn = 0; turn < 3; ++turn) {
            // A new player starts without data, so each turn installs everything again. Otherwise
            // what earlier launches installed stays and is part of the start.
            if (isNewPlayer) std::filesystem::remove_all(folder() + "/data");
            launch([&] {
                base::clock::run();
                // A launch runs apart from the test, so its figures can't come back in variables
                // and go through a file.
                base::replaceFile(folder() + "/figures", json::Value(story()).toText());
                HXHotUpdate::HotUpdateController::stop();
            });
            const json::List figures = json::parse(base::readFile(folder() + "/figures").value()).asList();
            // The first turn fills the list with infinity, and later turns leave its size as it
            // is. Times of 12, 9 and 11 end as 9.
            least.resize(figures.size(), INFINITY);
            for (size_t i = 0; i < figures.size(); ++i) least[i] = std::min(least[i], figures[i].asNumber());
        }
        return least;
    }

    /// The run's time, its longest frame, and the memory that it added.
    std::vector<double> install(const char* outcome) {
        return measure(true, [&] {
            // The first call sets up the update, so it comes before the memory is read and the
            // time begins.
            updates();
            const double before = mostMebibytes();
            double longest = 0;
            const double time = millisecondsOf([&] {
                // Plays frames until no work is left in the background. The short wait between
                // them gives that work time, and at least one frame is played in any case.
                do {
                    longest = std::max(longest, bench::fastestOf(1, [] { engine::Director::get().runFrame(); }));
                } while (!base::Busy::waitUntilIdle(0.004));
            });
            // The figures count only if the expected patch is really in place at the end.
            EXPECT_EQ(updates().getCurrentHotUpdatePatchInfo(), outcome);
            return json::List{time, longest, mostMebibytes() - before};
        });
    }

    /// A whole start, which reorganises what is installed.
    void startOnce() {
        launch([this] {
            run();
            HXHotUpdate::HotUpdateController::stop();
        });
    }

    double startUp() {
        // Passes updates itself as the work to be timed, with the player's data kept, so installed
        // files count.
        return measure(false, [] { return json::List{millisecondsOf(updates)}; })[0];
    }

    void publishSmallFiles(int count) {
        std::map<std::string, std::string> files;
        for (int i = 0; i < count; ++i) files["sub/" + std::to_string(i)] = "file " + std::to_string(i);
        publish("p", files);
    }
};

TEST_F(PatchesBench, OneLargeFile) {
    std::string md5;
    {
        // 100 << 20 is 100 MiB. The block frees the test's own copy before the launches, and only
        // the MD5 is kept.
        const std::string bytes(100 << 20, 'x');
        md5 = base::md5(bytes);
        publish("p", {{"large", bytes}});
    }
    const std::vector<double> ours = install("p:1");
    // The path that the update itself asked for, so the bare client downloads exactly the same
    // file.
    const std::string path = service.requests("/patches/*").at(0).path, file = folder() + "/bare";
    const auto fetchBare = [&] {
        std::ofstream out(file, std::ios::binary);
        httplib::Client(service.address("")).Get(path, [&](const char* bytes, size_t size) {
            return bool(out.write(bytes, std::streamsize(size)));
        });
        // Writes out what is still buffered, without which the MD5 would be taken of an incomplete
        // file.
        out.close();
        EXPECT_EQ(base::md5OfFile(file), md5);
    };
    const double bare = measure(false, [&] { return json::List{millisecondsOf(fetchBare)}; })[0];
    bench::withinTimes("100 MiB, and a bare download with its MD5", ours[0], 1.5, bare);
    bench::atMost("the longest frame meanwhile", ours[1], 4, "ms");
    bench::atMost("more memory meanwhile", ours[2], 16, "MiB");
}

TEST_F(PatchesBench, ManySmallFiles) {
    // The start before anything is published, to be subtracted at the end.
    const double without = startUp();
    publishSmallFiles(1000);
    const double thousand = install("p:1")[0];
    publishSmallFiles(2000);
    // Installed by a new player again, so all 2,000 files are fetched and not just the difference.
    // Twice the files may take 2.5 times as long, which allows little more than linear growth.
    bench::withinTimes("2,000 small files, and 1,000", install("p:2")[0], 2.5, thousand);
    // The reorganising happens once, in a start that isn't measured, so that the next figure shows
    // an ordinary start.
    startOnce();
    bench::atMost("what they add to a start", startUp() - without, 20, "ms");
}

TEST_F(PatchesBench, AServiceThatHangs) {
    const DeafHost deaf;
    service.setFault("*", {servers::Fault::Hang});
    // Two ways to hang: the service accepts a request and never answers, or the connection itself
    // isn't completed. Either could block a different call.
    for (const auto& [where, host] : {std::pair("a read", service.address("")), {"a connect", deaf.address()}}) {
        useHost(host);
        const std::vector<double> times = measure(true, [] {
            updates();
            engine::Director::get().runFrame();
            // Real time in which the request can get under way before the queries are timed.
            std::this_thread::sleep_for(std::chrono::milliseconds(200));
            // A refusal to start another update shows that the first is still running, so the
            // times below are taken while it hangs.
            EXPECT_FALSE(updates().startHotUpdate()) << "Nothing hangs.";
            const double asking = millisecondsOf([] {
                updates().getCurrentHotUpdatePatchInfo();
                updates().getCurrentHotUpdateKVInfo();
                updates().getCurrentLocalStateDebugInfo();
            });
            // Stopping is the second figure, so it is timed here, although measure stops the
            // controller again after each story.
            return json::List{asking, millisecondsOf(HXHotUpdate::HotUpdateController::stop)};
        });
        bench::atMost(std::string("the queries while the service hangs in ") + where, times[0], 16, "ms");
        bench::atMost(std::string("closing while it hangs in ") + where, times[1], 300, "ms");
    }
}

}  // namespace
