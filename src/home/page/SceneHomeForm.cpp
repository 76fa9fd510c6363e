// How the home is looked at and saved; SceneHomeWalls.cpp has its walls and floors, SceneHomeUnlocking.cpp what is bought.
#include "home/page/SceneHomeForm.h"

#include "building/HomeTasks.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/bars/DecorateFloorSwitch.h"
#include "editor/catalogue/ObjListView.h"
#include "editor/input/InputManger.h"
#include "editor/publish/ReleaseSceneForm.h"
#include "engine/controls/Button.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/CanvasGroup.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/page/AreaStarBar.h"
#include "home/page/AreaUnlockView.h"
#include "home/page/SceneHomeTaskView.h"
#include "home/views/ScenePreForm.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/savescenedata.h"
#include "proto/records/texturedata.h"
#include "scene/document/CustomScenesData.h"
#include "ui/dialogs/PromptController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/NewbieGuideConfig.h"

DESCRIBE(SceneHomeForm, BuildingForm,
         FIELDS(floorswitch, areaunlockview, unlockbtnbar, partbar, starbar, barparent, inputmask,
                joystick, backbtn, roomsbtn, clearbtn, moneypan, savebtn, Publish, unlockpan,
                ViewControl),
         METHODS(OnClickSaveFamily, CloseDecorationView, OnOpenReleaseView, CloseUnlockArea,
                 OnRotRightArea, OnClickUnlock, ClickCancelUnlock, ClearFamilyArea,
                 ShowRoomListView))

using Mox_HL::EventType;
using Mox_HL::HEventMain;

// The inherited manager, seen as the home's own. It can be missing: SetCovered and
// OnClickCancelUnlock test for that, while the other users here rely on it being there.
Ref<SceneHomeManager> SceneHomeForm::Home() const { return mmanager.As<SceneHomeManager>(); }

// -- Its life --------------------------------------------------------------------------------------------------------

void SceneHomeForm::OnAwake() {
    BuildingForm::OnAwake();
    *instance = this;
    // starbar is the pattern that ShowAreaStar copies for the free places, so it stays out of
    // sight itself. unlockpan waits until OnStands shows it.
    for (const auto& hidden : {&partbar->ThisNode(), &starbar->ThisNode(), unlockpan.Get()})
        hidden->SetActive(false);
    ViewControl->dragevent.Add({this, &SceneHomeForm::OnDragView});
    floorswitch->changeflooraction.Add({this, &SceneHomeForm::ChangeSceneFloor});
}

void SceneHomeForm::Listen(bool on) {
    BuildingForm::Listen(on);
    // `on` turns the whole list below on or off, so an event added here needs no second place
    // where it is dropped.
    Hearing change(this, on);
    change(MoxEventType::RayClickDownObj, &SceneHomeForm::OnRayClickDownObj);
    change(MoxEventType::SelctAreaScene, &SceneHomeForm::OnSelctAreaScene);
    change(MoxEventType::ApplyBuildTextureBar, &SceneHomeForm::OnApplyBuildTextureBar);
    change(MoxEventType::ClickMessageCancel, &SceneHomeForm::StartCloseView);
    change(MoxEventType::ClearAreaBox, &SceneHomeForm::ClearAreaStar);
    change(MoxEventType::CloseSceneDoor, &SceneHomeForm::StartCloseForm);
    change(MoxEventType::SaveSceneDoor, &SceneHomeForm::StartSaveSceneDoor);
    change(EventType::SceneHomeAddArea, &SceneHomeForm::OnSelectAreaScene);
    change(EventType::CombinAddSave, &SceneHomeForm::OnCombinAddSave);
    change(EventType::CombinAddSaveComplete, &SceneHomeForm::OnCombinAddSaveComplete);
    change(EventType::SetHomeGuidePoint, &SceneHomeForm::OnSetHomeGuidePoint);
    change(EventType::SetHomeInput, &SceneHomeForm::OnSetHomeInput);
}

void SceneHomeForm::ShowForm(const Any& args) {
    BuildingForm::ShowForm(args);
    *InputManger::caninputdown = true;
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("open_home", Json::Object());
    // Undoes what a guide may have left hidden when the screen was last open.
    SetGuide(false);
    // The floor count goes in before the view changes, because ChangeNegative sets the current
    // floor on this switch.
    floorswitch->SetFloorCount(Home()->sceneHomeSpawn->mareaconfig->Floors());
    ChangeNegative(2);
    SendMessage(GameCustomEvent::OPEN_SCENEPRE_VIEW);
    OfferUnsaved();
}

