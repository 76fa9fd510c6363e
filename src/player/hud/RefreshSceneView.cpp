/*
 * Keeps the page over a room in step with messages and room data. OnInit subscribes, OnCreate
 * fetches the slider from the top node, and the handlers for games and vehicles then turn a
 * message into one call on it. OnActive runs ShowPlace again, so the place sign, the More button
 * and the joystick follow the current room. The two counters of people start from RoomSync and are
 * written through SetText. OnDestroy ends the Watcher subscriptions and lets go of the slider.
 */
#include "player/hud/RefreshSceneView.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Toggle.h"
#include "engine/templates/Template.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "proto/records/RoomData.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/quality/PerformmanceTest.h"
#include "ui/widgets/PictureLoader.h"
#include "util/GameTool.h"

DESCRIBE(RefreshSceneView, brask::uikit::BaseView)

using engine::Label;

constexpr Event<bool> LRSShowmovehandle{"LRSShowmovehandle"};

void RefreshSceneView::OnInit() {
    BindMsg(GameCustomEvent::LRSReadyDoSomethsing, {this, &RefreshSceneView::LRSReadyDoSomethsing});
    BindMsg(GameCustomEvent::NewbieSceneTask_Update,
            {this, &RefreshSceneView::NewbieSceneTask_UpdateFun});
    // OnDestroy takes these two off by the same pairs of event and method, so a Watcher
    // subscription added here needs its line there.
    Watcher::On(LRSShowmovehandle, {this, &RefreshSceneView::LRSShowMoveHnadle});
    Watcher::On(MessageTypes::VehicleEnter, {this, &RefreshSceneView::VehicleEnrer});
}

void RefreshSceneView::OnCreate() {
    BaseView::OnCreate();
    refreshSceneSliderUi = mFrameObj->Get<RefreshSceneSliderUi>();
    mFrameObj->FindDeep("closeBBB")
        ->Get<engine::Toggle>()
        ->changed.Add({this, &RefreshSceneView::ShowPerformance});
    Allcount(RoomSync::GetInstance()->rolecount);
    BindMsg(GameCustomEvent::ChangeRoomRoleCount, {this, &RefreshSceneView::ShowRoleCount});
    // The message tells of later changes, so the first number is put in by hand. The cast matters,
    // as ShowRoleCount reads an int out of the Any.
    ShowRoleCount(int(RoomSync::GetInstance()->ListRoomUserInfo.size()));
}

void RefreshSceneView::OnActive() {
    BaseView::OnActive();
    ShowPlace();
}

void RefreshSceneView::ShowPlace() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    RoomButtons::Lack(room ? RoomKind::Of(*room).lacks : 0);
    const bool isUnderGame = !RoomButtons::Shows(RoomButtons::Top);
    if (isUnderGame)
        MoveYaoGan();
    if (auto more = mFrameObj->Find("More"))
        more->SetActive(!isUnderGame);
    auto place = mFrameObj->FindDeep("Place");
    if (!place)
        return;
    // Without room data the sign is hidden as well, and the return below keeps the null room from
    // being read.
    const bool shows = room && !isUnderGame;
    place->SetActive(shows);
    if (!shows)
        return;
    ShowTranslated(GameTool::GetTheChildComponent<Label>(place, "Name"),
                   engine::PeersText(room->room_name));
    PictureLoader::Show(GameTool::GetTheChildComponent<engine::Picture>(place, "Door"),
                        room->room_icon, DownType::Texture);
}

// The name given to a new panel is what Find looks for next time; without it, switching on again
// would build a second one. Switching off before there is a panel does nothing.
void RefreshSceneView::ShowPerformance(bool on) {
    if (auto panel = mFrameObj->Find("xingnengTest"))
        panel->Get<PerformmanceTest>()->SetActive(on);
    else if (on) // made only when it is asked for
        engine::BuildTemplate("UI/Debug/PerformmanceTest", mFrameObj)->SetName("xingnengTest");
}

void RefreshSceneView::OnDestroy() {
    BaseView::OnDestroy();
    Watcher::Off(LRSShowmovehandle, {this, &RefreshSceneView::LRSShowMoveHnadle});
    Watcher::Off(MessageTypes::VehicleEnter, {this, &RefreshSceneView::VehicleEnrer});
    if (refreshSceneSliderUi)
        refreshSceneSliderUi->HideUI();
    refreshSceneSliderUi = nullptr;
}

// -- Counters ----------------------------------------------------------------------------------------------

void RefreshSceneView::SetText(const std::string& label, const std::string& prefix, int count) {
    if (auto found = GameTool::GetTheChildComponent<Label>(mFrameObj, label))
        found->SetText(Translated(prefix) + ToText(count));
}
void RefreshSceneView::Allcount(int people) { SetText("allrenshu", "开始加入:", people); }
void RefreshSceneView::ShowRoleCount(const Any& others) {
    // The count passed in leaves out the user, who is added here: 4 others show as 5.
    SetText("nowrenshu", "当前人数:", others.As<int>() + 1);
}
void RefreshSceneView::SheZhiShuliang(int robots) { SetText("aicount", "AI", robots); }

// -- What games and vehicles ask for --------------------------------------------------------------------------

void RefreshSceneView::MoveYaoGan() { refreshSceneSliderUi->MoveYaoGan(); }
void RefreshSceneView::SetLayer() { mParentHolder->SetFirstSibling(); }
void RefreshSceneView::LRSReadyDoSomethsing(const Any& isShown) {
    refreshSceneSliderUi->ShowLrs(isShown.As<bool>());
}
void RefreshSceneView::LRSShowMoveHnadle(bool walks) {
    refreshSceneSliderUi->ShowLrsStartGame(walks);
}
void RefreshSceneView::VehicleEnrer(int seat) { refreshSceneSliderUi->VehicleEnter(seat < 0); }
void RefreshSceneView::NewbieSceneTask_UpdateFun() {
    // The slider is null until OnCreate and again after OnDestroy; a task update that comes then
    // is dropped.
    if (refreshSceneSliderUi)
        refreshSceneSliderUi->UpdateSceneTask();
}
