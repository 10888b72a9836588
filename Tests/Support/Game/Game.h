#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include <gtest/gtest.h>

#include "engine/stage/Program.h"
#include "engine/stage/Steps.h"
#include "engine/values/Geometry.h"

namespace servers {
class Servers;
}

/// The whole game, from its real start to its end. Each start is a process of its own, as its singletons live as long
/// as that; all starts of a test share one folder of saved data, which is empty at first.
///
///     TEST_F(Game, RemembersTheLevel) {
///         start([&] { win(); });
///         start([&] { EXPECT_EQ(text("number"), "2"); });
///     }
///
/// The verbs are for inside a start. Every frame waits for the workers and the answers that are due, so the game's
/// seconds count as on a phone, however busy the machine is.
class Game : public testing::Test {
protected:
    Game();
    ~Game() override;

    /// A player of a new installation comes into this group.
    void setGroup(int group) { _group = group; }
    void setWindow(engine::Size size) { _window = size; }
    /// Runs in the new process, when the application is made and not launched yet.
    void beforeLaunch(std::function<void()> work) { _beforeLaunch = std::move(work); }
    /// Assets that the game doesn't find from now on.
    void leaveOut(const std::vector<std::string>& names);
    /// A file of the assets that reads so from now on.
    void setAsset(const std::string& name, const std::string& text);
    /// Plays `starts` with a file of the assets left out, and again with it cut in half; each time from the data that
    /// is saved now. The log must name the file. The suite takes the `sample` alone. With SWEEP=REGEX in the
    /// environment it is each file that matches both this and `files`, and that the undamaged game reads.
    void withEachDamaged(const std::string& files, const std::string& sample,
                         const std::function<void(const std::string& file)>& starts);
    /// What the phone answers, as with "--host name=value": for the starts from now on, or inside one for the rest of
    /// it.
    void setHost(const std::string& name, const std::string& value);
    /// More arguments of the program, for the starts from now on.
    void addArguments(const std::vector<std::string>& arguments);
    /// Each start from now on has new servers, which `prepare` may instruct first.
    void useServers(std::function<void(servers::Servers&)> prepare = nullptr);
    void start(const std::function<void()>& story);
    /// Changes what is saved, between two starts or before the first: phone, settings and files stand, and no game.
    void store(const std::function<void()>& change);
    /// The same player, who has come up to this level.
    void beginAt(int level);

    void wait(float seconds);
    void frames(int count = 1);
    /// Waits, without letting the game's time pass, until the phone, the workers and the network have delivered all
    /// that is due, and all that follows from it. What a server holds back isn't due.
    void settle();
    /// The player leaves the game and is back so many seconds later, of which it has seen no frame.
    void stayAway(double seconds = 0);
    /// When the way into a level or out of it begins with this, waits for the dusk to fall.
    void tap(std::string_view name);
    void tap(engine::Vec2 place);
    /// Waits for the node to be there and at rest.
    void tapOnceThere(std::string_view name);
    /// Taps the first of these that is there, again and again, until none has been for three seconds. For stories in
    /// which pages may be missing.
    void tapWhatComes(const std::vector<std::string>& buttons);
    bool sees(std::string_view name);
    /// Waits at most so many seconds; false when it never came.
    bool waitFor(std::string_view name, float seconds = 15);
    std::string text(std::string_view name);
    void picture(const std::string& file);

    /// Taps like a plain player until the picture is finished, or so many times. Answers how often.
    int playOn(int taps = 1000);
    /// The colours that lie on the board and in the strip, as a text.
    std::string gems();
    /// From the first tap to the free map.
    void winLevel();
    /// After a won level, the map is locked until its piece has landed.
    void waitForJigsaw();

    /// What the SDK was told of levels and asked for ads since the last call, as "level 2 started, level 2 quit".
    std::string takeReports();
    /// How often a line that contains this was written since the start.
    int countLines(std::string_view part) const;
    std::vector<std::string> lines() const;
    /// The warnings and errors among them.
    std::vector<std::string> complaints() const;
    bool hasServers() const { return _servers != nullptr; }
    servers::Servers& servers() { return *_servers; }

    const std::string& folder() const { return _folder; }

    /// In the new process, before the launch. Switches the timed events off: `Events` is the fixture for them.
    virtual void prepareEvents();

private:
    int run(const std::function<void()>& story);
    std::vector<std::string> arguments(const std::string& assets) const;
    std::string startServers();
    std::string ownAsset(const std::string& name);
    std::vector<std::string> assetsReadBy(const std::string& files, const std::function<void()>& starts);

    std::string _folder;
    engine::Size _window{270, 520};
    int _group = 27;
    std::function<void()> _beforeLaunch;
    std::vector<std::string> _arguments;
    std::function<void(servers::Servers&)> _prepareServers;
    std::unique_ptr<servers::Servers> _servers;
    bool _isRunning = false;
    mutable std::mutex _linesMutex;
    std::vector<std::string> _lines, _complaints;
    std::string _complaintsFile;  ///< For those of all starts, or none.
    size_t _reported = 0;
    std::string _assets = engine::builtAssetsFolder();
    engine::Steps _steps;
};
