// The hub: its tab bar, the page with the blocks of rooms, and the page with all rooms of one.
#include "config/AppSettings.h"
#include "engine/controls/ListView.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebRequest.h"
#include "hub/HomeController.h"
#include "hub/HomeTab.h"
#include "hub/MainController.h"
#include "hub/entries/HomeTiTleItem.h"
#include "hub/rooms/RoomTabListItem.h"
#include "proto/records/RoomData.h"
#include "social/centre/sections/OwnScenes.h"
#include "social/friends/MakingFriendProxy.h"
#include "tests/net/Api.h"
#include "ugc/SceneLikes.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using engine::Touch;

namespace {

// Drives the hub's tab bar, its main page and the page with all rooms of one block, against a
// server that is played by prepared answers. The fixture registers the proxy and the controllers;
// Send opens or closes pages by events, and AwaitQuestions waits until the answers have been
// worked in. Opening the main page asks three questions at once, so the counts in the tests go up
// in threes, and each further load of rooms adds one. Page() and Rooms() write the answers, and
// tests change parts of their text to get special cases. What was loaded is kept for a while, so
// some tests let ten minutes pass.
class HubTest : public Api {
protected:
    HubTest() {
        Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::MainProxy, "MainProxy");
        for (auto id : {EnumUIController::HomeController, EnumUIController::MainController,
                        EnumUIController::MyMessageController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    template <class... A>
    static void Send(GameCustomEvent id, const A&... data) {
        Emvc::Inst()->EventBus()->Broadcast(id, data...);
        Run(0.1);
    }
    // Waits until so many questions were asked, and answered.
    void AwaitQuestions(std::size_t count) {
        // Both conditions are needed: the count shows that the questions went out, the other that
        // no answer is still on its way. If there are enough questions already, this returns at
        // once, so a test that forbids new ones has to compare the size itself.
        Await([&] { return questions.size() >= count && !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
    }

    // Rooms `first` to `last`, of 30.
    static std::string Rooms(int first, int last) {
        Json rooms = Json::Array();
        for (int id = first; id <= last; ++id)
            rooms.Append(Json::Object({{"room_id", ToText(id)},
                                       {"scene_id", "scene " + ToText(id)},
                                       {"room_name", "Room " + ToText(id)},
                                       {"people_num", 1500},
                                       {"zan_num", 7},
                                       {"room_category", 1},
                                       {"user_count", 40 + id}}));
        return Format(R"({"begin": {0}, "page": 1, "total": 30, "room_list": {1}})", last + 1,
                      rooms.Write());
    }
    // All parts of the page, which are asked for at once, with the first ten rooms.
    static std::string Page() {
        // One text answers all three questions, and each part of the page takes its own piece from
        // it.
        return Format(
            R"({"code": "0", "banner_list": [], "title_list": [], "tab_list": [{"tab_name": "Open", "room_type": "0", "room_tab": "0", "room_list": {0}}]})",
            Rooms(1, 10));
    }
    // Afterwards questions 0 to 2 are used up, so the first load of more rooms is questions[3].
    void OpenPage() {
        answers = {Page()};
        Send(GameCustomEvent::OPEN_MAIN_VIEW);
        AwaitQuestions(3);
    }
    static std::string FirstOfRow() {
        return At("Row")->Find("Viewport/Content/1/Name")->Get<engine::Label>()->Text();
    }
    static int Cells() { return At("grid")->ChildCount() - 1; } // without their template
    void Answer(const std::string& answer) { answers = {answer}; }
    // Near the end of a list more rooms are asked for, so this is how tests cause a load.
    static void GoToEnd(const Ref<engine::ScrollView>& scroll) {
        scroll->SetOffset(scroll->Room());
        Run(0.1);
    }
    static void TurnWheelOver(const Ref<Node>& node) {
        // Goes in as an input event at the centre of the node, so it takes the same way as a real
        // wheel and reaches whatever lies there.
        engine::Pointers::Handle(
            {.kind = engine::InputEvent::Kind::Wheel,
             .position = engine::Canvas::ToPixel(*node, node->Rectangle().Area().Centre()),
             .wheel = {0, -1}});
        Run(0.1);
    }
};

} // namespace

TEST_F(HubTest, ThePageGrowsNearItsEndAlsoAfterAFailure) {
    OpenPage();
    EXPECT_EQ(Cells(), 10);
    // Child 0 is the template, so the index of a cell is the number of its room.
    auto cell = At("grid")->Child(10);
    EXPECT_EQ(cell->Find("Name")->Get<engine::Label>()->Text(), "Room 10");
    // 40 plus 10 users make 50, which is still shown as a number. The 1500 visits are shortened to
    // 1.5K.
    EXPECT_EQ(cell->Find("Door/People/Count")->Get<engine::Label>()->Text(), "50");
    EXPECT_EQ(cell->Find("About/Visits")->Get<engine::Label>()->Text(), "1.5K");
    EXPECT_EQ(cell->Find("About/Likes")->Get<engine::Label>()->Text(), "7");
    // Of all the tags that a cell has, only the one for this kind of room may be switched on.
    std::string tags;
    for (Node* tag : cell->Find("Door/tagNode")->Children())
        tags += tag->IsActive() ? tag->Name() : "";
    EXPECT_EQ(tags, "ugc");

    Answer(R"({"code": "7"})");
    ExpectError("Http request complete error");
    auto scroll = At("ScrollRectNode")->Get<engine::ScrollView>();
    GoToEnd(scroll);
    AwaitQuestions(4);
    // Ten rooms are there, so the next load starts at 11.
    EXPECT_TRUE(questions[3].body.contains("pageSize=24&begin=11")) << questions[3].body;
    EXPECT_EQ(Cells(), 10);

    ExpectError("Http request complete error");
    // The page is at its end already and can't scroll further. Turning the wheel must ask again
    // even so, and only once.
    TurnWheelOver(At("ScrollRectNode"));
    AwaitQuestions(5);
    EXPECT_EQ(questions.size(), 5u);

    Answer(Format(R"({"code": "0", "data": {0}})", Rooms(9, 30))); // two of them are there already
    EXPECT_TRUE(Touch::Drag(At("ScrollRectNode"), Vector2{0, 400}));
    AwaitQuestions(6);
    // Rooms 9 and 10 come a second time. They are recognised and left out, which makes 10 + 20
    // cells and not 32.
    EXPECT_EQ(Cells(), 30);
    // Room 11 has 51 users; above 50 the exact number isn't shown.
    EXPECT_EQ(At("grid")->Child(11)->Find("Door/People/Count")->Get<engine::Label>()->Text(),
              "50+");

    auto asked = questions.size();
    GoToEnd(scroll);
    AwaitQuestions(asked);
    EXPECT_EQ(questions.size(), asked) << "there are no more";
}

TEST_F(HubTest, AllRoomsOfABlockComeFromWhatIsThereAndThenFromTheServer) {
    OpenPage();
    Answer(Format(R"({"code": "0", "data": {0}})", Rooms(11, 24)));
    Tap("All");
    AwaitQuestions(4);
    // The page with all rooms starts with 24. Ten of them are taken over from the block, so 14 are
    // asked for, from 11 on.
    EXPECT_TRUE(questions[3].body.contains("pageSize=14&begin=11")) << questions[3].body;
    Run(1);
    EXPECT_EQ(At("AllNode")->Find("Top/Title")->Get<engine::Label>()->Text(), "Open");
    EXPECT_FALSE(Node::FindInWorld("ScrollRectNode"));
    Tap("Back");
    // Going back shows the page that was there before, and the rooms loaded meanwhile stay with
    // the block.
    EXPECT_TRUE(At("ScrollRectNode"));

    auto asked = questions.size();
    Tap("All");
    AwaitQuestions(asked);
    EXPECT_EQ(questions.size(), asked) << "24 are there now";

    // This time the load at the end of the list fails, which has to bring up an entry for trying
    // again.
    Answer(R"({"code": "7"})");
    ExpectError("Http request complete error");
    auto scroll = At("AllNode")->GetBelow<engine::ScrollView>();
    GoToEnd(scroll);
    Await([] { return bool(Node::FindInWorld("Failed")); });
    // Answers go by the number of the question, so those already asked are filled up with copies.
    // The next question gets rooms 25 to 27, the one after it 28 to 30.
    answers.assign(questions.size() + 1, Format(R"({"code": "0", "data": {0}})", Rooms(25, 27)));
    answers.push_back(Format(R"({"code": "0", "data": {0}})", Rooms(28, 30)));
    Run(1); // the list springs back to its end
    Tap("Failed");
    // The failed load was question asked + 1, so the repeated one is asked + 2.
    AwaitQuestions(asked + 2);
    GoToEnd(scroll);
    AwaitQuestions(asked + 3);
    auto isThere = [](const char* name) {
        return std::ranges::any_of(Node::FindBehaviours<engine::Label>(),
                                   [=](const auto& label) { return label->Text() == name; });
    };
    // Rooms are shown in pairs. Room 27 was alone in its row, and 28 has to fill the gap instead
    // of starting a new row.
    EXPECT_TRUE(isThere("Room 28")) << "beside the one that was the last";
    GoToEnd(scroll);
    EXPECT_TRUE(isThere("Room 30"));
}

// The same rooms are asked for twice.
TEST_F(HubTest, RoomsThatAreOnTheirWayWhenAllAreOpenedAgainComeOnce) {
    OpenPage();
    Answer(Format(R"({"code": "0", "data": {0}})", Rooms(11, 24)));
    Tap("All");
    AwaitQuestions(4);
    Answer(Format(R"({"code": "0", "data": {0}})", Rooms(25, 30)));
    // Answers are held back from here on, so that both loads are under way at the same time.
    holds = true;
    // Remembers the count before it scrolls, then waits for one question more. It can't wait for
    // the answer, which is being held back.
    auto askForMore = [&] {
        const auto asked = questions.size();
        Run(1);
        GoToEnd(At("AllNode")->GetBelow<engine::ScrollView>());
        Await([&] { return questions.size() > asked; });
    };
    askForMore();
    // Closing and opening the page forgets that a load is under way, so the same rooms 25 to 30
    // are asked for again.
    Tap("Back");
    Tap("All");
    askForMore();
    holds = false;
    AwaitAnswers();
    constexpr int Pairs = 15, LastRow = 1;
    // 30 rooms make 15 pairs, and the list has one more row at its end. If the second answer were
    // added as well, 36 rooms would make 18 pairs.
    EXPECT_EQ(At("AllNode")->GetBelow<engine::ListView>()->Count(), Pairs + LastRow);
}

TEST_F(HubTest, ARowThatWasPulledMovesOnAfterARefusal) {
    // With this type the block is shown as a row that moves sideways, not as a grid.
    answers = {engine::Replace(Page(), R"("room_type": "0")", R"("room_type": "43")")};
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitQuestions(3);
    Answer(R"({"code": "7"})");
    ExpectError("Http request complete error");
    auto row = At("Row")->Get<engine::ScrollView>();
    row->SetOffset(row->Room());
    // The pause is kept short so that the pull falls into the time around the load.
    Run(0.04);
    EXPECT_TRUE(Touch::Drag(At("Row"), Vector2{-1000, 0}));
    AwaitQuestions(4);
    EXPECT_EQ(questions.size(), 4u);
    // Whatever the load did to the row, a refusal has to leave it movable, and the pull mustn't
    // have caused a second question.
    EXPECT_TRUE(row->IsEnabled());
}

TEST_F(HubTest, WithoutNetworkThePageOffersToTryAgain) {
    answers = {R"({"code": "7"})"};
    // Each of the three questions is refused and logs its own error.
    for (int i = 0; i < 3; ++i)
        ExpectError("Http request complete error");
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitQuestions(3);
    answers = {Page()};
    // One tap asks for all three parts again, which makes six questions.
    Tap(At("Failed")->Find("Action"));
    AwaitQuestions(6);
    EXPECT_EQ(Cells(), 10);
    EXPECT_FALSE(Node::FindInWorld("Failed"));
}

// On a slow link entries and banners are there before the rooms.
TEST_F(HubTest, WhoeverTapsAnEntryBeforeTheRoomsHaveComeGetsThere) {
    for (int tap = 0; tap < 3; ++tap) {
        // Puts the rooms 11 to 30 in front of the page's own fields. The page loses its opening
        // brace through substr(1), so both halves form one object. Thus the same text answers the
        // questions for the page and the one for more rooms.
        answers = {Format(R"({"data": {0}, )", Rooms(11, 30)) +
                   engine::Replace(Page(), R"("room_type": "0", "room_tab": "0")",
                                   R"("room_type": "43", "room_tab": "3")")
                       .substr(1)};
        questions.clear();
        // Nothing is answered yet when the entry is tapped, so the wish has to be remembered until
        // the block is there.
        holds = true;
        Send(GameCustomEvent::OPEN_MAIN_VIEW);
        // The banner in round 1 leads to the same block as the entry with number 3 in the other
        // rounds.
        if (tap == 1)
            Send(GameCustomEvent::MainBannerUgcJump);
        else
            Send(GameCustomEvent::ShowMainMoreInfoByGame, 3);
        const bool goesElsewhere = tap == 2;
        if (goesElsewhere)
            Send(GameCustomEvent::CLOSE_MAIN_VIEW, false);
        holds = false;
        AwaitQuestions(3);
        AwaitAnswers(); // of more rooms, too
        // In round 2 the user has left before the answers come, so the remembered wish has to be
        // dropped.
        EXPECT_EQ(bool(Node::FindInWorld("AllNode")), !goesElsewhere) << tap;
        Send(GameCustomEvent::CLOSE_MAIN_VIEW, true);
        Run(600, 1); // what has come is old
    }
}

TEST_F(HubTest, PartsThatWereRefusedComeLater) {
    ExpectError("no such \"title_list\"");
    // The list of entries is a number here and can't be read. The error concerns this part alone,
    // and it has to be asked for again without any action by the user.
    answers = {engine::Replace(Page(), R"("title_list": [])", R"("title_list": 7)")};
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitQuestions(3);
    answers = {engine::Replace(Page(), R"("title_list": [])",
                               R"("title_list": [{"title_name": "Parties"}])")};
    auto isThere = [] { return bool(Node::FindBehaviour<HomeTiTleItem>()); };
    // At first the entry is missing; the wait below then succeeds without a tap or an event.
    EXPECT_FALSE(isThere());
    Await(isThere);
}

TEST_F(HubTest, AVoteOnFilmsLeadsToTheNextRoomOfTheBlock) {
    answers = {Page()};
    holds = true;
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    // The first three questions are still held back, so these three ask for the same parts again.
    MainController::GetInstance()->AskForMissing(); // so each part comes twice
    holds = false;
    AwaitQuestions(6);
    constexpr auto details = EnumUIController::SceneDetailsController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(details, EnumName(details));
    holds = true; // this test only looks whether they are asked for
    // Enters room 1, which makes its block the one whose rooms follow each other.
    Node::FindBehaviour<RoomTabListItem>()->OnClick();
    auto voted = Create<RoomData>();
    voted->room_id = "1";
    // After the vote in room 1 the next has to be room 2. If the doubled answers had been added
    // up, the order of the rooms could be wrong here.
    HomeController::GetInstance()->PKIntoLoadModel(voted);
    auto isNext = [](const auto& question) { return question.body.contains("room_id=2"); };
    Await([&] { return std::ranges::any_of(questions, isNext); });
}

TEST_F(HubTest, AfterAWhileItsRoomsAreAskedForAnew) {
    OpenPage();
    for (bool isDestroyed : {true, false}) { // into a room, and to another tab
        Send(GameCustomEvent::CLOSE_MAIN_VIEW, isDestroyed);
        Send(GameCustomEvent::OPEN_MAIN_VIEW);
        AwaitQuestions(3);
        EXPECT_EQ(questions.size(), 3u) << "they have just come";
    }
    Send(GameCustomEvent::CLOSE_MAIN_VIEW, false);
    // Ten minutes later the rooms count as old, so opening asks for all three parts instead of
    // showing what is kept.
    Run(600, 1);
    // The quotation mark belongs to the searched text: without it, Room 10 would be renamed too.
    answers = {engine::Replace(Page(), "Room 1\"", "The new one\"")};
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitQuestions(6);
    EXPECT_EQ(At("grid")->Child(1)->Find("Name")->Get<engine::Label>()->Text(), "The new one");
}

TEST_F(HubTest, WhatBecomesOfOnesOwnRoomsShowsTheNextTime) {
    OpenPage();
    // Builds a notice about scene 1. What is passed as null isn't set, so a listener can tell a
    // new name from a new status, and a deletion carries just the id.
    auto change = [](const char* name, const char* status) {
        auto scene = Create<SceneListData>();
        scene->scene_id = "scene 1";
        if (name)
            scene->scene_name = name;
        if (status)
            scene->scene_status = status;
        return scene;
    };
    std::size_t asked = 3;
    // A new name, a new status and a deletion each have to make the kept page old, although no
    // time has passed.
    for (const auto& tell : std::vector<std::function<void()>>{
             [&] { Watcher::Dispatch(OwnScenes::changed, change("Sea", nullptr)); },
             [&] { Watcher::Dispatch(OwnScenes::changed, change(nullptr, "2")); },
             [&] { Watcher::Dispatch(OwnScenes::deleted, change(nullptr, nullptr)); }}) {
        Send(GameCustomEvent::CLOSE_MAIN_VIEW, false);
        tell();
        Send(GameCustomEvent::OPEN_MAIN_VIEW);
        // The expected count grows with every round, so a round that didn't ask would be noticed.
        AwaitQuestions(asked += 3);
        EXPECT_EQ(questions.size(), asked);
    }
}

TEST_F(HubTest, ARoomHasAsManyLikesInEachBlock) {
    // Adds a second block in front of the first, with rooms 1 to 3. So room 1 is there twice, once
    // in the row and once in the grid.
    answers = {engine::Replace(
        Page(), R"("tab_list": [)",
        Format(
            R"("tab_list": [{"tab_name": "Friends", "room_type": "", "room_tab": "5", "room_list": {0}}, )",
            Rooms(1, 3)))};
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitQuestions(3);
    Send(GameCustomEvent::CLOSE_MAIN_VIEW, false);
    // The likes go by the id of the scene, not of the room. The rooms came with 7 likes, so an 8
    // in both cells can only be from this event, which arrives while the page is closed.
    Watcher::Dispatch(SceneLikes::refresh_main_dianzan, "scene 1", 8);
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    for (const auto& cell : {At("Row")->Find("Viewport/Content/1"), At("grid")->Child(1)})
        EXPECT_EQ(cell->Find("About/Likes")->Get<engine::Label>()->Text(), "8");
}

TEST_F(HubTest, WhomOneFollowsWhilePeopleAreAskedForIsNotOfferedAgain) {
    answers = {R"({"code": "0", "follow": 1, "user_list": [{"user_id": "9", "nickname": "Mia"}],
        "tab_list": [{"tab_name": "Friends", "room_type": "0", "room_tab": "5"}]})"};
    delay = std::chrono::milliseconds(300);
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    // The fourth question is the one for people, and it follows once the block of friends is
    // known.
    Await([&] { return questions.size() == 4; });
    EXPECT_FALSE(Node::FindInWorld("Follow")) << "nobody to follow is there yet";
    // The answer about the people is still slow, while the one to the following below comes at
    // once. So the list arrives later and still offers user 9, whom the user follows by then.
    delay = {};
    MakingFriendProxy::ConcernFriend("9", MakingFriendProxy::None);
    AwaitAnswers();
    EXPECT_TRUE(Node::FindInWorld("Following"));
    EXPECT_FALSE(Node::FindInWorld("Follow"));
}

TEST_F(HubTest, PeopleToFollowComeAlsoAfterARefusal) {
    const std::string page = R"({"code": "0", "banner_list": [], "title_list": [],
        "tab_list": [{"tab_name": "Friends", "room_type": "0", "room_tab": "5"}]})";
    // The first three go to the page and the fourth refuses the people. The fifth brings them, and
    // it has to be asked for without the user doing anything.
    answers = {page, page, page, R"({"code": "7"})",
               R"({"code": "0", "data": {"begin": 1, "total": 0, "room_list": []},
                   "user_list": [{"user_id": "9", "nickname": "Mia"}]})"};
    ExpectError("code:7");
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitQuestions(4);
    EXPECT_FALSE(Node::FindInWorld("Follow"));
    Await([] { return bool(Node::FindInWorld("Follow")); });
}

