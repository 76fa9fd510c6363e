/*
 * Runs the scene editor's screen: it reacts to editor events, saves the scene, opens the
 * publishing page and leads out again. The save button goes through TrySave, which puts the costs
 * to the user first, while the question on leaving calls SaveDecoration directly. SaveDecoration
 * shows the waiting state until the reply comes and passes the result on as a bool, so its caller
 * decides what follows. Both ways out close the pages by message and end in the manager's
 * CloseSceneDoor.
 */
#include "editor/page/DecorationForm.h"

#include "core/events/Hearing.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/DecorationManager.h"
#include "editor/catalogue/ObjListView.h"
#include "editor/publish/ReleaseSceneForm.h"
#include "editor/publish/saveitemview.h"
#include "engine/ui/Picture.h"
#include "home/views/ScenePreForm.h"
#include "social/centre/sections/OwnScenes.h"
#include "tasks/Deeds.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(DecorationForm, BuildingForm, FIELDS(fhpan, savepan, costs),
         METHODS(ClickSaveDecoration, OnOpenSaveView, OnOpenReleaseView, ShowCosts, ComponentView,
                 ShowRenderSetUI))

Ref<DecorationManager> DecorationForm::Manager() const { return mmanager.As<DecorationManager>(); }

// -- Its life --------------------------------------------------------------------------------------------------------

void DecorationForm::OnAwake() {
    BuildingForm::OnAwake();
    *instance = this;
}

void DecorationForm::Listen(bool on) {
    BuildingForm::Listen(on);
    // Hearing gets `on` as well, so this one list serves for starting and for stopping to listen.
    Hearing change(this, on);
    change(MoxEventType::SaveSceneComplete, &DecorationForm::OnSaveSceneComplete);
    change(MoxEventType::ReleaseCapture, &DecorationForm::OnReleaseCapture);
    change(MoxEventType::CloseSceneDoor, &DecorationForm::StartCloseForm);
    change(MoxEventType::SaveSceneDoor, &DecorationForm::StartSaveSceneDoor);
    change(MoxEventType::SceneEditorUpdata, &DecorationForm::OnSceneEditorUpdata);
    change(MoxEventType::RefreshDecorateList, &DecorationForm::CountFaces);
}

void DecorationForm::ShowForm(const Any& args) {
    BuildingForm::ShowForm(args);
    savepan->SetActive(false);
    // Sets the colour at once, without waiting for the first SceneEditorUpdata event.
    CountFaces();
    ChangeNegative(0);
    OfferUnsaved();
}

void DecorationForm::CountFaces() { OnSceneEditorUpdata(Manager()->GetSceneElementFaces()); }

void DecorationForm::OnSceneEditorUpdata(int faces) {
    constexpr int most = 199999;
    // 199999 faces still give "success"; 200000 set `editorfh` and give "danger".
    mmanager->editorfh = faces > most;
    fhpan->SetFill(mmanager->editorfh ? "danger" : "success");
}

void DecorationForm::OpenAgain() {
    auto scene = Create<SceneListData>();
    // Read before leaving: the callback below carries only `scene` and `from`, and needs nothing
    // of this form by the time it runs.
    scene->scene_id = mmanager->sceneid;
    const auto from = Manager()->ugcopen ? OwnScenes::From::CreateHub : OwnScenes::From::Page;
    Whereabouts::LeaveAll([=] { OwnScenes::Edit(scene, from); });
}

// -- Saving ------------------------------------------------------------------------------------------------------------

static void Deselect() { Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr); }

void DecorationForm::ClickSaveDecoration() {
    // A refusal of the costs arrives here as false too, just like a failed save, so neither counts
    // as a deed.
    TrySave([](bool isSaved) {
        if (!isSaved)
            return;
        Deeds::Tell(TaskFunID::PubScene);
        Deeds::Tell(TaskFunID::AchievementPubRoom);
    });
}

void DecorationForm::ShowSaving(bool on) {
    // These three switch together; each call with true needs a later one with false, or the form
    // stays in its waiting state.
    savepan->SetActive(on);
    ScenePreForm::MakeRoom(this, on);
    saving_.Set(on);
}

void DecorationForm::SaveDecoration(const Callback<bool>& done, bool open) {
    Deselect();
    ShowOwnLight(); // its cover shows it, too
    ShowSaving(true);
    auto saved = [=, this](const Json& reply) {
        // The waiting state ends before `done` runs, since `done` may close the editor, as it does
        // in OnSeledSave. A null reply counts as a failure.
        ShowSaving(false);
        done(!reply.IsNull());
    };
    Manager()->SaveScene(open, {this, saved});
}

