#include "games/runner/pages/UIRunBallViewCtr.h"

#include "hub/HomeController.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "scene/RoomSceneController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

using brask::uikit::UIManager;

DESCRIBE(UIRunBallStrartView, brask::uikit::BaseView)
DESCRIBE(UIRunBallViewCtr, brask::uikit::BaseController)

static constexpr EnumUIView HubPages[] = {EnumUIView::MainView, EnumUIView::HomeView};

void UIRunBallStrartView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "MusicGame/RunBallView";
}

void UIRunBallViewCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::Open_RunBallStart, {this, &UIRunBallViewCtr::OpenRoom});
    BindMsg(GameCustomEvent::Open_RunBallStartWithoutData, {this, &UIRunBallViewCtr::OpenView});
}

static constexpr auto First = MSceneType(100), Last = MSceneType(199); // rooms with songs

void UIRunBallViewCtr::Register() {
    RoomDoors::Add(First, Last, [](const Shared<RoomData>& room, bool) {
        HomeController::GetInstance()->roomData = nullptr; // nobody joins it
        for (EnumUIView id : HubPages)
            if (auto view = instance->GetView(id))
                view->Hide();
        instance->OpenRoom(room);
    });
}

void UIRunBallViewCtr::OpenRoom(const Any& roomData) {
    auto open = [this, room = roomData.As<Shared<RoomData>>()] {
        RoomSceneController::GetInstance()->_CreateOnlyScene(
            room, {this, &UIRunBallViewCtr::OpenView}, true, true,
            {this, &UIRunBallViewCtr::OnLost});
    };
    LandScapeChange::ScreenOrientation(true, {this, open});
}

void UIRunBallViewCtr::OpenView() {
    if (!uIRunBallStrartView)
        uIRunBallStrartView =
            UIManager::Inst()->PushView(EnumUIView::UIRunBallStrartView).As<UIRunBallStrartView>();
}
void UIRunBallViewCtr::CloseView() {
    if (uIRunBallStrartView)
        UIManager::Inst()->CloseView(uIRunBallStrartView);
}

// -- The way back --------------------------------------------------------------------------------------------------

void UIRunBallViewCtr::OnLost() {
    Toast("场景加载失败");
    Leave();
}

void UIRunBallViewCtr::Leave() {
    CloseView();
    LandScapeChange::ScreenOrientation(false,
                                       {this, [this] {
                                            RoomSceneController::GetInstance()->_BackOnlyScene(
                                                {this, &UIRunBallViewCtr::ShowHub}, false);
                                        }});
}

bool UIRunBallViewCtr::IsOpen() const {
    const auto& room = RoomSceneController::GetInstance()->GetRoomData();
    return room && room->room_type >= int(First) && room->room_type <= int(Last);
}

void UIRunBallViewCtr::LeaveForRoom(const Callback<>& then) {
    for (EnumUIView id : {EnumUIView::UIRunBallStrartView, EnumUIView::UIRunBallView})
        brask::uikit::Emvc::Inst()->ViewMgr()->CloseView(id);
    RoomSceneController::GetInstance()->_BackOnlyScene(then, true);
}

void UIRunBallViewCtr::ShowHub() {
    if (!GetView(EnumUIView::HomeView)) // the user came from another room
        return SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home);
    for (EnumUIView id : HubPages)
        if (auto view = GetView(id))
            view->Show();
}
