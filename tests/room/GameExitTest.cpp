// Whoever leaves a game, in whatever way, finds everything as usual in the next room.
#include "room/GameExit.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/physics/CharacterController.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "room/SharedKeys.h"
#include "tests/games/NextRoom.h"

namespace {

// How often the counting callback has run for the latest rough game. PlayRoughly sets it back to
// 0.
int ended;

// Leaves a room in the worst state a game could cause, then leans on ExpectUsual of the base to
// compare the next room with an ordinary one.
class GameExitTest : public NextRoom {
protected:
    // What games do to people, all at once.
    static void PlayRoughly() {
        ended = 0;
        GameExit::GetInstance()->WhenLeft([] { ++ended; });
        // One callback throws beside the one that counts. The failure must be logged, while the
        // other callback and the rest of the exit still take their course.
        GameExit::GetInstance()->WhenLeft([] { throw Error("a game in a bad state"); });
        PlayerController::GetInstance()->IsContorl = false;
        // The changes to the avatar need one to exist. Those to the camera and to the controls are
        // made in either case.
        if (auto player = OwnPlayer()) {
            player->useGravity = false;
            player->SetNoActions(true);
            player->HideModel(true);
            player->SetEnableCharacterController(false);
        }
        auto rig = CameraController::GetInstance()->GetPlayerCamera();
        rig->LimitMinCameraFieldView(true);
        rig->SetField(100);
        rig->GetCameraTran()->SetPosition({7, 2, 1});
        rig->GetLookNode()->SetLocalAngles({0, 180, 0});
        Watcher::Dispatch(MessageTypes::camerablockenable, false);
        Watcher::Dispatch(MessageTypes::camerahandleenabled, false);
        Watcher::Dispatch(MessageTypes::cameratargetheight, 4.f);
        Watcher::Dispatch(MessageTypes::camerastophandle, true);
        rig->ThisNode().SetActive(false);
    }
};

void BackButton() { HomeController::GetInstance()->BackHome(); }
// Tells the client itself what the server would share, with the user's own id in it, since the
// message names who is to go.
void Kick() {
    Protos::UserBlackSync kick;
    kick.UserName = std::string(MainAccountData::Instance()->userBase->user_id);
    SharedKeys::Tell("Black", kick.Serialize(), {});
}
void LoseLink() { RoomSync::GetInstance()->Reconnection(); } // what each new login does

} // namespace

TEST_F(GameExitTest, ChangesNothingForTheNextRoom) {
    struct {
        const char* name;
        void (*leave)();
        const char* room = "greenhouse";
        // The first two ways take these defaults. The lost link names a room and a type of its
        // own, as it is about a match.
        MSceneType type = MSceneType::NOR;
    } ways[] = {{"back button", &BackButton},
                {"kick", &Kick},
                {"lost link in a match", &LoseLink, "party", MSceneType::DAN}};
    for (const auto& way : ways) {
        Enter(way.room, "", way.type);
        Run(1);
        PlayRoughly();
        // Announced before leaving, because the throwing callback runs during the exit.
        ExpectError("a game in a bad state");
        way.leave();
        AwaitNode("UIMain");
        EXPECT_EQ(ended, 1) << way.name;
        Enter("moon-garden");
        ExpectUsual(way.name);
        // Leaves the second room too. Callbacks belong to the room they were given in, so the
        // count must still be 1 after this.
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
        EXPECT_EQ(ended, 1) << "it hears of another room";
    }
    Enter("greenhouse");
    PlayRoughly();
    ExpectError("a game in a bad state");
    // Here the next room is entered from the callback of the exit itself, with no stop at UIMain
    // that could put things right in between.
    HomeController::GetInstance()->BackHome1( // the user's team goes on to another room
        [] { HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden")); });
    AwaitRoom("moon-garden");
    ExpectUsual("journey");
}
