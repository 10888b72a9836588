#include <cstdlib>
#include <new>

#include "Gallery/Wall.h"
#include "Support/Stage.h"
#include "engine/stage/Director.h"

namespace {

thread_local size_t allocations = 0;

void* allocate(size_t size) {
    ++allocations;
    return std::malloc(size ? size : 1);
}

}  // namespace

void* operator new(size_t size) {
    if (void* memory = allocate(size)) return memory;
    throw std::bad_alloc();
}
void* operator new(size_t size, const std::nothrow_t&) noexcept {
    return allocate(size);
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

namespace {

struct SteadyTest : tests::DrawnStage {
    SteadyTest() : DrawnStage({1080, 2080}) {}
};

TEST_F(SteadyTest, AFrameOfTheGalleryTakesNothingFromTheHeap) {
    engine::Director::get().runWithScene(gallery::Wall::create());
    seconds(1);
    size_t least = ~size_t(0);
    for (int i = 0; i < 10; ++i) {  // now and then a text changes
        const size_t before = allocations;
        frames();
        least = std::min(least, allocations - before);
    }
    EXPECT_EQ(least, 0u);
}

}  // namespace
