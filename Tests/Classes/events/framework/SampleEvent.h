#pragma once

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/Base/ALBaseSystem.h"
#include "Support/Events/Events.h"
#include "base/Texts.h"
#include "engine/files/Files.h"
#include "events/ActivityManager.h"
#include "events/EventTable.h"
#include "system/WareloomSystem.h"

/// The game with an event that is nothing but the framework, in the place of one of the table. It opens at level 3.
class SampleEvent : public Events {
protected:
    SampleEvent() {
        switchOn({});
        beginAt(3);
    }

    /// `global` and `resources` are further members of these sections, each with a comma behind it.
    void configure(const std::string& global, const std::string& resources = "",
                   const std::string& name = "manor_cup") {
        setAsset(name + ".json",
                 base::format(R"({
            "global": {"name": "%s", "activeLv": "3", "res2collect": "%s", "durationCycle": "3d",
                       "durationRound": "2h", %s "tip": ""},
            "resources": {"entry": "demo/event/icon", "guidePage": "demo/event/startup",
                          "detailPage": "demo/event/detail", "tokenAnim": "events/token",
                          "entryRewardsAnim": "events/rewards", %s
                          "rewards": {"coin": {"sp": "reward_coin.png", "plist": "events/ui.plist"},
                                      "reward_double": {"sp": "reward_double.png"}}}})",
                              name.c_str(), name == "manor_cup" ? "cup" : "dart", global.c_str(), resources.c_str()));
    }

    /// Inside a start, as soon as the map is built.
    actlib::ALBaseSystem& join(const std::string& name = "manor_cup") {
        while (!WL::mainView()) frames();
        engine::Files::get().addSearchPath(engine::builtAssetsFolder() + "/demos");
        auto* system = actlib::ALBaseSystem::assemble<actlib::ALBaseSystem, Runtime>(name + ".json");
        findEvent(name)->flag = true;
        ActivityManager::getInstance()->start(*findEvent(name), system);
        return *system;
    }

    void closePage(const std::string& page) { tapOnceThere(page + "/close"); }

private:
    class Page : public actlib::ALBaseDetailPage {
        void initQuiverVars() override {}
        void doAfterDisplayed() override {}
    };
    class Runtime : public actlib::ALBaseRuntime {
        void showDetailPage(actlib::Continuation done) override { open(new Page, std::move(done)); }
    };
};