TEST_F(HubTest, ABlockWithoutRoomsIsItsTitleAlone) {
    answers = {R"({"code": "0", "banner_list": [], "title_list": [],
        "data": {"begin": 1, "total": 0, "room_list": []},
        "tab_list": [{"tab_name": "Parties", "room_type": "", "room_tab": "6"}]})"};
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitQuestions(3);
    // The title of an empty block stays and can still be tapped, but there is no row below it.
    EXPECT_FALSE(Node::FindInWorld("Row"));
    Tap("All");
    AwaitQuestions(4);
    // The page with all rooms asks once, learns that the total is 0 and says that it is empty.
    EXPECT_TRUE(At("AllNode")->Find("Empty")->IsActive());

    Tap("Back");
    Send(GameCustomEvent::ShowMainMoreInfoByGame, 3); // an entry leads to a block that isn't there
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "No rooms here yet");
}

// The page may be asked for before the server knows that the user has left.
TEST_F(HubTest, WhoComesOutOfARoomDoesNotSeeThemselvesInIt) {
    answers = {
        engine::Replace(Page(), R"("user_count":41)",
                        R"("user_count": 2, "user_list": [{"user_id": "7"}, {"user_id": "8"}])")};
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitQuestions(3);
    auto people = At("grid")->Child(1)->Find("Door/People");
    // The server counts two people, 7 and 8, but 7 is the user. One is left, so the second head
    // stays switched off.
    EXPECT_EQ(people->Find("Count")->Get<engine::Label>()->Text(), "1");
    EXPECT_FALSE(people->Find("Heads")->Child(1)->IsActive());
}

