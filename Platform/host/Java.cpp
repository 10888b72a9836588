/*
 * Carries calls out on Java's side through its native interface. `JavaBackend::call` gets the
 * thread's environment, takes the method from the map or looks it up, turns the arguments into
 * Java's values, and picks the interface function by the result's type letter. An exception from a
 * conversion or from the method stays pending on the way back, until `call` clears it and answers
 * an empty value. Calls share the map of found methods and use it under `_mutex`; the class loader
 * is fetched once, in the constructor, for threads whose own search fails.
 */
#include "host/Java.h"

#include "base/Log.h"

namespace host {

namespace {

// The exception is checked before anything is read from the object, since few interface functions
// may run while one is pending. Whatever type isn't named here is taken for a String, so a new
// object type needs its own line.
Value fromJavaResult(JNIEnv* java, jobject object, std::string_view type) {
    if (!object || java->ExceptionCheck()) return {};
    if (type == "[B") return bytesFromJava(java, object);
    if (type == "[I") return integersFromJava(java, object);
    if (type == "[Ljava/lang/String;") return textsFromJava(java, object);
    if (type == "[Ljava/lang/Object;") return recordsFromJava(java, object);
    if (type == "Ljava/util/Map;") return mapFromJava(java, object);
    return fromJava(java, static_cast<jstring>(object));
}

Value callStatic(JNIEnv* java, jclass owner, jmethodID method, std::string_view result, const jvalue* arguments) {
    switch (result.front()) {
        case 'V':
            java->CallStaticVoidMethodA(owner, method, arguments);
            return {};
        case 'Z':
            // The casts give exactly the types that `Value` can hold; Java's own boolean is an
            // unsigned byte, which is none of them.
            return toValue(bool(java->CallStaticBooleanMethodA(owner, method, arguments)));
        case 'I':
            return toValue(int32_t(java->CallStaticIntMethodA(owner, method, arguments)));
        case 'J':
            return toValue(int64_t(java->CallStaticLongMethodA(owner, method, arguments)));
        case 'F':
            return toValue(java->CallStaticFloatMethodA(owner, method, arguments));
        case 'D':
            return toValue(java->CallStaticDoubleMethodA(owner, method, arguments));
        default:
            return fromJavaResult(java, java->CallStaticObjectMethodA(owner, method, arguments), result);
    }
}

bool hasObjects(std::string_view signature) {
    return std::ranges::any_of(signature, [](char letter) { return letter == 'L' || letter == '['; });
}

/// Leaves the exception, if there is one.
Value callWith(JNIEnv* java, jclass owner, jmethodID id, std::string_view signature, std::span<const Value> arguments) {
    std::optional<LocalFrame> frame;
    // Conversions leave local references, which would pile up on a thread that doesn't return to
    // Java. Three arguments ask for room for 2 * 3 + 2 = 8; a signature like "(IZ)V" makes no
    // objects and skips the frame.
    if (hasObjects(signature)) frame.emplace(java, 2 * int(arguments.size()) + 2);
    jvalue values[MostArguments];
    for (size_t i = 0; i < arguments.size(); ++i) {
        values[i] = toJavaValue(java, arguments[i]);
        // A failed conversion leaves an exception, and the method mustn't be called with one
        // pending.
        if (frame && java->ExceptionCheck()) return {};
    }
    // For "(I)[B" this hands on "[B". The result is a C++ value before the frame closes and takes
    // the Java object with it.
    return callStatic(java, owner, id, signature.substr(signature.find(')') + 1), values);
}

/// Signs a thread off when it ends, if it was signed on here.
struct SignedOn {
    JavaVM* machine = nullptr;
    ~SignedOn() {
        if (machine) machine->DetachCurrentThread();
    }
};

}  // namespace

LocalFrame::LocalFrame(JNIEnv* environment, int references)
    : _environment(environment), _isOpen(environment->PushLocalFrame(references) == 0) {}

LocalFrame::~LocalFrame() {
    // After a failed push, popping would close the caller's frame instead.
    if (_isOpen) _environment->PopLocalFrame(nullptr);
}

bool clearException(JNIEnv* environment) {
    if (!environment->ExceptionCheck()) return false;
    environment->ExceptionClear();
    return true;
}

JavaBackend::JavaBackend(JNIEnv* environment, std::string_view ownClass) {
    environment->GetJavaVM(&_machine);
    // A thread of ours sees only the system's classes; the loader of a class of the application sees them all.
    const LocalFrame frame(environment);
    const jclass own = environment->FindClass(std::string(ownClass).c_str());
    if (clearException(environment) || !own) return;
    const jmethodID getLoader =
        environment->GetMethodID(environment->GetObjectClass(own), "getClassLoader", "()Ljava/lang/ClassLoader;");
    const jobject loader = environment->CallObjectMethodA(own, getLoader, nullptr);
    if (clearException(environment) || !loader) return;
    _loadClass = environment->GetMethodID(environment->GetObjectClass(loader), "loadClass",
                                          "(Ljava/lang/String;)Ljava/lang/Class;");
    _classLoader = environment->NewGlobalRef(loader);
}

JavaBackend::~JavaBackend() {
    JNIEnv* own = environment();
    if (!own) return;
    for (const auto& [key, method] : _methods) own->DeleteGlobalRef(method.owner);
    if (_activity) own->DeleteGlobalRef(_activity);
    if (_classLoader) own->DeleteGlobalRef(_classLoader);
}

JNIEnv* JavaBackend::environment() const {
    void* known = nullptr;
    if (_machine->GetEnv(&known, JNI_VERSION_1_6) == JNI_OK) return static_cast<JNIEnv*>(known);
    JNIEnv* fresh = nullptr;
    if (_machine->AttachCurrentThreadAsDaemon(&fresh, nullptr) != JNI_OK) return nullptr;
    // Reached just by threads attached here, so a thread that Java already knew isn't detached.
    // Later calls on this thread end at `GetEnv` above.
    static thread_local SignedOn thread;
    thread.machine = _machine;
    return fresh;
}

jclass JavaBackend::findClass(JNIEnv* environment, std::string_view name) const {
    std::string plain(name);
    const jclass known = environment->FindClass(plain.c_str());
    if (!clearException(environment) && known) return known;
    if (!_classLoader) return nullptr;

    // `loadClass` wants dots: "org/engine/cpp/NativeUtils" becomes "org.engine.cpp.NativeUtils".
    std::replace(plain.begin(), plain.end(), '/', '.');
    const jvalue argument{.l = toJava(environment, plain)};
    const jobject loaded = environment->CallObjectMethodA(_classLoader, _loadClass, &argument);
    return clearException(environment) ? nullptr : static_cast<jclass>(loaded);
}

void JavaBackend::setActivity(jobject activity) {
    JNIEnv* own = environment();
    if (_activity) own->DeleteGlobalRef(_activity);
    _activity = activity ? own->NewGlobalRef(activity) : nullptr;
}

const JavaBackend::KnownMethod* JavaBackend::find(JNIEnv* environment, const Method& method) {
    {
        const std::lock_guard guard(_mutex);
        // The pointer may outlive the lock, since the map's entries don't move and none is removed
        // before the destructor.
        if (const auto known = _methods.find(method); known != _methods.end()) return &known->second;
    }
    return lookUp(environment, method);  // without the lock: a class that is loaded now may call in
}

const JavaBackend::KnownMethod* JavaBackend::lookUp(JNIEnv* environment, const Method& method) {
    const LocalFrame frame(environment);
    const MethodKey key(method);
    const jclass owner = findClass(environment, method.className);
    const jmethodID id =
        owner ? environment->GetStaticMethodID(owner, key.name.c_str(), key.signature.c_str()) : nullptr;
    if (clearException(environment) || !id) return nullptr;

    const std::lock_guard guard(_mutex);
    // Two threads may look up the same method at once. The first entry stays, and the second
    // thread makes no further global reference.
    const auto [known, isNew] = _methods.try_emplace(key);
    if (isNew) known->second = {static_cast<jclass>(environment->NewGlobalRef(owner)), id};
    return &known->second;
}

std::optional<Value> JavaBackend::call(const Method& method, std::span<const Value> arguments) {
    JNIEnv* own = environment();
    if (!own) return std::nullopt;
    // An exception left by earlier code would forbid the lookups that follow, so it is dropped
    // here.
    clearException(own);
    const KnownMethod* known = find(own, method);
    if (!known) return std::nullopt;

    Value answer = callWith(own, known->owner, known->id, method.signature, arguments);
    if (!clearException(own)) return answer;
    base::log::error("Host", "%s threw an exception", std::string(method.name).c_str());
    // Empty rather than nothing: the method exists, so `found` is still true in the caller's
    // `Answer`.
    return Value();
}

std::shared_ptr<JavaBackend> java() {
    return std::dynamic_pointer_cast<JavaBackend>(backend());
}

}  // namespace host
