/*
 * Runs the page for singing in turns: it keeps the seats, follows the state of the room and passes
 * on the words of the songs. Taps become requests to the server, and heads are added or removed
 * when its answer or push arrives. RoomJoinOk rebuilds everything from a snapshot through TakeUp,
 * both on joining and after a lost link. GameStartEd decides whether seats can change, and
 * IsKRCSync whether the words go out to the others or come in from them.
 */
#include "games/singing/turns/RobSongView.h"

#include "chat/panel/PersonCard.h"
#include "chat/voice/PersonalChatVoice.h"
#include "components/framework/SceneElement.h"
#include "components/icons/ScreenUIIconSet.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "games/module/MoxMessages.h"
#include "games/singing/MusicSingMeshSet.h"
#include "games/singing/ReadKRCFile.h"
#include "games/singing/SingDataMono.h"
#include "games/singing/turns/RobSongController.h"
#include "games/singing/turns/RobSongMono.h"
#include "hub/HomeController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "room/GameExit.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"

#include <algorithm>

DESCRIBE(RobSongView, AddCanvasGroupBase)

constexpr const char* Spot = "upsingpos";

// Gets elements of any sort and picks the stage by its tag; GetOrAdd keeps a second call for the
// same node from adding a second mesh set.
void RobSongView::AddSongDancePoint(SceneElement& element) {
    Node& stage = element.ThisNode();
    if (stage.Tag() == "qiangsing")
        stage.GetOrAdd<MusicSingMeshSet>()->Enter(stage.Find(Spot), stage.Find("word"));
}

void RobSongView::OnCreate() {
    AddCanvasGroupBase::OnCreate();
    robSongMono = mFrameObj->Get<RobSongMono>();
    robSongMono->seatTapped.Add({this, &RobSongView::OnSeat});
    robSongMono->grabbed.Add({this, &RobSongView::Grab});
    robSongMono->sung.Add({this, &RobSongView::TellScore});
    robSongMono->readKRCFile->KRCEffect.Add({this, &RobSongView::SetWord});
    // Without a stage qcUI stays empty, which is why ShowReadyIcon and OnDestroy test it first.
    if (const auto& stage = *MusicSingMeshSet::currentMusicMeshSet)
        qcUI = ScreenUIIconSet::Init("qiangchang", "qc_zb_bt",
                                     stage->ThisNode().Find(Spot)->Position() + Vector3::Up,
                                     {this, [this](bool) { OnReadyIcon(); }});
    ShowReadyIcon();
    away_.Hold(RoomButtons::Settings);
    Watcher::On(MessageTypes::roomoffline, {this, &RobSongView::FarUserOutLine});
    Watcher::On(MessageTypes::AiCreatSure, {this, &RobSongView::ShowIfThere});
    PersonalChatVoice::Instance()->GameStateCallBack.Add({this, &RobSongView::AppBackGround});
    GameExit::GetInstance()->WhenLeft({this, &RobSongView::EndTurn});
}

void RobSongView::OnDestroy() {
    // GameExit can call EndTurn as well, so it has to bear running when no turn is left to end.
    EndTurn();
    if (qcUI) // it lies outside this page, and would stay over the hub
        Destroy(&qcUI->ThisNode());
    AddCanvasGroupBase::OnDestroy();
}

// -- Seats -------------------------------------------------------------------------------------------------------------

void RobSongView::ShowReadyIcon() {
    if (!qcUI)
        return;
    if (GameStartEd || robSongMono->RetrGeadId(OwnId()) > 0)
        qcUI->Group_Hide();
    else
        qcUI->Group_Show();
}

void RobSongView::OnReadyIcon() {
    // Seats count from 1 here: 0 means that no seat is free, just as RetrGeadId gives 0 for
    // somebody without one.
    if (int sit = robSongMono->ReturnSit())
        AskForSeat(sit, true);
    else
        Toast("当前人坐满了");
}

// The own seat leads to the question about leaving, another's to that person's card. An empty one
// is asked for only if the user has none yet: with seat 2 taken, a tap on empty seat 5 does
// nothing.
void RobSongView::OnSeat(const int& sit) {
    const int own = robSongMono->RetrGeadId(OwnId());
    const std::string userId = robSongMono->UserOn(sit);
    if (sit == own)
        PrepareGameEnd();
    else if (!userId.empty())
        PersonCard::Open(userId);
    else if (own == 0)
        AskForSeat(sit, true);
}

