#pragma once

#include <deque>
#include <string>
#include <thread>

#include <jni.h>

extern "C" void Java_org_engine_cpp_NativeUtils_addAssetPath(JNIEnv*, jclass, jstring, jstring);

/// As much of a Java virtual machine as the host's back end touches: a class "game/Phone" with some methods, found by
/// its loader alone, and counts of what has to be given back.
class FakeJava {
public:
    FakeJava();

    JNIEnv* environment() { return &_environment; }
    void callAddAssetPath(const std::string& key, const std::string& path);

    std::string noted;
    bool hasException = false;
    int attached = 0, openFrames = 0, globalReferences = 0;

private:
    const std::thread::id _home = std::this_thread::get_id();
    JNINativeInterface _functions{};
    JNIInvokeInterface _machineFunctions{};
    JNIEnv _environment{};
    JavaVM _machine{};
    std::deque<std::u16string> _texts;
};
