#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Application;

/// Runs an application as a desktop program and answers its exit code. `ownUsage` lists the options that the
/// application takes, a line each. With "--help" they are shown, with those of every program; an option that isn't
/// listed ends it with 2. Only one at a time runs with a data folder; a second one ends with 1.
///
/// The end is that of a closed window: into the background, the application's own end, then that of the engine. A test
/// brings its own `play` in the place of a person; it answers why it failed, or "".
int runProgram(int argc, char** argv, const std::string& ownUsage,
               const std::function<std::unique_ptr<Application>()>& makeApplication,
               const std::function<std::string()>& play = nullptr);

/// What `runProgram` left to the application, in order.
const std::vector<std::string>& programArguments();

/// Where the build puts the game's assets: the folder that the variable ASSETS names, or the one beside the program's.
std::string builtAssetsFolder();

}  // namespace engine
