/*
 * Carries the user from matching into the room, through the game's pages and out again.
 * StartMatching opens a page and a timer, MatchSucceed loads the scene, ComeIn prepares it and
 * joins, and ComeOk opens the game's page once the room's state is here. ClearSceneInfo undoes all
 * that when the scene changes. During the game a tap on a seat either makes a choice or shows that
 * person, and people's records are kept in user_infoDic for as long as the user is in the room.
 */
#include "games/werewolf/LRSController.h"

#include "assets/cache/ResourceManager.h"
#include "core/events/MessageTypes.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSEventCtr.h"
#include "games/werewolf/LRSResetCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRS3DEffectCtr.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "games/werewolf/staging/LRSEffectCtr.h"
#include "games/werewolf/views/LRSMatchView.h"
#include "games/werewolf/views/LRSResultView.h"
#include "games/werewolf/views/LRSStartDaojishiplane.h"
#include "games/werewolf/views/LRSTipShowplane.h"
#include "games/werewolf/views/LRSTopView.h"
#include "games/werewolf/views/LRSView.h"
#include "games/werewolf/views/LRSuserplane.h"
#include "hub/HomeController.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "room/GameExit.h"
#include "room/GameProcedure.h"
#include "room/PlayerSync.h"
#include "room/RoomDoors.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/UIManager.h"

DESCRIBE(LRSController, brask::uikit::BaseController)

using M = LRSmessages;
using brask::uikit::UIManager;

void LRSController::Init() {
    BaseController::Init();
    // GetInstance and View give null until this has run, so callers of View have to check for
    // that.
    instance = this;
    BindMsg(GameCustomEvent::LRSmatching, {this, &LRSController::StartMatching});
    Watcher::On(MessageTypes::friendFollow, {this, &LRSController::OnFollowed});
}

// -- Into the room ---------------------------------------------------------------------------------------------------

void LRSController::StartMatching(const Any& room) {
    roomData = room.As<Shared<RoomData>>();
    UIManager::Open(matchView, EnumUIView::LRSMatchView);
    // The user can still call off the matching until this timer ends; CancelMatch closes it.
    gameTimer.Start(2, {this, &LRSController::MatchSucceed});
}

void LRSController::CancelMatch() {
    // Has to be read before Close ends the timer. StayOut is meant for a wait that was broken off,
    // so it is called only if the timer was still running and the hub still holds this room.
    bool wasWaiting = gameTimer.IsRunning();
    gameTimer.Close();
    UIManager::Close(matchView);
    if (wasWaiting && IsWanted())
        HomeController::GetInstance()->StayOut();
}

bool LRSController::IsWanted() const { // false once the user has gone elsewhere
    return HomeController::GetInstance()->roomData == roomData;
}

void LRSController::MatchSucceed() {
    // The page closes in any case, even if the user has meanwhile turned to another room and no
    // scene is loaded.
    CancelMatch();
    if (!IsWanted())
        return;
    ResourceManager::GetInstance()->ClearResource();
    LightSceneController::GetInstance()->ComeNewScene(roomData, false);
}

void LRSController::ComeIn(const Shared<RoomData>& room) {
    Watcher::Dispatch(MessageTypes::camerascaleswitch, false);
    roomData = room;
    isin = true;
    // Subscribed on each entry and taken off in ClearSceneInfo, so one visit is cleaned up once.
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &LRSController::ClearSceneInfo});
    GameExit::GetInstance()->WhenLeft({LRSResetCtr::Instance(), &LRSResetCtr::Left});
    LRSEffectCtr::Instance()->SetFireLight();
    // Has to come before joining: seats are matched to chairs by number, and whoever is reported
    // for a chair not yet in the map isn't seated.
    LRSChairCtr::Instance()->SetChairs();
    GameProcedure::JoinOrRestore(room);
}

void LRSController::ComeOk() {
    PalluSDK::PalluPlatformSDK::GetInstance()->Lrs_Game_Ready();
    // Comes before the loading page closes, so the room already has its page when it comes into
    // sight.
    OnOpenView();
    LoadController::GetInstance()->CloseView();
    SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
    SendMessage(GameCustomEvent::LRSReadyDoSomethsing, false);
    LRSVoiceCtr::Instance()->JoinVoice();
    SendMessage(GameCustomEvent::ClOSE_CREATE_BAG_VIEW);
    Watcher::Dispatch(MessageTypes::showXuanZhuanbtn, false);
}

void LRSController::ClearSceneInfo() {
    Watcher::Off(RefreshSceneController::Refreshscene_scenechange,
                 {this, &LRSController::ClearSceneInfo});
    Watcher::Dispatch(MessageTypes::camerascaleswitch, true);
    // Needs roomData as it was, because CancelMatch compares it with the hub's room; that is why
    // the field is cleared only further down.
    CancelMatch();
    OnCloseView();
    OnCloseLrsResultView();
    roomData = nullptr;
    isin = false;
    user_infoDic.clear();
}

// -- Pages -----------------------------------------------------------------------------------------------------------

void LRSController::OnOpenView() {
    // A second call keeps the open page instead of pushing another on top.
    if (!lrsView)
        lrsView = UIManager::Inst()->PushView(EnumUIView::LRSView).As<LRSView>();
}
void LRSController::OnCloseView() { UIManager::Close(lrsView); }
void LRSController::OpenResultView() { UIManager::Open(resultView, EnumUIView::LRSResultView); }
void LRSController::OnCloseLrsResultView() { UIManager::Close(resultView); }

