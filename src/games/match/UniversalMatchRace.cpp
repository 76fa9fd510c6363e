// What a match is once it has begun: the countdown, the way to the finish, and the ranking.
#include "components/courses/RevivePointComponent.h"
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "games/match/RankBoard.h"
#include "games/match/UniversalMatchComponent.h"
#include "games/match/UniversalMatchController.h"
#include "games/match/UniversalMatchMono.h"
#include "games/parkour/ParkourLevelGame.h"
#include "games/parkour/ParkourProxy.h"
#include "inventory/tools/BagToolCtr.h"
#include "net/Begun.h"
#include "player/PlayerController.h"
#include "player/others/FreePlace.h"
#include "server/NetworkController.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/AskedNow.h"
#include "vehicles/VehicleManager.h"

#include <algorithm>

constexpr int Last = 9999; // the finish, as a checkpoint
static int Now() { return MainAccountData::Instance()->ServerTime(); }

// Room owners write these times freely, and the user can't move meanwhile.
static int Sensible(float seconds) { return int(std::clamp(seconds, 0.f, 60.f)); }

// -- The countdown -----------------------------------------------------------------------------------------------------

void UniversalMatchComponent::PaokuGameStartPush(const Protos::PaokuGameStartPush&) {
    if (gameSegment != GameSegment::enter) // the user has left while the push was on its way
        return;
    gameSegment = GameSegment::wait;
    const auto start = Begun::AsTold();
    // Dated back to the beginning: if Since gives 2.7 at server time 1000, timing becomes 998.
    // Pass and IsUnderWay count from it.
    timing = Now() - int(start.Since());
    AskedNow::ToAct();
    Hide(m_clickIconUi);
    // First out of the vehicle: the walls would keep the user from getting out.
    Vehicle::VehicleManager::GetInstance()->PlayerClearVehicle(0);
    BagToolCtr::GetInstance()->EndForRace();
    if (creatStartArea)
        creatStartArea->AddWalls();
    CreatPlayer();
    // Kept before the user can reach a checkpoint, for ForgetCheckpoints to put back. The optional
    // tells a user without a revive point from nothing having been kept.
    if (auto player = OwnPlayer())
        revivePoint_ = player->RevivePoint();
    // EndCountdown gives the control back under the same setting, so each way out of the countdown
    // has to pass through it while the segment is still wait.
    if (data->gameStartWaitLimitsMove)
        PlayerController::GetInstance()->IsContorl = false;
    StartRoutine(GameStartFun(start));
}

bool UniversalMatchComponent::IsAtStart() const {
    return creatStartArea && creatStartArea->HoldsUser();
}

// Of the middle of the start: all are put there at once.
static Vector3 OwnSide(const std::optional<Protos::PaokuInfo>& match) {
    // Spreads the users evenly round a circle by their place in the match's list: of four, the
    // third has two before it and gets 180 degrees, opposite the first. A user who isn't in the
    // list gets 360, the same side as the first, and without a match the angle is 0.
    const std::vector<std::string> users = match ? match->Users : std::vector<std::string>();
    const auto before = std::ranges::find(users, OwnId()) - users.begin();
    const float yaw = 360 * float(before) / float(std::max<std::size_t>(users.size(), 1));
    return Quaternion::FromAngles({0, yaw, 0}) * Vector3::Right;
}

void UniversalMatchComponent::CreatPlayer() {
    if (!creatStartArea)
        return;
    PlayerController::GetInstance()->EndUse(); // nobody sits through a race
    // Whoever stands in the start area already keeps their place; the others are put 0.7 from its
    // middle, each on their own side.
    if (IsAtStart())
        return;
    PlayerController::GetInstance()->SetRolePosition(
        FreePlace::At(creatStartArea->ThisNode().Position() + OwnSide(m_paokuinfo) * 0.7f));
}

// Counts down, then lets the user run. The seconds left are worked out from the start on each
// pass, so a late push or a slow frame shortens the countdown and doesn't shift its end.
Routine UniversalMatchComponent::GameStartFun(Begun start) {
    // Opened this early because Page gives none while the page is closed, and the time is shown on
    // it below.
    SendMessage(GameCustomEvent::UniversalMatchView_Open);
    const int wait = Sensible(float(data->gameStartWaitTime));
    for (int left = start.Left(wait); left > 0; left = start.Left(wait)) {
        Toast(ToText(left), 1.5f);
        co_await RealSeconds(1);
        // The race may have been ended during the second that passed. Going on would set the
        // segment to coming for a race that is over.
        if (gameSegment != GameSegment::wait)
            co_return;
        if (!isInside_ && !IsAtStart())
            co_return Leave();
    }
    Toast("游戏开始");
    // Has to come before the segment changes: EndCountdown does nothing outside wait, and the
    // walls and the lock on moving would stay.
    EndCountdown();
    gameSegment = GameSegment::coming;
    auto page = UniversalMatchController::Page();
    // The total runs from the start of the countdown: with a total of 60 and 5 seconds gone, 55
    // are shown. It is kept from falling below 0 because OpenTimeParent ignores a negative time.
    if (page && data->gameMode == Timed)
        page->OpenTimeParent(true, float(std::max(data->gameTotalTime - start.Since(), 0.)));
}

