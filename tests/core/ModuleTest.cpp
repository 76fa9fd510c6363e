/*
 * Checks the containers, events and managers that modules are built from. The dictionary is tested
 * for the order of its slots and for its stored form, the event hub for how it matches listeners
 * with what is sent, and the manager for the order of its hooks. The helper types stand in for
 * real modules: one writes down its hooks, the other carries a dictionary through JSON.
 */
#include "core/module/HDictionary.h"
#include "core/module/HEventMain.h"
#include "core/module/ManagerBase.h"
#include "tests/World.h"

using Mox_HL::EventType;
using Mox_HL::HEventMain;
using Numbers = std::vector<int>;

namespace {

using ModuleTest = World;

// Every hook adds a word to the story, so one comparison checks both the order and the number of
// calls.
class Kitchen final : public ManagerBase {
    DESCRIBED(Kitchen)
    std::string story;

protected:
    void OnAwake() override { story += "awake "; }
    void OnInit() override { story += "init "; }
    void OnRegEvent() override { story += "listen "; }
    void OnDisRegEvent() override { story += "deaf "; }
    void OnClear() override { story += "clear "; }
};
DESCRIBE(Kitchen, ManagerBase)

struct Plots final : Record {
    DESCRIBED(Plots)
    HDictionary<int, List<int>> nextNodeDict;
};
DESCRIBE(Plots, Record, FIELDS(nextNodeDict))

} // namespace

TEST_F(ModuleTest, ADictionaryFillsTheGapThatWasFreedLast) {
    HDictionary<int, char> letters;
    for (int key : {1, 2, 3, 4})
        letters.Add(key, char('a' + key));
    // Removing 2 and then 3 leaves gaps at the indices 1 and 2. The gap freed last is filled
    // first: 5 goes to index 2, 6 to index 1, and 7, with no gap left, to the end.
    letters.Remove(2);
    letters.Remove(3);
    EXPECT_EQ(letters.m_base_key(), (Numbers{1, 4}));
    letters.Add(5, 'x');
    EXPECT_EQ(letters.m_base_key(), (Numbers{1, 5, 4}));
    letters.Add(6, 'y');
    letters.Add(7, 'z');
    EXPECT_EQ(letters.m_base_key(), (Numbers{1, 6, 5, 4, 7}));
    // Replacing keeps the slot, so the new value is found at index 2, where 5 already was.
    letters.AddOrReplace(5, 'q');
    EXPECT_EQ(letters.getDataByIndex(2), 'q');

    // A duplicate key, a missing key in brackets and an index past the five entries throw. The two
    // calls after them are lenient: they answer a missing key with a zero value or false.
    EXPECT_THROW(letters.Add(5, 'w'), Error);
    EXPECT_THROW(letters[99], Error);
    EXPECT_THROW(letters.getKeyByIndex(5), Error);
    EXPECT_EQ(letters.getDataByKey(99), 0);
    EXPECT_FALSE(letters.Remove(99));
}

TEST_F(ModuleTest, ADictionaryIsStoredAsTwoLists) {
    auto json =
        Json::Parse(R"({"nextNodeDict": {"m_base_key": [0, 7], "m_base_TValue": [[1, 2], []]}})");
    auto plots = engine::FromJson<Plots>(*json);
    EXPECT_EQ(plots->nextNodeDict[0], (List<int>{1, 2}));
    EXPECT_EQ(plots->nextNodeDict.Count(), 2);
    // The count is written as well, though the text that was read had none.
    EXPECT_EQ(engine::ToJson(plots).Write(),
              R"({"nextNodeDict":{"m_base_key":[0,7],"m_base_TValue":[[1,2],[]],"Count":2}})");
    // Without its lists it is empty.
    EXPECT_EQ(
        engine::FromJson<Plots>(*Json::Parse(R"({"nextNodeDict": {}})"))->nextNodeDict.Count(), 0);
}

TEST_F(ModuleTest, AKeyOfTheHubKeepsItsFirstArgumentTypes) {
    std::string heard;
    HEventMain::Send(EventType::GameCountTime, 1); // nobody listens yet
    Callback<int> listener = [&](int seconds) { heard += ToText(seconds) + " "; };
    HEventMain::Register<int>(EventType::GameCountTime, listener);
    // Registered twice, the listener hears the 2 twice. One UnRegister takes away one entry, so
    // the 3 is heard once.
    HEventMain::Register<int>(EventType::GameCountTime, listener);
    HEventMain::Send(EventType::GameCountTime, 2);
    HEventMain::UnRegister<int>(EventType::GameCountTime, listener);
    HEventMain::Send(EventType::GameCountTime, 3);
    HEventMain::UnRegister<int>(EventType::GameCountTime, listener);
    // One error for each of the four calls below. The key still takes int although its last
    // listener has left, and neither bool, nor size_t, nor a call without arguments is converted
    // to it.
    for (int i = 0; i < 4; ++i)
        ExpectError("the listeners of GameCountTime take void (int), not");
    HEventMain::Register<bool>(EventType::GameCountTime, [&](bool) { heard += "wrong"; });
    HEventMain::Send(EventType::GameCountTime, true);
    HEventMain::Send(EventType::GameCountTime, Numbers{1, 2}.size());
    HEventMain::EventTrigger(EventType::GameCountTime);
    EXPECT_EQ(heard, "2 2 3 ");
}

TEST_F(ModuleTest, LiteralsReachListenersOfTexts) {
    std::string heard;
    HEventMain::Register<std::string>(EventType::MTR_PlaySound,
                                      [&](const std::string& sound) { heard = sound; });
    // A literal is an array of char, not a std::string, yet it has to reach this listener.
    HEventMain::Send(EventType::MTR_PlaySound, "bell");
    EXPECT_EQ(heard, "bell");
}

TEST_F(ModuleTest, AManagerListensBetweenInitAndClear) {
    auto kitchen = Create<Node>("Kitchen")->Add<Kitchen>();
    kitchen->Init();
    // A repeated Init or Clear does nothing. In the story, clear comes before deaf, so the manager
    // is still registered while it clears.
    kitchen->Init();
    kitchen->Clear();
    kitchen->Clear();
    kitchen->Init();
    EXPECT_EQ(kitchen->story, "awake init listen init clear deaf init listen ");
}
