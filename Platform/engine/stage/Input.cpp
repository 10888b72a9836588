#include "engine/stage/Input.h"

#include <SDL2/SDL.h>

#include "engine/events/EventDispatcher.h"
#include "engine/stage/Application.h"
#include "engine/stage/Director.h"
#include "engine/stage/View.h"
#include "engine/widgets/EditBox.h"

namespace engine {

namespace {

constexpr int Mouse = 0, Mirror = 1, FirstFinger = 2;
constexpr float WheelReach = 100;  // from the pointer to each finger
constexpr float WheelNotch = 1.2f;

void window(const SDL_Event& event) {
    Application* application = Application::get();
    if (!application) return;
    switch (event.window.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
            application->enterBackground();
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_SHOWN:
            application->enterForeground();
            break;
        default:
            break;
    }
}

}  // namespace

void Input::poll(Size windowSize, Rect picture, Size design) {
    _picture = picture;
    _window = windowSize;
    _design = design;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                Director::get().end();
                break;
            case SDL_WINDOWEVENT:
                window(event);
                break;
            case SDL_RENDER_DEVICE_RESET:
                Director::get().getView()->takeContext();
                EventDispatcher::get().dispatchCustomEvent(EventDispatcher::RendererRecreated);
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEMOTION:
            case SDL_MOUSEBUTTONUP:
                mouse(event);
                break;
            case SDL_MOUSEWHEEL:
                wheel(event);
                break;
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                finger(event);
                break;
            case SDL_TEXTINPUT:
                if (EditBox* box = EditBox::getActive()) box->insertText(event.text.text);
                break;
            case SDL_KEYDOWN:
                key(event);
                break;
            case SDL_KEYUP:
                keyReleased(event);
                break;
            default:
                break;
        }
    }
    // A phone's Back key has hidden the keyboard, and that ends text input.
    if (EditBox* box = EditBox::getActive(); box && !SDL_IsTextInputActive()) box->closeKeyboard();
}

Vec2 Input::toDesign(float x, float y) const {
    return {(x - _picture.minX()) / _picture.size.width * _design.width,
            (_picture.maxY() - y) / _picture.size.height * _design.height};
}

void Input::mouse(const SDL_Event& event) {
    const bool moved = event.type == SDL_MOUSEMOTION;
    if (!moved && event.button.button != SDL_BUTTON_LEFT) return;
    _pointer = toDesign(float(moved ? event.motion.x : event.button.x), float(moved ? event.motion.y : event.button.y));
    const Vec2 place = _pointer, mirrored = _design.asPoint() - _pointer;

    EventDispatcher& fingers = EventDispatcher::get();
    if (event.type == SDL_MOUSEBUTTONDOWN) {
        _down = true;
        _mirrored = SDL_GetModState() & KMOD_CTRL;
        fingers.touchBegan(Mouse, place);
        if (_mirrored) fingers.touchBegan(Mirror, mirrored);
    } else if (moved && _down) {
        fingers.touchMoved(Mouse, place);
        if (_mirrored) fingers.touchMoved(Mirror, mirrored);
    } else if (event.type == SDL_MOUSEBUTTONUP) {
        _down = false;
        fingers.touchEnded(Mouse, place);
        if (_mirrored) fingers.touchEnded(Mirror, mirrored);
    }
}

/// The fingers are cancelled, not lifted, so a button that lies under one of them is not pressed.
void Input::wheel(const SDL_Event& event) {
    if (_down || event.wheel.y == 0) return;
    const Vec2 before(WheelReach, 0), after = before * (event.wheel.y > 0 ? WheelNotch : 1 / WheelNotch);
    EventDispatcher& fingers = EventDispatcher::get();
    fingers.touchBegan(Mouse, _pointer - before);
    fingers.touchBegan(Mirror, _pointer + before);
    fingers.touchMoved(Mouse, _pointer - after);
    fingers.touchMoved(Mirror, _pointer + after);
    fingers.touchCancelled(Mouse);
    fingers.touchCancelled(Mirror);
}

void Input::finger(const SDL_Event& event) {
    const int id = FirstFinger + int(event.tfinger.fingerId & 0xffffff);
    const Vec2 place = toDesign(event.tfinger.x * _window.width, event.tfinger.y * _window.height);
    EventDispatcher& fingers = EventDispatcher::get();
    if (event.type == SDL_FINGERDOWN) fingers.touchBegan(id, place);
    if (event.type == SDL_FINGERMOTION) fingers.touchMoved(id, place);
    if (event.type == SDL_FINGERUP) fingers.touchEnded(id, place);
}

void Input::key(const SDL_Event& event) {
    EditBox* box = EditBox::getActive();
    if (!event.key.repeat) _isTyping = box != nullptr;
    if (!box) return;
    switch (event.key.keysym.sym) {
        case SDLK_BACKSPACE:
            box->deleteBackward();
            break;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            box->insertText("\n");
            break;
        case SDLK_ESCAPE:
            box->closeKeyboard();
            break;
        default:
            break;
    }
}

void Input::keyReleased(const SDL_Event& event) {
    if (_isTyping) return;
    const SDL_Keycode key = event.key.keysym.sym;
    if (key == SDLK_ESCAPE || key == SDLK_AC_BACK) EventDispatcher::get().keyReleased(KeyCode::Back);
    if (key == SDLK_MENU || key == SDLK_APPLICATION) EventDispatcher::get().keyReleased(KeyCode::Menu);
}

}  // namespace engine