void SceneHomeForm::CloseForm() {
    // A scene that stands here unbought, and the boxes of the free places, must go before the base
    // closes the screen.
    OnClickCancelUnlock();
    ClearSpeItems();
    ScenePreForm::MakeRoom(this, false);
    BuildingForm::CloseForm();
}

void SceneHomeForm::OpenAgain() { Whereabouts::LeaveAll(&SceneHomeManager::GetfamilyData); }

// -- How it is looked at -----------------------------------------------------------------------------------------------

// From above one buys areas.
void SceneHomeForm::ChangeNegative(int view) {
    // Asking for the view that is already shown must do nothing: the next line would otherwise
    // throw away an area that the user is just placing.
    if (view == negative)
        return;
    OnClickCancelUnlock();
    BuildingForm::ChangeNegative(view);
    floorswitch->SetFloor(Home()->curfloor());
    // This returns by itself unless the new view is 1, so a change to furnishing (2) puts up no
    // signs.
    ContinueShowLockAreaBox();
}

void SceneHomeForm::ChangeSceneFloor(int floor) {
    // The scene being placed and the boxes belong to the floor that is left. They go first, and
    // the free places are then shown for the new floor.
    OnClickCancelUnlock();
    Home()->ChangeSceneFloor(floor);
    ContinueShowLockAreaBox();
}

void SceneHomeForm::RefresViewBtn() {
    BuildingForm::RefresViewBtn();
    bool fromAbove = negative == 1;
    // View 1 is from above and view 2 is furnishing. In 2 the floor switch is hidden whatever the
    // home has; elsewhere canShowFloorSwitch decides. The view control below goes by view 1
    // instead, so a view that is neither 1 nor 2 can show both.
    floorswitch->ThisNode().SetActive(negative != 2 &&
                                      Home()->sceneHomeSpawn->canShowFloorSwitch());
    viewcontrol->ThisNode().SetActive(!fromAbove);
    backbtn->SetActive(fromAbove);
    roomsbtn->SetActive(fromAbove);
    clearbtn->SetActive(fromAbove);
    moneypan->SetActive(fromAbove);
    ScenePreForm::MakeRoom(this, fromAbove);
    for (auto thing :
         {EventType::SetHomeMessageObj, EventType::SetHomePhotoWall, EventType::SetHomeMusicBox})
        HEventMain::Send(thing, !fromAbove);
    // The signs for walls and floors are for furnishing: they are removed from above and built
    // again on the way back.
    if (fromAbove)
        ClearSpeItems();
    else
        InitElementData();
}

void SceneHomeForm::SetCovered(bool covered) {
    // Hides through the group and leaves the node active. With the alpha alone at 0 the unseen
    // buttons would still catch pointers meant for the page on top, so those two settings change
    // with it.
    auto group = ThisNode().GetOrAdd<engine::CanvasGroup>();
    group->SetAlpha(covered ? 0 : 1);
    group->SetInteractable(!covered);
    group->SetBlocksPointers(!covered);
    // While a scene is being placed, editorareadata is set, and the signs of the free places must
    // stay away.
    if (!covered && Home() && !Home()->sceneHomeSpawn->editorareadata)
        ContinueShowLockAreaBox(); // the other page showed only one of them
}

// All but the way out hides while the guide leads.
void SceneHomeForm::SetGuide(bool guide) {
    // The search includes inactive nodes because SetGuide(true) switches this very one off.
    // Without that, SetGuide(false) couldn't find it to switch it on again.
    auto tasks = ThisNode().GetBelow<SceneHomeTaskView>(Inactive::Include); // they count meanwhile
    for (const auto& way :
         {joystick, jumpbtn, savebtn, Publish, Ref<Node>(&leftunblebtn->ThisNode()),
          Ref<Node>(&rightunblebtn->ThisNode()), lights->ThisNode().Parent(),
          Ref<Node>(&viewcontrol->ThisNode()), Ref<Node>(&sceneobjlistview->ThisNode()),
          Ref<Node>(&tasks->ThisNode())})
        way->SetActive(!guide);
    inputmask->SetActive(guide);
}
// The mask is what blocks input, so enabling input hides it. SetGuide sets the same mask:
// whichever ran last decides.
void SceneHomeForm::OnSetHomeInput(bool enable) { inputmask->SetActive(!enable); }

// -- Saving ------------------------------------------------------------------------------------------------------------

void SceneHomeForm::ClickDot(const std::string& opera) {
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("home_opera",
                                                       Json::Object({{"opera", opera}}));
}

