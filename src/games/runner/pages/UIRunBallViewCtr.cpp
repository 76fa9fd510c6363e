/*
 * Takes the user into a room of songs and back out. OpenRoom turns the screen wide, has
 * RoomSceneController build the scene and opens the page of songs from its callback; if the scene
 * fails, OnLost says so and goes to BackToHub. Register gives RoomKind the same way in, and offers
 * the controller as Whereabouts while such a room is there. Init has to run before anybody enters,
 * because the enter callback works through instance.
 */
#include "games/runner/pages/UIRunBallViewCtr.h"

#include "core/world/Visit.h"
#include "games/runner/RunBallMgr.h"
#include "hub/HomeController.h"
#include "proto/records/RoomData.h"
#include "room/RoomKind.h"
#include "scene/LoadController.h"
#include "scene/RoomSceneController.h"
#include "scene/SScenesManager.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

using brask::uikit::UIManager;

DESCRIBE(UIRunBallStrartView, brask::uikit::BaseView)
DESCRIBE(UIRunBallViewCtr, brask::uikit::BaseController)

static constexpr EnumUIView HubPages[] = {EnumUIView::MainView, EnumUIView::HomeView};

void UIRunBallViewCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::Open_RunBallStart, {this, &UIRunBallViewCtr::OpenRoom});
    BindMsg(GameCustomEvent::Open_RunBallStartWithoutData, {this, &UIRunBallViewCtr::OpenView});
}

static constexpr auto First = MSceneType(100), Last = MSceneType(199); // rooms with songs

void UIRunBallViewCtr::Register() {
    Whereabouts::Register(
        []() -> Ref<Whereabouts> { return instance && instance->IsOpen() ? instance : nullptr; });
    auto enter = [](const Shared<RoomData>& room, bool) {
        HomeController::GetInstance()->roomData = nullptr; // the room is only looked at, not joined
        for (EnumUIView id : HubPages)
            if (auto view = instance->GetView(id))
                view->Hide();
        instance->OpenRoom(room);
    };
    RoomKind::Add(First, Last, {.enter = enter});
}

void UIRunBallViewCtr::OpenRoom(const Any& roomData) {
    auto open = [this, room = roomData.As<Shared<RoomData>>()] {
        RoomSceneController::GetInstance()->_CreateOnlyScene(
            room, {this, &UIRunBallViewCtr::OpenView}, true, true,
            {this, &UIRunBallViewCtr::OnLost});
        Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    };
    // The scene waits for the turn's callback. The lambda holds its own Shared to the room, which
    // therefore outlives this call.
    LandScapeChange::ScreenOrientation(true, Visit::Then({this, open}));
}

void UIRunBallViewCtr::OpenView() {
    UIManager::Open(uIRunBallStrartView, EnumUIView::UIRunBallStrartView);
}
void UIRunBallViewCtr::CloseView() {
    if (uIRunBallStrartView)
        UIManager::Inst()->CloseView(uIRunBallStrartView);
}

// -- The way back --------------------------------------------------------------------------------------------------

void UIRunBallViewCtr::OnLost() {
    Toast("场景加载失败");
    BackToHub();
}

void UIRunBallViewCtr::BackToHub() {
    CloseView();
    // The page goes first, then the screen turns, and only the turn's callback drops the scene;
    // ShowHub comes last, as the callback of that.
    LandScapeChange::ScreenOrientation(false,
                                       {this, [this] {
                                            RoomSceneController::GetInstance()->_BackOnlyScene(
                                                {this, &UIRunBallViewCtr::ShowHub}, false);
                                        }});
}

bool UIRunBallViewCtr::IsOpen() const {
    auto scenes = RoomSceneController::GetInstance();
    auto room = scenes ? scenes->GetRoomData() : nullptr;
    // Both ends count: 100 and 199 are rooms of songs, 200 isn't. Without a scene controller or
    // room data the answer is no.
    return room && room->room_type >= int(First) && room->room_type <= int(Last);
}

void UIRunBallViewCtr::Ask(const Callback<>& agreed) {
    const auto game = GMEditor::RunBallMgr::Instance();
    // Only a game that still runs brings up the question, and it gets agreed for both of its
    // callbacks. With no game, or one that is over, agreed runs at once.
    game && !game->IsOver() ? LeaveQuestion::AskInGame(agreed, agreed) : agreed();
}

void UIRunBallViewCtr::Leave(const Callback<>& left) {
    // Closed by id, since the game's page belongs to UIRunBailCtr and there is no Ref to it here.
    for (EnumUIView id : {EnumUIView::UIRunBallStrartView, EnumUIView::UIRunBallView})
        brask::uikit::Emvc::Inst()->ViewMgr()->CloseView(id);
    ShowPages(); // they close by themselves if the user goes on to a room
    Visit::End();
    SScenesManager::GetInstance()->Return(left);
}

void UIRunBallViewCtr::ShowHub() {
    if (!GetView(EnumUIView::HomeView)) // the user came from another room
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home);
    else
        ShowPages();
    Watcher::Dispatch("PM_TeamBackRequest");
}
void UIRunBallViewCtr::ShowPages() {
    // A hub page that GetView doesn't find is passed over, not opened.
    for (EnumUIView id : HubPages)
        if (auto view = GetView(id))
            view->Show();
}