void UniversalMatchComponent::EndCountdown() {
    // Both the countdown's own end and the server's finish push come here; the second to come
    // finds another segment and changes nothing.
    if (gameSegment != GameSegment::wait)
        return;
    if (creatStartArea)
        creatStartArea->TakeWalls();
    if (data->gameStartWaitLimitsMove)
        PlayerController::GetInstance()->IsContorl = true;
}

// A run counts only while its total time lasts, even if the segment is still coming: with timing
// 1000 and a total of 60, up to and including 1060.
bool UniversalMatchComponent::IsUnderWay() const {
    return gameSegment == GameSegment::wait ||
           (gameSegment == GameSegment::coming && Now() <= timing + data->gameTotalTime);
}

void UniversalMatchComponent::EndRace() {
    gameSegment = GameSegment::none;
    ForgetCheckpoints();
    LeaveQuestion::GameIsOver();
}

// A fall in the next race must not bring the user to a checkpoint of this one.
void UniversalMatchComponent::ForgetCheckpoints() {
    // Taken out as it is read, so a second call has nothing to put back and leaves the user's
    // later revive point alone.
    auto before = std::exchange(revivePoint_, std::nullopt);
    if (auto player = OwnPlayer(); player && before)
        player->TriggerRevivePoint(*before);
}

// -- The way to the finish ---------------------------------------------------------------------------------------------

void UniversalMatchComponent::ReviveNumber() {
    // Checkpoints are reported only during the run, and only in races of the Checkpoints mode that
    // start by area.
    if (gameSegment != GameSegment::coming || data->gameMode != Checkpoints ||
        data->gameStartCondition != ByArea || !OwnPlayer()->HasBody()) // nobody is carried there
        return;
    auto point = OwnPlayer()->RevivePoint().As<RevivePointComponent>();
    // Without a revive point, or without settings on it, the number is taken as 0.
    auto settings = point ? point->mdata<ObjComponentConfig::RevivePointComponentData>() : nullptr;
    auto number = engine::ParseInteger(settings ? settings->reviveNumber : "0");
    // Numbers from 0 to 9998 pass. 9999 stands for the finish, so a checkpoint that carries it is
    // not reported.
    if (number && *number >= 0 && *number < Last)
        Pass(int(*number), false);
}

void UniversalMatchComponent::Finish() {
    if (gameSegment != GameSegment::coming)
        return;
    // Set at once, so that reaching the finish again isn't reported a second time, and a finish
    // push no longer ends the race for this user.
    gameSegment = GameSegment::exit;
    Toast("通关成功");
    // In the Checkpoints mode the finish lies above any number that ReviveNumber lets through; the
    // other modes send 0 as the position.
    Pass(data->gameMode == Checkpoints ? Last : 0, true);
    StartRoutine(EndSendFun());
    LeaveQuestion::GameIsOver(); // last: whoever was called elsewhere goes now
}

// Sends whole seconds since the start: with timing 998 and the clock at 1040, 42. Without a match
// there is no id to report under, and nothing is sent.
void UniversalMatchComponent::Pass(int position, bool isThrough) {
    if (m_paokuinfo)
        NetworkController::GetInstance()->PaokuPassNotify(m_paokuinfo->GameId, position,
                                                          Now() - timing, isThrough);
}

Routine UniversalMatchComponent::EndSendFun() {
    // Limited to 60 seconds, whatever the room says. With a delay of 3 the first second shows no
    // number, then come 2 and 1, then the user is moved.
    const int delay = data->isDelaySend ? Sensible(data->delaySendTime) : 0;
    for (int left = delay; left > 0; --left) {
        if (left < delay) // in the first second the toast before can be read
            Toast(Translated("传送倒计时:") + ToText(left), 1);
        co_await Seconds(1);
    }
    gameSegment = GameSegment::none;
    // A vehicle that is still on its way would take the user back to where they called it.
    Vehicle::VehicleManager::GetInstance()->PlayerClearVehicle(0);
    PlayerController::GetInstance()->EndUse();
    // The place in the settings is relative to this component, so it moves and turns along with
    // it.
    PlayerController::GetInstance()->SetRolePosition(
        FreePlace::At(ThisNode().PointToWorld(data->endPosiitonSend)));
    ForgetCheckpoints();
}

