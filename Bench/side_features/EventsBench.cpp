#include <sys/syscall.h>
#include <unistd.h>

#include "../Verdicts.h"
#include "../level/Driver.h"
#include "Support/Events/FullMap.h"
#include "base/Log.h"
#include "engine/pictures/Image.h"
#include "engine/stage/Director.h"

namespace {

/// How often this thread has waited for the disk.
thread_local int syncs = 0;

TEST_F(FullMap, TwelveIconsAddAtMostHalfToTheIdleMap) {
    base::log::setLowest(base::log::Priority::Warning);
    start([this] {
        arrive();
        std::vector<engine::Node*> icons;
        for (const char* name : Icons) icons.push_back(engine::Steps::find(name));
        // The whole frame, with its pixels, which only a picture makes the driver fill.
        const auto idleFrame = [&](bool hasIcons) {
            for (engine::Node* icon : icons) icon->setVisible(hasIcons);
            const double begin = driver::getTimeOf(CLOCK_PROCESS_CPUTIME_ID);
            frames();
            engine::Director::get().takePicture();
            return driver::getTimeOf(CLOCK_PROCESS_CPUTIME_ID) - begin;
        };
        std::vector<double> ratios(201);
        for (double& ratio : ratios) ratio = idleFrame(true) / idleFrame(false);
        std::ranges::sort(ratios);
        EXPECT_TRUE(bench::atMost("events: twelve icons add to the idle map", 100 * (ratios[100] - 1), 50, "%"));
    });
}

TEST_F(FullMap, ReportingAWinTakesLessThanAFrame) {
    base::log::setLowest(base::log::Priority::Warning);
    start([this] {
        arrive();
        syncs = 0;
        double worst = 0;
        for (int i = 0; i < 20; ++i) {
            const double begin = driver::getTimeOf(CLOCK_THREAD_CPUTIME_ID);
            win();
            worst = std::max(worst, driver::getTimeOf(CLOCK_THREAD_CPUTIME_ID) - begin);
        }
        EXPECT_TRUE(bench::atMost("events: a win, with all of them on", worst, 1000 / 60.0, "ms"));
        EXPECT_TRUE(bench::atMost("events: waits for the disk in twenty wins", syncs, 0));
    });
}

}  // namespace

// These stand before the system's own.
extern "C" int fsync(int file) {
    return ++syncs, int(syscall(SYS_fsync, file));
}
extern "C" int fdatasync(int file) {
    return ++syncs, int(syscall(SYS_fdatasync, file));
}
