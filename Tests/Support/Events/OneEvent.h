#pragma once

#include <fstream>

#include "ActivityLib/Base/ALBaseSystem.h"
#include "Support/Events/Events.h"
#include "Support/Game/Living.h"
#include "engine/pictures/TextureCache.h"
#include "events/ActivityManager.h"
#include "puzzle/MetaGameController.h"

/// One event, alone on the map.
class OneEvent : public Events {
protected:
    // ---- Before a start

    void enter(const std::string& event) {
        open(_name = event);
        std::getline(std::ifstream(engine::builtAssetsFolder() + "/bin/" + event + ".json"), _file, '\0');
    }
    /// Of the event's file.
    void change(const std::string& from, const std::string& to) {
        ASSERT_NE(_file.find(from), _file.npos) << from;
        setAsset(_name + ".json", _file.replace(_file.find(from), from.size(), to));
    }

    // ---- Inside a start

    const std::string& event() const { return _name; }
    /// Null when its file was refused.
    actlib::ALBaseSystem* system() const { return ActivityManager::getInstance()->getSystem(_name); }
    actlib::ALBaseRuntime& runtime() const { return *system()->runtime; }

    /// Taps a button once its page has come to rest, and waits for what follows.
    void press(std::string_view button) {
        ASSERT_TRUE(waitFor(button)) << button;
        wait(0.6f);
        tap(button);
        wait(1.2f);
    }
    /// Starts the round and shows its page, whether or not start-up page and icon are there for that.
    void forcePage() {
        if (!runtime().roundIsValid()) runtime().startANewRound();
        if (!runtime().detailPage) runtime().showDetailPage(nullptr);
        wait(1);
    }
    /// The last thing in a start, as it leaves the map.
    void expectWorkingMap() {
        waitForMap();
        tap("play");
        for (int frame = 0; frame < 120 && !MetaGameController::getInstance()->isMetaGameStarted(); ++frame) frames();
        EXPECT_TRUE(MetaGameController::getInstance()->isMetaGameStarted()) << "The map's button is dead.";
    }

    /// Counted objects and cached textures, once the map is at rest.
    std::pair<size_t, size_t> living() {
        waitForMap();
        wait(3);
        return {lastingObjects(), std::ranges::count(engine::TextureCache::get().getCachedTextureInfo(), '\n')};
    }
    void expectNoMoreThan(std::pair<size_t, size_t> before) {
        const auto [objects, textures] = living();
        EXPECT_LE(objects, before.first);
        EXPECT_LE(textures, before.second);
    }

private:
    std::string _name, _file;
};
