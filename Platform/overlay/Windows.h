#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/events/Listeners.h"
#include "engine/nodes/Node.h"
#include "engine/pictures/Texture.h"

struct ImGuiContext;
union SDL_Event;

namespace engine {

/// Draws the overlay's windows, and takes fingers and keys that are meant for them.
class Windows : public Node {
public:
    using Drawers = std::map<std::string, std::function<void()>>;

    explicit Windows(const Drawers& drawers);
    ~Windows() override;

    void update(float dt) override;
    void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) override;

    /// Keys, wheel and a mouse that only hovers.
    void hear(const SDL_Event& event);

private:
    void loadFonts();
    void listen();
    void point(Vec2 place, bool down);
    bool isOver(Vec2 place) const;

    const Drawers& _drawers;
    ImGuiContext* _context;
    RefPtr<Texture> _letters;
    RefPtr<TouchListener> _fingers;
};

}  // namespace engine
