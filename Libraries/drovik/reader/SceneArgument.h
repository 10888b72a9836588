#pragma once

#include <string>
#include <vector>

namespace drovik {

/// Puts a scene alone on stage when the program was started with "--scene NAME": `--scene demo/main`. It begins as a
/// popup does, with its 初始化. What its buttons and scripts tell the game goes to the log. False without the argument,
/// and when there is no such scene.
bool showSceneOfArguments(const std::vector<std::string>& arguments);

}  // namespace drovik
