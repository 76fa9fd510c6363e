/*
 * Checks who hears a message, in what order, and what happens when argument types differ, a
 * listener is destroyed or one throws. Hearer turns what it is told into texts in one list, so
 * comparing that list shows order and number at once. Most of it concerns Watcher; the last test
 * uses Hearing to put one list of listeners on Watcher, HEventMain and the SendMessage bus and to
 * take it back.
 */
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "tests/World.h"
#include "ui/mvc/Emvc.h"

#include <sanitizer/allocator_interface.h>

namespace {

class Hearer final : public Object {
    DESCRIBED(Hearer)
    void OnNumber(int number) { heard.push_back(ToText(number)); }
    void OnText(const std::string& text) { heard.push_back(text); }
    void OnNothing() { heard.push_back("-"); }
    void OnData(const Any& tab) { heard.push_back(tab.As<std::string>()); }
    std::vector<std::string> heard;
};
DESCRIBE(Hearer, Object)

using WatcherTest = World;
using Texts = std::vector<std::string>;

// One counter for each thread, so that memory taken by other threads can't disturb the comparison.
thread_local int allocations = 0;

} // namespace

TEST_F(WatcherTest, ListenersHearInOrderAndAreRemovedByNamingThemAgain) {
    auto hearer = Create<Hearer>();
    Watcher::On(MessageTypes::VehicleEnter, {hearer, &Hearer::OnNumber});
    // The same listener counts twice, and one Off takes away one of the two: 1 is heard twice, 2
    // once.
    Watcher::On(MessageTypes::VehicleEnter, {hearer, &Hearer::OnNumber});
    Watcher::Dispatch(MessageTypes::VehicleEnter, 1);
    Watcher::Off(MessageTypes::VehicleEnter, {hearer, &Hearer::OnNumber});
    Watcher::Dispatch(MessageTypes::VehicleEnter, 2);
    EXPECT_EQ(hearer->heard, (Texts{"1", "1", "2"}));

    // The last listener goes, and with it the argument types that the name had.
    Watcher::Off(MessageTypes::VehicleEnter, {hearer, &Hearer::OnNumber});
    Watcher::On("VehicleEnter", {hearer, &Hearer::OnNothing});
    Watcher::Dispatch("VehicleEnter");
    EXPECT_EQ(hearer->heard.back(), "-");
}

TEST_F(WatcherTest, NamesMadeAtRunTimeAreCheckedWhenUsed) {
    auto hearer = Create<Hearer>();
    std::string name = "ESystemSetting" + std::string("Music");
    Watcher::On<int>(name, {hearer, &Hearer::OnNumber});
    Watcher::Dispatch(name, 7);
    // The first listener fixed the argument type of this name as int. Adding, removing or sending
    // with another type throws, even for a bool, and leaves the list as it was, so 8 still
    // arrives.
    EXPECT_THROW(Watcher::On<std::string>(name, {hearer, &Hearer::OnText}), Error);
    EXPECT_THROW(Watcher::Off<std::string>(name, {hearer, &Hearer::OnText}), Error);
    EXPECT_THROW(Watcher::Dispatch(name, true), Error);
    EXPECT_THROW(Watcher::Dispatch(name), Error);
    Watcher::Dispatch(name, 8);
    EXPECT_EQ(hearer->heard, (Texts{"7", "8"}));

    Watcher::On<std::string>("said", {hearer, &Hearer::OnText});
    Watcher::Dispatch("said", "a literal");
    // The listener takes a std::string, so both the literal and the Text have to be converted to
    // it; otherwise they would throw as a wrong type.
    Watcher::Dispatch("said", Text("a record's text"));
    // Without a listener the name has no types to compare with, so whatever arguments are sent do
    // no harm.
    Watcher::Dispatch("nobody listens", 1.5f, true);
    EXPECT_EQ(hearer->heard.back(), "a record's text");
}

