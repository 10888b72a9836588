#include <latch>

#include <unistd.h>

#include "Support/Sdk/Sdk.h"
#include "hollix_sdk/HolliXClass/tools/ThreadPool.h"

namespace {

using HollixSDK::ThreadPool;
using ThreadPoolTest = Sdk;

TEST_F(ThreadPoolTest, OneOfItsOwnRunsAllItsTasksByPriority) {
    launch([] {
        std::string order;
        std::latch submitted(1);
        std::future<int> sum, failure;
        {
            ThreadPool pool(1);
            pool.submit(9, [&] { submitted.wait(); });
            failure = pool.submit(5, []() -> int { throw std::runtime_error("no"); });
            for (const auto& [priority, name] : {std::pair{0, 'a'}, {1, 'b'}, {0, 'c'}})
                pool.submit(
                    priority, [&](char letter) { order += letter; }, name);
            sum = pool.submit(
                0, [](int a, const std::unique_ptr<int>& b) { return a + *b; }, 1, std::make_unique<int>(2));
            submitted.count_down();
        }
        EXPECT_EQ(order, "bac");
        EXPECT_EQ(sum.get(), 3);
        EXPECT_THROW(failure.get(), std::runtime_error);
    });
}

TEST_F(ThreadPoolTest, TheProgramEndsWithoutTheSharedOnesTasks) {
    launch([] {
        static std::latch running(2);
        for (int i = 0; i < 2; ++i) {
            ThreadPool::shared().submit(0, [] {
                running.count_down();
                while (true) pause();
            });
        }
        ThreadPool::shared().submit(0, [] { _exit(1); });
        running.wait();
    });
}

}  // namespace
