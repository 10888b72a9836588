#pragma once

namespace engine {

class Renderer;
class View;

/// Shows in the window's title how fast the program draws, and how much.
class Statistics {
public:
    bool isShown() const { return _shown; }
    void setShown(bool shown) { _shown = shown; }

    /// After each drawn frame.
    void count(View& view, const Renderer& renderer);

private:
    bool _shown = false;
    int _frames = 0;
    double _since = 0;
};

}  // namespace engine
