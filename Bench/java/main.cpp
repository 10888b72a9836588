// A call to Java against the bare native interface with a known method. Ends with 1 when it takes three times as long.

#include "../Verdicts.h"
#include "host/Java.h"

namespace {

void compare(const std::string& what, const auto& ours, const auto& bare) {
    bool isRight = true;
    const auto manyTimes = [&isRight](const auto& call) {
        return [&isRight, call] {
            for (int i = 0; i < 100'000; ++i) isRight &= call() == 12;
        };
    };
    bench::race("100,000 calls " + what + ", against the bare interface", 3, manyTimes(ours), manyTimes(bare));
    bench::works("a call " + what, isRight);
}

}  // namespace

int main() {
    JavaVM* machine = nullptr;
    JNIEnv* java = nullptr;
    // New texts lie in a small piece of memory that stays warm: else the time is mostly that of fresh pages.
    JavaVMOption smallYouth{const_cast<char*>("-Xmn4m"), nullptr};
    JavaVMInitArgs arguments{JNI_VERSION_1_6, 1, &smallYouth, JNI_FALSE};
    if (JNI_CreateJavaVM(&machine, &java, &arguments) != JNI_OK) return 1;
    host::setBackend(std::make_shared<host::JavaBackend>(java, "java/lang/Integer"));

    const jclass math = java->FindClass("java/lang/Math"), integer = java->FindClass("java/lang/Integer");
    const jmethodID abs = java->GetStaticMethodID(math, "abs", "(I)I");
    const jmethodID parse = java->GetStaticMethodID(integer, "parseInt", "(Ljava/lang/String;)I");
    const auto bareText = [&] {
        const jstring text = java->NewStringUTF("12");
        const int number = java->CallStaticIntMethod(integer, parse, text);
        java->DeleteLocalRef(text);
        return number;
    };

    compare(
        "with a number", [] { return host::call<int>("java/lang/Math", "abs", -12).value; },
        [&] { return java->CallStaticIntMethod(math, abs, -12); });
    compare(
        "with a text", [] { return host::call<int>("java/lang/Integer", "parseInt", "12").value; }, bareText);
    return bench::hasFailed;
}
