/*
 * Keeps the developers' drawers for the whole run, and a `Windows` node only while the overlay is
 * shown. Whether the weak pointer to that node is set is the shown state itself. An SDL event
 * watch switches it with F1 and hands events on to the node.
 */
#include "overlay/DebugOverlay.h"

#include <SDL2/SDL.h>

#include "engine/stage/Director.h"
#include "overlay/Windows.h"

namespace engine {

struct DebugOverlay::State {
    // The node refers to this map and doesn't copy it, so later changes reach a shown overlay.
    Windows::Drawers drawers;
    WeakPtr<Windows> windows;

    static int hear(void* overlay, SDL_Event* event) {
        auto* self = static_cast<DebugOverlay*>(overlay);
        if (event->type == SDL_KEYDOWN && event->key.keysym.sym == SDLK_F1) self->setShown(!self->isShown());
        if (self->_state->windows) self->_state->windows->hear(*event);
        // SDL ignores what a watch returns.
        return 1;
    }
};

DebugOverlay& DebugOverlay::get() {
    static DebugOverlay& overlay = *new DebugOverlay;
    return overlay;
}

DebugOverlay::DebugOverlay() : _state(std::make_unique<State>()) {
    SDL_AddEventWatch(State::hear, this);
}

void DebugOverlay::add(const std::string& key, std::function<void()> drawWindow) {
    _state->drawers[key] = std::move(drawWindow);
}

void DebugOverlay::remove(const std::string& key) {
    _state->drawers.erase(key);
}

bool DebugOverlay::isShown() const {
    return bool(_state->windows);
}

void DebugOverlay::setShown(bool shown) {
    if (shown == isShown()) return;
    // The pointer is cleared first, and the `RefPtr` keeps the node alive until its removal is
    // done.
    if (!shown) return RefPtr<Windows>(std::exchange(_state->windows, nullptr).get())->removeFromParent();
    const RefPtr<Windows> windows = make<Windows>(_state->drawers);
    _state->windows = windows.get();
    Director::get().addToOverlay(windows.get(), std::numeric_limits<int>::max());
}

}  // namespace engine