TEST_F(HubTest, RoomsThatComeWhileAnotherPageCoversItAreThereAfterwards) {
    answers = {engine::Replace(Page(), R"("room_tab": "0")", R"("room_tab": "5")")};
    delay = std::chrono::milliseconds(300);
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    // The page is closed before the answers come, 0.3 seconds after the questions.
    Send(GameCustomEvent::CLOSE_MAIN_VIEW, false);
    AwaitQuestions(3);
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    // The rooms that came in the meantime are there as soon as the page opens, without another
    // wait.
    EXPECT_EQ(FirstOfRow(), "Room 1");
}

TEST_F(HubTest, CardsComeWhenTheServerSaysAndOnlyHere) {
    Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::HomeJumpController,
                                                 "HomeJumpController");
    AppSettings::Set("unasked", "HomeJumpView");
    int shown = 0;
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_HOMEJUMP_VIEW,
                                          brask::uikit::DataListener([&](const Any&) { ++shown; }));
    answers = {Page()};
    // Position 1 is right behind the opening brace, so the cards become the first field of the
    // page.
    answers[0].insert(1, R"("nav_case_list": [{"type": 3, "icon": ""}], )");
    auto ask = [&] {
        const auto asked = questions.size();
        Send(GameCustomEvent::OPEN_MAIN_VIEW);
        AwaitQuestions(asked + 3);
        // Makes what has come old, so that the next call asks the server again.
        Run(600, 1);
    };
    // A reference, so that setting it below changes the room that the controller itself knows.
    auto& room = HomeController::GetInstance()->roomData;
    room = Create<RoomData>(); // the user was faster than the answer
    ask();
    EXPECT_EQ(shown, 0);
    room = nullptr;
    ask();
    ask();
    // The cards that came while the user was in a room are gone for good; the two later answers
    // show theirs once each.
    EXPECT_EQ(shown, 2);
}

