#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Application;

/// Runs an application as a desktop program and answers its exit code.
///
///     --size WxH          window size in pixels
///     --safe-area W,H     fractions of the window that nothing covers
///     --data DIR          holds the writable folder and, beside it, the built-in settings
///     --content DIR       the folder that "assets/" stands for
///     --offscreen         without a window
///     --steps FILE        plays a steps file, then ends; 1 when a step failed
///     --seconds N         ends after so many seconds
///     --picture FILE      saves the last frame
///
/// Further arguments are the application's own: `programArguments`.
int runProgram(int argc, char** argv, const std::function<std::unique_ptr<Application>()>& makeApplication);

const std::vector<std::string>& programArguments();

}  // namespace engine
