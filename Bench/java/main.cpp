// A call to Java against the bare native interface with a known method. Ends with 1 when it takes three times as long.

#include <cstdio>
#include <ctime>

#include "host/Java.h"

namespace {

constexpr int Calls = 100'000, Runs = 9;
constexpr double Limit = 3;

/// Nanoseconds of this thread's processor time for one call; the least of several runs.
double measure(const auto& call) {
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e9 + double(time.tv_nsec);
    };
    double least = INFINITY;
    for (int run = 0; run < Runs; ++run) {
        const double begin = now();
        for (int i = 0; i < Calls; ++i) {
            if (call() != 12) return INFINITY;
        }
        least = std::min(least, (now() - begin) / Calls);
    }
    return least;
}

bool compare(const char* what, const auto& ours, const auto& bare) {
    const double own = measure(ours), peer = measure(bare);
    const bool fits = own < Limit * peer;
    std::printf("%-16s %5.0f ns, bare %5.0f ns: %.2f times%s\n", what, own, peer, own / peer,
                fits ? "" : "   TOO MUCH");
    return fits;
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

    bool fits = compare(
        "with a number", [] { return host::call<int>("java/lang/Math", "abs", -12).value; },
        [&] { return java->CallStaticIntMethod(math, abs, -12); });
    fits &= compare(
        "with a text", [] { return host::call<int>("java/lang/Integer", "parseInt", "12").value; }, bareText);
    return fits ? 0 : 1;
}
