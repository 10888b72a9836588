#pragma once

#include <fstream>

#include "ActivityLib/Base/ALBaseSystem.h"
#include "Support/Events/Events.h"
#include "Support/Game/Kills.h"
#include "Support/Game/Living.h"
#include "engine/pictures/TextureCache.h"
#include "events/ActivityManager.h"

/// What the tests of clover, pass, island and cat do alike.
class Trails : public Events {
protected:
    static actlib::ALBaseSystem& event(std::string_view name) {
        return *ActivityManager::getInstance()->getSystem(name);
    }

    static float heightOf(const char* name) { return engine::Steps::find(name)->convertToWorldSpace(engine::Vec2()).y; }

    void claim() {
        tapOnceThere("claim");
        waitForMap();
    }
    void openPage(const std::string& event) {
        tap(event + "/open");
        wait(0.5f);
    }
    void closePage() {
        tap("frame/close");
        wait(0.8f);
    }
    void drag(engine::Vec2 from, engine::Vec2 to) {
        EXPECT_EQ(engine::Steps().drag(from, to, 0.1f), "");
        wait(1.5f);
    }

    /// Makes an event's file name scenes that there aren't.
    void loseScenes(const std::string& file, const std::vector<std::string>& scenes) {
        std::string text;
        std::getline(std::ifstream(engine::builtAssetsFolder() + "/bin/" + file), text, '\0');
        for (const std::string& scene : scenes)
            for (size_t at; (at = text.find('"' + scene + '"')) != text.npos;) text.insert(at + 1, "lost_");
        setAsset(file, text);
    }

    /// A file beside the saved data.
    std::string write(const std::string& name, const std::string& text) const {
        std::ofstream(folder() + "/" + name) << text;
        return folder() + "/" + name;
    }

    /// Whatever `visit` opens and closes leaves nothing behind.
    void expectNothingStays(const std::function<void()>& visit) {
        const auto livingAfter = [&](int visits) {
            while (visits-- > 0) visit();
            wait(2);
            return std::pair(lastingObjects(), engine::TextureCache::get().getCachedTextureInfo());
        };
        wait(UntilAdsAreRegistered);
        const auto early = livingAfter(2);
        EXPECT_EQ(livingAfter(18), early);
    }
};