TEST_F(WatcherTest, ABroadcastReachesThoseWhoListenedWhenItBegan) {
    auto hearer = Create<Hearer>();
    auto gone = Create<Hearer>();
    // Kept in a variable because the first listener has to name it again to remove it.
    Callback<int> later{hearer, &Hearer::OnNumber};
    int inner = 0;
    Watcher::On(MessageTypes::VehicleEnter, [&](int number) {
        // During the first message this removes a listener whose turn is still to come, and it
        // hears the 1 all the same. During the second there is nothing left to remove, which must
        // be no error.
        Watcher::Off(MessageTypes::VehicleEnter, later);
        // The condition keeps the second message from adding another listener and destroying gone
        // again. The one added during message 1 first hears message 2, so inner goes from 0 to 1.
        if (number == 1) {
            Watcher::On(MessageTypes::VehicleEnter, [&](int) { ++inner; });
            DestroyNow(gone);
        }
    });
    Watcher::On(MessageTypes::VehicleEnter, later);
    Watcher::On(MessageTypes::VehicleEnter, {gone, &Hearer::OnNumber});
    Watcher::Dispatch(MessageTypes::VehicleEnter, 1);
    EXPECT_EQ(hearer->heard, (Texts{"1"}));
    EXPECT_EQ(inner, 0);
    Watcher::Dispatch(MessageTypes::VehicleEnter, 2);
    EXPECT_EQ(hearer->heard, (Texts{"1"}));
    EXPECT_EQ(inner, 1);
}

// Some are sent in every frame.
TEST_F(WatcherTest, ABroadcastTakesNoMemory) {
    // The hook runs inside the allocator, so it may only count: taking memory in it would call it
    // again.
    __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, std::size_t) { ++allocations; }, [](const volatile void*) {});
    int sum = 0;
    for (int i = 0; i < 10; ++i)
        Watcher::On(MessageTypes::VehicleEnter, [&](int number) { sum += number; });
    int before = allocations;
    // Adding ten listeners must have taken memory. This proves that the hook counts, without which
    // the equality below would mean nothing.
    EXPECT_GT(before, 0);
    Watcher::Dispatch(MessageTypes::VehicleEnter, 3);
    EXPECT_EQ(allocations, before);
    EXPECT_EQ(sum, 30);
}

TEST_F(WatcherTest, AnErrorStopsTheBroadcastAndReachesTheSender) {
    auto hearer = Create<Hearer>();
    Watcher::On(MessageTypes::SceneQuit, [] { throw Error("broken"); });
    Watcher::On(MessageTypes::SceneQuit, {hearer, &Hearer::OnNothing});
    EXPECT_THROW(Watcher::Dispatch(MessageTypes::SceneQuit), Error);
    EXPECT_TRUE(hearer->heard.empty());
}

// This message's name is the empty string, which is a name like others.
TEST_F(WatcherTest, FriendFollowTravelsUnderTheEmptyName) {
    std::string heard;
    Watcher::On(MessageTypes::friendFollow,
                [&](const std::string& user, int state) { heard = user + ToText(state); });
    Watcher::Dispatch("", std::string("u"), 3);
    EXPECT_EQ(heard, "u3");
}

TEST_F(WatcherTest, OneListIsHeardOnAllBusesAndTakenBack) {
    using Mox_HL::EventType, Mox_HL::HEventMain;
    auto hearer = Create<Hearer>();
    // The first round adds the listeners and the second removes them with the very same calls.
    // Each removal has to find its own entry, or a text would still be heard.
    for (bool on : {true, false}) {
        Hearing change(&*hearer, on);
        change(MessageTypes::VehicleEnter, &Hearer::OnNumber);
        change("made at run time", &Hearer::OnText);
        change(EventType::GameCountTime, &Hearer::OnNumber);
        change(EventType::ComeInGame, &Hearer::OnNothing);
        change(GameCustomEvent::Game_Leave, &Hearer::OnNothing);
        change(GameCustomEvent::Home_Change_Tab, &Hearer::OnData);
        // Empties what the first round left, so that the second is judged by its own messages.
        hearer->heard.clear();
        Watcher::Dispatch(MessageTypes::VehicleEnter, 1);
        Watcher::Dispatch("made at run time", "a name");
        HEventMain::Send(EventType::GameCountTime, 2);
        HEventMain::EventTrigger(EventType::ComeInGame);
        SendMessage(GameCustomEvent::Game_Leave);
        SendMessage(GameCustomEvent::Home_Change_Tab, "a tab");
        EXPECT_EQ(hearer->heard, on ? (Texts{"1", "a name", "2", "-", "-", "a tab"}) : Texts());
    }
}
