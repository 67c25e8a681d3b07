/*
 * Checks that an object outlives passing references to itself in its constructor and destructor,
 * and that weak references turn null with the last strong one.
 */
#include "engine/base/Ref.h"

using namespace engine;

namespace {

struct Thing : Object {
    Weak<Thing> self;
    Ref<Thing> child;
    Thing() { Ref<Thing> early(this); }
    ~Thing() override {
        Ref<Thing> late(this);
        EXPECT_EQ(self.get(), nullptr);
    }
};

TEST(Ref, KeepsAliveAndWeakSeesTheEnd) {
    const auto before = Object::liveCount();
    Weak<Thing> look;
    {
        auto thing = make<Thing>();
        thing->self = thing;
        thing->child = make<Thing>();
        look = thing;
        auto other = thing;
        // other still holds the object, so look must stay valid.
        thing = nullptr;
        EXPECT_EQ(look.get(), other.get());
    }
    EXPECT_FALSE(look);
    EXPECT_EQ(look.lock(), nullptr);
    EXPECT_EQ(Object::liveCount(), before);
}

}  // namespace
