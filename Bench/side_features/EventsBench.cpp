#include <cstdio>

#include "../level/Driver.h"
#include "Support/Events/Events.h"
#include "base/Log.h"
#include "engine/pictures/Image.h"
#include "engine/stage/Director.h"
#include "events/ActivityManager.h"
#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

namespace {

struct TimedEvents : Events {
    TimedEvents() {
        base::log::setLowest(base::log::Priority::Warning);
        switchOn({});
        beginAt(30);
    }
};

TEST_F(TimedEvents, TwelveIconsAddAtMostHalfToTheIdleMap) {
    start([this] {
        waitForMap();
        std::vector<engine::Node*> icons;
        for (int i = 0; i < 12; ++i) {
            const char* scenes[] = {"calendar/icon", "piggy/icon", "streak/icon"};
            icons.push_back(vornutils::QUQuiverLayer::createQuiverLayer(scenes[i % 3]));
            ASSERT_TRUE(ActivityManager::getInstance()->addActEntry(icons.back(), i < 6 ? "left" : "right", i));
        }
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
        std::printf("idle map: twelve icons add %.1f %%\n", 100 * (ratios[100] - 1));
        EXPECT_LE(ratios[100], 1.5);
    });
}

TEST_F(Events, ReportingAWinTakesLessThanAFrame) {
    base::log::setLowest(base::log::Priority::Warning);
    beginAt(30);
    start([this] {
        win();
        double worst = 0;
        for (int i = 0; i < 20; ++i) {
            const double begin = driver::getTimeOf(CLOCK_THREAD_CPUTIME_ID);
            win();
            worst = std::max(worst, driver::getTimeOf(CLOCK_THREAD_CPUTIME_ID) - begin);
        }
        std::printf("a win, with all events on: at most %.2f ms\n", worst);
        EXPECT_LT(worst, 1000 / 60.0);
    });
}

}  // namespace