void SceneHomeForm::StartSave(const Callback<bool>& done) {
    auto saved = [=, this](bool isSaved) {
        // After a failed save the decorate data stays, so the changes are still there for another
        // try.
        if (isSaved) {
            mmanager->ClearDecorateData();
            PromptController::Instance()->OpenPhotoGraph("保存成功");
        }
        // `done` may be empty, as OnClickSaveFamily passes {}. It hears of a failure, too.
        done(isSaved);
    };
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
    ShowOwnLight(); // its cover shows it, too
    Home()->SaveScene(Home()->About(), true, {this, saved}, true);
    ClickDot("保存修改");
}

void SceneHomeForm::TrySave(const Callback<bool>& done) {
    // A refusal of the costs also reaches `done`, as false, so a caller that waits for the answer
    // isn't left hanging.
    AgreeToCosts({this, [=, this](bool yes) { yes ? StartSave(done) : done(false); }});
}

void SceneHomeForm::TrySaveArea(const Callback<bool>& done) {
    // The area is captured now, because OnCombinAddSave may have taken the scene out of the editor
    // before the answer comes.
    auto saved = [=, this, area = Home()->sceneHomeSpawn->editorareadata](bool isSaved) {
        // A failed save may still have bought the area. If the server lists it as the user's,
        // AddOpen notes that, and at the next try AgreeToPrice says yes without asking for the
        // diamonds again.
        if (!isSaved && area)
            FindWhetherOpen(area, {this, [=, this] { AddOpen(area); }}); // it may be paid already
        done(isSaved);
    };
    auto save = [=, this](bool yes) { yes ? Home()->CombinAddSave({this, saved}) : done(false); };
    // Two questions in a row: first the price of the area, then the costs of the furniture.
    // CombinAddSave runs after two times yes; a no at either ends in done(false).
    AgreeToPrice({this, [=, this](bool yes) { yes ? AgreeToCosts({this, save}) : done(false); }});
}

void SceneHomeForm::OnClickSaveFamily() {
    AskWithCosts("保存当前修改?", {this, [this](bool yes) {
                                       if (yes)
                                           StartSave({});
                                   }});
}

// For a look at it as a room.
void SceneHomeForm::StartSaveSceneDoor() { TrySave(&ScenePreForm::OnSaved); }

// -- Out ---------------------------------------------------------------------------------------------------------------

void SceneHomeForm::CloseDecorationView() {
    if (mmanager->IsSaved())
        return StartCloseView();
    // Yes saves and leaves the screen open, whether or not the save succeeds; no leaves at once,
    // without the changes.
    AskWithCosts("保存当前修改?", {this, [this](bool yes) {
                                       if (yes)
                                           StartSave({});
                                       else
                                           StartCloseView();
                                   }});
}

void SceneHomeForm::OnOpenReleaseView() {
    AskWithCosts("是否发布场景", {this, &SceneHomeForm::ShowRelease});
}
void SceneHomeForm::ShowRelease(bool select) {
    // The answer to the question about the costs: on a no nothing has been opened yet, so there is
    // nothing to undo.
    if (!select)
        return;
    ShowOwnLight(); // its cover shows it, too
    SendMessage(GameCustomEvent::OPEN_RELEASESCENE_VIEW);
    // Fetched after the message, since it is the message that opens this form.
    auto form = ReleaseSceneForm::Instance();
    form->SetReleaseData(mmanager->sceneid, {}, Home()->sceneHomeSpawn, false, Clock::SinceStart());
    // Closing the form without publishing keeps the decorate data, so the changes still count as
    // unsaved.
    form->SetCloseBack({this, [this](bool isPublished) {
                            if (isPublished)
                                mmanager->ClearDecorateData();
                        }});
}

void SceneHomeForm::StartCloseView() {
    // Fetched first: the messages below close this screen, and the manager is still needed after
    // them.
    auto home = Home();
    SendMessage(GameCustomEvent::NewbieGuide_ClearTriggerGuide, GuideType::UserHomeGuide);
    SendMessage(GameCustomEvent::CLOSE_SCENEHOME_VIEW);
    SendMessage(GameCustomEvent::CLOSE_SCENEPRE_VIEW);
    home->CloseSceneDoor(true, {}, false);
    Watcher::Dispatch(MoxEventType::SceneEditorExit);
}

// Without `backview` the user goes on to look at the home as a room.
void SceneHomeForm::StartCloseForm(bool backview, const Callback<>& clearCom) {
    auto home = Home();
    SendMessage(GameCustomEvent::CLOSE_SCENEHOME_VIEW);
    // The page for looking at the home as a room stays open unless the user goes all the way back.
    // OpenAnew passes false and so closes that page itself.
    if (backview)
        SendMessage(GameCustomEvent::CLOSE_SCENEPRE_VIEW);
    // clearCom goes along to the manager; OpenAnew uses it to open the home again.
    home->CloseSceneDoor(backview, clearCom, true);
}
