/*
 * Opens and closes the newer home page by message, fetches its buttons and finds out whether a tap
 * met the avatar. The first opening pushes a view and keeps it; later ones push that same view,
 * until its destroy event lets go of it. The buttons are kept here rather than in the view, so a
 * new view gets them without another request.
 */
#include "hub/NewMainController.h"

#include "avatar/editor/UICharacterController.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "hub/HomePageData.h"
#include "hub/NewMainView.h"
#include "hub/stage/Home3DMainManager.h"
#include "platform/PalluPlatformSDK.h"
#include "player/CameraController.h"
#include "proto/records/OnlineTimePVE.h"
#include "tasks/TaskFunModel.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(NewMainController, brask::uikit::BaseController)

using brask::uikit::EnumViewEvent;
using brask::uikit::UIManager;

void NewMainController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_NEW_MAIN, {this, &NewMainController::OnOpenMainView});
    BindMsg(GameCustomEvent::CLOSE_NEW_MAIN, {this, &NewMainController::CloseNewMain});
}

void NewMainController::OnOpenMainView() {
    if (mainView) {
        PushView(mainView);
    } else if (auto view = UIManager::Inst()->PushView(EnumUIView::NewMainView)) {
        mainView = view.As<NewMainView>();
        mainView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                    {this, &NewMainController::OnViewDestroyed});
        if (auto tasks = GetModel(EnumGameModel::TaskFunModel))
            tasks.As<TaskFunModel>()->DataInit();
    }
    // Also runs when no view could be pushed; SetUi checks for a shown page before it draws.
    GetNewMainData();
    SendMessage(GameCustomEvent::OnlineRewardView_Open, MainAccountData::Instance()->onlineTime);
    SendMessage(GameCustomEvent::ON_SHOW_TASK_ENTER);
}

// True closes the view, which ends in OnViewDestroyed if that destroys it; false only hides it and
// keeps it for the next opening. The two entries are taken away first, even when there is no view.
void NewMainController::CloseNewMain(const Any& destroy) {
    SendMessage(GameCustomEvent::ON_HIDE_TASK_ENTER, true);
    SendMessage(GameCustomEvent::OnlineRewardView_Close);
    if (!mainView)
        return;
    if (destroy.As<bool>())
        return UIManager::Inst()->CloseView(mainView);
    mainView->Hide();
}

bool NewMainController::IsShown() const { return mainView && mainView->IsShow(); }

void NewMainController::OnViewDestroyed() {
    mainView = nullptr;
    Home3DMainManager::GetInstance()->Clear();
}

// -- Its buttons ------------------------------------------------------------------------------------------------

void NewMainController::GetNewMainData() {
    // An empty list counts as not yet there, so after an empty answer the next opening goes to Ask
    // again.
    if (!newMainButtonListDatas.empty())
        return SetUi();
    Callback<List<Shared<NewMainButtonData>>> take(this, [this](const auto& buttons) {
        newMainButtonListDatas = buttons;
        SetUi();
    });
    buttons_.Ask(PROTOCOLS::homeButton, {}, SharedCall::Read("button_list", take));
}

void NewMainController::SetUi() {
    // The answer may come when the page is hidden or gone. The list is kept all the same and drawn
    // at the next opening.
    if (IsShown())
        mainView->RefreshUi(newMainButtonListDatas);
}

// -- The avatar's editor -----------------------------------------------------------------------------------------

void NewMainController::ToRay(Vector2 pixel) {
    auto ray = CameraController::GetInstance()->GetCamera()->ScreenToRay(pixel);
    auto hit = engine::Physics::CastRay(ray);
    // The avatar is known by the name of the node whose collider was hit, so that node has to keep
    // the name in AvatarName.
    if (hit && hit->collider->ThisNode().Name() == Home3DMainManager::AvatarName)
        OpenFaceEdit();
}

void NewMainController::OpenFaceEdit() {
    PalluPlatformSDK::GetInstance()->MainClickDot("首页点击捏脸");
    UICharacterController::OpenFromHub();
    PalluPlatformSDK::GetInstance()->TaEvent("open_face_ui", Json::Object({{"place", 1}}));
}
