#include "engine/stage/Statistics.h"

#include <cstdio>

#include "base/Clock.h"
#include "engine/drawing/Renderer.h"
#include "engine/stage/View.h"

namespace engine {

void Statistics::count(View& view, const Renderer& renderer) {
    if (!_shown) return;
    ++_frames;
    const double now = base::clock::monotonicSeconds();
    if (now - _since < 1) return;

    char title[100];
    const auto& drawn = renderer.getStatistics();
    std::snprintf(title, sizeof title, "%.0f frames a second, %zu draw calls, %zu vertices", _frames / (now - _since),
                  drawn.calls, drawn.vertices);
    view.setTitle(title);
    _frames = 0;
    _since = now;
}

}  // namespace engine
