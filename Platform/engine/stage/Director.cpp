#include "engine/stage/Director.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include <glm/gtc/matrix_transform.hpp>

#include "base/Clock.h"
#include "engine/actions/ActionManager.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Unseen.h"
#include "engine/events/EventDispatcher.h"
#include "engine/nodes/Scene.h"
#include "engine/pictures/Image.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Lockstep.h"
#include "engine/stage/Statistics.h"
#include "engine/stage/View.h"

namespace engine {

namespace {

constexpr float LongestFrame = 0.1f;  // so that an entrance that began during a long load is still seen
constexpr float Depth = 4096;         // of what turned nodes reach before and behind the scene

using Scenes = std::vector<RefPtr<Scene>>;

}  // namespace

struct Director::State {
    RefPtr<View> view;
    std::unique_ptr<Renderer> renderer;

    Scenes scenes;          ///< The running one last.
    RefPtr<Scene> entered;  ///< On stage. Another than the running one until the frame's border.
    Scenes leaving;         ///< Replaced or popped since the last border.
    Scenes ended;           ///< Cleaned up; they go with the frame.
    RefPtr<Node> overlay;

    float interval = 1 / 60.f;
    float deltaTime = 0;
    double lastFrame = base::clock::monotonicSeconds();
    double due = 0;  ///< When the last frame was, however late it came.
    unsigned frames = 0;
    bool nextTakesNoTime = false;
    bool animating = true, ending = false;
    Statistics statistics;

    Scene* running() const { return scenes.empty() ? nullptr : scenes.back().get(); }

    void measure() {
        const double now = base::clock::monotonicSeconds();
        float time = float(std::max(0.0, now - std::exchange(lastFrame, now)));
        if (!base::clock::isStepped()) time = std::min(time, LongestFrame);
        deltaTime = std::exchange(nextTakesNoTime, false) ? 0 : time;
    }

    /// Counted from when the last frame was due, as sleeps that end late would add up. One late frame is made up for.
    /// A display that is hardly faster sets the pace, or a frame would miss its turn there every few seconds.
    void waitUntilDue() {
        constexpr double Nearly = 0.95;
        const double now = base::clock::monotonicSeconds();
        due = std::clamp(due + interval, now - interval, now + interval);
        if (now - lastFrame > Nearly * interval) due = std::min(due, now);
        if (due > now) std::this_thread::sleep_for(std::chrono::duration<double>(due - now));
    }

    void changeScenes() {
        const Scenes gone = std::exchange(leaving, {});
        if (entered != running()) {
            const RefPtr<Scene> old = std::exchange(entered, nullptr);
            if (old) old->onExit();
        }
        for (const RefPtr<Scene>& scene : gone) {
            if (std::find(scenes.begin(), scenes.end(), scene) == scenes.end()) scene->cleanup();
            ended.push_back(scene);
        }
        if (!entered && running()) {
            entered = running();
            RefPtr<Scene>(entered)->onEnter();
        }
    }

