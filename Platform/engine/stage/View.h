#pragma once

#include <memory>
#include <string>

#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

class Image;

/// Bits that the drawing surface has for each pixel.
struct SurfaceAttributes {
    int red = 8, green = 8, blue = 8, alpha = 8;
    int depth = 24, stencil = 8;
    int samples = 0;
};

enum class ResolutionPolicy {
    FixedHeight,  ///< The width follows the window's shape.
    FixedWidth,   ///< The height follows the window's shape.
};

/// The window and its drawing surface, real or off-screen, and how design units lie on it.
class View : public Ref {
public:
    /// What the next window looks like. The program sets it from its arguments, tests from theirs.
    struct Setup {
        Size size{540, 1040};  ///< In pixels, unless the screen is smaller.
        Size safeArea{1, 1};   ///< Fractions of the window, around its middle, that nothing covers.
        bool offscreen = false;
        SurfaceAttributes surface;
    };
    static Setup& setup();

    /// Null, with a log line, when there is no way to draw.
    static View* create(const std::string& title);
    ~View() override;

    /// The window as it was opened, in pixels. The picture keeps this shape for good.
    Size getFrameSize() const { return _frameSize; }
    /// Where the picture lies now, in pixels: as large as fits, in the middle of a window that was resized.
    Rect getViewport() const;

    void setDesignResolutionSize(float width, float height, ResolutionPolicy policy);
    Size getDesignResolutionSize() const { return _designSize; }

    /// Pixels for each design unit.
    float getScaleX() const { return _frameSize.width / _designSize.width; }
    float getScaleY() const { return _frameSize.height / _designSize.height; }

    /// The part of the window that nothing covers, as fractions of its size and in design units.
    Size getSafeAreaFractions() const;
    Rect getSafeAreaRect() const;
    int getDpi() const;

    void setTitle(const std::string& title);

    // ---- The loop calls these.

    /// Hands fingers, keys and the window's life to dispatcher, edit boxes and application.
    void pollInput();
    /// Goes on in the graphics context that is current now.
    void takeContext();
    void swapBuffers();
    /// What was drawn since the last swap.
    Image readPixels() const;

private:
    View();
    bool open(const std::string& title);

    struct Window;
    std::unique_ptr<Window> _window;
    Size _frameSize, _designSize;
};

}  // namespace engine
