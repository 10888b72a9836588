// 10,000 sprites, turned and tinted anew in each frame, against the renderer that SDL2 brings. Both draw off-screen
// through OpenGL ES, and a frame ends when its pixels are there.

#include <GLES2/gl2.h>
#include <SDL2/SDL.h>

#include "../Verdicts.h"
#include "engine/drawing/Renderer.h"
#include "engine/nodes/Scene.h"
#include "engine/pictures/Image.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"

namespace {

constexpr int Sprites = 10000, Side = 800, Picture = 8, Frames = 20;

struct Place {
    float x, y;
    uint8_t r, g, b;
};

// A grid of 100 columns and 100 rows, 8 apart, which fills the area of 800 by 800. Sprite 250 lies
// at (400, 16) with red 250, green 35 and blue 8. The casts keep the lowest byte, so red starts
// again at 0 after 255.
Place placeOf(int i) {
    return {float(i % 100) * 8, float(i / 100) * 8, uint8_t(i), uint8_t(i / 7), uint8_t(i / 31)};
}

// Grows by one with each frame, so that no sprite can keep its transform from the frame before.
float angleOf(int i, int frame) {
    return float(i + frame);
}

engine::Image makePicture() {
    engine::Image image(Picture, Picture);
    // Opaque white, so that the tint alone decides a sprite's colour.
    std::fill_n(image.getData(), image.getDataSize(), uint8_t(255));
    return image;
}

/// On all threads, since the driver has its own.
double timeOfFrame(const std::function<void(int frame)>& draw) {
    // The fastest frame counts, since other programs and first-time work only add to a frame.
    double least = INFINITY;
    for (int frame = 0; frame < Frames; ++frame)
        least = std::min(least, bench::timeOf(CLOCK_PROCESS_CPUTIME_ID, [&] { draw(frame); }));
    return least;
}

double withSdl() {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    // SDL2 turns batching off by default when a render driver is named, so it is asked for here.
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    SDL_Init(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, Side, Side, SDL_WINDOW_OPENGL);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    if (!renderer) return INFINITY;
    const engine::Image picture = makePicture();
    SDL_Texture* texture =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ABGR8888, SDL_TEXTUREACCESS_STATIC, Picture, Picture);
    // The pitch is the length of a row in bytes: 8 pixels of 4 bytes make 32.
    SDL_UpdateTexture(texture, nullptr, picture.getData(), Picture * 4);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);

    const double time = timeOfFrame([&](int frame) {
        SDL_RenderClear(renderer);
        for (int i = 0; i < Sprites; ++i) {
            const Place place = placeOf(i);
            const SDL_FRect area{place.x, place.y, Picture, Picture};
            SDL_SetTextureColorMod(texture, place.r, place.g, place.b);
            SDL_RenderCopyExF(renderer, texture, nullptr, &area, angleOf(i, frame), nullptr, SDL_FLIP_NONE);
        }
        uint32_t pixel;
        const SDL_Rect corner{0, 0, 1, 1};
        // Reading a pixel back sends off what SDL has batched and waits for it, so the drawing is
        // paid for within the measured frame.
        SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_ABGR8888, &pixel, 4);
    });
    SDL_DestroyTexture(texture);
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    return time;
}

double withOurs() {
    using namespace engine;
    Director& director = Director::get();
    View::setup() = {.size = {Side, Side}, .offscreen = true};
    director.setView(View::create(""));
    if (!director.getView()) return INFINITY;
    Scene* scene = Scene::create();
    director.runWithScene(scene);
    const RefPtr<Texture> texture = Texture::create(makePicture());
    std::vector<Sprite*> sprites;
    for (int i = 0; i < Sprites; ++i) {
        const Place place = placeOf(i);
        Sprite* sprite = sprites.emplace_back(Sprite::createWithTexture(texture.get()));
        sprite->setPosition(place.x, place.y);
        sprite->setColor({place.r, place.g, place.b});
        scene->addChild(sprite);
    }
    // Here y grows upwards, while SDL's grows downwards. The grid is mirrored, but it covers the
    // same area.
    const Renderer::Target screen{0, {0, 0, Side, Side}, glm::ortho<float>(0, Side, 0, Side, -1, 1), {Side, Side}};

    const double time = timeOfFrame([&](int frame) {
        // Only the angle is set anew. Place and colour stay in the sprite, whereas the SDL side
        // hands them over with each copy.
        for (int i = 0; i < Sprites; ++i) sprites[size_t(i)]->setRotation(angleOf(i, frame));
        Renderer& renderer = director.getRenderer();
        renderer.beginFrame(screen, {0, 0, 0, 1});
        scene->visit(renderer, Mat4(1), 0);
        renderer.endFrame();
        uint32_t pixel;
        glReadPixels(0, 0, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, &pixel);
    });
    director.reset();
    return time;
}

}  // namespace

int main() {
    // SDL's run is over, and its window closed, before the engine makes its own view.
    const double peer = withSdl();
    bench::withinTimes("a frame of 10,000 turning sprites, against SDL's renderer", withOurs(), 1, peer);
    return bench::hasFailed;
}
