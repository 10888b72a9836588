// A call to Java against the bare native interface with a known method. Ends with 1 when it takes three times as long.

#include "../Verdicts.h"
#include "host/Java.h"

namespace {

constexpr int Calls = 100'000, Runs = 9;
constexpr double Limit = 3;

/// Nanoseconds for one call; without end when its answer is wrong.
double measure(const auto& call) {
    bool isRight = true;
    const double time = bench::fastestOf(Runs, [&] {
        for (int i = 0; i < Calls; ++i) isRight &= call() == 12;
    });
    return isRight ? time * 1e6 / Calls : INFINITY;
}

void compare(const std::string& what, const auto& ours, const auto& bare) {
    bench::withinTimes("a call " + what + ", against the bare interface", measure(ours), Limit, measure(bare), "ns");
}

}  // namespace

int main() {
    JavaVM* machine = nullptr;
    JNIEnv* java = nullptr;
    JavaVMInitArgs arguments{JNI_VERSION_1_6};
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
