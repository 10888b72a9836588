#pragma once

#include <memory>

#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

class ActionManager;
class Image;
class Node;
class EventDispatcher;
class Renderer;
class Scene;
class Scheduler;
class View;

/// Runs the program's scenes a frame at a time, and gives every scene what it works with.
///
/// A frame: input; posted work and jobs; actions; enter and exit of scenes; visit and draw; the after-draw event; the
/// release of what is no longer held.
class Director {
public:
    static Director& get();

    Scheduler& getScheduler() const;
    ActionManager& getActionManager() const;
    EventDispatcher& getEventDispatcher() const;
    Renderer& getRenderer() const;

    // ---- The window. Without one everything but drawing works.

    View* getView() const;
    void setView(View* view);

    /// What can be seen, in design units. Before a design size is set, the window's own size.
    Size getVisibleSize() const;
    Vec2 getVisibleOrigin() const { return {}; }
    Size getWinSize() const { return getVisibleSize(); }

    // ---- Scenes. The running scene is the new one at once; enter and exit come at the end of the frame's jobs and
    // actions. A scene that goes always gets its exit and clean-up, and lives to the end of the frame.

    /// Replaces the running scene, or starts with the first.
    void runWithScene(Scene* scene);
    void replaceScene(Scene* scene) { runWithScene(scene); }
    void pushScene(Scene* scene);
    /// Back to the scene below. Popping the last one ends the program.
    void popScene();
    Scene* getRunningScene() const;

    /// Shows a node in front of every scene, where it is touched first and outlives changes of scene. It is on stage at
    /// once, until it is removed from its parent.
    void addToOverlay(Node* node, int z);
    /// The parent of those nodes; null before the first.
    Node* getOverlay() const;

    // ---- Time

    float getAnimationInterval() const;
    void setAnimationInterval(float seconds);

    /// The frame's time step, the same all through the frame.
    float getDeltaTime() const;
    unsigned getTotalFrames() const;

    /// The next frame takes no time: after a long load, for instance.
    void setNextDeltaTimeZero();

    /// A stopped program draws nothing and runs no jobs; posted work waits.
    void stopAnimation();
    void startAnimation();
    bool isAnimating() const;

    /// In the window's title: frames, draw calls and vertices.
    void setDisplayStats(bool shown);

    // ---- The loop. `Application` calls these, and so do tests.

    /// Waits until the next frame is due, or moves a stepped clock on to it, and runs it.
    void playFrame();

    /// Runs a frame at once, with the time since the one before: at most 0.1 s, or what a stepped clock was moved.
    void runFrame();

    /// What is on the screen, drawn anew. Empty without a view.
    Image takePicture();

    /// Asks the program to end after this frame.
    void end();
    bool isEnding() const;

    /// Lets go of all scenes, jobs, actions and listeners, with exit and clean-up. Afterwards all starts anew.
    void reset();

private:
    Director();
    ~Director();

    struct State;
    std::unique_ptr<State> _state;
};

}  // namespace engine
