#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

class Node;
class StepLine;

/// Plays the program the way a person does: with fingers, keys and eyes. Tests call the verbs; a text file names them
/// one a line, with "#" before remarks:
///
///     wait 1.5                  let seconds pass
///     tap 540 1040              at a place in design units
///     tap "name"                in the middle of a visible node
///     drag 100 200 100 900 0.3  from, to, seconds
///     drag "name" 0 300         by so much, in the node's own units
///     pinch 540 1040 100 400    around a point, from one distance of the fingers to another
///     type "abc"                into the edit box that listens
///     key "back"                presses a key of the phone: "back" or "menu"
///     see "name"                fails when no such node is visible
///     text "name" "5"           fails when the node shows another text
///     context                   replaces the graphics context, as some phones do when the program is left
///     picture /tmp/out.png      saves what is on the screen; a relative path begins in the data folder
///
/// Names may be paths, as in "panel/close".
class Steps {
public:
    /// Each verb answers an empty text, or why it failed.
    using Result = std::string;

    Result wait(float seconds);
    Result tap(Vec2 place);
    Result tap(std::string_view name);
    Result drag(Vec2 from, Vec2 to, float seconds = 0.2f);
    Result drag(std::string_view name, Vec2 by, float seconds = 0.2f);
    Result pinch(Vec2 centre, float fromDistance, float toDistance, float seconds = 0.2f);
    Result type(std::string_view text);
    Result key(std::string_view name);
    Result see(std::string_view name);
    Result text(std::string_view name, std::string_view expected);
    Result loseContext();
    Result picture(const std::string& path);

    /// A verb of the program's own, for all files of steps. Takes the place of an earlier one of that name.
    static void addVerb(const std::string& name, std::function<Result(const StepLine&)> verb);

    /// One line of a steps file. Blank lines and remarks do nothing.
    Result play(std::string_view line);

    /// All lines of a file. On failure the answer names the line.
    Result playFile(const std::string& path);

    /// The first node with this name or path in the overlay or the running scene, front first, or null.
    static Node* find(std::string_view name);
    static bool isShown(const Node* node);
};

}  // namespace engine