// One request at a time, as the answer doesn't say what it is about.
void RobSongView::AskForSeat(int sit, bool isReady) {
    // The new wish is dropped, not queued. If seat 3 is pending and seat 5 is tapped, asked_ stays
    // at 3, and so the answer is still booked for seat 3.
    if (asked_)
        return busy_.Set(true); // until it is asked for again
    asked_ = {sit, isReady};
    AskAgain();
    // Has to follow AskAgain, which clears busy_ first. Repeats started by the timer therefore
    // leave it cleared until the user taps again.
    busy_.Set(true);
}
void RobSongView::AskAgain() {
    busy_.Set(false);
    again_.Later({this, &RobSongView::AskAgain}); // an answer may be lost
    NetworkController::GetInstance()->SongPointJoin(asked_->sit, asked_->isReady);
}
void RobSongView::ForgetWish() {
    busy_.Set(false);
    again_.End();
    asked_.reset();
}

void RobSongView::JoinRespone(const Protos::GPrepareResponse& response) {
    // Copied before ForgetWish empties asked_: the copy is the only record of which seat was meant
    // and whether it was to be taken or left.
    const auto asked = asked_;
    ForgetWish();
    if (!asked) // a second answer
        return;
    if (!MoxMessages::IsGranted(response)) {
        Log::Info("响应失败");
        const std::string reason(response.Result->Msg);
        return reason.empty() ? Toast("操作失败")
                              : Toast(Translated("准备失败 ") + Translated(reason), 5);
    }
    if (asked->isReady)
        robSongMono->AddHead(std::uint32_t(asked->sit), OwnId(), {});
    else
        robSongMono->RemoveHead(OwnId());
    ShowReadyIcon();
}

// The push names seat and user itself, so asked_ isn't needed and a pending wish stays pending.
void RobSongView::PreparePush(const Protos::GPreparePush& push) {
    if (push.Ready)
        robSongMono->AddHead(push.Sit, push.UserId, {});
    else
        robSongMono->RemoveHead(push.UserId);
    ShowReadyIcon();
}

// Somebody who only watches has no seat, so for them this is false even during a game.
bool RobSongView::IsUnderWay() const { return GameStartEd && robSongMono->RetrGeadId(OwnId()) > 0; }

void RobSongView::PrepareGameEnd() {
    if (!GameStartEd)
        HintBillboard::Show("提示", "你当前已加入唱歌队列,是否离开?",
                            {this, &RobSongView::GiveUpSeat}, true, 0.5f);
}
void RobSongView::GiveUpSeat(const bool& isSure) {
    int sit = robSongMono->RetrGeadId(OwnId());
    // Checked anew, because the game may have begun or the seat may be gone since the question was
    // put.
    if (isSure && sit > 0 && !GameStartEd)
        AskForSeat(sit, false);
}

void RobSongView::FarUserOutLine(const std::string& userId, const int& isOffline) {
    if (int sit = robSongMono->RetrGeadId(userId))
        robSongMono->AddHead(std::uint32_t(sit), userId,
                             {.isOffLine = isOffline != 0, .isGameStart = true});
    // lost_ must change before ShowIfThere reads it. It also serves avatars that don't exist yet:
    // AiCreatSure calls ShowIfThere once they do.
    if (isOffline)
        lost_.insert(userId);
    else
        lost_.erase(userId);
    if (auto avatar = AiController::GetInstance()->GetAi(userId))
        ShowIfThere(avatar);
}
void RobSongView::ShowIfThere(const Ref<Ai>& avatar) {
    avatar->HideModel(lost_.contains(avatar->AiUserId));
}

// -- The room ----------------------------------------------------------------------------------------------------------

void RobSongView::RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) {
    if (MSceneType(room->RoomType) != MSceneType::RobSong || !room->GrabSing)
        return;
    TakeUp(*room->GrabSing, isReconnect);
    lost_.clear(); // people may have come back while the user had no link
    for (const auto& user : room->GrabSing->Users)
        if (user.Offline != 0)
            lost_.insert(user.UserId);
    // Goes over all avatars, not just the lost ones, since ShowIfThere also shows again those
    // whose users have come back.
    for (const auto& [id, avatar] : AiController::GetInstance()->All())
        if (avatar)
            ShowIfThere(avatar);
    // The pushes sent before the user joined are made up for from the stored state: a singer's
    // open panel and last words are fed through the same methods that serve live ones.
    for (const auto& user : room->Users) // somebody may be singing
        if (user.UserState && user.UserInfo->UserId != OwnId() &&
            HasTurn(room->GrabSing->Events, user.UserInfo->UserId))
            if (const auto* bytes = user.UserState->Values.Get("OpenKRCPlane"))
                if (const auto panel = Protos::OpenKRCPlane::Parse(*bytes);
                    panel && panel->IsOpen) {
                    OnPanel(*panel, {});
                    ShowWordsIn(*user.UserState);
                    MusicSingMeshSet::ReadAlong(*user.UserState);
                }
}

