#pragma once

#include <string>

/// What went wrong in an action of a scene's script. Errors never stop a tree; the tree reports them and goes on.
struct QuiverErrorInfo {
    enum Type {
        None = 0,
        Script = 1,  ///< The tree asks for something impossible, or for what it never stored.
        LookUp = 2,  ///< The scene has no such node, variable, list entry, picture or sub-scene.
    };

    int type = None;
    std::string text;

    /// Takes the place of an earlier error.
    [[gnu::format(printf, 3, 4)]] void set(Type newType, const char* format, ...);
};
