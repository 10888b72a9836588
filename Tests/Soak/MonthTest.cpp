#include <filesystem>

#include "Soak/Player.h"
#include "Support/Game/Living.h"
#include "base/Chance.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/JobCount.h"

namespace {

enum End { Closed, KilledOnTheMap, KilledAtTheWin, KilledWhileAPieceFlies };

/// What the game holds while the map is at rest.
struct Held {
    using Threads = std::filesystem::directory_iterator;

    Held() {
        engine::TextureCache::get().removeUnusedTextures();
        objects = lastingObjects();
        textures = std::ranges::count(engine::TextureCache::get().getCachedTextureInfo(), '\n');
    }
    void expectNoMoreThan(const Held& before) const {
        constexpr double Room = 1.1;  // the map differs from day to day
        constexpr long SheetsOfNewPages = 8;
        EXPECT_LE(double(objects), double(before.objects) * Room);
        EXPECT_LE(double(jobs), double(before.jobs) * Room);
        EXPECT_LE(textures, before.textures + SheetsOfNewPages);
        EXPECT_LE(threads, before.threads);
    }

    size_t objects = 0, jobs = engine::scheduledJobs;
    long textures = 0, threads = std::distance(Threads("/proc/self/task"), Threads());
};

struct Month : Player {
    /// Each run is the same month.
    Month() {
        beforeLaunch([] { base::chance::seed(1); });
    }
    void liveDays(int count, int levels) {
        for (; count > 0; --count) {
            for (int i = 0; i < levels && !HasFatalFailure(); ++i) playNextLevel();
            if (HasFatalFailure()) return;
            day();
            comeToMap();
        }
    }
    void end(End end) {
        if (end == Closed || HasFailure()) return;
        if (end != KilledOnTheMap) {
            tap("play");
            wait(1);
            playOn();
            wait(1);
        }
        if (end == KilledWhileAPieceFlies) {
            tapOnceThere("next");
            EXPECT_TRUE(waitFor("trail"));
        }
        kill();
    }
};

TEST_F(Month, OfANewPlayerWithAllOfIt) {
    const struct {
        int days, levels;
        End end;
    } starts[] = {{2, 2, Closed}, {3, 1, KilledOnTheMap}, {4, 1, KilledAtTheWin}, {5, 1, KilledWhileAPieceFlies}};
    setDate("2026-03-01");
    for (const auto& each : starts)
        live([&] {
            comeToMap();
            liveDays(each.days, each.levels);
            openEachIcon();
            end(each.end);
        });
    useServers();
    live([&] {  // two weeks without an end
        comeToMap();
        openEachIcon();
        const Held before;
        liveDays(16, 1);
        openEachIcon();
        Held().expectNoMoreThan(before);
    });
    EXPECT_GT(diary().level, 24);
}

}  // namespace
