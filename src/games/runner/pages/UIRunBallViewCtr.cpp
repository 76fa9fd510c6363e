#include "games/runner/pages/UIRunBallViewCtr.h"

#include "proto/records/RoomData.h"
#include "scene/RoomSceneController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

using brask::uikit::UIManager;

DESCRIBE(UIRunBallStrartView, brask::uikit::BaseView)
DESCRIBE(UIRunBallViewCtr, brask::uikit::BaseController)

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

void UIRunBallViewCtr::ShowHub() {
    for (EnumUIView id : {EnumUIView::MainView, EnumUIView::HomeView})
        if (auto view = GetView(id))
            view->Show();
}
