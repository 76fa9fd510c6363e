#include "hub/reward/OnlineRewardController.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "hub/NewMainController.h"
#include "hub/reward/OnlineRewardView.h"
#include "hub/team/PlayMateType.h"
#include "media/recording/RecordVideoMainForm.h"
#include "proto/records/OnlineTimePVE.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(OnlineRewardController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void OnlineRewardController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OnlineRewardView_Open, {this, &OnlineRewardController::OnpnViewVIEW});
    BindMsg(GameCustomEvent::OnlineRewardView_Close, {this, &OnlineRewardController::Close});
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &OnlineRewardController::Close});
    Watcher::On(PlayMateType::PM_RECONNECT_OK, {this, &OnlineRewardController::OnLinked});
    Watcher::On(MessageTypes::RoomJoinOK, {this, &OnlineRewardController::OnJoined});
}

// The gift shows on the hub's page with the avatar, and in rooms.
static bool HasPlace() {
    auto hub = NewMainController::GetInstance();
    auto rooms = RefreshSceneController::GetInstance();
    return (hub && hub->IsShown()) || (rooms && rooms->refreshSceneView);
}

void OnlineRewardController::OnpnViewVIEW(const Any& record) {
    if (view && HasPlace())
        view->Show(); // shows again, below what has opened meanwhile
    if (auto ladder = record.As<Shared<OnlineTimePVE>>())
        OnlineTimeRefersh(ladder);
    else if (HasPlace()) // nothing was asked for since the sign-in
        AskAnew();
}

void OnlineRewardController::Close() { UIManager::Close(view); }

// Games in which nobody has a bag have buttons of their own.
static bool IsUnderGame() {
    auto rooms = RefreshSceneController::GetInstance();
    return rooms && rooms->refreshSceneView &&
           (RoomSync::GetInstance()->Kind().lacks & RoomButtons::Bag);
}

// Only now it is known what is played in the room, whose page opens earlier.
void OnlineRewardController::OnJoined() {
    if (IsUnderGame())
        Close();
}

void OnlineRewardController::OnlineTimeRefersh(const Shared<OnlineTimePVE>& record) {
    if (record->online_id == "0")
        return;
    if (record->online_id == "-1" || IsUnderGame())
        return Close();
    if (!HasPlace())
        return;
    int now = record->online_time +
              int(Clock::SinceStart() - MainAccountData::Instance()->onlineListTime);
    bool isClaimable = false, isOutdated = false;
    int wait = 0;
    Shared<OnlineTimePVE::OnlineListClass> next;
    for (const auto& step : record->online_list) {
        int needed = engine::ToInt(step->online_time);
        if (needed > now) {
            if (step->status == 0) {
                wait = needed - now;
                next = step;
            }
            break;
        }
        isClaimable |= step->status == 1;
        isOutdated |= step->status == 0; // reached, but not counted here
    }
    if (!view) { // a hidden gift comes back with the page below it
        UIManager::Open(view, EnumUIView::OnlineRewardView);
        RecordVideoMainForm::KeepAway(view);
    }
    view->RefreshReward(record, isClaimable, wait, next);
    if (isOutdated)
        LookAgain();
}

// Time without a link doesn't count, so the server is asked.
void OnlineRewardController::OnLinked() {
    if (view)
        AskAnew();
    else // asked for when the gift shows next
        MainAccountData::Instance()->onlineTime = nullptr;
}

// By this clock a reward is reached, but only the server knows.
void OnlineRewardController::LookAgain() {
    constexpr double Pause = 5; // seconds: the server's clock may be a little behind
    if (Clock::SinceStart() >= MainAccountData::Instance()->onlineListTime + Pause)
        AskAnew();
}

void OnlineRewardController::AskAnew() {
    auto account = MainAccountData::Instance();
    account->UserOnlineList({this, [this, account] { OnlineTimeRefersh(account->onlineTime); }});
}
