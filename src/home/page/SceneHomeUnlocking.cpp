// The part of SceneHomeForm for areas that the home can grow by: a tap on a free place offers scenes for it. The chosen
// one stands there to be turned and moved, and is bought last.
#include "building/EditorBuildManager.h"
#include "building/HomeTasks.h"
#include "commerce/shop/GoodsOrder.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "editor/input/InputManger.h"
#include "engine/draw/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Tween.h"
#include "home/guide/SceneHomeGuideForm.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/page/AreaStarBar.h"
#include "home/page/AreaUnlockView.h"
#include "home/page/SceneHomeForm.h"
#include "hub/HomeTab.h"
#include "hub/jumps/HomeJumpView.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "scene/LoadController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/SayWhy.h"

#include <algorithm>

static bool IsRich(const Text& diamonds) {
    // Having exactly the price is enough. On a no the user is told here, so callers just return.
    if (MainAccountData::Instance()->userBase->zs >= engine::ToInt(diamonds))
        return true;
    PromptController::Instance()->OpenPhotoGraph("钻石不足");
    return false;
}

// -- Free places -----------------------------------------------------------------------------------------------------

void SceneHomeForm::ShowUnlockArea() { ChangeNegative(1); }
void SceneHomeForm::CloseUnlockArea() { ChangeNegative(2); }

void SceneHomeForm::ContinueShowLockAreaBox() {
    // Callers needn't check the view: signs for free places are put up in the view from above and
    // nowhere else.
    if (negative != 1)
        return;
    Home()->ShowLockAreaBox(false);
    // Comes second because it reads the boxes that the line before has put up.
    ShowAreaStar();
}

void SceneHomeForm::ShowAreaStar() {
    ClearAreaStar();
    for (const auto& [box, place] : Home()->getunlockareaboxs()) {
        auto bar = starbar->ThisNode().Copy(barparent)->Get<AreaStarBar>();
        bar->Init(&box->ThisNode());
        bar->SetFollow(0);
        // Each box must lie at the place of an area in the config, since the result of FindAt is
        // used without a test.
        bar->SetStar(engine::ToInt(Home()->sceneHomeSpawn->mareaconfig->FindAt(place)->area_zs));
        showareastars.push_back(bar);
    }
}

void SceneHomeForm::ClearAreaStar() {
    // The list is emptied before the bars are cleared, so a second call, for instance through the
    // ClearAreaBox event, finds nothing left to clear.
    for (const auto& bar : std::exchange(showareastars, {}))
        bar->Clear();
}

// -- A scene for one of them -------------------------------------------------------------------------------------------

void SceneHomeForm::OnRayClickDownObj(const Ref<engine::Collider>& tapped) {
    const auto& boxes = Home()->getunlockareaboxs();
    auto box = std::ranges::find(boxes, tapped, &SceneHomeManager::AreaBox::box);
    // Taps on other things arrive here as well and are passed over.
    if (box == boxes.end())
        return;
    const auto& spawn = Home()->sceneHomeSpawn;
    // A copy, because the box is cleared below while the place is still needed to find the area
    // underneath.
    Vector3 place = box->place;
    auto area = spawn->mareaconfig->FindAt(place);
    if (!IsRich(area->area_zs))
        return;
    // Remembers which place was tapped. Answers that come later compare themselves with it and do
    // nothing if it has changed.
    getareadata = area;
    Home()->ClearUnlockAreaBox();
    auto offer = [=, this](const List<Offer>& scenes) {
        // Kept even if the user has moved on, so the next tap on this place needs no request.
        familyscenedic[area->Id()] = scenes;
        if (getareadata != area || negative != 1)
            return; // another place was chosen meanwhile
        areaunlockview->RefreshList(scenes);
        areaunlockview->OpenForm();
    };
    // Passes a copy, since `offer` writes to the very entry that `known` points to.
    if (const auto* known = familyscenedic.Get(area->Id()))
        return offer(List<Offer>(*known));
    // Up times homesize keeps the height alone, so this looks for the area exactly one storey
    // down. The server is told the type of the scene standing there, or "-1" if there is none.
    auto below = spawn->mareaconfig->FindAt(place - Vector3::Up * SceneHomeSpawn::homesize);
    auto standsOn = below ? spawn->mfamilyscene->Find(below->Id()) : nullptr;
    SharedCall::Ask(PROTOCOLS::familySceneList,
                    {{"area_id", area->area_id},
                     {"scene_type", standsOn ? std::string(standsOn->scene_type) : "-1"}},
                    SharedCall::Read("family_scene", Callback<List<Offer>>(this, offer)),
                    {this, &SceneHomeForm::OnNoScene});
}