    void draw() {
        const Size size = view->getDesignResolutionSize();
        const Rect pixels = view->getViewport();
        Renderer::Target screen;
        screen.viewport = {int(pixels.minX()), int(pixels.minY()), int(pixels.size.width), int(pixels.size.height)};
        screen.projection = glm::ortho(0.f, size.width, 0.f, size.height, -Depth, Depth);
        screen.size = size;
        renderer->beginFrame(screen, {0, 0, 0, 1});
        if (entered) entered->visit(*renderer, Mat4(1), 0);
        if (overlay) overlay->visit(*renderer, Mat4(1), 0);
        renderer->endFrame();
    }
};

Director& Director::get() {
    static Director& director = *new Director;
    return director;
}

Director::Director() : _state(std::make_unique<State>()) {}
Director::~Director() = default;

Scheduler& Director::getScheduler() const {
    return Scheduler::get();
}
ActionManager& Director::getActionManager() const {
    return ActionManager::get();
}
EventDispatcher& Director::getEventDispatcher() const {
    return EventDispatcher::get();
}
Renderer& Director::getRenderer() const {
    if (!_state->renderer) _state->renderer = std::make_unique<Renderer>();
    return *_state->renderer;
}

// ---- Window

View* Director::getView() const {
    return _state->view.get();
}

void Director::setView(View* view) {
    if (!view) _state->renderer.reset();  // while its graphics context still exists
    _state->view = view;
    if (view) getRenderer();
}

Size Director::getVisibleSize() const {
    return _state->view ? _state->view->getDesignResolutionSize() : View::setup().size;
}

// ---- Scenes

void Director::runWithScene(Scene* scene) {
    if (!scene || scene == getRunningScene()) return;
    const RefPtr<Scene> held = scene;
    if (!_state->scenes.empty()) {
        _state->leaving.push_back(_state->scenes.back());
        _state->scenes.pop_back();
    }
    _state->scenes.push_back(held);
}

void Director::pushScene(Scene* scene) {
    if (scene && scene != getRunningScene()) _state->scenes.emplace_back(scene);
}

void Director::popScene() {
    if (_state->scenes.empty()) return;
    _state->leaving.push_back(_state->scenes.back());
    _state->scenes.pop_back();
    if (_state->scenes.empty()) end();
}

Scene* Director::getRunningScene() const {
    return _state->running();
}

void Director::addToOverlay(Node* node, int z) {
    if (!_state->overlay) {
        _state->overlay = make<Node>();
        _state->overlay->onEnter();
    }
    _state->overlay->addChild(node, z);
}

Node* Director::getOverlay() const {
    return _state->overlay.get();
}

// ---- Time

float Director::getAnimationInterval() const {
    return _state->interval;
}
void Director::setAnimationInterval(float seconds) {
    if (seconds > 0) _state->interval = seconds;
}
float Director::getDeltaTime() const {
    return _state->deltaTime;
}
unsigned Director::getTotalFrames() const {
    return _state->frames;
}
void Director::setNextDeltaTimeZero() {
    _state->nextTakesNoTime = true;
}

void Director::stopAnimation() {
    _state->animating = false;
}
void Director::startAnimation() {
    if (!std::exchange(_state->animating, true)) setNextDeltaTimeZero();
}
bool Director::isAnimating() const {
    return _state->animating;
}

void Director::setDisplayStats(bool shown) {
    _state->statistics.setShown(shown);
}

// ---- Loop

void Director::playFrame() {
    if (base::clock::isStepped()) {
        base::clock::advance(_state->interval);
    } else {
        _state->waitUntilDue();
    }
    runFrame();
}

void Director::runFrame() {
    State& state = *_state;
    state.measure();
    getScheduler().beginFrame();
    getActionManager().beginFrame();
    if (state.view) state.view->pollInput();

    if (state.animating) {
        ++state.frames;
        if (beforePostedWork) beforePostedWork();
        getScheduler().update(state.deltaTime);
        getActionManager().update(state.deltaTime);
        state.changeScenes();
        if (state.view) state.draw();
        getEventDispatcher().dispatchCustomEvent(EventDispatcher::AfterDraw);
        if (state.view) {
            state.statistics.count(*state.view, *state.renderer);
            if (!isScreenUnseen) state.view->swapBuffers();
        }
        state.ended.clear();
    }
    base::drainAutoreleasePool();
}

Image Director::takePicture() {
    if (!_state->view) return {};
    const bool wasUnseen = std::exchange(isScreenUnseen, false);
    _state->draw();
    isScreenUnseen = wasUnseen;
    return _state->view->readPixels();
}

void Director::end() {
    _state->ending = true;
}
bool Director::isEnding() const {
    return _state->ending;
}

void Director::reset() {
    State& state = *_state;
    getEventDispatcher().cancelAllTouches();
    std::move(state.scenes.begin(), state.scenes.end(), std::back_inserter(state.leaving));
    state.scenes.clear();
    state.changeScenes();
    if (const RefPtr<Node> overlay = std::exchange(state.overlay, nullptr)) {
        overlay->onExit();
        overlay->cleanup();
    }
    getActionManager().reset();
    getScheduler().reset();
    getEventDispatcher().reset();
    state.ended.clear();
    base::drainAutoreleasePool();

    state.deltaTime = 0;
    state.frames = 0;
    state.lastFrame = base::clock::monotonicSeconds();
    state.animating = true;
    state.ending = state.nextTakesNoTime = false;
}

}  // namespace engine
