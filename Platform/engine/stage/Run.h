#pragma once

#include <memory>
#include <string>

namespace engine {

class Application;

/// An application from its launch to its end, whoever drives the frames between: the desktop program or Java.
class Run {
public:
    /// Comes first, once `View::setup` is as it should be. The process moves into the data folder, which holds no
    /// folder "bin" that a search path could mean. Off-screen the clock is stepped from now on.
    ///
    /// False, with one line, without the assets, or when the data folder isn't there and can't be made. One that can't
    /// be written only gets the line: its player goes on with the old progress.
    static bool prepare(const std::string& dataFolder, const std::string& assetsFolder);

    /// Launches it.
    explicit Run(std::unique_ptr<Application> application);
    /// The end of a closed window: into the background, the application's own end, then that of the engine.
    ~Run();

    bool isLaunched() const { return _isLaunched; }

private:
    std::unique_ptr<Application> _application;
    bool _isLaunched;
};

}  // namespace engine
