#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"
#include "Support/Events/Events.h"
#include "base/SafeFile.h"
#include "events/ActivityManager.h"

/// A map on which every event stands at once, whatever the day of the week, with calendar and jigsaw.
class FullMap : public Events {
protected:
    static constexpr const char* Icons[] = {"daily_reward",    "piggy_bank",    "win_streak_ten", "tile_pass",
                                            "island_treasure", "moco_fortune",  "lava_treasure",  "picking_party",
                                            "manor_cup",       "space_mission", "darts",          "magic_cauldron"};

    /// Without ads, which keep books of their own.
    explicit FullMap(int group = 27) {
        setGroup(group);
        switchAds(false);
        for (const std::string name : Icons) change(name + ".json", {"weekend", "workday"}, "weekly");
        beginAt(30);
        start([this] {
            win();
            for (const char* name : Icons) begin(ActivityManager::getInstance()->getSystem(name));
            closeAll();
        });
    }

    /// Of the starts from now on.
    void switchAds(bool on) { change("appGrps.json", {"ad_enabled"}, on ? "ad_enabled" : "no_ads"); }

    /// Inside a start: until all icons are there and at rest.
    void arrive() {
        EXPECT_TRUE(waitFor("play"));
        closeAll();
        for (const char* icon : Icons) ASSERT_TRUE(sees(icon)) << icon;
    }
    void closeAll() {
        constexpr int MostRounds = 10;
        for (int round = 0; round == 0 || (round < MostRounds && !isMapAtRest()); ++round)
            tapWhatComes({"claim", "listen", "btn_maoMi_guanBi/press", "close"});
        waitForMap();
    }

private:
    void change(const std::string& name, std::initializer_list<std::string_view> words, std::string_view to) {
        std::string file = *base::readFile(engine::builtAssetsFolder() + "/bin/" + name);
        for (const std::string_view word : words)
            if (const size_t at = file.find(word); at != file.npos) file.replace(at, word.size(), to);
        setAsset(name, file);
    }
    /// Also the mini-game whose turn it isn't: once it runs, the next start shows it.
    static void begin(const actlib::ALBaseSystem* event) {
        if (!event || event->runtime->roundIsValid()) return;
        event->runtime->userData->cycleStarted(actlib::serverTime());
        event->runtime->startANewRound();
    }
};