// Lets the user choose another place. Without an answer they were told already.
void SceneHomeForm::OnNoScene(const Json& refusal) {
    SayFailed(refusal, "加载失败");
    ContinueShowLockAreaBox();
}

void SceneHomeForm::OnSelctAreaScene(const Offer& scene) {
    // The place for which the scene was picked. If another was tapped or the view changed before
    // the answer, the scene isn't put down.
    auto area = getareadata;
    auto put = [=, this](const Infor& infor) {
        if (getareadata == area && negative == 1)
            PutThere(infor, area->getareapos());
    };
    SharedCall::Ask(PROTOCOLS::familySceneInfo, {{"scene_id", scene->scene_id}},
                    SharedCall::Read("family_scene_data", Callback<Infor>(this, put)),
                    {this, &SceneHomeForm::OnNoScene});
}

// From the guide's list: in place of what stands there, or on the first free place.
void SceneHomeForm::OnSelectAreaScene(const Infor& scene) {
    const auto& spawn = Home()->sceneHomeSpawn;
    if (spawn->editorareadata) {
        // Picking the scene that already stands there changes nothing, and keeps the way the user
        // has turned it.
        if (spawn->editorscenedata->scene_id != scene->scene_id)
            PutThere(scene, spawn->editorareadata->getareapos());
    } else if (const auto& boxes = Home()->getunlockareaboxs(); !boxes.empty()) {
        PutThere(scene, boxes.front().place);
    } else {
        PromptController::Instance()->OpenPhotoGraph("这一层没有空地了");
    }
}

// `place` comes by value: callers may read it from a box, and the first line clears the boxes.
void SceneHomeForm::PutThere(const Infor& scene, Vector3 place) {
    Home()->ClearUnlockAreaBox();
    Home()->sceneHomeSpawn->CreateSceneByInfor(scene, place, {this, &SceneHomeForm::OnStands});
}

void SceneHomeForm::OnStands() {
    const auto& spawn = Home()->sceneHomeSpawn;
    // The scene is built in its own time, and the user may have gone back to furnishing by then.
    // It is removed again instead of standing unbought in their home.
    if (negative != 1)
        return spawn->ClearEditorBuild();
    spawn->AreaWallCombin();
    unlockpan->SetActive(true);
    // One bar serves whichever scene is being placed: it is tied to the new node and shows the
    // price of the area.
    unlockbtnbar->Init(spawn->EditedNode());
    unlockbtnbar->SetFollow(0);
    unlockbtnbar->SetStar(engine::ToInt(spawn->editorareadata->area_zs));
}

// -- Turning and moving it -----------------------------------------------------------------------------------------------

