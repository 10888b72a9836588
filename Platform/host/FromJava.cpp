#include "base/Utf8.h"
#include "host/JavaValues.h"

namespace host {

namespace {

constexpr auto AnswersObject = "()Ljava/lang/Object;", AnswersText = "()Ljava/lang/String;";

jmethodID methodOf(JNIEnv* java, const char* className, const char* name, const char* signature) {
    const LocalFrame frame(java);
    return java->GetMethodID(java->FindClass(className), name, signature);
}

/// Null when there is no object, or the method throws.
jobject ask(JNIEnv* java, jobject object, const char* className, const char* name, const char* signature) {
    if (!object) return nullptr;
    const jobject answer = java->CallObjectMethod(object, methodOf(java, className, name, signature));
    return clearException(java) ? nullptr : answer;
}

std::string askText(JNIEnv* java, jobject object, const char* className, const char* name, const char* signature) {
    return fromJava(java, static_cast<jstring>(ask(java, object, className, name, signature)));
}

template <class Visit>
void forEachElement(JNIEnv* java, jobject object, Visit visit) {
    const auto array = static_cast<jobjectArray>(object);
    for (jsize i = 0, size = array ? java->GetArrayLength(array) : 0; i < size; ++i) {
        const LocalFrame frame(java);
        visit(java->GetObjectArrayElement(array, i));
    }
}

void readField(JNIEnv* java, jobject object, jobject field, Record& record) {
    constexpr auto Field = "java/lang/reflect/Field";
    constexpr jint Static = 8;
    const jint modifiers = java->CallIntMethod(field, methodOf(java, Field, "getModifiers", "()I"));
    if (clearException(java) || modifiers & Static) return;

    const std::string name = askText(java, field, Field, "getName", AnswersText);
    const jobject kind = ask(java, field, Field, "getType", "()Ljava/lang/Class;");
    const std::string type = askText(java, kind, "java/lang/Class", "getName", AnswersText);
    const jfieldID id = java->FromReflectedField(field);
    if (type == "int") record.numbers.emplace(name, java->GetIntField(object, id));
    if (type == "long") record.numbers.emplace(name, java->GetLongField(object, id));
    if (type == "java.lang.String")
        record.texts.emplace(name, fromJava(java, static_cast<jstring>(java->GetObjectField(object, id))));
}

Record readRecord(JNIEnv* java, jobject object) {
    Record record;
    for (jclass kind = java->GetObjectClass(object); kind; kind = java->GetSuperclass(kind)) {
        const jobject fields = ask(java, kind, "java/lang/Class", "getDeclaredFields", "()[Ljava/lang/reflect/Field;");
        forEachElement(java, fields, [&](jobject field) { readField(java, object, field, record); });
    }
    return record;
}

}  // namespace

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

Bytes bytesFromJava(JNIEnv* environment, jobject object) {
    if (!object) return {};
    const LocalFrame frame(environment);
    if (!environment->IsInstanceOf(object, environment->FindClass("[B"))) return {.isUnreadable = true};
    const auto array = static_cast<jbyteArray>(object);
    std::string data(size_t(environment->GetArrayLength(array)), '\0');
    environment->GetByteArrayRegion(array, 0, jsize(data.size()), reinterpret_cast<jbyte*>(data.data()));
    return {std::move(data)};
}

Integers integersFromJava(JNIEnv* environment, jobject object) {
    if (!object) return {};
    const auto array = static_cast<jintArray>(object);
    Integers numbers(size_t(environment->GetArrayLength(array)));
    environment->GetIntArrayRegion(array, 0, jsize(numbers.size()), numbers.data());
    return numbers;
}

Texts textsFromJava(JNIEnv* environment, jobject array) {
    Texts texts;
    forEachElement(environment, array,
                   [&](jobject text) { texts.push_back(fromJava(environment, static_cast<jstring>(text))); });
    return texts;
}

TextMap mapFromJava(JNIEnv* environment, jobject map) {
    constexpr auto Entry = "java/util/Map$Entry";
    const LocalFrame frame(environment);
    const jobject set = ask(environment, map, "java/util/Map", "entrySet", "()Ljava/util/Set;");
    TextMap pairs;
    forEachElement(environment, ask(environment, set, "java/util/Set", "toArray", "()[Ljava/lang/Object;"),
                   [&](jobject entry) {
                       const std::string key = askText(environment, entry, Entry, "getKey", AnswersObject);
                       pairs[key] = askText(environment, entry, Entry, "getValue", AnswersObject);
                   });
    return pairs;
}

Records recordsFromJava(JNIEnv* environment, jobject array) {
    Records records;
    forEachElement(environment, array, [&](jobject object) {
        if (object) records.push_back(readRecord(environment, object));
    });
    return records;
}

}  // namespace host
