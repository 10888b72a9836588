/*
 * Builds Java's values out of C++ ones. `toJavaValue` picks the conversion by what the `Value`
 * holds: numbers are copied into the `jvalue`, while texts, arrays and maps become new local
 * references that the caller's frame has to release. Texts, alone or in arrays and maps, pass
 * through `toJava`, which ends them at the first zero and uses UTF-16 where ASCII isn't enough.
 */
#include <algorithm>

#include "base/Utf8.h"
#include "host/JavaValues.h"

namespace host {

namespace {

jobjectArray createJavaStringArray(JNIEnv* java, const Texts& texts) {
    const auto size = jsize(texts.size());
    const jobjectArray array = java->NewObjectArray(size, java->FindClass("java/lang/String"), nullptr);
    for (jsize i = 0; i < size && !java->ExceptionCheck(); ++i) {
        // A frame for each element frees its string at once; the array itself holds on to it. A
        // thousand texts would otherwise keep a thousand local references open.
        const LocalFrame frame(java);
        if (const jstring text = toJava(java, texts[size_t(i)])) java->SetObjectArrayElement(array, i, text);
    }
    return array;
}

/// An object that Java has no memory for becomes null, and its exception stays for the caller to find.
struct ToJavaValue {
    JNIEnv* java;

    jvalue operator()(std::monostate) { return {}; }
    jvalue operator()(bool value) { return {.z = jboolean(value)}; }
    jvalue operator()(int32_t value) { return {.i = value}; }
    jvalue operator()(int64_t value) { return {.j = value}; }
    jvalue operator()(float value) { return {.f = value}; }
    jvalue operator()(double value) { return {.d = value}; }
    jvalue operator()(const std::string& text) { return {.l = toJava(java, text)}; }
    jvalue operator()(const Texts& texts) { return {.l = createJavaStringArray(java, texts)}; }
    jvalue operator()(const Records&) { return {.l = nullptr}; }

    jvalue operator()(const Bytes& bytes) {
        const auto size = jsize(bytes.data.size());
        const jbyteArray array = java->NewByteArray(size);
        if (array) java->SetByteArrayRegion(array, 0, size, reinterpret_cast<const jbyte*>(bytes.data.data()));
        return {.l = array};
    }

    jvalue operator()(const Integers& numbers) {
        const jintArray array = java->NewIntArray(jsize(numbers.size()));
        if (array) java->SetIntArrayRegion(array, 0, jsize(numbers.size()), numbers.data());
        return {.l = array};
    }

    jvalue operator()(const TextMap& pairs) {
        const jclass kind = java->FindClass("java/util/HashMap");
        const jmethodID put =
            java->GetMethodID(kind, "put", "(Ljava/lang/Object;Ljava/lang/Object;)Ljava/lang/Object;");
        const jobject map = java->NewObject(kind, java->GetMethodID(kind, "<init>", "()V"));
        for (auto pair = pairs.begin(); pair != pairs.end() && !java->ExceptionCheck(); ++pair) {
            const LocalFrame frame(java);
            const jstring key = toJava(java, pair->first);
            // Without a key nothing more is made, since its exception is pending; the loop then
            // ends at its check.
            if (const jstring value = key ? toJava(java, pair->second) : nullptr)
                java->CallObjectMethod(map, put, key, value);
        }
        return {.l = map};
    }
};

// A point below 0x10000 is one unit, a higher one a surrogate pair. For 0x1F600, 0xF600 >> 10 is
// 0x3D and gives 0xD83D; the low ten bits are 0x200 and give 0xDE00.
void appendUnits(std::vector<jchar>& units, char32_t point) {
    if (point < 0x10000) return units.push_back(jchar(point));
    units.push_back(jchar(0xD800 + ((point - 0x10000) >> 10)));
    units.push_back(jchar(0xDC00 + (point & 0x3FF)));
}

}  // namespace

jstring toJava(JNIEnv* environment, const std::string& text) {
    const std::string_view whole = upToZero(text);
    // Java's own UTF-8 writes these letters like ours, and ends at a zero as well.
    if (std::ranges::all_of(whole, [](char letter) { return uint8_t(letter) < 128; }))
        return environment->NewStringUTF(text.c_str());
    // `NewStringUTF` expects points above 0xFFFF as two surrogates of three bytes each, unlike
    // plain UTF-8, so other text goes in as UTF-16.
    std::vector<jchar> units;
    // The points are taken without a check, which relies on the mended text being valid.
    const std::u32string points = *base::toCodePoints(base::mendUtf8(whole));
    for (const char32_t point : points) appendUnits(units, point);
    return environment->NewString(units.data(), jsize(units.size()));
}

jvalue toJavaValue(JNIEnv* environment, const Value& value) {
    return std::visit(ToJavaValue{environment}, value);
}

}  // namespace host
