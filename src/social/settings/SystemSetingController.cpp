/*
 * Opens the page of saved looks once their list has arrived. A message leads to Open, which asks
 * SystemProxy, stores the list and only then opens the view, because SetImageCard reads the list
 * from this controller as it enters.
 */
#include "social/settings/SystemSetingController.h"

#include "engine/controls/Button.h"
#include "room/RoomDoors.h"
#include "social/settings/SetImageCard.h"
#include "social/settings/SystemProxy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SystemSetingView, brask::uikit::BaseView)
DESCRIBE(SystemSetingController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void SystemSetingController::Init() {
    BaseController::Init();
    // Set before the message is bound, since the view and its cards reach the controller through
    // Instance().
    instance = this;
    BindMsg(GameCustomEvent::SystemSetingView, {this, &SystemSetingController::Open});
}

void SystemSetingController::Open() {
    auto show = [this](const List<Shared<GETMouldData>>& looks) {
        // Replaces the whole list, so cards held from an earlier one no longer match by pointer.
        gETMouldDatas = looks;
        ShowCards();
    };
    SystemProxy::UserMouldList(RoomDoors::IfStill(Callback<List<Shared<GETMouldData>>>(this, show)),
                               [] { Toast("加载失败"); });
}

void SystemSetingController::ShowCards() {
    UIManager::Open(systemSetingView, EnumUIView::SystemSetingView);
    // Entering is skipped when opening has left no view.
    if (systemSetingView)
        systemSetingView->Frame()->Get<SetImageCard>()->Enter();
}

void SystemSetingView::OnCreate() {
    // The base goes first; the button is then looked up in mFrameObj.
    BaseView::OnCreate();
    mFrameObj->Find("Top/Back")
        ->Get<engine::Button>()
        ->clicked.Add({this, &SystemSetingView::Leave});
}

void SystemSetingView::Leave() {
    UIManager::Close(SystemSetingController::Instance()->systemSetingView);
}
