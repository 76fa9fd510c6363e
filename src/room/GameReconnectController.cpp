/*
 * Brings the user back into a game after a lost link or a restart. A push from the server says
 * that a game still has them: if it runs here, it is restored directly; otherwise a dialog offers
 * the return, or the server is told that they leave. Going on fetches the room and enters it
 * through RoomDoors. The restore response then either joins the room or ends the attempt,
 * depending on who asked for it.
 */
#include "room/GameReconnectController.h"

#include "account/SignInWatch.h"
#include "config/account/MainAccountData.h"
#include "engine/scene/Tween.h"
#include "hub/HomeController.h"
#include "net/http/SharedCall.h"
#include "proto/SyncKeys.h"
#include "proto/records/RoomData.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "room/GameReconnectView.h"
#include "room/RoomDoors.h"
#include "room/RoomKind.h"
#include "room/RoomService.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/UIManager.h"

DESCRIBE(GameReconnectController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using enum MSceneType;

void GameReconnectController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::GameRenconnectTip, {this, &GameReconnectController::ReconnectOpera});
    // If the way into the room is shut, the dialog stops waiting and can be answered again.
    Watcher::On(RoomDoors::Shut, {this, [this] { ShowAwaited(false); }});
}

// -- The server ---------------------------------------------------------------------------------------------

// Tells the server that the hands are empty: the client may have ended while it held something, which the next room
// would still see.
static void FreeHands() {
    // One request goes out for each key marked isInHand; the user's other keys stay as they are.
    for (const Protos::SyncKey& held : Protos::SyncKeysOf(Protos::SyncMap::User))
        if (held.isInHand)
            NetworkController::GetInstance()->SetUserRequest(std::string(held.key),
                                                             Protos::NothingBy(OwnId(), held.key));
}

void GameReconnectController::RoomRestorePush(const Protos::RoomRestorePush& push) {
    curmsceneType = MSceneType(push.RoomType);
    Log::Info(Format("要求重连 推送:{0} {1}", push.RoomType, push.GameStatus));
    // The game is still open here, so no dialog is needed. Kinds whose way back isn't Restored do
    // nothing at this point.
    if (RoomService::IsAnyPlaying(curmsceneType))
        return RoomKind::Of(curmsceneType).back == RoomKind::Restored
                   ? RoomRestoreRequest(curmsceneType)
                   : void();
    // Status 0 replaces the type by DEF, so the checks below judge DEF and not the type that was
    // pushed.
    if (push.GameStatus == 0)
        curmsceneType = DEF;
    auto rooms = RoomSync::GetInstance();
    // A user who is in a room, or has room data already, isn't offered another.
    if (rooms->room_Data() || rooms->GetRoomData())
        return;
    FreeHands();
    // The user has left, but the others still see them there.
    if (!RoomKind::Of(curmsceneType).offer || curmsceneType == declined_)
        LeaveGame();
    else if (!SignInWatch::GetInstance()->IsUnderWay()) // during a login, it is asked at its end
        ReconnectOpera();
}

void GameReconnectController::RoomRestoreRequest(MSceneType type) {
    // One restore at a time: reconnectInGame stays set until ResetInGameArg, and further calls do
    // nothing until then.
    if (reconnectInGame != DEF)
        return;
    reconnectInGame = type;
    isReturning_ = true;
    NetworkController::GetInstance()->RoomRestoreRequest();
}

void GameReconnectController::ResetInGameArg() {
    reconnectInGame = DEF;
    isReturning_ = false;
}

void GameReconnectController::RoomRestoreResponse(const Protos::RoomRestoreResponse& response) {
    Log::Info("重连成功返回");
    // Used up by this response, so a later one isn't taken for the answer to the same request.
    const bool isReturn = std::exchange(isReturning_, false);
    const auto rooms = RoomSync::GetInstance();
    // Worked out before RoomJoinOk below, as joining can change what IsInRoom says.
    const bool wasAsked = // meanwhile it may have ended
        RoomDoors::Now().isBack && rooms->temproomid.IsSet() && !rooms->IsInRoom();
    // A response without a Result counts as success, just like code 0.
    if (!response.Result || response.Result->Code == 0) {
        if (response.RoomInfo)
            rooms->RoomJoinOk(Create<Protos::RoomInfo>(*response.RoomInfo), {.isReconnect = true});
        constexpr float Shows = 1; // the game's page is there
        if (wasAsked)
            engine::CallLater(Ref<Object>(this), Shows, {this, &GameReconnectController::TellEnd});
        return;
    }
    Log::Warning("the game can't be restored: " + response.Result->Msg);
    // The user was on the way in from the dialog, so RoomSync handles the refusal, and no running
    // game is told.
    if (wasAsked)
        return rooms->Refused(response.Result->Msg);
    if (!isReturn) // the user waits for a next round, which isn't there yet
        return;
    // Every room service hears of it, and each compares the type with its own game; GameProcedure
    // goes home if it is playing that type.
    RoomService::EachOne([&](RoomService& game) { game.RestoreFailed(reconnectInGame); });
    // School alone gets a dialog, whose answer leads to OnLost; other types get a passing message.
    if (reconnectInGame != School)
        return Toast("连接中断，游戏已经结束", 3);
    HintBillboard::Show("提示", "房间错误", Callback<bool>(this, &GameReconnectController::OnLost),
                        true, 0.8f);
}

