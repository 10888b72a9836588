#include "host/Java.h"

#include "base/Log.h"
#include "base/Utf8.h"

namespace host {

namespace {

/// Everything that a call makes on the Java side is gone at its end.
class LocalFrame {
public:
    LocalFrame(JNIEnv* environment, size_t references) : _environment(environment) {
        _open = environment->PushLocalFrame(jint(references)) == 0;
    }
    ~LocalFrame() {
        if (_open) _environment->PopLocalFrame(nullptr);
    }
    LocalFrame(const LocalFrame&) = delete;

private:
    JNIEnv* _environment;
    bool _open;
};

/// Answers whether there was an exception.
bool clearException(JNIEnv* environment) {
    if (!environment->ExceptionCheck()) return false;
    environment->ExceptionClear();
    return true;
}

struct ToJavaValue {
    JNIEnv* environment;

    jvalue operator()(std::monostate) { return {}; }
    jvalue operator()(bool value) { return {.z = jboolean(value)}; }
    jvalue operator()(int32_t value) { return {.i = value}; }
    jvalue operator()(int64_t value) { return {.j = value}; }
    jvalue operator()(float value) { return {.f = value}; }
    jvalue operator()(double value) { return {.d = value}; }
    jvalue operator()(const std::string& value) { return {.l = toJava(environment, value)}; }
};

Value callStatic(JNIEnv* e, jclass owner, jmethodID method, char result, const jvalue* arguments) {
    switch (result) {
        case 'Z':
            return toValue(bool(e->CallStaticBooleanMethodA(owner, method, arguments)));
        case 'I':
            return toValue(int32_t(e->CallStaticIntMethodA(owner, method, arguments)));
        case 'J':
            return toValue(int64_t(e->CallStaticLongMethodA(owner, method, arguments)));
        case 'F':
            return toValue(e->CallStaticFloatMethodA(owner, method, arguments));
        case 'D':
            return toValue(e->CallStaticDoubleMethodA(owner, method, arguments));
        case 'L': {
            const auto text = static_cast<jstring>(e->CallStaticObjectMethodA(owner, method, arguments));
            return e->ExceptionCheck() ? Value() : toValue(fromJava(e, text));
        }
        default:
            e->CallStaticVoidMethodA(owner, method, arguments);
            return {};
    }
}

/// Signs a thread off when it ends, if it was signed on here.
struct SignedOn {
    JavaVM* machine = nullptr;
    ~SignedOn() {
        if (machine) machine->DetachCurrentThread();
    }
};

}  // namespace

JavaBackend::JavaBackend(JNIEnv* environment, std::string_view ownClass) {
    environment->GetJavaVM(&_machine);
    // A thread of ours sees only the system's classes; the loader of a class of the application sees them all.
    LocalFrame frame(environment, 8);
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
    if (JNIEnv* own = _classLoader ? environment() : nullptr) own->DeleteGlobalRef(_classLoader);
}

JNIEnv* JavaBackend::environment() const {
    void* known = nullptr;
    if (_machine->GetEnv(&known, JNI_VERSION_1_6) == JNI_OK) return static_cast<JNIEnv*>(known);
    JNIEnv* fresh = nullptr;
    if (_machine->AttachCurrentThread(&fresh, nullptr) != JNI_OK) return nullptr;
    static thread_local SignedOn thread;
    thread.machine = _machine;
    return fresh;
}

jclass JavaBackend::findClass(JNIEnv* environment, std::string_view name) const {
    std::string plain(name);
    const jclass known = environment->FindClass(plain.c_str());
    if (!clearException(environment) && known) return known;
    if (!_classLoader) return nullptr;

    std::replace(plain.begin(), plain.end(), '/', '.');
    const jvalue argument{.l = toJava(environment, plain)};
    const jobject loaded = environment->CallObjectMethodA(_classLoader, _loadClass, &argument);
    return clearException(environment) ? nullptr : static_cast<jclass>(loaded);
}

std::optional<Value> JavaBackend::call(const Method& method, std::span<const Value> arguments) {
    JNIEnv* own = environment();
    if (!own) return std::nullopt;
    clearException(own);
    LocalFrame frame(own, arguments.size() + 4);

    const std::string name(method.name);
    const jclass owner = findClass(own, method.className);
    const jmethodID id = owner ? own->GetStaticMethodID(owner, name.c_str(), method.signature.c_str()) : nullptr;
    if (clearException(own) || !id) return std::nullopt;

    std::vector<jvalue> values;
    for (const Value& argument : arguments) values.push_back(std::visit(ToJavaValue{own}, argument));
    const char result = method.signature[method.signature.find(')') + 1];
    Value answer = callStatic(own, owner, id, result, values.data());
    if (clearException(own)) {
        base::log::error("Host", "%s threw an exception", name.c_str());
        answer.emplace<std::monostate>();
    }
    return answer;
}

std::string fromJava(JNIEnv* environment, jstring text) {
    if (!text) return "";
    std::vector<jchar> units(size_t(environment->GetStringLength(text)));
    environment->GetStringRegion(text, 0, jsize(units.size()), units.data());

    std::string result;
    for (size_t i = 0; i < units.size(); ++i) {
        char32_t point = units[i];
        const bool isPair = (point & 0xFC00) == 0xD800 && i + 1 < units.size() && (units[i + 1] & 0xFC00) == 0xDC00;
        if (isPair) point = 0x10000 + ((point - 0xD800) << 10) + (units[++i] - 0xDC00);
        base::appendUtf8(result, point);
    }
    return result;
}

jstring toJava(JNIEnv* environment, std::string_view text) {
    const std::u32string points = *base::toCodePoints(base::mendUtf8(text));
    std::vector<jchar> units;
    for (const char32_t point : points) {
        if (point < 0x10000) {
            units.push_back(jchar(point));
        } else {
            units.push_back(jchar(0xD800 + ((point - 0x10000) >> 10)));
            units.push_back(jchar(0xDC00 + (point & 0x3FF)));
        }
    }
    return environment->NewString(units.data(), jsize(units.size()));
}

}  // namespace host
