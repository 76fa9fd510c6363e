#include "hub/reward/OnlineRewardController.h"

#include "config/account/MainAccountData.h"
#include "hub/NewMainController.h"
#include "hub/reward/OnlineRewardView.h"
#include "proto/records/OnlineTimePVE.h"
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
}

void OnlineRewardController::OnpnViewVIEW(const Any& record) {
    if (auto ladder = record.As<Shared<OnlineTimePVE>>())
        OnlineTimeRefersh(ladder);
}

void OnlineRewardController::Close() { UIManager::Close(view); }

// Where games have their own buttons.
static bool IsUnderGame() {
    auto rooms = RefreshSceneController::GetInstance();
    if (!rooms || !rooms->refreshSceneView)
        return false;
    const auto room = RoomSync::GetInstance();
    const auto type = room->GetSceneType();
    return room->GameHasTop() || type == MSceneType::RobSong || type > MSceneType::SugarRun;
}

// Neither the hub's page with the avatar nor a room: nothing would show it.
static bool HasPlace() {
    auto hub = NewMainController::GetInstance();
    auto rooms = RefreshSceneController::GetInstance();
    return (hub && hub->IsShown()) || (rooms && rooms->refreshSceneView);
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
    if (view)
        view->Show(); // below what has opened meanwhile
    else
        UIManager::Open(view, EnumUIView::OnlineRewardView);
    view->RefreshReward(record, isClaimable, wait, next);
    if (isOutdated)
        LookAgain();
}

// Only the server says what was reached.
void OnlineRewardController::LookAgain() {
    constexpr double Pause = 5; // its clock may be a little behind
    auto account = MainAccountData::Instance();
    if (Clock::SinceStart() < account->onlineListTime + Pause)
        return;
    account->UserOnlineList({this, [this, account] { OnlineTimeRefersh(account->onlineTime); }});
}
