#pragma once

#include <fstream>
#include <sstream>

#include "ActivityLib/StepGames/StepsDetailPage.h"
#include "Support/Events/Events.h"
#include "events/ActivityManager.h"

/// One of the two mini-games, alone on the map.
class MiniGameTest : public Events {
protected:
    explicit MiniGameTest(std::string name) : _name(std::move(name)) {
        open(_name);
        std::ostringstream file;
        file << std::ifstream(engine::builtAssetsFolder() + "/bin/" + _name + ".json").rdbuf();
        _file = file.str();
    }

    /// Of the event's file, before a start.
    void change(const std::string& from, const std::string& to) {
        ASSERT_NE(_file.find(from), _file.npos) << from;
        setAsset(_name + ".json", _file.replace(_file.find(from), from.size(), to));
    }

    actlib::StepsRuntime& game() {
        return static_cast<actlib::StepsRuntime&>(*ActivityManager::getInstance()->getSystem(_name)->runtime);
    }
    bool takesInput() {
        return game().detailPage && static_cast<actlib::StepsDetailPage*>(game().detailPage)->userCanInput();
    }
    void waitForInput() {
        for (int frame = 0; frame < 1200 && !takesInput(); ++frame) frames();
        ASSERT_TRUE(takesInput());
    }

    /// Starts the round as a player who knows the game.
    void begin(int tokens) {
        ASSERT_TRUE(waitFor("start"));
        game().progress().setIsNewUser(false);
        tapOnceThere("start");
        game().progress().someResourcesGot(tokens);
        waitForInput();
    }
    void reopen() {
        waitForMap();
        tap(_name + "/icon");
        waitForInput();
    }
    void leave() {
        tap("leave");
        waitForMap();
    }

private:
    std::string _name, _file;
};
