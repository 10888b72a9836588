#pragma once

#include <functional>
#include <string>

/// A kill at every moment of a story, for the price of playing it once. A kill matters only where the disk differs, so
/// the saved data is copied before the story, after each write of settings, and after each frame that changed a file.
///
///     const Kills kills(folder());
///     start([&] {
///         kills.during([&] { tap("claim"), waitForMap(); });
///     });
///     kills.afterEach([&] {
///         start([&] { EXPECT_EQ(coins(), 20); });
///     });
class Kills {
public:
    /// The folder of a `Game`.
    explicit Kills(std::string folder) : _folder(std::move(folder)) {}

    /// Inside a start. Statistics, such as the time played, are no reason for a copy.
    void during(const std::function<void()>& story) const;

    /// Between starts: puts each copy in the place of the saved data and calls `check`. The date is that of the end of
    /// the last start, each time. The output names what was written last. The copies are used up.
    void afterEach(const std::function<void()>& check) const;

private:
    std::string _folder;
};
