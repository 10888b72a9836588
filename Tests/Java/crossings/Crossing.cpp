#include "Crossing.h"

#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/tools/ThreadPool.h"
#include "host/Entry.h"

namespace {

std::function<void()> waitingWork;

void runWork() {
    std::exchange(waitingWork, nullptr)();
}

bool runTests() {
    testing::InitGoogleTest();
    return RUN_ALL_TESTS() == 0 && testing::UnitTest::GetInstance()->successful_test_count() > 0;
}

}  // namespace

HOST_ENTRY(Java_runner_Cross_runTests, runTests, 0);
HOST_ENTRY(Java_runner_Cross_runWork, runWork, 0);

namespace crossing {

std::string takeCalls() {
    return host::call<std::string>("runner/Calls", "take");
}

void expectCall(const std::string& heard, const std::function<void()>& call) {
    const auto check = [&] {
        takeCalls();
        call();
        EXPECT_EQ(takeCalls(), heard);
    };
    HollixSDK::ThreadPool::shared().submit(0, check).get();
    check();
}

void onJavaThread(std::function<void()> work) {
    waitingWork = std::move(work);
    host::call("runner/Cross", "runWorkOnJavaThread");
}

void frame() {
    engine::Director::get().playFrame();
}

}  // namespace crossing