void SceneHomeForm::OnRotRightArea() {
    const auto& spawn = Home()->sceneHomeSpawn;
    auto area = spawn->EditedNode();
    // canrot is false during a turn and during a purchase, so a quick second tap can't start from
    // a half-turned angle.
    if (!canrot || drag || !area)
        return;
    ClickDot("旋转编辑区域");
    // The joined walls are taken apart before the turn and joined again by AreaWallCombin once it
    // has ended.
    spawn->ClearEditorCombin(false);
    canrot = false;
    Vector3 from = area->LocalAngles();
    // A quarter turn from wherever it stands: from 90 to 0, for example, passing 45 at the middle
    // of the tween.
    float to = from.y - 90;
    engine::StartTween(this, 0.15f, [=](float part) {
        // The area may be removed during the turn, by cancelling for instance. The tween then goes
        // on without it, and canrot still gets set back at the end.
        if (area)
            area->SetLocalAngles({from.x, engine::Mix(from.y, to, part), from.z});
    }).OnComplete({this, [=, this] {
                       canrot = true;
                       if (spawn)
                           spawn->AreaWallCombin();
                   }});
}

// The pointer is in pixels, and nowhere at the end of a drag.
void SceneHomeForm::OnDragView(Vector3 pointer) {
    auto area = negative == 1 ? Home()->sceneHomeSpawn->EditedNode() : nullptr;
    // Movement is ignored during a turn or a purchase, so the angle and place sent to the server
    // stay as they were.
    if (!area || !canrot)
        return;
    if (pointer == Vector3())
        return ResetDragArea();
    // These steps run at the first movement of a drag. The boxes must be up, because ResetDragArea
    // looks among them for the place to drop on.
    if (!std::exchange(drag, true)) {
        Home()->sceneHomeSpawn->ClearEditorCombin(true);
        Home()->ShowLockAreaBox(false);
    }
    auto camera = engine::Camera::Main();
    // Takes the area's own distance from the camera, so that the point under the finger is found
    // at that depth. Its height is then kept, and the area slides level.
    float depth = camera->WorldToScreen(area->Position()).z;
    Vector3 place = camera->ScreenToWorld({pointer.x, pointer.y, depth});
    area->SetPosition({place.x, area->Position().y, place.z});
}

// Onto the free place under it, or back.
void SceneHomeForm::ResetDragArea() {
    // A tap that moved nothing also ends here, and mustn't set the area down anew.
    if (!std::exchange(drag, false))
        return;
    const auto& spawn = Home()->sceneHomeSpawn;
    Vector3 at = spawn->EditedNode()->Position();
    // Starts with the area it came from, which is where it returns if no free place lies under it.
    auto place = spawn->editorareadata;
    for (const auto& [box, free] : Home()->getunlockareaboxs()) {
        constexpr Vector3 half = SceneHomeSpawn::homesize / 2;
        // Within half a home's size both ways, edges included. If homesize.x were 10, a centre at
        // 20 would take in 15 to 25. On a shared edge the later box wins, as the loop doesn't
        // stop.
        if (std::abs(free.x - at.x) <= half.x && std::abs(free.z - at.z) <= half.z)
            place = spawn->mareaconfig->FindAt(free);
    }
    // After the loop, which still reads the boxes.
    Home()->ClearUnlockAreaBox();
    spawn->AreaSet(place);
    // The new place can have another price.
    unlockbtnbar->SetStar(engine::ToInt(place->area_zs));
}

// -- Buying it -----------------------------------------------------------------------------------------------------------

void SceneHomeForm::AgreeToPrice(const Callback<bool>& answer) {
    const auto& spawn = Home()->sceneHomeSpawn;
    const auto& area = spawn->editorareadata;
    if (area && spawn->mareaconfig->IsUnlock(area->Id())) // it is paid, though the answer was lost
        return answer(true);
    // IsRich tells the user what is missing. So with 50 diamonds a price of 60 ends here with no
    // question, a price of 30 is asked about below, and a price of 0 is a yes at once.
    if (!area || !IsRich(area->area_zs))
        return answer(false);
    if (engine::ToInt(area->area_zs) <= 0)
        return answer(true);
    HintBillboard::Show("提示", Translated("花{0}钻石解锁这里吗？", {area->area_zs}), answer);
}

