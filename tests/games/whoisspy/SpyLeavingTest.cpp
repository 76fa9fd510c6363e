// Whoever leaves a game of "who is the spy?", in whatever way, finds home and the next room as usual.
#include "config/account/MainAccountData.h"
#include "games/whoisspy/WISGame.h"
#include "room/RoomDoors.h"
#include "tests/games/NextRoom.h"

using WhoIsSpy::WISGame;

namespace {

class SpyLeavingTest : public NextRoom {
protected:
    static bool Is(GameState state) {
        auto game = WISGame::Running();
        return game && game->GameInfo() && game->GameInfo()->Status == state;
    }
    // The server's own people take the other seats.
    void Play(GameState until) {
        server->Make("games", "rate=4");
        GoTo("spy-library");
        Await([] { return Is(GameState::GameStatusPrepare); });
        auto wish = Create<WISGameCancelReadyData>();
        wish->Sit = 3;
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::Game_Ready, wish);
        Await([] { return bool(WISGame::Running()->GameInfo()->Self()); });
        Run(0.5);
        Vector3 seat = Node::FindInWorld("chairs")->Child(2)->Child(0)->Position();
        Vector3 place = OwnPlayer()->ThisNode().Position();
        EXPECT_LT((place - seat).Length(), 0.4f);
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        Await([=] { return Is(until); });
        Run(1);
    }
};

void GoHome() { HomeController::GetInstance()->BackHome(); }

} // namespace

TEST_F(SpyLeavingTest, LeavesNothingBehind) {
    for (auto state : {GameState::GameStatusPrepare, GameState::GameStatusTalk}) {
        Play(state);
        GoHome();
        AwaitNode("UIMain");
        EXPECT_FALSE(WISGame::Running());
        EXPECT_FALSE(Node::FindInWorld("UIWIS"));
        Enter("moon-garden");
        ExpectUsual(EnumName(state).c_str());
        GoHome();
        AwaitNode("UIMain");
    }
    Play(GameState::GameStatusTalk);
    HomeController::GetInstance()->BackHome1( // the user's team goes on
        [] { HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden")); });
    AwaitRoom("moon-garden");
    EXPECT_FALSE(WISGame::Running());
    ExpectUsual("journey");
}

// Several rooms have this game, each with a table of its own.
TEST_F(SpyLeavingTest, TheWayBackLeadsToOnesOwnTable) {
    Play(GameState::GameStatusTalk);
    Text room;
    SharedCall::Ask("room/roomDataByRoomType", {{"room_type", int(MSceneType::WHOISSPY)}},
                    SharedCall::Read("room_data", Callback<Shared<RoomData>>(
                                                      [&](auto& found) { room = found->room_id; })),
                    {&SharedCall::Ignore});
    Await([&] { return !room.empty(); });
    EXPECT_EQ(room, "spy-library");
}

// The game ended while they had no link, or before they said that they go back.
TEST_F(SpyLeavingTest, AGameThatHasEndedWithoutTheUserLeadsHome) {
    Play(GameState::GameStatusTalk);
    server->Make("rooms/RoomRestoreRequest", "refuse=7");
    server->Make("rooms/" + OwnId(), "break=1&times=1");
    AwaitNode("UIMain");
    EXPECT_FALSE(WISGame::Running());

    auto goBack = [](const Shared<RoomData>& room) { RoomDoors::Enter(room, {.isBack = true}); };
    SharedCall::Ask("room/roomData/", {{"room_id", "spy-library"}},
                    SharedCall::Read("room_data", Callback<Shared<RoomData>>(goBack)),
                    {&SharedCall::Ignore});
    Await([] { return bool(WISGame::Running()); });
    AwaitNode("UIMain");
    EXPECT_FALSE(WISGame::Running());
}
