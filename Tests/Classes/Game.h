#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include <gtest/gtest.h>

#include "engine/stage/Steps.h"
#include "engine/values/Geometry.h"

/// The whole game, from its real start to its end. Each start is a process of its own, as its singletons live as long
/// as that; all starts of a test share one folder of saved data, which is empty at first.
///
///     TEST_F(Game, RemembersTheLevel) {
///         start([&] { win(); });
///         start([&] { EXPECT_EQ(text("number"), "2"); });
///     }
///
/// The verbs are for inside a start.
class Game : public testing::Test {
protected:
    Game();
    ~Game() override;

    /// A player of a new installation comes into this group.
    void setGroup(int group) { _group = group; }
    void setWindow(engine::Size size) { _window = size; }
    /// Runs in the new process, when the application is made and not launched yet.
    void beforeLaunch(std::function<void()> work) { _beforeLaunch = std::move(work); }
    void start(const std::function<void()>& story);

    void wait(float seconds);
    void frames(int count = 1);
    void tap(std::string_view name);
    void tap(engine::Vec2 place);
    /// Waits for the node to be there and at rest.
    void tapOnceThere(std::string_view name);
    bool sees(std::string_view name);
    /// Waits at most so many seconds; false when it never came.
    bool waitFor(std::string_view name, float seconds = 15);
    std::string text(std::string_view name);
    void picture(const std::string& file);

    /// Taps like a plain player until the picture is finished, or so many times.
    void playOn(int taps = 1000);
    /// From the first tap to the map.
    void winLevel();

    /// How often a line that contains this was written since the start.
    int countLines(std::string_view part) const;
    const std::vector<std::string>& lines() const { return _lines; }

    const std::string& folder() const { return _folder; }

private:
    int run(const std::function<void()>& story);

    std::string _folder;
    engine::Size _window{270, 520};
    int _group = 27;
    std::function<void()> _beforeLaunch;
    std::vector<std::string> _lines;
    engine::Steps _steps;
};
