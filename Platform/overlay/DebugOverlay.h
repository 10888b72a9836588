#pragma once

#include <functional>
#include <memory>
#include <string>

namespace engine {

/// Windows for developers over the running game. F1 shows and hides them.
///
/// Whoever draws one uses Dear ImGui: `DebugOverlay::get().add("tools", [] { ImGui::Begin("Tools"); … });`
class DebugOverlay {
public:
    static DebugOverlay& get();

    /// Called each frame while the overlay is shown, with the frame's jobs, so it may change the game. Replaces what
    /// has the same key.
    void add(const std::string& key, std::function<void()> drawWindow);
    void remove(const std::string& key);

    bool isShown() const;
    void setShown(bool shown);

private:
    DebugOverlay();

    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
