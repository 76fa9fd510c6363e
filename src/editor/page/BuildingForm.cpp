/*
 * Connects the widgets of an editor screen to BuildingManager and keeps its panels in step. View
 * and light toggles arrive by index, taps in the world and changes to the undo steps as messages.
 * ShowForm fetches the manager that the other methods work with, and CloseForm drops the choice,
 * the view and the steps. Costs are looked up by FindCosts, which answers later with a text that
 * is empty when there is nothing to pay.
 */
#include "editor/page/BuildingForm.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "building/OperatingStepManager.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "editor/catalogue/ObjListView.h"
#include "editor/page/DecorateView.h"
#include "editor/publish/moxsavesceneview.h"
#include "editor/screen/EditorScreenManager.h"
#include "editor/textures/textureitem.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/hud/JumpButton.h"
#include "scene/SceneSaving.h"
#include "scene/document/CustomScenesData.h"
#include "scene/light/SceneVolume.h"
#include "ugc/UGCGuideVideoConfig.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UILoading.h"
#include "ui/widgets/HoldButton.h"

DESCRIBE(BuildingForm, MoxForm,
         FIELDS(decorateview, sceneobjlistview, savescene, viewcontrol, lights, leftunblebtn,
                rightunblebtn, topmenu, viewheightbar, jumpbtn, scbtn),
         METHODS(LeftUnble, RightUnble, Recovery, ShowEditorMaterialView, ShowVideo))

// -- Its life --------------------------------------------------------------------------------------------------------

static auto Toggles(const Ref<engine::ToggleGroup>& group) {
    return group->ThisNode().GetAllBelow<engine::Toggle>(Inactive::Include);
}

// The index is the toggle's place among all below the group, inactive ones included, so hiding one
// doesn't shift the others. A toggle that goes off is ignored: on a switch between two, chosen is
// called just for the new one.
static void Hear(const Ref<engine::ToggleGroup>& group, const Callback<int>& chosen) {
    int index = 0;
    for (const auto& toggle : Toggles(group)) {
        toggle->changed.Add([chosen, index](bool isOn) {
            if (isOn)
                chosen(index);
        });
        ++index;
    }
}

void BuildingForm::OnAwake() {
    MoxForm::OnAwake();
    Hear(viewcontrol, {this, &BuildingForm::ChangeNegative});
    Hear(lights, {this, &BuildingForm::OnClickSceneStyleData});
    sceneobjlistview->picked.Add({this, [this] {
                                      mmanager->buildmanager->ClearGizm();
                                      ClearGizm();
                                  }});
    jumpbtn->Get<HoldButton>()->held.Add({&JumpButton::Hold});
    decorateview->deleted.Add({this, &BuildingForm::Recovery});
}

void BuildingForm::Listen(bool on) {
    Hearing change(this, on);
    change(MoxEventType::RayClickDownHGObject, &BuildingForm::OnRayClickDownHGObject);
    change(MoxEventType::RefreshOperatingStep, &BuildingForm::OnRefreshOperatingStep);
    change(MoxEventType::ApplyBlurTool, &BuildingForm::OnApplyBlurTool);
    Hearing(&*sceneobjlistview, on)(MoxEventType::ElementScreen, &ObjListView::Screen);
    Watcher::Dispatch(MessageTypes::camerablockenable, !on);
}

void BuildingForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    EditorScreenManager::AddEventHandle();
    mmanager = BuildingManager::Current();
    CameraController::GetInstance()->GetPlayerCamera()->LimitMinCameraFieldView(true);
    OnRefreshOperatingStep();
    // Marked silently, so OnClickSceneStyleData doesn't run: the last toggle stands for the
    // place's own light.
    Toggles(lights).back()->SetOnSilently(true);
    scbtn->SetActive(UGCGuideVideoConfig::getconfig(mmanager->GuideId()));
    sceneobjlistview->ShowForm();
    SetScreenLandscapeLeft();
}

void BuildingForm::CloseForm() {
    MoxForm::CloseForm();
    EditorScreenManager::RemoveEventHanld();
    savescene->CloseForm();
    decorateview->CloseForm();
    sceneobjlistview->CloseForm();
    OperatingStepManager::ClearSteps();
    if (auto question = std::exchange(offering_, nullptr))
        Destroy(question);
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->LimitMinCameraFieldView(false);
    curbuild = nullptr;
    // -1 is no view, so the first ChangeNegative after the screen opens again isn't taken for a
    // repeat, even of view 0.
    negative = -1;
}