void UniversalMatchComponent::PaokuPassPush(const Protos::PaokuPassPush& push) {
    // The ranking is asked for again only when the user's own pass has been taken in, not for
    // those of the others.
    if (push.UserId == OwnId())
        RankListRocke();
}

void UniversalMatchComponent::PaokuGameFinishPush(const Protos::PaokuGameFinishPush&) {
    // A time that was opened with a callback stays, as it belongs to another round; the race's own
    // has none and is hidden.
    if (auto page = UniversalMatchController::Page())
        page->OpenTimeParent(false, 0);
    // The user waited for this race to end, and asks for the next one.
    if (gameSegment == GameSegment::enter)
        return m_paokuinfo ? void() : JionGame();
    // Whoever has finished is in exit and is left to EndSendFun, which still brings them back.
    if (gameSegment != GameSegment::wait && gameSegment != GameSegment::coming)
        return;
    // Before TellEnd, which sets the segment to none: after that the walls and the lock on moving
    // could not be taken away here.
    EndCountdown();
    TellEnd();
}

// After a moment to read it, whoever stands in the waiting area again joins the next race.
void UniversalMatchComponent::TellEnd() {
    constexpr float moment = 2;
    EndRace();
    Toast("游戏结束", moment);
    // isInside_ is read when the two seconds are over, so whoever has walked off meanwhile isn't
    // entered again.
    engine::CallLater(this, moment, {this, [this] {
                                         if (isInside_)
                                             EnterArea();
                                     }});
}

// -- The ranking -------------------------------------------------------------------------------------------------------

void UniversalMatchComponent::SetRankTransform() {
    auto board = data->isOpenRankList ? ThisNode().FindDeep("rank") : nullptr;
    if (!board)
        return;
    // Without a transform in the settings the board stays where it is under this node.
    if (data->rankTransforms) {
        board->SetLocalPosition(data->rankTransforms->Pos);
        board->SetLocalAngles(data->rankTransforms->Rot);
    }
    auto offer = [this, board] {
        Show(m_rankIconUi, "_university_Rank", board, data->iconRankPosition, data->iconRankPath,
             "trophy", &UniversalMatchComponent::OpenRankList);
    };
    if (auto area = Make("creatRankTriggerArea", data->rankTriggerTransforms, board))
        area->SetData({this, offer}, {this, [this] { Hide(m_rankIconUi); }});
}

static Ref<ParkourLevelGame> Level() { return ParkourLevelGame::Running(); }

void UniversalMatchComponent::RankListRocke(const Callback<Shared<RankSyncHttp>>& callback) {
    using Rank = ParkourProxy::Rank;
    // The board in the room is brought up to date by each answer, also by one that was asked for
    // to fill the page.
    auto came = [=, this](const Shared<RankSyncHttp>& ranking) {
        RankBoard::Show(ThisNode(), *ranking, Result());
        callback(ranking);
    };
    // A running level is ranked by its stage, whatever the mode of the match. Result has to follow
    // the same choice, or rows would show a value other than the one they are ranked by.
    const Rank kind = Level()                         ? Rank::Stage
                      : data->gameMode == Checkpoints ? Rank::Position
                                                      : Rank::Time;
    const int stage = Level() ? Level()->curStage : 0;
    if (callback)
        ParkourProxy::GetRoomPaokuRank(kind, {this, came}, stage);
    else
        ParkourProxy::GetRoomPaokuRank(best_, kind, {this, came}, stage);
}

TimeRankEnum UniversalMatchComponent::Result() const {
    return data->gameMode == Checkpoints && !Level() ? TimeRankEnum::pos : TimeRankEnum::time;
}

void UniversalMatchComponent::OpenRankList() {
    // Relies on the order of GameSegment: none and enter come before wait. It is noted at the tap,
    // so an answer that comes after the countdown began is dropped, while a user who taps during
    // the run still gets the list.
    const bool waits = gameSegment < GameSegment::wait;
    RankListRocke({this, [=, this](const Shared<RankSyncHttp>& ranking) {
                       if (waits && gameSegment >= GameSegment::wait) // it has begun meanwhile
                           return;
                       // The page has to be open before it is asked for.
                       SendMessage(GameCustomEvent::UniversalMatchView_Open);
                       if (auto page = UniversalMatchController::Page())
                           page->OpenRankList(ranking, Result());
                   }});
}
