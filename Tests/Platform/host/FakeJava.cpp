#include "FakeJava.h"

#include <gtest/gtest.h>

#include "host/Java.h"

namespace {

FakeJava* java;
thread_local bool isAttached;

// Classes, objects and methods are the addresses of these names.
char phone[] = "game.Phone", loaderClass[] = "ClassLoader", loader[] = "the application's loader";
char methods[][48] = {"twice(I)I",
                      "echo(Ljava/lang/String;)Ljava/lang/String;",
                      "note(Ljava/lang/String;)V",
                      "fail()Ljava/lang/String;",
                      "none()Ljava/lang/String;",
                      "getClassLoader()Ljava/lang/ClassLoader;",
                      "loadClass(Ljava/lang/String;)Ljava/lang/Class;"};

template <class Reference>
Reference as(const void* object) {
    return static_cast<Reference>(const_cast<void*>(object));
}

std::nullptr_t raise() {
    EXPECT_FALSE(java->hasException) << "called with a pending exception";
    java->hasException = true;
    return nullptr;
}

jmethodID findMethod(JNIEnv*, jclass, const char* name, const char* signature) {
    for (char* method : methods) {
        if (std::string(method) == std::string(name) + signature) return reinterpret_cast<jmethodID>(method);
    }
    return raise();
}

const char* nameOf(jmethodID method) {
    return reinterpret_cast<const char*>(method);
}
const std::u16string& textOf(jobject text) {
    return *reinterpret_cast<const std::u16string*>(text);
}

}  // namespace

FakeJava::FakeJava() {
    java = this;
    _environment.functions = &_functions;
    _machine.functions = &_machineFunctions;

    _machineFunctions.GetEnv = [](JavaVM*, void** environment, jint) {
        *environment = java->environment();
        return std::this_thread::get_id() == java->_home || isAttached ? JNI_OK : JNI_EDETACHED;
    };
    _machineFunctions.AttachCurrentThreadAsDaemon = [](JavaVM*, JNIEnv** environment, void*) {
        *environment = java->environment();
        isAttached = true;
        return java->attached++, JNI_OK;
    };
    _machineFunctions.DetachCurrentThread = [](JavaVM*) { return java->attached--, JNI_OK; };

    JNINativeInterface& f = _functions;
    f.GetJavaVM = [](JNIEnv*, JavaVM** machine) { return *machine = &java->_machine, JNI_OK; };
    f.PushLocalFrame = [](JNIEnv*, jint) { return java->openFrames++, JNI_OK; };
    f.PopLocalFrame = [](JNIEnv*, jobject result) { return java->openFrames--, result; };
    f.NewGlobalRef = [](JNIEnv*, jobject object) { return java->globalReferences++, object; };
    f.DeleteGlobalRef = [](JNIEnv*, jobject) { java->globalReferences--; };
    f.ExceptionCheck = [](JNIEnv*) { return jboolean(java->hasException); };
    f.ExceptionClear = [](JNIEnv*) { java->hasException = false; };

    f.FindClass = [](JNIEnv*, const char* name) {
        const bool isVisible = !isAttached && std::string(name) == "game/Phone";
        return isVisible ? as<jclass>(phone) : raise();
    };
    f.GetObjectClass = [](JNIEnv*, jobject) { return as<jclass>(loaderClass); };
    f.GetMethodID = findMethod;
    f.GetStaticMethodID = findMethod;
    f.CallObjectMethodA = [](JNIEnv*, jobject, jmethodID method, const jvalue* arguments) -> jobject {
        if (std::string(nameOf(method)).starts_with("getClassLoader")) return as<jobject>(loader);
        return textOf(arguments->l) == u"game.Phone" ? as<jobject>(phone) : raise();
    };

    f.CallStaticIntMethodA = [](JNIEnv*, jclass, jmethodID, const jvalue* arguments) { return 2 * arguments->i; };
    f.CallStaticVoidMethodA = [](JNIEnv* environment, jclass, jmethodID, const jvalue* arguments) {
        java->noted = host::fromJava(environment, as<jstring>(arguments->l));
    };
    f.CallStaticObjectMethodA = [](JNIEnv*, jclass, jmethodID method, const jvalue* arguments) -> jobject {
        if (std::string(nameOf(method)).starts_with("fail")) return raise();
        return std::string(nameOf(method)).starts_with("echo") ? arguments->l : nullptr;
    };

    f.NewString = [](JNIEnv*, const jchar* units, jsize length) {
        java->_texts.emplace_back(units, units + length);
        return as<jstring>(&java->_texts.back());
    };
    f.NewStringUTF = [](JNIEnv*, const char* text) {
        const std::string_view letters = text;
        java->_texts.emplace_back(letters.begin(), letters.end());
        return as<jstring>(&java->_texts.back());
    };
    f.GetStringLength = [](JNIEnv*, jstring text) { return jsize(textOf(text).size()); };
    f.GetStringRegion = [](JNIEnv*, jstring text, jsize start, jsize length, jchar* units) {
        std::copy_n(textOf(text).begin() + start, length, units);
    };
}

void FakeJava::callAddAssetPath(const std::string& key, const std::string& path) {
    Java_org_engine_cpp_NativeUtils_addAssetPath(&_environment, as<jclass>(phone), host::toJava(&_environment, key),
                                                 host::toJava(&_environment, path));
}