void DecorationForm::TrySave(const Callback<bool>& done, bool open) {
    // `done` hears of a refusal as well, as false, and nothing is sent then.
    AgreeToCosts({this, [=, this](bool yes) { yes ? SaveDecoration(done, open) : done(false); }});
}

// For a look at it as a room.
void DecorationForm::StartSaveSceneDoor() { TrySave(&ScenePreForm::OnSaved, true); }

// Comes with the event, apart from the callback in SaveDecoration; what the reply holds isn't
// looked at.
void DecorationForm::OnSaveSceneComplete(const Json&) {
    sceneobjlistview->Hide();
    mmanager->ClearDecorateData();
    Deselect();
}

void DecorationForm::ShowCosts() {
    Deselect();
    costs->ShowForm();
    costs->ShowElements();
}

// -- Out ---------------------------------------------------------------------------------------------------------------

void DecorationForm::OnOpenSaveView() {
    // With nothing unsaved there is no question to ask.
    if (mmanager->IsSaved())
        return ClickStartCloseForm({});
    AskWithCosts(Manager()->ugcopen ? "是否保存修改到草稿" : "是否保存场景修改",
                 {this, &DecorationForm::OnSeledSave});
}

// When saving fails, the editor stays open.
void DecorationForm::OnSeledSave(bool select) {
    if (!select)
        return ClickStartCloseForm({});
    // AskWithCosts has already put the question, so this skips TrySave and its second one.
    SaveDecoration({this, [this](bool isSaved) {
                        if (isSaved)
                            ClickStartCloseForm({});
                    }});
}

void DecorationForm::ClickStartCloseForm(const Callback<>& clearCom) {
    // Fetched before the messages, because they close this page; afterwards only the local is
    // used.
    auto manager = Manager();
    for (auto page :
         {GameCustomEvent::CLOSE_Decoration_VIEW, GameCustomEvent::CLOSE_RELEASESCENE_VIEW,
          GameCustomEvent::CLOSE_SCENEPRE_VIEW})
        SendMessage(page);
    manager->CloseSceneDoor(true, clearCom, false);
}

// Without `backview` the user goes on to look at the scene as a room.
void DecorationForm::StartCloseForm(bool backview, const Callback<>& clearCom) {
    auto manager = Manager();
    SendMessage(GameCustomEvent::CLOSE_Decoration_VIEW);
    SendMessage(GameCustomEvent::CLOSE_RELEASESCENE_VIEW);
    // The preview page closes only on the way back; otherwise it stays, and the editor's exit is
    // announced instead.
    if (backview)
        SendMessage(GameCustomEvent::CLOSE_SCENEPRE_VIEW);
    else
        Watcher::Dispatch(MoxEventType::SceneEditorExit);
    manager->CloseSceneDoor(backview, clearCom, true);
}

void DecorationForm::OnOpenReleaseView() {
    AskWithCosts("是否发布场景", {this, &DecorationForm::ShowRelease});
}

void DecorationForm::ShowRelease(bool select) {
    if (!select)
        return;
    auto manager = Manager();
    ShowOwnLight(); // its cover shows it, too
    // The page has to open first: ReleaseSceneForm sets its instance in ShowForm, and that is used
    // below without a check.
    SendMessage(GameCustomEvent::OPEN_RELEASESCENE_VIEW);
    auto form = ReleaseSceneForm::Instance();
    // The empty third argument is the home: this is a scene, so the page offers the kinds and
    // styles.
    form->SetReleaseData(manager->sceneid, manager->Spawn(), {}, manager->ugcopen,
                         manager->entertime);
    form->SetGoodData(manager->getgood);
    form->SetCloseBack({this, &DecorationForm::OnReleased});
}

void DecorationForm::OnReleased(bool isPublished) {
    // When nothing was published the editor stays open. Otherwise it closes, and the hub, if there
    // is one, shows its releases after that.
    if (isPublished)
        ClickStartCloseForm([] {
            if (auto hub = UgcCreateForm::instanceview)
                hub->ShowReleSceneView();
        });
}

// -- Other editors -------------------------------------------------------------------------------------------------------

void DecorationForm::ComponentView() { SendMessage(GameCustomEvent::DECAddComponentViewOpen); }
void DecorationForm::ShowRenderSetUI() {
    Deselect(); // it is about the whole scene
    ShowOwnLight();
    SendMessage(GameCustomEvent::OPEN_DECRENDERSET_VIEW,
                brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::DECRenderSetView));
}
