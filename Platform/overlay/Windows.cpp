/*
 * Runs Dear ImGui as a node of the engine. `update` makes a frame by calling the drawers, and
 * `draw` turns the resulting triangle lists into the engine's own. Touches and SDL events only
 * write into ImGui's input state, which the next frame reads; the last frame's lists decide
 * whether a touch is meant for a window. ImGui works on a current context, so each of these steps
 * selects this node's first.
 */
#include "overlay/Windows.h"

#include <algorithm>

#include <SDL2/SDL.h>
#include <imgui.h>

#include "engine/drawing/GlState.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/EventDispatcher.h"
#include "engine/pictures/Image.h"
#include "engine/stage/Director.h"
#include "fonts/Face.h"

namespace engine {

namespace {

constexpr float LetterSize = 26;
constexpr int FirstOfAll = -2147483647;

Size screen() {
    return Director::get().getVisibleSize();
}

/// The library counts from the top.
Vec2 flipped(Vec2 place) {
    // With a height of 720, a place at 700 from the bottom becomes 20 from the top, and the other
    // way round.
    return {place.x, screen().height - place.y};
}

void addLetters(const fonts::Face* face, const ImWchar* ranges, bool merge) {
    // A font that isn't found is left out, and the rest still load.
    if (!face) return;
    ImFontConfig config;
    // The bytes belong to the face, so the atlas must not free them. They have to lie in memory as
    // a whole, which the stream's base points to.
    config.FontDataOwnedByAtlas = false;
    config.MergeMode = merge;
    // FreeType keeps the font's number within its file in the low 16 bits, and a named variation
    // above them.
    config.FontNo = int(face->get()->face_index & 0xffff);
    const FT_Stream bytes = face->get()->stream;
    ImGui::GetIO().Fonts->AddFontFromMemoryTTF(bytes->base, int(bytes->size), LetterSize, &config, ranges);
}

}  // namespace

Windows::Windows(const Drawers& drawers) : _drawers(drawers), _context(ImGui::CreateContext()) {
    ImGui::SetCurrentContext(_context);
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = nullptr;
    // Tells ImGui at which index of `KeysDown` each key is found. `hear` fills that array by scan
    // code, so scan codes stand here too.
    for (const auto& [key, code] : {std::pair(ImGuiKey_Tab, SDL_SCANCODE_TAB),
                                    {ImGuiKey_LeftArrow, SDL_SCANCODE_LEFT},
                                    {ImGuiKey_RightArrow, SDL_SCANCODE_RIGHT},
                                    {ImGuiKey_Delete, SDL_SCANCODE_DELETE},
                                    {ImGuiKey_Backspace, SDL_SCANCODE_BACKSPACE},
                                    {ImGuiKey_Enter, SDL_SCANCODE_RETURN},
                                    {ImGuiKey_Escape, SDL_SCANCODE_ESCAPE}}) {
        io.KeyMap[key] = code;
    }
    ImGui::GetStyle().ScaleAllSizes(2);
    loadFonts();
    listen();
    scheduleUpdate();
}

Windows::~Windows() {
    // The callbacks hold `this`, so they must go before the node does.
    EventDispatcher::get().removeListener(_fingers.get());
    ImGui::DestroyContext(_context);
}

void Windows::loadFonts() {
    ImFontAtlas& atlas = *ImGui::GetIO().Fonts;
    addLetters(fonts::Face::findByName("Helvetica"), nullptr, false);
    // Merged into the first font when there is one, so that one font has both scripts. Without it
    // there is nothing to merge into, and this becomes the font itself.
    addLetters(fonts::Face::findFor(U'关'), atlas.GetGlyphRangesChineseSimplifiedCommon(), atlas.ConfigData.Size > 0);
    unsigned char* pixels = nullptr;
    int width = 0, height = 0;
    atlas.GetTexDataAsRGBA32(&pixels, &width, &height);
    // Four bytes a pixel. The cast comes first so that the product is worked out in `size_t`.
    const std::string copy(reinterpret_cast<const char*>(pixels), size_t(width) * height * 4);
    _letters = Texture::create(Image::fromPixels(width, height, Image::Format::RGBA8888, copy));
    // The texture was made from the copy. The atlas drops its pixels but keeps the measures of the
    // letters, which the layout needs.
    atlas.ClearTexData();
}

// ---- Windows

void Windows::update(float dt) {
    ImGui::SetCurrentContext(_context);
    ImGuiIO& io = ImGui::GetIO();
    io.DisplaySize = {screen().width, screen().height};
    // ImGui wants time to pass between frames, and `dt` may be 0.
    io.DeltaTime = std::max(dt, 1e-4f);
    ImGui::NewFrame();
    const Drawers drawers = _drawers;  // one may remove itself
    for (const auto& [key, drawWindow] : drawers) {
        // Skips one that an earlier drawer removed in this very frame. One that is added now waits
        // for the next.
        if (_drawers.count(key)) drawWindow();
    }
    ImGui::Render();
}

void Windows::draw(Renderer& renderer, const Mat4&, uint32_t) {
    ImGui::SetCurrentContext(_context);
    const ImDrawData* all = ImGui::GetDrawData();
    if (!all) return;
    // Turns y into height minus y: at a height of 720, ImGui's 100 is drawn at 620.
    const Mat4 upright = glm::scale(glm::translate(Mat4(1), {0, screen().height, 0}), {1, -1, 1});
    std::vector<Vertex> vertices;
    for (int i = 0; i < all->CmdListsCount; ++i) {
        const ImDrawList& list = *all->CmdLists[i];
        vertices.clear();
        for (const ImDrawVert& corner : list.VtxBuffer) {
            const auto* color = reinterpret_cast<const uint8_t*>(&corner.col);
            vertices.push_back(
                {{corner.pos.x, corner.pos.y, 0}, {color[0], color[1], color[2], color[3]}, corner.uv.x, corner.uv.y});
        }
        for (const ImDrawCmd& part : list.CmdBuffer) {
            const ImVec4& clip = part.ClipRect;
            // ImGui gives left, top, right and bottom; the scissor wants the lower left corner and
            // a size. At a height of 720, (10, 20, 110, 220) becomes x 10, y 500, width 100,
            // height 200.
            const Rect seen(clip.x, screen().height - clip.w, clip.z - clip.x, clip.w - clip.y);
            renderer.addCustom(0, Mat4(1), [seen](const Mat4&) { gl::setScissor(seen); });
            // The indices count from the list's first vertex, so each part gets all its vertices
            // but only its own stretch of indices: offset 300 with 60 elements is 300 to 359.
            renderer.addTriangles(0, upright, {_letters.get(), BlendFunc::Straight}, vertices,
                                  std::span(list.IdxBuffer.Data + part.IdxOffset, part.ElemCount));
        }
    }
    // Without this, what is drawn later would be cut to the last window.
    renderer.addCustom(0, Mat4(1), [](const Mat4&) { gl::setScissor(std::nullopt); });
}

// ---- Fingers and keys

void Windows::listen() {
    _fingers = TouchListener::create();
    _fingers->setSwallowTouches(true);
    _fingers->onTouchBegan = [this](Touch* touch, Event*) {
        // Checked only where a touch begins. Its moves count wherever they go, so a quick drag
        // doesn't lose its window.
        if (!isOver(touch->getLocation())) return false;
        point(touch->getLocation(), true);
        return true;
    };
    _fingers->onTouchMoved = [this](Touch* touch, Event*) { point(touch->getLocation(), true); };
    _fingers->onTouchEnded = [this](Touch* touch, Event*) { point(touch->getLocation(), false); };
    _fingers->onTouchCancelled = _fingers->onTouchEnded;
    EventDispatcher::get().addListener(_fingers.get(), FirstOfAll);
}

void Windows::point(Vec2 place, bool down) {
    ImGui::SetCurrentContext(_context);
    const Vec2 there = flipped(place);
    ImGui::GetIO().MousePos = {there.x, there.y};
    ImGui::GetIO().MouseDown[0] = down;
}

/// Each list of triangles is a window, and covers what lies between its outermost corners.
bool Windows::isOver(Vec2 place) const {
    ImGui::SetCurrentContext(_context);
    const ImDrawData* all = ImGui::GetDrawData();
    const Vec2 there = flipped(place);
    for (int i = 0; all && i < all->CmdListsCount; ++i) {
        // Each flag says that some corner lies on that side. For corners from 100 to 300 across, a
        // place at 200 has both left and right, one at 350 only left. An empty list sets none.
        bool left = false, right = false, above = false, below = false;
        for (const ImDrawVert& corner : all->CmdLists[i]->VtxBuffer) {
            (corner.pos.x <= there.x ? left : right) = true;
            (corner.pos.y <= there.y ? above : below) = true;
        }
        if (left && right && above && below) return true;
    }
    return false;
}

void Windows::hear(const SDL_Event& event) {
    ImGui::SetCurrentContext(_context);
    ImGuiIO& io = ImGui::GetIO();
    if (event.type == SDL_TEXTINPUT) io.AddInputCharactersUTF8(event.text.text);
    // Added up, as several turns may come before the frame that uses them up.
    if (event.type == SDL_MOUSEWHEEL) io.MouseWheel += event.wheel.preciseY;
    if (event.type == SDL_KEYDOWN || event.type == SDL_KEYUP) {
        io.KeysDown[event.key.keysym.scancode] = event.type == SDL_KEYDOWN;
    }
    // While a finger or button is down, `point` sets the place.
    if (event.type == SDL_MOUSEMOTION && !io.MouseDown[0]) {
        int width = 1, height = 1;
        SDL_GetWindowSize(SDL_GetWindowFromID(event.motion.windowID), &width, &height);
        // From the window's units to the screen's: 640 in a window 1280 wide is 960 on a screen of
        // 1920. Both count from the top, so nothing is flipped. The ones above keep the division
        // valid if SDL fills in no size.
        io.MousePos = {event.motion.x * screen().width / width, event.motion.y * screen().height / height};
    }
}

}  // namespace engine