// The block shows ten rooms at first, however many came.
TEST_F(HubTest, OfElevenRoomsThatCameNoneIsLost) {
    // Rooms(1, 10) gives the same text each time, so it can be found within the page and replaced
    // as a whole.
    answers = {engine::Replace(Page(), Rooms(1, 10), Rooms(1, 11))};
    Send(GameCustomEvent::OPEN_MAIN_VIEW);
    AwaitQuestions(3);
    Answer(Format(R"({"code": "0", "data": {0}})", Rooms(12, 30)));
    GoToEnd(At("ScrollRectNode")->Get<engine::ScrollView>());
    AwaitQuestions(4);
    EXPECT_EQ(Cells(), 30);
    // The eleventh room came with the page but wasn't shown. The next load starts at 12, so this
    // one has to be taken from what is there already.
    EXPECT_EQ(At("grid")->Child(11)->Find("Name")->Get<engine::Label>()->Text(), "Room 11");
}

TEST_F(HubTest, TabsOpenFeaturesAndOneIsChosen) {
    answers = {Page()};
    // One count is a number and the other a text. Together they are 101, which is shown as "100+".
    answers[0].insert(1, R"("msg_noread": 60, "msg_noread_notifications": "41", "data": [], )");
    std::string heard;
    auto listen = [&](GameCustomEvent id, const char* word) {
        Emvc::Inst()->EventBus()->AddListener(
            id, brask::uikit::Listener([&heard, word] { heard += word; }));
    };
    listen(GameCustomEvent::OPEN_MYCENTER_VIEW, "me ");
    listen(GameCustomEvent::OPEN_GUCCREATE_VIEW, "make ");
    Send(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home);
    EXPECT_TRUE(At("UIMain"));
    AwaitQuestions(1);
    EXPECT_EQ(TextAt("tishiImg"), "100+");

    Tap("ugcBtn");
    Tap("myBtn"); // before the other tab has come to rest
    // A second tap on a tab that is chosen already mustn't open its page again, so "me" is heard
    // once.
    Tap("myBtn");
    Run(1);
    EXPECT_EQ(heard, "make me ");
    EXPECT_FALSE(Node::FindInWorld("UIMain"));
    for (const char* button : {"huichengBtn", "homeBtn", "dongtaiBtn", "shangchengBtn", "xiaoxiBtn",
                               "ugcBtn", "myBtn"}) {
        // Child 0 is the picture for the chosen tab and child 1 the one for the others. The tab
        // ugcBtn was tapped too, but it gave way to the later one.
        bool isChosen = button == std::string("myBtn");
        EXPECT_EQ(At(button)->Child(0)->IsActive(), isChosen) << button;
        EXPECT_EQ(At(button)->Child(1)->IsActive(), !isChosen) << button;
    }
    Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::OPEN_DONGTAI_VIEW,
        brask::uikit::DataListener([&](const Any&) { heard += "feed "; }));
    listen(GameCustomEvent::CLOSE_DONGTAI_VIEW, "no feed ");
    Tap("dongtaiBtn");
    Tap("ugcBtn");
    // The page with the feed has to close before the next one opens, so the order of the words
    // matters.
    EXPECT_EQ(heard, "make me feed no feed make ") << "it would show below the next page";
    // After these two events the main page has to be back, although it was closed by choosing
    // another tab.
    Send(GameCustomEvent::Home_Show_Tab, HomeTab::def);
    Send(GameCustomEvent::Home_Change_Tab, int(HomeTab::home));
    EXPECT_TRUE(At("UIMain"));
}
