// The way back into a game that went on without the user.
#include "proto/clients.pb.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "room/GameReconnectController.h"
#include "room/RoomService.h"
#include "tests/net/NetworkTest.h"
#include "ui/mvc/GameCustomEvent.h"

#include <set>

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// A minimal game for the controller to deal with: tests set which type it claims to play, and it
// notes the type whose restoring has failed.
class Game final : public Object, public RoomService {
public:
    bool IsPlaying(MSceneType type) const override { return type == plays; }
    void RestoreFailed(MSceneType type) override { lost = type; }
    MSceneType plays{}, lost{};
};
// Global, because the function registered below captures nothing. It looks here at each call and
// so finds the game of the current test.
Ref<Game> game;

class GameReconnectTest : public NetworkTest {
protected:
    GameReconnectTest() {
        game = Create<Game>();
        RoomService::Register([]() -> Ref<RoomService> { return game; });
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::GameReconnectController,
                                                     "GameReconnectController");
        Connect();
    }
    // Plays the server's push about a game the user was in. A status of 1 means that it still
    // runs, 0 that it is over.
    void Offer(MSceneType type, int status) {
        Protos::RoomRestorePush push;
        push.RoomType = std::uint32_t(type);
        push.GameStatus = std::uint32_t(status);
        server->SendAll({Network::Opcode::RoomRestorePush, push});
        Run(0.1);
    }
    bool IsAsked() {
        // An offer can open the view without this event, as ANoIsSaidOnce relies on. Sending it as
        // well makes a false stronger: the question doesn't come up even on request.
        Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::GameRenconnectTip);
        Run(0.1);
        return bool(Node::FindInWorld("UIGameReconnectView"));
    }
    int Count(Network::Opcode id) const {
        return int(std::ranges::count(server->received, int(id), &Network::MessageInfo::Opcode));
    }
};

} // namespace

TEST_F(GameReconnectTest, AsksWhetherToGoBack) {
    for (MSceneType type : {MSceneType::LRS12, MSceneType::RobSong}) {
        Offer(type, 1);
        EXPECT_TRUE(IsAsked());
        Tap(Node::FindInWorld("UIGameReconnectView")->FindDeep("cancellevelBtn"));
        // Leaves the view time to close, or the check below would still find it.
        Run(0.5);
        EXPECT_FALSE(Node::FindInWorld("UIGameReconnectView"));
    }
    // One for each no. It is counted before the finished game is offered, since a push with status
    // 0 may bring a leave request as well, as it does for DMM.
    EXPECT_EQ(Count(Network::Opcode::RoomLeaveRequest), 2);
    Offer(MSceneType::LRS12, 0); // the game is over
    EXPECT_FALSE(IsAsked());
    // This game still runs, yet its type isn't one that the user is asked about.
    Offer(MSceneType::School, 1);
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(Count(Network::Opcode::RoomRestoreRequest), 0);
}

// The link may break before the user's no arrives.
TEST_F(GameReconnectTest, ANoIsSaidOnce) {
    Offer(MSceneType::LRS12, 1);
    Tap(Node::FindInWorld("UIGameReconnectView")->FindDeep("cancellevelBtn"));
    Run(0.5);
    Offer(MSceneType::LRS12, 1);
    EXPECT_FALSE(Node::FindInWorld("UIGameReconnectView"));
    // The second push shows no view but sends the leave request again: the answer is remembered
    // and repeated for the user.
    EXPECT_EQ(Count(Network::Opcode::RoomLeaveRequest), 2);
}

// The client before this one was ended by force, in the middle of a game.
TEST_F(GameReconnectTest, NobodyBringsAlongWhatTheyHeldBeforeTheClientWasStartedAnew) {
    // A push with status 0 on a new client is what sets off the clean-up and the leave request
    // checked below.
    Offer(MSceneType::DMM, 0);
    std::set<std::string> putAway;
    // The keys may be spread over several SetUserRequests, so they are gathered from all of them.
    for (const auto& info : server->received) {
        if (info.Opcode != int(Network::Opcode::SetUserRequest))
            continue;
        auto request = Protos::SetUserRequest::Parse(info.Message);
        // Ext is a message of its own, serialized inside the user info, and needs a second parse.
        auto ext = Protos::UserInfoExt::Parse(request->UserInfo->Ext);
        for (const auto& [key, value] : ext->Values)
            putAway.insert(key);
        // Putting away means sending the key with an empty state. Leaving the key out would tell
        // the others nothing.
        if (const std::string* held = ext->Values.Get("MoxPropUserSyncChange"))
            EXPECT_EQ(Protos::HoldNodeGobjSync::Parse(*held)->State, "");
    }
    for (const char* key : {"MoxPropUserSyncChange", "MoxWeaponUserSyncChange", "RoomFishing"})
        EXPECT_TRUE(putAway.contains(key)) << key;
    EXPECT_FALSE(putAway.contains("PetsCreate")) << "pets come along";
    EXPECT_EQ(Count(Network::Opcode::RoomLeaveRequest), 1);
}

TEST_F(GameReconnectTest, RestoresWhatStillRunsOnceForEachLink) {
    game->plays = MSceneType::LevelParkour; // a game whose room is entered anew
    Offer(MSceneType::LevelParkour, 1);
    // Although the game says it is playing, no restore is asked for, as a room of this type is
    // joined again.
    EXPECT_EQ(Count(Network::Opcode::RoomRestoreRequest), 0);
    game->plays = MSceneType::TAIKONGSHA;
    Offer(MSceneType::TAIKONGSHA, 1);
    // The same push again on the same link must not lead to a second request.
    Offer(MSceneType::TAIKONGSHA, 1);
    EXPECT_EQ(Count(Network::Opcode::RoomRestoreRequest), 1);

    Protos::RoomRestoreResponse refusal;
    refusal.Result.Make().Code = 1;
    for (MSceneType lost : {MSceneType::TAIKONGSHA, MSceneType::DEF}) {
        // Cleared before each refusal, so that the first result can't pass for the second.
        game->lost = {};
        server->SendAll({Network::Opcode::RoomRestoreResponse, refusal});
        // The first refusal is for the TAIKONGSHA restore asked for above. With that one settled,
        // the next refusal is reported as DEF.
        Run(0.1);
        EXPECT_EQ(game->lost, lost) << "the second one is of a game that asks for its next round";
    }

    // Forgets that a restore was asked for, after which the same offer sends a request again, the
    // second in all.
    GameReconnectController::GetInstance()->ResetInGameArg();
    Offer(MSceneType::TAIKONGSHA, 1);
    EXPECT_EQ(Count(Network::Opcode::RoomRestoreRequest), 2);
}
