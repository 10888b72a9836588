#pragma once

#include <functional>
#include <map>
#include <optional>

#include "scenes/notation/Lines.h"

namespace scenes {

/// Who gets a node or answers a callback.
enum class Target { None = 0, Root = 1, Owner = 2, Everybody = 3 };

struct PropertyText {
    std::string name, value;
    bool custom = false;  ///< Not known to the class; told to the game.
    bool shared = false;  ///< Crosses the border of a sub-scene.
    int line = 0;
};

struct NodeText {
    std::string name, className, fallbackClassName;
    Target memberTarget = Target::None;
    std::string memberName;
    std::vector<PropertyText> properties;
    std::vector<NodeText> children;
    int line = 0;

    const PropertyText* find(std::string_view property) const;
};

struct TimelineText {
    std::string name;
    float duration = 0;
    int id = 0;
    std::string next;  ///< Name of the timeline that follows; empty for none.
    std::vector<Line> channels;
    int line = 0;
};

/// A script and what starts it: "func", "btn" or "msg". A "tree" is only started by others.
struct ScriptText {
    std::string kind, trigger;
    std::vector<std::string> textParameters, flagParameters;
    std::vector<Line> statements;
    int line = 0;
};

/// A scene as its author wrote it, with names still unchecked.
struct SceneText {
    std::string extension = "drovik";
    NodeText root;
    std::vector<TimelineText> timelines;
    std::string autoPlay;
    std::vector<ScriptText> scripts;
    std::vector<std::string> languages;
    std::map<std::string, std::vector<std::string>> batchFrames;  ///< By sheet.
    std::vector<std::string> batchPictures;

    const NodeText* findNode(std::string_view name) const;
    const TimelineText* findTimeline(std::string_view name) const;
};

/// Throws the first mistake.
SceneText readSceneText(std::string_view text);

/// Calls `visit` for the node and all below it.
void forEachNode(const NodeText& node, const std::function<void(const NodeText&)>& visit);

Target readTarget(std::string_view word);

}  // namespace scenes