// -- The game --------------------------------------------------------------------------------------------------------

void LRSController::StartGameDoajiShi(const Begun& since) {
    // The page may be closed at this moment. The messages, the staging and the voice below don't
    // depend on it and go ahead all the same.
    if (lrsView) {
        lrsView->daojishiplane->StartGameDoajiShi(since);
        lrsView->topView->ShowBegun();
    }
    SendMessage(GameCustomEvent::LRSGameStartDoSomething);
    Watcher::Dispatch(M::LRSShowmovehandle, false);
    LRS3DEffectCtr::Instance()->StartCominGame();
    LRSVoiceCtr::Instance()->OpenVoice(false);
    LRSVoiceCtr::Instance()->ShieldVoice(false); // the button to hear again is gone
}

void LRSController::GameStart() {
    AskedNow::ToAct(); // closes the rules, which would hide the card
    PlayerSync::Instance()->StopPush();
    if (lrsView)
        lrsView->tipshowplane->ShowIdentity(LRSDataCtr::Instance()->selfUser);
    LRSAudioCtr::GetInstance()->PlayAudio(LRSAudioName::self_identity, LRSAudioCtr::Fire);
}

// While a choice is on, a tap only chooses: on somebody who may not be chosen it does nothing, and
// doesn't show their record either. Otherwise it goes to ShowUserInfo.
void LRSController::BtnClick(const Shared<LRSUser>& lRSUser) {
    auto choice = PlayerChoice::Instance();
    if (!choice->IsOn())
        return ShowUserInfo(lRSUser);
    if (!choice->May(lRSUser->userid))
        return;
    // The choice is recorded first; the camera and the ring only show it, with a different camera
    // for the user's own seat.
    choice->Choose(lRSUser->userid);
    auto staging = LRS3DEffectCtr::Instance();
    if (lRSUser->isself)
        staging->ThirdCameraSelf();
    else
        staging->ThirdCameraOther(lRSUser->userid);
    staging->PlayerEffectGuangHuan(lRSUser->userid);
}

static bool HasBegun() {
    bool has = LRSEventCtr::Instance()->HasBegun();
    if (!has)
        Log::Info("游戏未开始");
    return has;
}

void LRSController::ShowUserInfo(const Shared<LRSUser>& lRSUser) {
    // The user's own seat opens nothing, and neither does any seat before the game has begun.
    if (HasBegun() && !lRSUser->isself)
        Watcher::Dispatch(M::LRSshowuserinfoplanes, lRSUser);
}

void LRSController::BiaoJiClick(const Shared<LRSUser>& lRSUser, int index) {
    if (HasBegun())
        Watcher::Dispatch(M::LRSshowcheckidentity, lRSUser->sit, index);
}

int LRSController::GetCheckIdentity(const Shared<LRSUser>& lRSUser) const {
    // Without the page there are no guesses to read, so the answer is 0, the same as for no guess.
    return lrsView ? lrsView->suserplane->GetCheckIdentity(lRSUser) : 0;
}

// -- People's records ------------------------------------------------------------------------------------------------

void LRSController::GetUserInfo(const std::string& uid, const Callback<Profile>& action) {
    // A known record is handed over at once, inside this call, while an unknown one comes later
    // with the answer. Callers must cope with both.
    if (const Profile* known = user_infoDic.Get(uid))
        return action(*known);
    // Runs when the answer arrives, so isin is checked then and not at the time of asking: an
    // answer that comes after the user has left still reaches action but isn't kept.
    auto take = [=, this](const Profile& profile) {
        action(profile);
        // Kept only at the fire: elsewhere people may change their names between two games.
        if (isin)
            user_infoDic.emplace(uid, profile);
    };
    // If the request fails, action isn't called at all.
    SharedCall::Ask(PROTOCOLS::user_userInfo, {{"uid", uid}},
                    SharedCall::Read("user_info", Callback<Profile>(this, take)),
                    &SharedCall::Ignore, Asking::Quiet); // no busy sign, as a vote may begin
}

void LRSController::OnFollowed(const std::string& uid, const int& follow) {
    // Only a record already held needs the new value. For anybody else there is nothing to
    // correct, and the next request brings a fresh record.
    if (const Profile* known = user_infoDic.Get(uid))
        MakingFriendProxy::SetFollow(**known, follow);
}

// Follows, or stops: the record tells which, so it has to be here first.
void LRSController::GetFriendFollow(const std::string& uid, const Callback<Profile>& action,
                                    const Callback<>& refused) {
    // Whether to follow or stop is decided when the record arrives. The answer's value is then
    // written into the shared record, so the copy in user_infoDic changes with it and the next
    // call goes the other way.
    auto toggle = [=, this](const Profile& profile) {
        bool isFollowed = MakingFriendProxy::IsFollowed(profile->follow);
        auto done = [=](int follow) {
            MakingFriendProxy::SetFollow(*profile, follow);
            action(profile);
        };
        if (isFollowed)
            MakingFriendProxy::CancelConcernFriend(uid, {this, done}, refused);
        else
            MakingFriendProxy::ConcernFriend(uid, MakingFriendProxy::Room, {this, done}, "",
                                             refused);
    };
    // With a kept record toggle runs immediately; otherwise it waits for the answer.
    GetUserInfo(uid, {this, toggle});
}
