/*
 * Remembers whom the user meets and shows the page about it once they are back. InitDate stores
 * the person and the time, OnRoomJoined checks that the user really got into the match's room, and
 * OnOpenView shows the page only if so. Where the meeting didn't come about, the model is emptied,
 * so an old name can't turn up later.
 */
#include "hub/match/UISoulSettleMentCtr.h"

#include "core/events/MessageTypes.h"
#include "hub/team/PlayMateManager.h"
#include "room/RoomSync.h"
#include "room/Whereabouts.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UISoulSettleMentModel, brask::uikit::BaseModel)
DESCRIBE(UISoulSettleMentView, brask::uikit::BaseView)
DESCRIBE(UISoulSettleMentCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UISoulSettleMentModel::InitDate(const std::string& nickname, const std::string& avatar) {
    name = nickname;
    icon = avatar;
    // Also marks the model as filled: 0 means that there is no meeting.
    startTime = Clock::SinceStart();
}
void UISoulSettleMentModel::ClearDate() {
    name = icon = "";
    startTime = 0;
}

void UISoulSettleMentView::OnActive() { LandScapeChange::ScreenOrientation(true); }
void UISoulSettleMentView::OnDeactive() {
    if (!Whereabouts::Current()) // rooms turn the screen themselves
        LandScapeChange::ScreenOrientation(false);
}
void UISoulSettleMentView::OnDestroy() {
    // Turns the screen back also when the page goes without having been deactivated; after
    // OnDeactive this merely repeats the request.
    OnDeactive();
    BaseView::OnDestroy();
}

void UISoulSettleMentCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_SOULMATCH_SETTLEMENT_VIEW,
            {this, &UISoulSettleMentCtr::OnOpenView});
    BindMsg(GameCustomEvent::OPEN_Task_VIEW, // it stands, and would lie over this page
            {this, &UISoulSettleMentCtr::CloseView});
    Watcher::On(MessageTypes::RoomJoinOK, {this, &UISoulSettleMentCtr::OnRoomJoined});
}

Ref<UISoulSettleMentModel> UISoulSettleMentCtr::Model() {
    return instance->GetModel(EnumGameModel::UISoulSettleMentModel).As<UISoulSettleMentModel>();
}

void UISoulSettleMentCtr::OnRoomJoined() {
    // Decided anew at each join, so another room entered later takes the mark away.
    hasMet_ = RoomSync::GetInstance()->GetSceneType() == MSceneType::SoulMatch &&
              Model()->GetStartTime() > 0; // 0: the user came there another way
    if (!hasMet_)
        Model()->ClearDate(); // the user was called away from that match
}
void UISoulSettleMentCtr::OnOpenView() {
    // Reading the mark also clears it: one meeting opens the page once.
    if (!std::exchange(hasMet_, false))
        return Model()->ClearDate(); // nobody got into the room
    UIManager::Open(uISoulSettleMentView, EnumUIView::UISoulSettleMentView);
    PlayMateManager::GetInstance()->StayAside(); // the team's page would cover it
}
void UISoulSettleMentCtr::CloseView() { UIManager::Close(uISoulSettleMentView); }
