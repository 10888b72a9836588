#include <filesystem>

#include "Classes/account/Account.h"
#include "Support/Game/Living.h"

namespace {

struct LeaksTest : Account {
    static std::pair<long, size_t> threadsAndObjects() {
        using Tasks = std::filesystem::directory_iterator;
        return {std::distance(Tasks("/proc/self/task"), Tasks()), lastingObjects()};
    }

    void expectNothingLeftBy(const std::function<void()>& round) {
        const auto count = [this] {
            wait(1);
            return threadsAndObjects();
        };
        for (int i = 0; i < 2; ++i) round();
        const auto before = count();
        for (int i = 2; i < 50; ++i) round();
        EXPECT_EQ(count(), before);
    }
};

TEST_F(LeaksTest, FiftySavesAndPopupsLeaveNothingBehind) {
    beginAt(3);
    start([this] {
        wait(UntilAdsAreRegistered);
        openSettings();
        saveAndSignIn();
        takeNotice();
        tap("card/close");
        wait(0.3f);
        expectNothingLeftBy([this] {
            tap("settings");
            wait(0.4f);
            tap("card/save");
            ASSERT_EQ(takeNotice(), "成功1");
            tap("card/close");
            wait(0.3f);
        });
        tap("play");
        wait(2);
        expectNothingLeftBy([this] {
            tap("pause");
            wait(0.4f);
            tap("card/go");
            wait(0.3f);
        });
    });
}

}  // namespace
