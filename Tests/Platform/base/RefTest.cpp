/*
 * Counts destructor calls to check when reference-counted objects die: with the last RefPtr, or
 * when the autorelease pool drains. It also covers weak pointers, which answer null as soon as
 * destruction begins, and Ref as a virtual base.
 */
#include <gtest/gtest.h>

#include "base/Ref.h"

using namespace base;

namespace {

struct Thing : Ref {
    explicit Thing(int* deaths) : deaths(deaths) {}
    ~Thing() override { ++*deaths; }
    int* deaths;
};

struct Interface {
    virtual ~Interface() = default;
};
struct Second : Interface, virtual Ref {};

}  // namespace

TEST(Ref, LivesAsLongAsSomebodyHoldsIt) {
    int deaths = 0;
    {
        RefPtr<Thing> a = make<Thing>(&deaths);
        RefPtr<Thing> b = a;
        EXPECT_EQ(a->getReferenceCount(), 2u);
        a = nullptr;
        EXPECT_EQ(deaths, 0);
        // Assigns b the object it already holds; the count must not touch zero on the way.
        b = b.get();
        EXPECT_EQ(b->getReferenceCount(), 1u);
    }
    EXPECT_EQ(deaths, 1);
}

TEST(Ref, PoolReleasesAlsoWhatIsAddedWhileItDrains) {
    struct Chain : Ref {
        explicit Chain(int* deaths) : deaths(deaths) {}
        // Adds to the pool while it is being drained; the same drain must take this one too for
        // deaths to reach 1.
        ~Chain() override { (new Thing(deaths))->autorelease(); }
        int* deaths;
    };
    int deaths = 0;
    const size_t before = Ref::livingObjects();
    (new Chain(&deaths))->autorelease();
    drainAutoreleasePool();
    EXPECT_EQ(deaths, 1);
    EXPECT_EQ(Ref::livingObjects(), before);
}

TEST(Ref, WeakPointerNoticesTheEnd) {
    int deaths = 0;
    WeakPtr<Thing> weak;
    EXPECT_FALSE(weak);
    {
        RefPtr<Thing> thing = make<Thing>(&deaths);
        weak = thing;
        const WeakPtr<Thing> copy = weak;
        EXPECT_EQ(copy.get(), thing.get());
    }
    EXPECT_EQ(weak.get(), nullptr);

    // Nobody gets hold of an object that is being destroyed.
    struct Curious : Ref {
        ~Curious() override { EXPECT_FALSE(self); }
        WeakPtr<Curious> self;
    };
    const auto curious = make<Curious>();
    curious->self = curious.get();
}

TEST(Ref, MayBeHeldForAMomentWhileItIsDestroyed) {
    struct Farewell : Thing {
        using Thing::Thing;
        // The count goes up and back to zero inside the destructor, which must not start a second
        // destruction.
        ~Farewell() override { const RefPtr<Ref> held = this; }
    };
    int deaths = 0;
    make<Farewell>(&deaths);
    EXPECT_EQ(deaths, 1);
}

TEST(Ref, MayBeAVirtualSecondBase) {
    const auto second = make<Second>();
    Interface* plain = second.get();
    // Interface knows nothing of Ref, so the way from one to the other needs a cast at run time.
    EXPECT_EQ(dynamic_cast<Ref*>(plain), second.get());
}
