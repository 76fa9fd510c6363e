/*
 * Checks how objects, references, callbacks and the Any value behave when an object ends. An
 * object lives in a numbered slot that is used again, and a reference to an ended one throws when
 * it is used but keeps its identity. Callbacks and listeners depend on the life of their receiver,
 * and Any notices when the object it refers to is gone.
 */
#include "engine/base/Any.h"
#include "engine/base/Callback.h"
#include "engine/base/Create.h"
#include "tests/World.h"

#include <unordered_map>

using namespace engine;

namespace {

class Noisy { // an interface
public:
    virtual ~Noisy() = default;
    virtual int Volume() const = 0;
};

// Has two bases, so a reference to Noisy points at another part of the object than one to Bell and
// has to be converted both ways.
class Bell : public Object, public Noisy {
public:
    int rings = 0;
    std::string heard;
    int constructed = 0;
    void Constructed() override { ++constructed; }
    int Volume() const override { return 5; }
    void Ring(int times) { rings += times; }
    void Ring(int times, const std::string& text) {
        rings += times;
        heard += text;
    }
    void RingOut() { DestroyNow(this), ++rings; } // goes on after its own end
};

class ObjectTest : public World {};

TEST_F(ObjectTest, ReferencesOutliveTheObject) {
    auto bell = Create<Bell>();
    EXPECT_EQ(bell->constructed, 1);
    Ref<Noisy> noisy = bell;
    EXPECT_EQ(noisy->Volume(), 5);
    EXPECT_EQ(noisy.As<Bell>(), bell);
    // The key has to keep its hash after the bell's end, or the entry couldn't be found below.
    std::unordered_map<Ref<Object>, int> table{{bell, 7}};

    Destroy(bell);
    EXPECT_TRUE(bell) << "works until the frame ends";
    DestroyPending();
    EXPECT_FALSE(bell || noisy);
    EXPECT_EQ(bell, nullptr);
    EXPECT_NE(bell, Ref<Bell>()) << "still tells who it was";
    auto next = Create<Bell>(); // in the same slot
    // Both share a slot, so equality can't rest on the slot's number alone.
    EXPECT_EQ(next.Id().slot, bell.Id().slot);
    EXPECT_NE(next, bell);
    EXPECT_EQ(table.at(bell), 7);
    EXPECT_FALSE(table.contains(next));
    EXPECT_THROW(bell->Ring(1), EmptyReference);
    EXPECT_THROW(Ref<Bell>()->Ring(1), EmptyReference);
    EXPECT_THROW(Bell(), Error) << "only Create makes objects";
}

TEST_F(ObjectTest, CallbacksAreEqualByReceiverAndMethod) {
    auto a = Create<Bell>(), b = Create<Bell>();
    Callback<int> ringA(a.Get(), &Bell::Ring);
    EXPECT_EQ(ringA, Callback<int>(a.Get(), &Bell::Ring));
    EXPECT_EQ(ringA.Hash(), Callback<int>(a.Get(), &Bell::Ring).Hash());
    EXPECT_NE(ringA, Callback<int>(b.Get(), &Bell::Ring));
    // A closure has no method to compare. It equals its own copies, while another one with the
    // same text is different.
    Callback<int> closure(a.Get(), [](int) {});
    EXPECT_EQ(closure, Callback<int>(closure));
    EXPECT_NE(closure, Callback<int>(a.Get(), [](int) {}));

    Listeners<int> ring;
    ring.Add(ringA);
    ring.Add({b.Get(), &Bell::Ring});
    // Added and removed while it rings: this counts from the next time.
    ring.Add({a.Get(), [&](int times) {
                  ring.Remove({b.Get(), &Bell::Ring});
                  ring.Add({a.Get(), [=](int) { a->rings += 100 * times; }});
              }});
    ring(2);
    EXPECT_EQ(a->rings, 2);
    EXPECT_EQ(b->rings, 2);
    ring(1);
    // The first call left 2 and added the inner closure, which keeps times = 2. The second adds 1
    // and then 100 * 2, so 203. What is added during the second call would count from a third.
    EXPECT_EQ(a->rings, 203);
    EXPECT_EQ(b->rings, 2);
    DestroyNow(a);
    ring(1); // nobody is left to hear it
    EXPECT_FALSE(ringA.IsAlive());
}

struct Letter : Record {
    int reads = 0;
};

TEST_F(ObjectTest, WhoIsGoneIsNoListenerAnyMore) {
    Listeners<int> ring;
    for (int visit = 0; visit < 3; ++visit) {
        auto bell = Create<Bell>();
        ring.Add({bell.Get(), &Bell::Ring});
        DestroyNow(bell);
    }
    auto stays = Create<Bell>();
    ring.Add({stays.Get(), &Bell::Ring});
    // Three bells were added and ended before this one, and none of them is counted.
    EXPECT_EQ(ring.Count(), 1u);
    ring(2);
    EXPECT_EQ(stays->rings, 2);
}

TEST_F(ObjectTest, CallbacksKeepTheRecordThatTheyAreFor) {
    auto letter = Create<Letter>();
    int reads = 0;
    // The closure holds a plain pointer, which doesn't keep the letter alive. The receiver that is
    // passed first has to do that once the test drops its own reference.
    Callback<> callback(letter.Get(), [&reads, read = letter.Get()] { reads = ++read->reads; });
    letter = nullptr;
    callback(); // the sanitizer watches
    EXPECT_EQ(reads, 1);
}

TEST_F(ObjectTest, MayEndItselfInTheMiddleOfACall) {
    auto bell = Create<Bell>();
    Callback<> ringOut(bell.Get(), &Bell::RingOut);
    // RingOut still writes to rings after DestroyNow, so the memory has to last until the call
    // returns. The count of 0 below shows that it isn't held any longer than needed.
    EXPECT_TRUE(Guarded("a test", [&] { ringOut(); })); // the sanitizer watches
    EXPECT_FALSE(bell);
    EXPECT_EQ(Object::Count(), 0);
}

// Whoever was made later may lean on those before, also in a slot that was free again.
TEST_F(ObjectTest, WhenEverythingEndsTheYoungestGoFirst) {
    struct Guest : Object {
        Guest(char name, std::string& left) : name(name), left(left) {}
        void Ending() override { left += name; }
        char name;
        std::string& left;
    };
    std::string left;
    auto gone = Create<Bell>();
    Create<Guest>('a', left);
    // Frees the first slot for 'b'. Ending by slot from the back would then give "cab" instead of
    // "cba".
    DestroyNow(gone);
    Create<Guest>('b', left);
    Create<Guest>('c', left);
    DestroyEverything();
    EXPECT_EQ(left, "cba");
}

class Door : public Object {};
enum class Paint : int { Red = 3 };
enum class Other : int { Three = 3 };

TEST_F(ObjectTest, AnyKnowsItsExactType) {
    EXPECT_EQ(Any(3).As<int>(), 3);
    EXPECT_THROW(Any(3).As<float>(), Error);
    EXPECT_THROW(Any(3).As<long long>(), Error);
    EXPECT_THROW(Any(3.0f).As<int>(), Error);
    // An enum and its underlying int can be read as each other, but two enums can't, even with the
    // same value of 3.
    EXPECT_EQ(Any(Paint::Red).As<int>(), 3);
    EXPECT_EQ(Any(3).As<Paint>(), Paint::Red);
    EXPECT_THROW(Any(Paint::Red).As<Other>(), Error);
    EXPECT_EQ(Any("text").As<std::string>(), "text");
    EXPECT_EQ(Any().As<std::string>(), "") << "none reads as an empty text";
    EXPECT_THROW(Any().As<int>(), Error);

    auto bell = Create<Bell>();
    Any value = bell;
    EXPECT_EQ(value.As<Ref<Noisy>>()->Volume(), 5);
    EXPECT_FALSE(value.Is<Ref<Door>>());
    EXPECT_THROW(value.As<std::string>(), Error);
    DestroyNow(bell);
    // The Any counts as empty once its object has ended. Reading it as a reference gives null and
    // doesn't throw, unlike reading an int from an empty one.
    EXPECT_FALSE(value.HasValue());
    EXPECT_EQ(value.As<Ref<Bell>>(), nullptr);
}

} // namespace