void BuildingForm::Ask(const std::string& question, const Callback<bool>& answer) {
    question_.Next();
    savescene->SetText(question);
    savescene->ShowForm(answer);
}

void BuildingForm::FindCosts(const std::string& things, const std::string& surfaces,
                             const Callback<std::string>& told, Asking how) {
    textureitem::GiveUp(); // a surface that still loads isn't on the bill
    // A price of 0 is left out. 30 coins and 5 diamonds become two parts joined by a plus sign;
    // with neither, told gets an empty text.
    auto read = [told](const Json& reply) {
        const Json& costs = reply["save_preview"];
        std::vector<std::string> price;
        if (int coins = costs["use_jb"].AsInt())
            price.push_back(Translated("{0}金币", {ToText(coins)}));
        if (int diamonds = costs["use_zs"].AsInt())
            price.push_back(Translated("{0}钻石", {ToText(diamonds)}));
        told(price.empty() ? "" : Translated("新买的：{0}", {engine::Join(price, " + ")}));
    };
    // A refused request still gives a text, so AgreeToCosts asks the user instead of going on as
    // if nothing had to be paid.
    auto refused = [told](const Json&) { told(Translated("查不到价格，新的东西会在保存时付款")); };
    SharedCall::Ask(
        PROTOCOLS::sceneMineSavePreview,
        {{"element_ids", things}, {"mapping_ids", surfaces}, {"scene_id", mmanager->sceneid}},
        Callback<Json>{this, read}, Callback<Json>{this, refused}, how);
}

void BuildingForm::AskWithCosts(const std::string& question, const Callback<bool>& answer) {
    // The question shows at once, and the costs join it below when they arrive. Ask has to come
    // before IfWanted, since it calls question_.Next, and the costs belong to the question that is
    // current after that.
    Ask(question, answer);
    auto add = [=, this](const std::string& costs) {
        if (savescene->Visible() && !costs.empty())
            savescene->SetText(Translated(question) + "\n" + costs);
    };
    FindCosts(mmanager->getusebuilds(), mmanager->getusematerials(), question_.IfWanted(add),
              Asking::Quiet);
}

void BuildingForm::AgreeToCosts(const Callback<bool>& answer) {
    auto ask = [answer](const std::string& costs) {
        if (costs.empty())
            return answer(true);
        HintBillboard::Show("提示", costs, answer, true, 0.2f, Colour::White, Colour::Clear, "购买",
                            "取消");
    };
    FindCosts(mmanager->getusebuilds(), mmanager->getusematerials(), {this, ask}, Asking::Busy);
}

// -- What wasn't saved the last time -------------------------------------------------------------------------------------

void BuildingForm::OfferUnsaved() {
    // The costs are those of the unsaved work, from the ids kept in it, not of the place as it
    // stands now. Declining forgets the work; accepting hands it to SaveLast, which forgets it
    // only after an answer that isn't null.
    const Json work = mmanager->unsaved.Last();
    if (work.IsNull())
        return;
    auto answer = [=, this](bool isWanted) {
        isWanted ? SaveLast(work) : mmanager->unsaved.ForgetLast();
    };
    auto ask = [=, this](const std::string& costs) {
        const std::string others = Translated(UnsavedWork::ReplacesNewer);
        // The screen may have closed while the server answered; then nothing is offered and the
        // work stays for another time.
        if (Visible())
            offering_ =
                UnsavedWork::Offer({this, answer}, costs.empty() ? others : costs + "\n" + others);
    };
    FindCosts(work["element_ids"].AsText(), work["mapping_ids"].AsText(), {this, ask},
              Asking::Busy);
}

// Saves it, and opens the place anew.
void BuildingForm::SaveLast(const Json& work) {
    SharedCall::Form form;
    for (const auto& [field, value] : work.Members())
        form[std::string(field)] = value.AsText();
    form.erase("mapping_ids"); // only the question about costs needs them
    UILoading::Instance()->Show();
    // The answer may come after the screen has closed. It therefore holds its own copy of unsaved
    // instead of going through mmanager, and forgets the work even then; only opening the place
    // again needs a visible page.
    auto saved = [=, unsaved = mmanager->unsaved,
                  page = Ref<BuildingForm>(this)](const Json& reply) mutable {
        UILoading::Instance()->Hide();
        if (reply.IsNull()) // the user reads why, and is asked again the next time
            return;
        unsaved.ForgetLast();
        if (page && page->Visible())
            page->OpenAgain();
    };
    SceneSaving::Send(form, saved);
}