void RobSongView::TakeUp(const Protos::GrabSingInfo& game, bool isReconnect) {
    // The old value is needed at the end, to tell a game that ended unnoticed from one that wasn't
    // running.
    const bool wasOn = std::exchange(GameStartEd, game.Status != 0);
    // The snapshot lists who sits where, so a pending request is given up and the heads are
    // rebuilt from the list.
    ForgetWish();
    robSongMono->ClearAllHead();
    robSongMono->ShowGame(GameStartEd);
    for (const auto& user : game.Users) {
        robSongMono->AddHead(
            user.Sit, user.UserId,
            {.isMidwayJoin = true, .isOffLine = user.Offline != 0, .isGameStart = GameStartEd});
        if (GameStartEd && user.UserId == OwnId())
            robSongMono->HPFunction(user.Hp);
    }
    if (GameStartEd || robSongMono->RetrGeadId(OwnId()) == 0) // the user has no seat to give up
        HintBillboard::TakeBack({this, &RobSongView::GiveUpSeat});
    if (GameStartEd)
        ShowStandings(game);
    ShowReadyIcon();
    if (GameStartEd && !game.Events.empty())
        return CatchUp(game.Events);
    // Here either the game is on without events yet, or it is off. Only a change from on to off
    // goes on to EndGame.
    if (GameStartEd || !wasOn)
        return;
    EndGame();
    if (isReconnect)
        Toast("游戏已经结束");
}

// The ranking after the last round that has ended: the records count the grab of the one that runs.
void RobSongView::ShowStandings(const Protos::GrabSingInfo& game) {
    // Searches from the back: if rounds 1 and 2 have results and round 3 is running, round 2's is
    // taken. With no result at all the users' own records serve, provided that somebody has a
    // score.
    auto round = std::find_if(game.Events.rbegin(), game.Events.rend(),
                              [](auto& event) { return bool(event.RoundResult); });
    if (round != game.Events.rend())
        ShowRanking(round->RoundResult->Users);
    else if (std::ranges::any_of(game.Users, [](auto& user) { return !user.Score.empty(); }))
        ShowRanking(game.Users);
}

void RobSongView::UserLevel(const std::string& userId) {
    if (!GameStartEd)
        robSongMono->RemoveHead(userId);
}

void RobSongView::RestoreFailed(MSceneType type) {
    if (type == MSceneType::RobSong)
        HomeController::GetInstance()->BackHome();
}

// -- Words -------------------------------------------------------------------------------------------------------------

void RobSongView::SetWord(const std::array<std::string, 3>& lines) {
    MusicSingMeshSet::SetWord(lines);
    // Only the one whose words are shared sends them. OnPanel turns back while IsKRCSync is set,
    // so the empty lines it passes here aren't sent on.
    if (IsKRCSync)
        NetworkController::GetInstance()->FarEndKRCSync({lines.begin(), lines.end()},
                                                        ChatMusicPage::MusicA);
}

void RobSongView::OnPanel(const Protos::OpenKRCPlane& panel, const SharedBy&) {
    // Being static, it looks up the page through the controller and drops the message if there is
    // none. A user who is sending words ignores the panels of others.
    auto view = RobSongController::Instance->robSongView;
    if (!view || view->IsKRCSync)
        return;
    // A phone that slept may close the words of its turn late: those of the current turn stay until it ends.
    if (!panel.IsOpen && view->IsSomebodysTurn())
        return;
    view->robSongMono->readKRCFile->SetPushKRCState(panel);
    if (!panel.IsOpen)
        view->SetWord({});
}
// Only the page's own words: the stage listens by itself.
void RobSongView::SyncPush(const Protos::SyncPush& push) {
    if (push.UserState)
        ShowWordsIn(*push.UserState);
}
void RobSongView::ShowWordsIn(const Protos::State& state) {
    const auto* bytes = state.Values.Get("KRCSync");
    // A state may carry other values without any words, and while the user sends their own,
    // incoming ones must not overwrite them.
    if (!bytes || IsKRCSync)
        return;
    if (const auto words = Protos::KRCSync::Parse(*bytes))
        robSongMono->readKRCFile->SetPushWord(words->Top, words->Mid, words->Down);
}
