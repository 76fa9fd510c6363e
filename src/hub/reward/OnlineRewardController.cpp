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

// Neither the hub's page with the avatar nor a room: nothing would show it.
static bool HasPlace() {
    auto hub = NewMainController::GetInstance();
    auto rooms = RefreshSceneController::GetInstance();
    return (hub && hub->IsShown()) || (rooms && rooms->refreshSceneView);
}

void OnlineRewardController::OnpnViewVIEW(const Any& record) {
    if (view && HasPlace())
        view->Show(); // below what has opened meanwhile
    if (auto ladder = record.As<Shared<OnlineTimePVE>>())
        OnlineTimeRefersh(ladder);
    else if (HasPlace()) // the first one since the user signed in
        AskAnew();
}

void OnlineRewardController::Close() { UIManager::Close(view); }

// Games in which nobody has a bag have buttons of their own.
static bool IsUnderGame() {
    auto rooms = RefreshSceneController::GetInstance();
    return rooms && rooms->refreshSceneView &&
           (RoomSync::GetInstance()->Kind().lacks & RoomButtons::Bag);
}

// The room's page opens before anybody knows what is played there.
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
        isOutdated |= step->status == 0; // reached while nothing counted
    }
    if (!view) { // else it may be hidden: only who shows the page below it brings it back
        UIManager::Open(view, EnumUIView::OnlineRewardView);
        RecordVideoMainForm::KeepAway(view);
    }
    view->RefreshReward(record, isClaimable, wait, next);
    if (isOutdated)
        LookAgain();
}

// Without a link no time counted.
void OnlineRewardController::OnLinked() {
    if (view)
        AskAnew();
    else // where it shows next
        MainAccountData::Instance()->onlineTime = nullptr;
}

// Only the server says what was reached.
void OnlineRewardController::LookAgain() {
    constexpr double Pause = 5; // its clock may be a little behind
    if (Clock::SinceStart() >= MainAccountData::Instance()->onlineListTime + Pause)
        AskAnew();
}

void OnlineRewardController::AskAnew() {
    auto account = MainAccountData::Instance();
    account->UserOnlineList({this, [this, account] { OnlineTimeRefersh(account->onlineTime); }});
}
