#include "media/shows/UIDDTCtr.h"

#include "core/world/Visit.h"
#include "hub/HomeController.h"
#include "hub/HomeView.h"
#include "media/shows/DongTaiPTK.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "scene/LightSceneController.h"
#include "scene/SScenesManager.h"
#include "social/feed/CircleData.h"
#include "ui/stack/UIManager.h"

using brask::uikit::UIManager;

DESCRIBE(UIDDTView, brask::uikit::BaseView)
DESCRIBE(UIDDTCtr, brask::uikit::BaseController)

void UIDDTView::OnCreate() {
    BaseView::OnCreate();
    dongTaiPTK = mFrameObj->GetOrAdd<DongTaiPTK>();
    dongTaiPTK->uIDDTView = this;
}

void UIDDTView::CloseView() { UIManager::Inst()->CloseView(this); }

// -- In ------------------------------------------------------------------------------------------------------------

void UIDDTCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_DDTC, {this, &UIDDTCtr::OnOpenView});
}

void UIDDTCtr::Register() {
    auto enter = [](const Shared<RoomData>& room, bool) { instance->EnterRoom(room); };
    RoomDoors::Add(MSceneType::DDT, MSceneType::DDT, enter);
}

void UIDDTCtr::OnOpenView(const Any& post) {
    UIManager::Open(uIDDTView, EnumUIView::UIDDTView);
    if (post)
        Watcher::Dispatch(DDTEnter, post.As<Shared<CircleData>>());
}

void UIDDTCtr::EnterRoom(const Shared<RoomData>& room) {
    SendMessage(GameCustomEvent::CLOSE_HOME_VIEW, true); // the way out leads to a new one
    SendMessage(GameCustomEvent::CLOSE_MAIN_VIEW, true);
    HomeController::GetInstance()->roomData = nullptr; // nobody joins it
    OnOpenView({});
    uIDDTView->dongTaiPTK->EnterHouse(room);
}

// -- The pages behind it -------------------------------------------------------------------------------------------

void UIDDTCtr::HidePages() { pages_.Hide({EnumUIView::UIDDTView, EnumUIView::UIPKGEnterView}); }

// They close by themselves, as whenever a room is entered.
void UIDDTCtr::Leave(const Callback<>& left) {
    pages_.Show();
    std::exchange(uIDDTView, nullptr)->CloseView();
    if (LightSceneController::GetInstance()->IsLightScene())
        return left(); // it leaves that one first
    Visit::End();
    SScenesManager::GetInstance()->Return(left);
}

void UIDDTCtr::BackToPages() {
    instance->pages_.Show();
    auto hub = HomeController::GetInstance();
    auto tabs = instance->GetView(EnumUIView::HomeView).As<HomeView>();
    if (!tabs)
        return hub->BackHomeFromLoading();
    // Pages of these tabs close whenever a place is built.
    auto isGone = [hub](HomeTab tab, EnumUIView page) {
        return hub->mLastHOmeTab == tab && !instance->GetView(page);
    };
    auto person = instance->GetView(EnumUIView::FriendsHomePageView).As<brask::uikit::BaseView>();
    if (!person &&
        isGone(HomeTab::dongtai, EnumUIView::DongTainewView)) // else that leads back to it
        instance->SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::Find);
    else if (isGone(HomeTab::xiaoxi, EnumUIView::MyMessageView))
        instance->SendMessage(GameCustomEvent::OPEN_MyMessage_VIEW);
    else if (isGone(HomeTab::my, EnumUIView::UIMyCenterView))
        instance->SendMessage(GameCustomEvent::OPEN_MYCENTER_VIEW);
    else
        return;
    tabs->SetLast();
    if (person)
        person->ParentHolder()->SetLastSibling();
}