void SceneHomeForm::AddOpen(const Area& area) {
    auto& all = *Home()->sceneHomeSpawn->mareaconfig;
    // Reached from more than one answer about the same area, so it is entered just once.
    if (!all.IsUnlock(area->Id()))
        all.area_open.push_back(area->Id());
}

void SceneHomeForm::OnClickUnlock() {
    const auto& spawn = Home()->sceneHomeSpawn;
    if (!canrot || drag)
        return;
    auto answer = [=, this, area = spawn->editorareadata](bool yes) {
        // The question stays open for a while. The yes holds for the area it was asked about, and
        // only if that one is still being placed and is at rest.
        if (yes && spawn->editorareadata == area && canrot && !drag)
            BuyArea();
    };
    AgreeToPrice({this, answer});
}

// The area can't be moved until the answer comes, not even by a finger that was already on it.
void SceneHomeForm::BuyArea() {
    const auto& spawn = Home()->sceneHomeSpawn;
    auto area = spawn->editorareadata;
    ClickDot("解锁区域");
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
        "home_unlockarea",
        Json::Object({{"area_id", area->area_id}, {"area_pos", area->area_pos}}));
    // Read before the request, so that the server and OnOpenArea get the same angle.
    std::string turn = ToText(spawn->EditedNode()->LocalAngles().y);
    auto scene = spawn->editorscenedata;
    // Locks turning and moving. Both answers below must set it back, or the area would stay stuck.
    canrot = false;
    auto opened = [=, this](const Json&) {
        canrot = true;
        OnOpenArea(area, scene, turn);
    };
    auto refused = [=, this](const Json& refusal) {
        canrot = true;
        GoodsOrder::SayRefused(refusal);
        // A refusal can also mean that the answer was lost after the area was paid, so the
        // server's list is asked before it counts as unbought.
        FindWhetherOpen(area, {this, [=, this] { OnOpenElsewhere(area); }});
    };
    SharedCall::Ask(
        PROTOCOLS::familyAreaOpen,
        {{"area_id", area->area_id}, {"scene_id", scene->scene_id}, {"scene_rotate", turn}},
        {this, opened}, {this, refused});
}

// After a lost answer: `open` runs if the area is the user's.
void SceneHomeForm::FindWhetherOpen(const Area& area, const Callback<>& open) {
    auto look = [=](const Shared<Mox_SceneHome::family_area>& all) {
        if (all->IsUnlock(area->Id()))
            open();
    };
    // If this fails too, nothing is said and `open` doesn't run; the area stays as it was.
    SharedCall::Ask(
        PROTOCOLS::familyAreaList, {},
        SharedCall::Read("family_area", Callback<Shared<Mox_SceneHome::family_area>>(look)),
        &SharedCall::Ignore, Asking::Quiet);
}

// The area was opened with another scene, which isn't known here.
void SceneHomeForm::OnOpenElsewhere(const Area& area) {
    AddOpen(area);
    // The user may be placing another area by now, and that one must not be cancelled.
    if (Home()->sceneHomeSpawn->editorareadata == area)
        ClickCancelUnlock();
    PromptController::Instance()->OpenPhotoGraph("这里已经解锁了，重新进入家园就能看到");
}

void SceneHomeForm::OnOpenArea(const Area& area, const Infor& scene, const std::string& turn) {
    const auto& spawn = Home()->sceneHomeSpawn;
    auto& all = *spawn->mareaconfig;
    if (all.IsUnlock(area->Id()) || spawn->editorareadata != area)
        return; // it was added already
    all.area_open.push_back(area->Id());
    all.area_star -= engine::ToInt(area->area_zs);
    // The scene goes into the home's data before the editor lets go of it. Cancelling uses
    // ClearEditorBuild instead.
    auto added = spawn->mfamilyscene->AddAreaHomeData(area->Id(), *scene, turn);
    spawn->RemoveEditorBuild();
    mmanager->buildmanager->openeditor = true; // visitors see only what is saved
    EndUnlock();
    // Runs after the area is entered as open and the editor is empty, as the signs are for places
    // that are still free.
    ContinueShowLockAreaBox();
    HomeTasks::Tell(HomeTaskType::UnLockArea, added->scene_category);
    Watcher::Dispatch(MoxEventType::ReFreshHomeStar);
}

