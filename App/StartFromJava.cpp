// The game inside a Java program, which drives it through the natives of "org/engine/cpp/Engine". The thread that calls
// `start` is the main thread, and calls all the others.

#include <clocale>
#include <cstdlib>

#include "base/Log.h"
#include "drovik/script/QuiverTreeDebugObserver.h"
#include "engine/events/EventDispatcher.h"
#include "engine/stage/Director.h"
#include "engine/stage/Run.h"
#include "host/Entry.h"
#include "host/Java.h"
#include "net/Certificates.h"
#include "start/AppDelegate.h"

using engine::Director;

namespace {

// Plain pointers: a process that ends without `end` must not tear the game down on some other thread.
AppDelegate* application = nullptr;  ///< Until it is launched.
engine::Run* run = nullptr;

/// From here on the host may announce folders.
void startUpHook(JNIEnv*) {
    base::log::debug("main", "startUpHook");
    logScriptErrors();
    application = new AppDelegate;
}

void end() {
    delete std::exchange(run, nullptr);
}

/// As fractions of the window: all of it, unless the host tells the size in pixels of the middle that nothing covers.
engine::Size findSafeArea(int width, int height) {
    const host::Integers safe = host::call<host::Integers>(host::NativeUtils, "getSafeArea");
    const bool isInside = safe.size() == 2 && safe[0] > 0 && safe[0] <= width && safe[1] > 0 && safe[1] <= height;
    return isInside ? engine::Size(float(safe[0]) / float(width), float(safe[1]) / float(height)) : engine::Size(1, 1);
}

/// A process has one game, and starts it once.
bool start(const std::string& assetsFolder, const std::string& dataFolder, int width, int height) {
    std::setlocale(LC_ALL, "C");  // a Java VM takes over the user's, which may read and write numbers with a comma
    if (!application || assetsFolder.empty() || dataFolder.empty() || width < 1 || height < 1) return false;
    const char* video = std::getenv("SDL_VIDEODRIVER");
    engine::View::setup().offscreen = video && video == std::string_view("offscreen");
    engine::View::setup().size = {float(width), float(height)};
    engine::View::setup().safeArea = findSafeArea(width, height);
    if (!engine::Run::prepare(dataFolder, assetsFolder)) return false;
    net::rootCertificates = host::call<std::string>(host::NativeUtils, "getRootCertificates");
    run = new engine::Run(std::unique_ptr<AppDelegate>(std::exchange(application, nullptr)));
    if (!run->isLaunched()) end();
    return run;
}

/// Waits until the frame is due. False once the game has ended.
bool frame() {
    if (!run || Director::get().isEnding()) return false;
    Director::get().playFrame();
    return !Director::get().isEnding();
}

/// In pixels of the size given at the start, from the top left.
void touch(int phase, int finger, float x, float y) {
    enum Phase { Began, Moved, Ended, Cancelled };
    if (!run || engine::Application::get()->isInBackground()) return;
    const engine::Size pixels = engine::View::setup().size, design = Director::get().getVisibleSize();
    const engine::Vec2 place(x / pixels.width * design.width, (1 - y / pixels.height) * design.height);
    engine::EventDispatcher& fingers = engine::EventDispatcher::get();
    if (phase == Began) fingers.touchBegan(finger, place);
    if (phase == Moved) fingers.touchMoved(finger, place);
    if (phase == Ended) fingers.touchEnded(finger, place);
    if (phase == Cancelled) fingers.touchCancelled(finger);
}

void pauseGame() {
    if (run) engine::Application::get()->enterBackground();
}

void resumeGame() {
    if (run) engine::Application::get()->enterForeground();
}

}  // namespace

extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
    JNIEnv* environment = nullptr;
    if (machine->GetEnv(reinterpret_cast<void**>(&environment), JNI_VERSION_1_6) != JNI_OK) return JNI_ERR;
    host::setBackend(std::make_shared<host::JavaBackend>(environment, "org/engine/cpp/Engine"));
    startUpHook(environment);
    return JNI_VERSION_1_6;
}

/// SDL's activity calls this on a thread that it keeps for the game.
extern "C" JNIEXPORT int SDL_main(int, char**) {
    const bool isThere = host::call("org/engine/cpp/Engine", "run").found;
    if (!isThere) base::log::error("start", "org.engine.cpp.Engine has no static method \"void run()\".");
    return isThere ? 0 : 1;
}

extern "C" JNIEXPORT jboolean JNICALL Java_org_engine_cpp_Engine_start(JNIEnv* environment, jclass, jobject activity,
                                                                       jstring assetsFolder, jstring dataFolder,
                                                                       jint width, jint height) {
    if (application) host::java()->setActivity(activity);
    return start(host::fromJava(environment, assetsFolder), host::fromJava(environment, dataFolder), width, height);
}

HOST_ENTRY(Java_org_engine_cpp_Engine_frame, frame, 0);
HOST_ENTRY(Java_org_engine_cpp_Engine_touch, touch, 4);
HOST_ENTRY(Java_org_engine_cpp_Engine_pause, pauseGame, 0);
HOST_ENTRY(Java_org_engine_cpp_Engine_resume, resumeGame, 0);
HOST_ENTRY(Java_org_engine_cpp_Engine_end, end, 0);
