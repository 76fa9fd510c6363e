#include "media/shows/UIDDTCtr.h"

#include "core/world/Visit.h"
#include "hub/HomeController.h"
#include "media/shows/DongTaiPTK.h"
#include "proto/records/RoomData.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/SScenesManager.h"
#include "social/feed/CircleData.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

#include <algorithm>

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
    auto enter = [](const Shared<RoomData>& room, bool isBack) {
        if (room->scene_hp.empty())
            instance->EnterRoom(room);
        else
            LightSceneController::GetInstance()->ComeNewScene(room, isBack);
    };
    RoomKind::Add(MSceneType::DDT, {.enter = enter, .comeIn = &ComeIn});
}

// Into a hall that comes as a bundle, where people meet.
void UIDDTCtr::ComeIn(const Shared<RoomData>& room) {
    RoomSync::GetInstance()->RoomJoin(room, room->scene_id, MSceneType::DDT, true);
    auto turned = [] {
        LoadController::GetInstance()->PreLoadOk(false);
        ::SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
        instance->OnOpenView({});
        Watcher::Dispatch(DDTEnterScene);
    };
    LandScapeChange::ScreenOrientation(false, Visit::Then(turned));
}

void UIDDTCtr::OnOpenView(const Any& post) {
    UIManager::Open(uIDDTView, EnumUIView::UIDDTView);
    if (post)
        Watcher::Dispatch(DDTEnter, post.As<Shared<CircleData>>());
}

void UIDDTCtr::EnterRoom(const Shared<RoomData>& room) {
    SendMessage(GameCustomEvent::CLOSE_HOME_VIEW, true); // the way out opens a new one
    SendMessage(GameCustomEvent::CLOSE_MAIN_VIEW, true);
    HomeController::GetInstance()->roomData = nullptr; // nobody joins this hall
    OnOpenView({});
    uIDDTView->dongTaiPTK->EnterHouse(room);
}

// -- The pages behind it -------------------------------------------------------------------------------------------

void UIDDTCtr::HidePages() { pages_.Hide({EnumUIView::UIDDTView, EnumUIView::UIPKGEnterView}); }

// The hall leads to the studio, and that to the animation maker. Without the hub's tabs the user came as into any room.
bool UIDDTCtr::LeadsBack() {
    using enum EnumUIView;
    auto isOpen = [](EnumUIView page) { return bool(instance->GetView(page)); };
    return instance && isOpen(HomeView) &&
           std::ranges::any_of(std::array{UIDDTView, UIPTKView, UIAnimationMaker}, isOpen);
}

// Shows the pages behind the hall: they close by themselves, as whenever a room is entered.
void UIDDTCtr::Leave(const Callback<>& left) {
    pages_.Show();
    std::exchange(uIDDTView, nullptr)->CloseView();
    if (LightSceneController::GetInstance()->IsLightScene())
        return left(); // the bundle's own room is left first
    Visit::End();
    SScenesManager::GetInstance()->Return(left);
}

void UIDDTCtr::BackToPages() {
    instance->pages_.Show();
    if (!instance->GetView(EnumUIView::HomeView))
        HomeController::GetInstance()->BackHomeFromLoading();
}
