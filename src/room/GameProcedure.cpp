/*
 * Holds at most one running game and passes it the room's events. Init makes the game from its
 * RoomKind, hooks up the ways it can end and sends it into the room; the game's own Init follows
 * only when RoomJoinOk arrives. After that, a further RoomJoinOk restores it. End undoes the hooks
 * and destroys the game, and may be called at any time.
 */
#include "room/GameProcedure.h"

#include "hub/HomeController.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/GameBase.h"
#include "room/GameExit.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "server/NetworkController.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(GameProcedure, Singleton<GameProcedure>)

static auto Bus() { return brask::uikit::Emvc::Inst()->EventBus(); }

void GameProcedure::Register() {
    RoomService::Register([]() -> Ref<RoomService> { return GetInstance(); });
}

void GameProcedure::Enter(const Shared<RoomData>& room, bool isBack) {
    GetInstance()->Init(MSceneType(room->room_type), room, isBack);
}

void GameProcedure::ComeIn(const Shared<RoomData>& room) {
    LightSceneController::GetInstance()->OpenPage();
    Bus()->Broadcast(GameCustomEvent::OlnyShowTalk);
    Enter(room, LightSceneController::GetInstance()->IsReconnect);
}

// Leaves mRunningGame alone, so the room events that arrive afterwards aren't handed to a game
// here.
void GameProcedure::JoinOrRestore(const Shared<RoomData>& room) {
    const bool isBack = LightSceneController::GetInstance()->IsReconnect;
    RoomSync::GetInstance()->RoomJoin(room, room->scene_id, MSceneType(room->room_type), !isBack);
    if (isBack)
        GetInstance()->RestoreGameRequest();
}

void GameProcedure::Init(MSceneType type, const Shared<RoomData>& room, bool IsReconnect) {
    if (mRunningGame)
        return;
    const auto make = RoomKind::Of(type).game;
    // Checked before anything is stored or hooked up, so a type without a game leaves no state
    // behind.
    if (!make) {
        Log::Warning("there is no game for rooms of the type " + ToText(int(type)));
        Toast("暂未开放");
        return HomeController::GetInstance()->BackHomeFromLoading();
    }
    mRunningGame = make();
    roomData = room;
    // Leaving the room and changing the scene both lead to End; whichever comes second finds no
    // game and returns.
    GameExit::GetInstance()->WhenLeft({this, &GameProcedure::End});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange, {this, &GameProcedure::End});
    Bus()->AddListener(GameCustomEvent::Game_Leave, {this, &GameProcedure::GameEnd});
    mRunningGame->Enter(room, IsReconnect);
    // Asked after Enter, so the room is already on its way when the restore request goes out.
    if (IsReconnect)
        RestoreGameRequest();
}

void GameProcedure::RestoreGameRequest() { NetworkController::GetInstance()->RoomRestoreRequest(); }

void GameProcedure::End() {
    if (!mRunningGame)
        return;
    // Taken out first: an End called from within Shutdown returns at once, and RunningGame gives
    // none.
    auto game = std::exchange(mRunningGame, nullptr);
    Watcher::Off(RefreshSceneController::Refreshscene_scenechange, {this, &GameProcedure::End});
    Bus()->RemoveListener(GameCustomEvent::Game_Leave, {this, &GameProcedure::GameEnd});
    StopAllRoutines();
    game->Shutdown();
    Destroy(game);
}
void GameProcedure::Destroyed() {
    // The listeners point to this object, so they must go before it does.
    End();
    Singleton::Destroyed();
}

void GameProcedure::Restart() {
    if (mRunningGame)
        mRunningGame->Restart();
}
void GameProcedure::PerFrame() {
    if (mRunningGame)
        mRunningGame->Update();
}

void GameProcedure::GameEnd() {
    auto leave = [] { HomeController::GetInstance()->BackHome(); };
    // A game that doesn't override CheckCanLeave answers false, so the user is asked.
    if (!mRunningGame || mRunningGame->CheckCanLeave())
        return leave();
    // Asks for the game that runs now, which may be over by the answer.
    LeaveQuestion::AskInGame({mRunningGame, leave});
}

// -- What the server says ------------------------------------------------------------------------------------------

// Also called after a lost link, when the game goes on.
void GameProcedure::RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool) {
    // An answer for a room of another type isn't for this game, and is ignored.
    if (!mRunningGame || MSceneType(roomInfo->RoomType) != mRunningGame->GameMode())
        return;
    RoomInfo = roomInfo;
    // IsInit decides between restoring and beginning, not the reconnect flag. A game made anew
    // after a restart of the client has IsInit false, so it gets Init even when the user comes
    // back.
    if (mRunningGame->IsInit)
        return mRunningGame->RestoreGame(roomInfo);
    if (mRunningGame->OpensRoom()) {
        Bus()->Broadcast(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
        LoadController::GetInstance()->PreLoadOk(false);
    }
    Bus()->Broadcast(GameCustomEvent::Game_Entry, int(roomInfo->RoomType));
    mRunningGame->Init(roomInfo);
}

void GameProcedure::UserLevel(const std::string& userId) {
    if (mRunningGame)
        mRunningGame->LeavePush(userId);
}
void GameProcedure::SyncPush(const Protos::SyncPush& push) {
    // Of all user states, only a push that contains GameTalkVoice reaches the game.
    if (mRunningGame && push.UserState && push.UserState->Values.contains("GameTalkVoice"))
        mRunningGame->SyncPush(push);
}

bool GameProcedure::IsPlaying(MSceneType type) const {
    return mRunningGame && mRunningGame->IsInit && mRunningGame->GameMode() == type;
}
bool GameProcedure::IsUnderWay() const {
    // Narrower than IsPlaying: a game that may be left without a question no longer counts.
    return mRunningGame && mRunningGame->IsInit && !mRunningGame->CheckCanLeave();
}
void GameProcedure::RestoreFailed(MSceneType type) {
    // Another game than the one that couldn't be restored goes on undisturbed.
    if (IsPlaying(type))
        HomeController::GetInstance()->BackHome();
}