// Says that the game is over: its room looks as if there had been none.
void GameReconnectController::TellEnd() {
    // Checked when the delay is over, since the user may have left, or a game may have begun, in
    // the meantime.
    if (RoomSync::GetInstance()->IsInRoom() && !RoomService::IsAnyUnderWay())
        Toast("游戏已经结束");
}

void GameReconnectController::OnLost(bool) {
    SendMessage(GameCustomEvent::CLOSE_COMMON_QUIT);
    HomeController::GetInstance()->BackHome();
}

// -- The user -----------------------------------------------------------------------------------------------

void GameReconnectController::ReconnectOpera() {
    // Tested here too, because the message GameRenconnectTip calls this without going through
    // RoomRestorePush.
    if (RoomKind::Of(curmsceneType).offer)
        OnOpenView();
}

void GameReconnectController::OnOpenView() {
    AskedNow::InDialog();
    UIManager::Open(reconnectview, EnumUIView::GameReconnectView);
    // Opening may leave no view, so nothing is set on it then.
    if (!reconnectview)
        return;
    reconnectview->ShowTex(curmsceneType);
    reconnectview->ShowAwaited(false);
}

void GameReconnectController::CloseView() {
    // Forgets an earlier refusal, so a game of that type can be offered again.
    declined_ = DEF;
    UIManager::Close(reconnectview);
}

void GameReconnectController::ToGoOn() {
    // The dialog shows that it waits until OnRoom closes it or RoomDoors reports Shut.
    ShowAwaited(true);
    GetRoomData(curmsceneType, {this, &GameReconnectController::OnRoom});
}

void GameReconnectController::ShowAwaited(bool isAwaited) {
    if (reconnectview)
        reconnectview->ShowAwaited(isAwaited);
}

void GameReconnectController::GetRoomData(MSceneType type, const RoomDone& done) {
    // Only the type is sent, as the room itself isn't known yet; the answer's room_data goes to
    // done.
    RoomDoors::Ask(PROTOCOLS::roomDataByRoomType, {{"room_type", int(type)}},
                   SharedCall::Read("room_data", done));
}

void GameReconnectController::OnRoom(const Shared<RoomData>& room) {
    auto open = [] { brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true); }; // over the hub
    // isBack marks the journey as a return, which RoomRestoreResponse checks when the server
    // answers.
    RoomDoors::Enter(room, {.isBack = true, .left = open});
    CloseView();
}

void GameReconnectController::ToCancel() {
    RoomDoors::SetOut(); // calls off the way there, in case they have just said yes
    RoomDoors::TurnPage();
    LeaveGame();
}

void GameReconnectController::LeaveGame() {
    Protos::RoomLeaveRequest request;
    request.UserId = OwnId();
    NetworkController::GetInstance()->RoomLevelRequest(request);
    CloseView();
    // Must come after CloseView, which resets declined_. If the server pushes the same type again,
    // RoomRestorePush leaves at once instead of asking a second time.
    declined_ = curmsceneType;
}

void GameReconnectController::ShowTip(const std::string& text) {
    // A tip that is still waiting is dropped, so of several in quick succession only the last
    // appears.
    CloseReadyTime1();
    readygameTimer_1 = brask::TimeManager::Instance()->CreateTimer(0.5f, true);
    readygameTimer_1
        ->RegisterCompleteCallback({this,
                                    [this, text](const auto&) {
                                        // Cleared as the timer completes, so a later
                                        // CloseReadyTime1 has nothing to stop.
                                        readygameTimer_1 = nullptr;
                                        Toast(text, 1.5f);
                                    }})
        ->Start();
}

void GameReconnectController::CloseReadyTime1() {
    // The field is emptied before Stop, and calling this without a timer does nothing.
    if (auto timer = std::exchange(readygameTimer_1, nullptr))
        timer->Stop();
}
