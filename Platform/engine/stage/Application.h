#pragma once

#include <string>

#include "engine/stage/View.h"

namespace engine {

/// The program itself. A subclass brings its start and end; the constructor makes it the one application.
class Application {
public:
    Application();
    /// The end of the program.
    virtual ~Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;

    /// Null before one is made and after it has ended.
    static Application* get();

    // ---- In the order of a program's life. On the desktop a minimised window is the background.

    /// Before the drawing surface exists: the place to ask for its bits.
    virtual void initGLContextAttrs() {}
    void setGLContextAttrs(const SurfaceAttributes& attributes) { View::setup().surface = attributes; }

    /// False ends the program.
    virtual bool applicationDidFinishLaunching() = 0;
    virtual void applicationDidBecomeActive() {}
    virtual void applicationDidEnterBackground() {}
    virtual void applicationWillEnterForeground() {}

    /// The phone's language, such as "zh-Hans" or "en".
    static std::string getCurrentLanguageCode();
    /// The phone's language by the engine's number: "zh" is 1, "fr" 2, and so on to 24. English and all others are 0.
    static int getCurrentLanguage();

    /// Has the phone open a link. False when it can't.
    static bool openURL(const std::string& url);
    /// Has the phone show a text with one button. Returns at once.
    static void showMessageBox(const std::string& text, const std::string& title);

    // ---- The program's life, as its surroundings report it.

    bool launch();
    void enterBackground();
    void enterForeground();
    bool isInBackground() const { return _background; }

private:
    bool _background = false;
};

}  // namespace engine
