#pragma once

#include <fstream>

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Rewards/Amounts.h"
#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "base/Clock.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/quiverBtLoader.h"
#include "host/Table.h"

inline void useScriptedContent() {
    tests::useContent();
    behaviac::quiverBtLoader::addMetaToVornLader();
    BTManger::getInstance()->startGame();
}

/// A game that only notes what its event asks of it.
struct NotingDelegate : actlib::ALBaseDelegate {
    int level = 10, updates = 0;
    bool hasRoom = true;
    engine::Node* target = nullptr;
    actlib::RewardList given;

    bool addEntry(engine::Node*) override { return hasRoom; }
    void entryRemoved(engine::Node*) override {}
    bool canBeginNewCircle() override { return true; }
    void roundStarted() override {}
    void roundEnded() override {}
    int getMaxLvId() override { return level; }
    engine::Node* getNd4Reward(const std::string&) override { return target; }
    void giveReward2Coin(engine::Vec2, int amount, actlib::Continuation done) override {
        giveReward("coin", std::to_string(amount));
        done();
    }
    void giveReward(const std::string& name, const std::string& count) override { given.emplace_back(name, count); }
    void giveRewardSilently(const std::string& name, const std::string& count) override { giveReward(name, count); }
    void playMetaGame() override {}
    std::string getUserName() override { return ""; }
    int getUserPictureId() override { return 0; }
    int getUserPictureSize() override { return 126; }
    void fetchPictureIds(std::vector<int>&) override {}
    std::string getPictureName(int) override { return ""; }
    std::string getPicturesPlist(int) override { return ""; }
    void needUpdate(bool) override { ++updates; }
    engine::Size getDesignResolutionSize() override { return {1080, 2080}; }
    void behavStat(const std::string&, int, int) override {}
};

/// One event without icon and pages, on a server whose time is the clock's.
class EventStage : public tests::Stage {
protected:
    struct Runtime : actlib::ALBaseRuntime {
        int timeouts = 0;
        void roundTimeout() override { ++timeouts; }
        void showDetailPage(actlib::Continuation done) override { actlib::run(done); }
    };

    EventStage() {
        useScriptedContent();
        hasServerTime = true;
        const auto now = [] { return hasServerTime ? std::floor(base::clock::wallSeconds()) : 0.0; };
        host::table()->answer(host::NativeUtils, "getSystemUpTime", now);
        host::table()->answer(host::NativeUtils, "getServerTime", [now] { return int(now()); });
        base::clock::step(march(4, 12));
    }

    /// In 2026, in which the 2nd is a Monday.
    static int march(int day, int hour, int minute = 0) {
        std::tm fields{};
        fields.tm_year = 126, fields.tm_mon = 2, fields.tm_mday = day, fields.tm_hour = hour, fields.tm_min = minute;
        return int(base::clock::fromLocal(fields));
    }

    /// As at the program's start. `global` are further members of that section, each with a comma behind it.
    Runtime& launch(const std::string& global, const std::string& name = "sample") {
        const std::string file = dataFolder() + "/event.json";
        std::ofstream(file) << R"({"global": {"activeLv": "5", "noEntry": "1", "res2collect": "star", )" << global
                            << R"("name": ")" << name << "\"}}";
        event = engine::RefPtr<actlib::ALBaseSystem>::adopt(
            actlib::ALBaseSystem::assemble<actlib::ALBaseSystem, Runtime>(file));
        event->setDelegate(&game);
        event->init(true);
        return static_cast<Runtime&>(*event->runtime);
    }
    void win(int stars = 0, bool doubled = false) {
        event->levelFinished(game.level++, true, doubled, {{"star", stars}});
    }
    actlib::ALBaseUserData& stored() { return *event->runtime->userData; }

    static inline bool hasServerTime = true;
    NotingDelegate game;
    engine::RefPtr<actlib::ALBaseSystem> event;
};