// -- How one looks -----------------------------------------------------------------------------------------------------

void BuildingForm::ChangeNegative(int view) {
    if (view == negative)
        return;
    negative = view;
    // Calls that don't come from a toggle, such as ChangeViewNext, have to mark theirs; silently,
    // so that it doesn't lead back here.
    Toggles(viewcontrol)[std::size_t(view)]->SetOnSilently(true);
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    RefresViewBtn();
    mmanager->ChangeNegative(view);
}

void BuildingForm::ChangeViewNext() { ChangeNegative((negative + 1) % 3); }

// View 0 has the height bar, view 2 the jump button and view 1 neither; the top menu and the list
// are hidden in view 1 alone.
void BuildingForm::RefresViewBtn() {
    viewheightbar->SetActive(negative == 0);
    jumpbtn->SetActive(negative == 2);
    topmenu->SetActive(negative != 1);
    if (negative == 1)
        sceneobjlistview->HideForm();
    else
        sceneobjlistview->OpenForm();
}

// Index 1, for example, tries out setting 22 and returns. An index outside the array restores the
// place's own light: the volume on trial is hidden first, then the light is made from the place's
// data, and the sky is set only if something was saved.
void BuildingForm::OnClickSceneStyleData(int index) {
    constexpr int settings[] = {21, 22, 20};
    auto light = SceneVolume::GetInstance();
    if (index >= 0 && index < int(std::size(settings))) {
        Toast("只是试一试，来的人看不到这种光线");
        return light->CreateVolume(settings[index]);
    }
    auto place = mmanager->Place();
    auto saved = place->scene_data;
    light->HideVolume();
    light->SetDefSkyBox();
    const std::string own = saved ? std::string(saved->lightRenderData) : "";
    if (place->scene_hp.empty())
        light->CreateVolume(place->scene_light, own);
    else
        light->CreateOverBundle(own);
    if (saved)
        light->SetSky(saved->sceneskymaterial);
}

void BuildingForm::ShowOwnLight() {
    // Not silently here: switching it on runs OnClickSceneStyleData, which puts the light back. If
    // it is on already, there is nothing to end.
    if (auto own = Toggles(lights).back(); !own->IsOn())
        own->SetOn(true);
    lights->ThisNode().Parent()->Get<engine::Toggle>()->SetOn(false); // they fold in
}

// -- The chosen thing --------------------------------------------------------------------------------------------------

// The manager heard of it first, and knows what can be edited.
void BuildingForm::OnRayClickDownHGObject(const Ref<HGObject>&) {
    // The object in the message isn't used; the manager's choice counts. A tap that leaves it
    // without one closes the tools, though the list is hidden either way.
    auto chosen = mmanager->buildmanager->getcurbuild();
    sceneobjlistview->Hide();
    if (!chosen)
        return ClearGizm();
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    curbuild = chosen;
    decorateview->ShowForm();
    decorateview->OnRayClickDownBuild(chosen);
}

void BuildingForm::ClearGizm() {
    decorateview->CloseForm();
    curbuild = nullptr;
}

void BuildingForm::ShowEditorMaterialView() {
    if (!curbuild)
        return;
    sceneobjlistview->Hide();
    decorateview->ClearEditorBuild();
    decorateview->OnClickTextureItem(curbuild);
}

void BuildingForm::Recovery() {
    mmanager->RecoveryBuild();
    // Comes back to OnRayClickDownHGObject, which closes the tools once the manager has nothing
    // chosen.
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
}

// -- Steps ---------------------------------------------------------------------------------------------------------------

void BuildingForm::LeftUnble() {
    OperatingStepManager::Revoke();
    mmanager->buildmanager->openeditor = true; // the place may differ from what was saved
}
void BuildingForm::RightUnble() {
    OperatingStepManager::Recovery();
    mmanager->buildmanager->openeditor = true;
}

// ShowForm calls it too, so the buttons are right before the first message about steps.
void BuildingForm::OnRefreshOperatingStep() {
    leftunblebtn->SetInteractable(OperatingStepManager::CanRevoke());
    rightunblebtn->SetInteractable(OperatingStepManager::CanRecovery());
}

void BuildingForm::ShowVideo() {
    SendMessage(GameCustomEvent::OPEN_GUIDEVIDEO_VIEW, mmanager->GuideId());
}
