// The game of a room, from the way in to the way out, also over a lost link.
#include "room/GameProcedure.h"
#include "proto/clients.pb.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/GameBase.h"
#include "room/RoomKind.h"
#include "room/RoomService.h"
#include "scene/RefreshSceneController.h"
#include "tests/net/NetworkTest.h"
#include "ui/mvc/GameCustomEvent.h"

using Network::Opcode;

namespace {

constexpr auto Track = MSceneType(41); // a number that no other game's rooms have
std::string told;                      // what the game was told

// Writes a word for each call it gets, with a space after it. Comparing the whole text then checks
// which calls came, how often and in what order.
class Race final : public GameBase {
public:
    MSceneType GameMode() const override { return Track; }
    void Init(const Shared<Protos::RoomInfo>& info) override {
        // The base keeps its own part of the start, so it has to run as well.
        GameBase::Init(info);
        told += "begin ";
    }
    void RestoreGame(const Shared<Protos::RoomInfo>&) override { told += "restore "; }
    void Shutdown() override { told += "end "; }
    void LeavePush(const std::string& userId) override { told += "without " + userId + " "; }
    void SyncPush(const Any&) override { told += "voice "; }
};

// Drives the procedure from both sides: Enter is the user's way in, which sends a request to the
// server, and Joined plays the answer by calling the procedure directly.
class GameProcedureTest : public NetworkTest {
protected:
    GameProcedureTest() {
        // The text is global and would otherwise carry over from the test before.
        told.clear();
        // Ties the number to a way of making a Race, by which the procedure can start one for
        // rooms of this type.
        RoomKind::Add(Track, {.game = &GameBase::Make<Race>});
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::LoadController,
                                                                   "LoadController");
        Connect();
    }
    // With false the server should see a RoomJoinRequest, with true a RoomRestoreRequest.
    void Enter(bool isReconnect) {
        auto room = Create<RoomData>();
        room->room_id = room->scene_id = "track";
        room->room_type = int(Track);
        runner->Init(Track, room, isReconnect);
        // Gives the request time to reach the list that Count looks through.
        Run(0.1);
    }
    void Joined(MSceneType type = Track) {
        auto info = Create<Protos::RoomInfo>();
        info->RoomType = std::uint32_t(type);
        runner->RoomJoinOk(info, false);
    }
    // Counts since the test began, so expected numbers add up over several calls of Enter.
    int Count(Opcode id) const {
        return int(std::ranges::count(server->received, int(id), &Network::MessageInfo::Opcode));
    }

    Ref<GameProcedure> runner = GameProcedure::GetInstance();
};

} // namespace

TEST_F(GameProcedureTest, RunsOneGameFromTheWayInToTheWayOut) {
    Joined(); // nobody plays
    EXPECT_FALSE(runner->IsPlaying(Track));
    Enter(false);
    EXPECT_EQ(Count(Opcode::RoomJoinRequest), 1);
    auto game = runner->RunningGame();
    Enter(false); // goes nowhere while one runs
    EXPECT_EQ(runner->RunningGame(), game);
    EXPECT_EQ(Count(Opcode::RoomJoinRequest), 1);

    // The answer is for a type other than Track, so it must not start the waiting game: nothing
    // has been told yet.
    Joined(MSceneType::NOR); // another room's late answer
    EXPECT_EQ(told, "");
    // The first answer begins the game. The same answer once more, with the game already begun,
    // restores it instead of beginning it twice.
    Joined();
    Joined(); // after a lost link
    runner->UserLevel("7");
    Protos::SyncPush push;
    // A key that isn't the game's must not reach it. The second push carries both keys and still
    // adds "voice" just once.
    push.UserState.Make().Values["Greeting"] = "";
    runner->SyncPush(push);
    push.UserState->Values["GameTalkVoice"] = "";
    runner->SyncPush(push);
    EXPECT_TRUE(runner->IsPlaying(Track));
    // A change of scene ends the game too, which gives the last word, "end", and leaves no running
    // game.
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    EXPECT_EQ(told, "begin restore without 7 voice end ");
    EXPECT_FALSE(runner->RunningGame());

    Enter(true); // the server still runs that game
    // Still the one from the first way in: coming back sends a restore request in place of a join
    // request.
    EXPECT_EQ(Count(Opcode::RoomJoinRequest), 1);
    EXPECT_EQ(Count(Opcode::RoomRestoreRequest), 1);
    Joined();
    // The text has gone on growing since the first game, so its end is what counts. A fresh Race
    // begins even when the server's game is an old one.
    EXPECT_TRUE(told.ends_with("begin "));
    // The procedure is a shared instance, so its game is ended here and not left running after the
    // test.
    runner->End();
}

TEST_F(GameProcedureTest, AsksBeforeTheUserLeavesAGame) {
    Enter(false);
    Joined();
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(brask::events::GameCustomEvent::Game_Leave);
    Run(0.3);
    auto question = Node::FindInWorld("LeaveGame");
    ASSERT_TRUE(question);
    Tap(question->FindDeep("Stay"));
    EXPECT_TRUE(runner->RunningGame());

    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(brask::events::GameCustomEvent::Game_Leave);
    Run(0.3);
    // The question stays open over the end of the game, so its Leave button can still be tapped
    // when there is nothing left to leave.
    runner->End(); // the server ends it first
    Run(0.1);
    Tap(Node::FindInWorld("LeaveGame")->FindDeep("Leave")); // does nothing: nobody leaves twice
}
