/*
 * Opens an SDL window with an OpenGL ES 2 context and relates three sizes: the window as it is
 * now, the frame size taken once at opening, and the design size that the program lays out in.
 * Viewport, input and read-back all fit the frame's shape into the present window, so resizing
 * moves and scales the picture but leaves the layout alone. A replaced graphics context is taken
 * up by the same method that serves the first one.
 */
#include "engine/stage/View.h"

#include <algorithm>
#include <cmath>

#include <GLES2/gl2.h>
#include <SDL2/SDL.h>

#include "base/Log.h"
#include "engine/drawing/GlState.h"
#include "engine/pictures/Image.h"
#include "engine/stage/Input.h"

namespace engine {

struct View::Window {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    Input input;

    // The context goes before the window it belongs to. Either may be null when opening stopped
    // halfway.
    ~Window() {
        if (context) SDL_GL_DeleteContext(context);
        if (window) SDL_DestroyWindow(window);
    }
};

namespace {

bool startVideo(bool offscreen) {
    // Hints such as the video driver must be set before SDL_Init, so when video already runs they
    // are left alone and the driver stays as it was.
    if (SDL_WasInit(SDL_INIT_VIDEO)) return true;
    if (offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    return SDL_Init(SDL_INIT_VIDEO) == 0;
}

// Has to run before the window is created, because SDL picks the window's pixel format from these
// attributes.
void askForSurface(const SurfaceAttributes& surface) {
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_RED_SIZE, surface.red);
    SDL_GL_SetAttribute(SDL_GL_GREEN_SIZE, surface.green);
    SDL_GL_SetAttribute(SDL_GL_BLUE_SIZE, surface.blue);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, surface.alpha);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, surface.depth);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, surface.stencil);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLEBUFFERS, surface.samples > 0);
    SDL_GL_SetAttribute(SDL_GL_MULTISAMPLESAMPLES, surface.samples);
}

/// As large as asked for, or smaller in the same shape.
Size fitToScreen(Size size) {
    SDL_Rect screen;
    if (SDL_GetDisplayUsableBounds(0, &screen) != 0 || screen.w <= 0 || screen.h <= 0) return size;
    // The 1 keeps the window from growing. For 540 by 1040 on a usable 1920 by 1000, the height
    // decides: 950 / 1040 is about 0.913, giving about 493 by 950.
    return size * std::min({1.f, screen.w / size.width, screen.h * 0.95f / size.height});
}

/// The largest rectangle of this shape in the middle of the room, in whole pixels.
Rect fitBetweenBars(Size shape, Size room) {
    // The smaller ratio lets both sides fit. A shape of 540 by 1040 in a room of 1080 by 1040 has
    // ratios 2 and 1, so it keeps its size and starts at x = 270, with bars left and right.
    const float scale = std::min(room.width / shape.width, room.height / shape.height);
    const Size size(std::max(1.f, std::round(shape.width * scale)), std::max(1.f, std::round(shape.height * scale)));
    return {Vec2(std::floor((room.width - size.width) / 2), std::floor((room.height - size.height) / 2)), size};
}

}  // namespace

View::Setup& View::setup() {
    static Setup setup;
    return setup;
}

View* View::create(const std::string& title) {
    RefPtr<View> view = RefPtr<View>::adopt(new View);
    if (!view->open(title)) {
        base::log::error("view", "There is no way to draw: %s", SDL_GetError());
        return nullptr;
    }
    // This second count outlives the local RefPtr, and autorelease gives it back later. Whoever
    // wants to keep the view must retain it.
    view->retain();
    view->autorelease();
    return view.get();
}

View::View() : _window(std::make_unique<Window>()) {}
// Defined here because unique_ptr needs the complete Window to delete it.
View::~View() = default;

bool View::open(const std::string& title) {
    const Setup& wanted = setup();
    if (!startVideo(wanted.offscreen)) return false;
    askForSurface(wanted.surface);
    const Size size = wanted.offscreen ? wanted.size : fitToScreen(wanted.size);
    // A phone turns a window that can be resized to any side, unless it is told.
    SDL_SetHint(SDL_HINT_ORIENTATIONS, size.width < size.height ? "Portrait" : "LandscapeLeft LandscapeRight");
    Window& window = *_window;
    window.window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.width),
                                     int(size.height), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE);
    if (!window.window) return false;
    // The result isn't stored here: the new context is current, and takeContext reads it from SDL.
    if (!SDL_GL_CreateContext(window.window)) return false;
    takeContext();

    int width = 0, height = 0;
    // Measured in drawable pixels, which on dense screens can outnumber the window's own units.
    SDL_GL_GetDrawableSize(window.window, &width, &height);
    _frameSize = _designSize = {float(width), float(height)};
    return true;
}

void View::takeContext() {
    // The former handle is overwritten, not deleted, so whoever replaces a context must have
    // deleted the old one, as Steps::loseContext does. The swap interval is set again because it
    // applies to the current context.
    _window->context = SDL_GL_GetCurrentContext();
    SDL_GL_SetSwapInterval(setup().offscreen ? 0 : 1);
    gl::beginContext();
}

Rect View::getViewport() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(_window->window, &width, &height);
    return fitBetweenBars(_frameSize, {float(width), float(height)});
}

void View::setDesignResolutionSize(float width, float height, ResolutionPolicy policy) {
    if (width <= 0 || height <= 0) return;
    const float shape = _frameSize.width / _frameSize.height;
    // One side is given and the other follows from the frame. For a frame of 540 by 1080 the shape
    // is 0.5: a fixed width of 1080 gives 1080 by 2160, a fixed height of 1920 gives 960 by 1920.
    _designSize = policy == ResolutionPolicy::FixedWidth ? Size(width, width / shape) : Size(height * shape, height);
}

Size View::getSafeAreaFractions() const {
    return setup().safeArea;
}

Rect View::getSafeAreaRect() const {
    const Size safe = getSafeAreaFractions();
    return {_designSize.width * (1 - safe.width) / 2, _designSize.height * (1 - safe.height) / 2,
            _designSize.width * safe.width, _designSize.height * safe.height};
}

int View::getDpi() const {
    return 160;
}

void View::setTitle(const std::string& title) {
    SDL_SetWindowTitle(_window->window, title.c_str());
}

void View::pollInput() {
    int width = 0, height = 0;
    // Window units here, unlike the drawable pixels in getViewport, since SDL reports the mouse in
    // window units.
    SDL_GetWindowSize(_window->window, &width, &height);
    const Size window{float(width), float(height)};
    _window->input.poll(window, fitBetweenBars(_frameSize, window), _designSize);
}

void View::swapBuffers() {
    SDL_GL_SwapWindow(_window->window);
}

Image View::readPixels() const {
    const Rect shown = getViewport();
    const int width = int(shown.size.width), height = int(shown.size.height);
    const size_t row = size_t(width) * 4;
    std::string upsideDown(row * height, 0), pixels;
    glReadPixels(int(shown.minX()), int(shown.minY()), width, height, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.data());
    pixels.reserve(upsideDown.size());
    // GL delivers the bottom row first, so rows are copied from last to first.
    for (int y = height; y-- > 0;) pixels.append(upsideDown, y * row, row);
    // Alpha is made opaque, so blending leftovers in the surface don't make the saved picture
    // see-through.
    for (size_t alpha = 3; alpha < pixels.size(); alpha += 4) pixels[alpha] = '\xff';
    return Image::fromPixels(width, height, Image::Format::RGBA8888, std::move(pixels));
}

}  // namespace engine
