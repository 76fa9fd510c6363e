#include "player/hud/RefreshSceneView.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "room/RoomData.h"
#include "room/RoomSync.h"
#include "ui/widgets/PictureLoader.h"
#include "util/GameTool.h"

DESCRIBE(RefreshSceneView, brask::uikit::BaseView)

using brask::events::GameCustomEvent;
using engine::Label;

constexpr Event<bool> LRSShowmovehandle{"LRSShowmovehandle"};

void RefreshSceneView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "SceneModule/UIRefreshScene";
}

void RefreshSceneView::OnInit() {
    BindMsg(GameCustomEvent::LRSReadyDoSomethsing, {this, &RefreshSceneView::LRSReadyDoSomethsing});
    BindMsg(GameCustomEvent::Game_Entry, {this, &RefreshSceneView::GameEntryDoSomething});
    Watcher::On(LRSShowmovehandle, {this, &RefreshSceneView::LRSShowMoveHnadle});
    Watcher::On(MessageTypes::VehicleEnter, {this, &RefreshSceneView::VehicleEnrer});
}

void RefreshSceneView::OnCreate() {
    BaseView::OnCreate();
    refreshSceneSliderUi = mFrameObj->Get<RefreshSceneSliderUi>();
    Allcount(RoomSync::GetInstance()->rolecount);
    BindMsg(GameCustomEvent::ChangeRoomRoleCount, {this, &RefreshSceneView::ShowRoleCount});
    ShowRoleCount(int(RoomSync::GetInstance()->ListRoomUserInfo.size()));
}

void RefreshSceneView::OnActive() {
    BaseView::OnActive();
    auto room = RoomSync::GetInstance()->GetRoomData();
    auto place = mFrameObj->FindDeep("Place");
    if (!place)
        return;
    place->SetActive(bool(room));
    if (!room)
        return;
    GameTool::GetTheChildComponent<Label>(place, "Name")->SetText(room->room_name);
    PictureLoader::Show(GameTool::GetTheChildComponent<engine::Picture>(place, "Door"),
                        room->room_icon, DownType::Texture);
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
    auto language = MultipleLanguage::MultipleLanguageManager::GetInstance();
    if (auto found = GameTool::GetTheChildComponent<Label>(mFrameObj, label))
        found->SetText(language->MultipleLanguageText_Get(prefix) + ToText(count));
}
void RefreshSceneView::Allcount(int people) { SetText("allrenshu", "开始加入:", people); }
void RefreshSceneView::ShowRoleCount(const Any& others) {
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
void RefreshSceneView::GameEntryDoSomething(const Any& roomType) {
    refreshSceneSliderUi->ShowGameEntry(roomType.As<int>());
}