void SceneHomeForm::OnCombinAddSave() {
    const auto& spawn = Home()->sceneHomeSpawn;
    // Needs a scene that is being placed: the area, scene and angle are read from the editor
    // untested, and must be read before RemoveEditorBuild.
    auto added =
        spawn->mfamilyscene->AddAreaHomeData(spawn->editorareadata->Id(), *spawn->editorscenedata,
                                             ToText(spawn->EditedNode()->LocalAngles().y));
    spawn->RemoveEditorBuild();
    EndUnlock();
    HomeTasks::Tell(HomeTaskType::UnLockArea, added->scene_category);
}

void SceneHomeForm::OnCombinAddSaveComplete() {
    Home()->ShowLockAreaBox(true);
    ShowAreaStar();
}

void SceneHomeForm::EndUnlock() {
    drag = false;
    // With no place chosen, an offer of scenes that arrives late is stored but not shown. canrot
    // is left alone, as a running turn or purchase sets it back itself.
    getareadata = nullptr;
    unlockpan->SetActive(false);
    unlockbtnbar->SetVisible(false);
}

void SceneHomeForm::ClickCancelUnlock() {
    // Cancelling alone leaves no signs, which suits closing and changing the view. Here the user
    // stays above, so the free places are shown again.
    OnClickCancelUnlock();
    ContinueShowLockAreaBox();
}

void SceneHomeForm::OnClickCancelUnlock() {
    EndUnlock();
    areaunlockview->HideForm();
    // The panels are put away in any case; the scene and the boxes can be cleared only while there
    // is a manager.
    if (Home()) {
        Home()->sceneHomeSpawn->ClearEditorBuild();
        Home()->ClearUnlockAreaBox();
    }
}

void SceneHomeForm::OpenAnew(Anew how) {
    // The id is copied now, since `open` runs after this home has been closed.
    auto open = [id = mmanager->sceneid, how] {
        // If the home can't be opened again, the loading page would stay up for good. It is
        // closed, and the user lands on their own tab.
        auto lost = [] {
            LoadController::GetInstance()->CloseView();
            SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::my);
        };
        *SceneHomeManager::autoopenareabuildview = how == Anew::Above;
        HomeJumpView::OpenHome(id, Callback<>(lost));
    };
    // Comes first, so that the loading page covers the time between closing and opening.
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    SendMessage(GameCustomEvent::CLOSE_SCENEPRE_VIEW);
    StartCloseForm(false, Callback<>(open));
}

void SceneHomeForm::ShowRoomListView() {
    SendMessage(GameCustomEvent::OPEN_SCENEHOMEGUIDE_VIEW);
    // The message has to come first, as it opens the form that is used here.
    SceneHomeGuideForm::Instance()->ShowRooms();
}

void SceneHomeForm::ClearFamilyArea() {
    auto cleared = [this](const Json&) {
        PromptController::Instance()->OpenPhotoGraph("已清理");
        // The furniture and areas on screen are gone on the server, so the home is loaded anew
        // instead of being emptied piece by piece.
        OpenAnew(Anew::Inside);
    };
    auto refused = [](const Json& refusal) { SayFailed(refusal, "操作失败"); };
    auto clear = [=, this](bool yes) {
        if (yes)
            SharedCall::Ask(PROTOCOLS::familyAreaClear, {}, Callback<Json>(this, cleared), refused);
    };
    // Nothing is sent before a yes, and after a refusal the home stays open as it is.
    Ask("清空后，家具和已解锁的区域都会消失。确定要清空家园吗？", {this, clear});
}
