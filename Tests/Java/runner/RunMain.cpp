// Finds the game's main function and calls it, as SDL does it for its activity on a phone.

#include <dlfcn.h>
#include <jni.h>

extern "C" JNIEXPORT void JNICALL Java_runner_GameActivity_runMain(JNIEnv* java, jclass, jstring library) {
    const char* path = java->GetStringUTFChars(library, nullptr);
    void* game = dlopen(path, RTLD_NOW | RTLD_GLOBAL);
    java->ReleaseStringUTFChars(library, path);
    const auto main = game ? reinterpret_cast<int (*)(int, char**)>(dlsym(game, "SDL_main")) : nullptr;
    char name[] = "game", *arguments[] = {name, nullptr};
    if (main) main(1, arguments);
}
