#pragma once

#include <mutex>

#include "host/Host.h"
#include "host/JavaValues.h"
#include "host/MethodMap.h"

/// The Java side as it is on a phone.
namespace host {

/// Calls static methods of Java classes. Threads that Java doesn't know are made known and sign off when they end; Java
/// doesn't wait for them.
class JavaBackend : public Backend {
public:
    /// `environment` is that of a Java thread; its classes, among them `ownClass`, are found from all threads later on.
    JavaBackend(JNIEnv* environment, std::string_view ownClass);
    ~JavaBackend() override;

    std::optional<Value> call(const Method& method, std::span<const Value> arguments) override;

    /// This thread's. Null when Java takes no more threads.
    JNIEnv* environment() const;
    /// A local reference, or null. Unlike the environment's own search it sees the application's classes on any thread.
    jclass findClass(JNIEnv* environment, std::string_view name) const;

    /// What shows the game. It is held from now on.
    void setActivity(jobject activity);
    jobject activity() const { return _activity; }

private:
    struct KnownMethod {
        jclass owner = nullptr;
        jmethodID id = nullptr;
    };

    const KnownMethod* find(JNIEnv* environment, const Method& method);
    const KnownMethod* lookUp(JNIEnv* environment, const Method& method);

    JavaVM* _machine = nullptr;
    jobject _classLoader = nullptr, _activity = nullptr;
    jmethodID _loadClass = nullptr;

    std::mutex _mutex;
    MethodMap<KnownMethod> _methods;
};

/// For plain calls through Java's native interface. Null where the game doesn't run in Java.
std::shared_ptr<JavaBackend> java();

}  // namespace host
