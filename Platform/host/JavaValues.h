#pragma once

#include <jni.h>

#include "host/Value.h"

/// Values as Java has them, and back. What is made for Java is a local reference; what comes from there may be null,
/// which is empty.
namespace host {

/// Everything that is made on the Java side while it lives is gone at its end.
class LocalFrame {
public:
    explicit LocalFrame(JNIEnv* environment, int references = 16);
    ~LocalFrame();
    LocalFrame(const LocalFrame&) = delete;

private:
    JNIEnv* _environment;
    bool _isOpen;
};

/// Answers whether there was an exception.
bool clearException(JNIEnv* environment);

/// Text in plain UTF-8, up to its first zero byte.
jstring toJava(JNIEnv* environment, const std::string& text);
jvalue toJavaValue(JNIEnv* environment, const Value& value);

std::string fromJava(JNIEnv* environment, jstring text);
Bytes bytesFromJava(JNIEnv* environment, jobject array);
Integers integersFromJava(JNIEnv* environment, jobject array);
Texts textsFromJava(JNIEnv* environment, jobject array);
TextMap mapFromJava(JNIEnv* environment, jobject map);
Records recordsFromJava(JNIEnv* environment, jobject array);

/// Whichever of those answers this type.
template <class T>
T fromJavaObject(JNIEnv* environment, jobject object) {
    if constexpr (std::same_as<T, std::string>) return fromJava(environment, static_cast<jstring>(object));
    if constexpr (std::same_as<T, Bytes>) return bytesFromJava(environment, object);
    if constexpr (std::same_as<T, Integers>) return integersFromJava(environment, object);
    if constexpr (std::same_as<T, Texts>) return textsFromJava(environment, object);
    if constexpr (std::same_as<T, TextMap>) return mapFromJava(environment, object);
    if constexpr (std::same_as<T, Records>) return recordsFromJava(environment, object);
}

}  // namespace host
