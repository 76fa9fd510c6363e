/*
 * Answers the open message by asking the proxy for the activities, and makes the page only when
 * they arrive, so it never stands there without its list. The close message takes it down again.
 */
#include "hub/activities/MainHomeActivityCenterController.h"

#include "hub/activities/MainHomeActivityCenterProxy.h"
#include "hub/activities/MainHomeActivityCenterView.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "net/http/WebManager.h"
#include "room/RoomDoors.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MainHomeActivityCenterController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using Controller = MainHomeActivityCenterController;

void Controller::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::MainHomeActivityCenterView_Open, {this, &Controller::OpenView});
    BindMsg(GameCustomEvent::MainHomeActivityCenterView_Close, {this, &Controller::CloseView});
}

void Controller::OpenView() {
    MainHomeActivityCenterProxy::GetActivityList(
        RoomDoors::IfStill(Callback<List<Shared<MainHomeActivitySub>>>(this, &Controller::Show)),
        Asking::Busy);
}

void Controller::Show(const List<Shared<MainHomeActivitySub>>& activities) {
    // The order matters: eyeMono is set in the view's OnCreate, so the view has to be open before
    // the list can be handed to it.
    UIManager::Open(view, EnumUIView::MainHomeActivityCenterView);
    view->eyeMono->Init(activities);
}

void Controller::CloseView() { UIManager::Close(view); }
