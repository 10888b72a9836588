#pragma once

#include <jni.h>

#include "host/Host.h"

/// The Java side as it is on a phone.
namespace host {

/// Calls static methods of Java classes. Threads that Java doesn't know are made known and sign off when they end.
class JavaBackend : public Backend {
public:
    /// `environment` is that of a Java thread; its classes, among them `ownClass`, are found from all threads later on.
    JavaBackend(JNIEnv* environment, std::string_view ownClass);
    ~JavaBackend() override;

    std::optional<Value> call(const Method& method, std::span<const Value> arguments) override;

private:
    JNIEnv* environment() const;
    jclass findClass(JNIEnv* environment, std::string_view name) const;

    JavaVM* _machine = nullptr;
    jobject _classLoader = nullptr;
    jmethodID _loadClass = nullptr;
};

/// Text in plain UTF-8, "" for a null string; and back, as a local reference.
std::string fromJava(JNIEnv* environment, jstring text);
jstring toJava(JNIEnv* environment, std::string_view text);

}  // namespace host
