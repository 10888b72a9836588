#pragma once

#include <array>
#include <initializer_list>
#include <span>
#include <string_view>

#include "behavior/Value.h"

/// The words that scene scripts are made of. One table serves the compiler of scene texts, which writes tree files, and
/// the script agent, which runs them.
namespace scene_format {

/// What an argument stands for, and so what the compiler makes of the author's value.
enum class ScriptRole : uint8_t {
    Literal,         ///< Written as it stands.
    Block,           ///< Id of the calling block, for reports. The compiler fills it in; authors leave it out.
    TextVariable,    ///< Name of a temporary text, stored before by `storageTemporaryVariablesString`.
    NumberVariable,  ///< Name of a temporary number, stored before by `storageTemporaryVariables`.
    Scene,           ///< Path of a sub-scene, "a::b". The nodes and timelines after it are that scene's.
    Node,            ///< Key of a node.
    Timeline,        ///< Id of a timeline as decimal text; authors write its name.
    Tree,            ///< Name of a tree that the action runs.
    Curve,           ///< Name of an easing curve.
};

struct ScriptArgument {
    behavior::Type type = behavior::Type::Text;
    ScriptRole role = ScriptRole::Literal;
};

/// Up to eight arguments in order.
class ScriptArguments {
public:
    constexpr ScriptArguments(std::initializer_list<ScriptArgument> arguments) {
        for (const auto& argument : arguments) _arguments[_count++] = argument;
    }

    constexpr size_t size() const { return _count; }
    constexpr const ScriptArgument& operator[](size_t index) const { return _arguments[index]; }
    constexpr const ScriptArgument* begin() const { return _arguments.data(); }
    constexpr const ScriptArgument* end() const { return begin() + _count; }

private:
    std::array<ScriptArgument, 8> _arguments{};
    size_t _count = 0;
};

struct ScriptAction {
    std::string_view name;
    behavior::Type result;
    ScriptArguments arguments;

    /// The action that tells how far this one has come, for actions that a tree waits for; else empty. All its
    /// arguments are blocks.
    std::string_view poll = {};
};

struct ScriptProperty {
    std::string_view name;
    behavior::Type type;
};

/// The agent type that every tree file of a scene names.
inline constexpr std::string_view ScriptAgentType = "vorn::VornBehaviacTree";

std::span<const ScriptAction> scriptActions();
std::span<const ScriptProperty> scriptProperties();

/// Null when there is none of that name.
const ScriptAction* findScriptAction(std::string_view name);

}  // namespace scene_format
