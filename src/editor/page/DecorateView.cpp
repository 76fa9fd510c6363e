/*
 * Shows the tools for the chosen thing and switches between them and the panels for surfaces and
 * attributes. A choice comes in through OnRayClickDownBuild, which closes the panels and starts
 * with the move bar; opening a surface or attribute panel hides the tools through
 * ClearEditorBuild. That leaves showbuild alone, so OnTexturesClosed can bring the tools back for
 * the same thing. Taking the thing away is left to whoever listens to deleted.
 */
#include "editor/page/DecorateView.h"

#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/OperatingStepManager.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "editor/bars/EditBar.h"
#include "editor/components/ObjAttrView.h"
#include "editor/textures/SceneTextureView.h"
#include "editor/textures/textureview.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(DecorateView, MoxForm,
         FIELDS(barswitch, baritemprfab, barrotitemprfab, barscaleitemprfab, scenetextureview,
                textureview0, attributes))

// -- Its life --------------------------------------------------------------------------------------------------------

void DecorateView::OnAwake() {
    MoxForm::OnAwake();
    for (auto [name, bar] : {std::pair("Move", baritemprfab),
                             {"Turn", barrotitemprfab},
                             {"Size", barscaleitemprfab}}) {
        auto tool = barswitch->ThisNode().Find(name)->Get<engine::Toggle>();
        // The index is taken before the push below, so Move gets 0, Turn 1 and Size 2. A tool that
        // goes off clears the bars only if none is chosen now: on a switch from Move to Turn,
        // Turn's own call replaces the bar.
        tool->changed.Add({this, [this, index = int(bars_.size())](bool isOn) {
                               if (isOn)
                                   OnClickIndex(index);
                               else if (!barswitch->Chosen())
                                   ClearBars();
                           }});
        bars_.push_back({tool, bar});
    }
    ClearEditorBuild();
    for (auto [tool, call] : {std::pair("Paint", &DecorateView::Paint),
                              {"Details", &DecorateView::ShowAttributes},
                              {"Copy", &DecorateView::Copy},
                              {"Further", &DecorateView::RightRotFurniture},
                              {"Abilities", &DecorateView::ComponentView},
                              {"Remove", &DecorateView::Remove}})
        barswitch->ThisNode().Find(tool)->Get<engine::Button>()->clicked.Add({this, call});
    scenetextureview->closed.Add({this, &DecorateView::OnTexturesClosed});
    textureview0->closed.Add({this, &DecorateView::OnTexturesClosed});
    attributes->closed.Add({this, &DecorateView::OnTexturesClosed});
}

void DecorateView::ShowForm(const Any&) {
    OpenForm();
    barswitch->ThisNode().SetActive(true);
}

void DecorateView::CloseForm() {
    HideForm();
    ClearEditorBuild();
    ClosePanels();
    showbuild = nullptr;
}

void DecorateView::ClosePanels() {
    scenetextureview->CloseForm();
    textureview0->CloseForm();
    attributes->Close();
}

// -- The tools ---------------------------------------------------------------------------------------------------------

void DecorateView::OnRayClickDownBuild(const Ref<BuildObject>& build) {
    ClosePanels();
    barswitch->ThisNode().SetActive(true);
    ShowBuildBar(build);
}

void DecorateView::ShowBuildBar(const Ref<BuildObject>& build) {
    showbuild = build;
    // Marked silently and then called by hand, so the bar is set up for the new thing even if Move
    // was on already.
    bars_.front().tool->SetOnSilently(true);
    OnClickIndex(0);
}

void DecorateView::OnClickIndex(int index) {
    // At most one bar is in use, so the old one goes first; without a chosen thing none follows.
    ClearBars();
    if (!showbuild)
        return;
    auto bar = bars_[std::size_t(index)].bar;
    bar->Init(&showbuild->ThisNode());
    bar->SetFollow(0);
}

void DecorateView::ClearBars() {
    for (const auto& [tool, bar] : bars_)
        bar->ClearBar();
}

void DecorateView::ClearEditorBuild() {
    ClearBars();
    barswitch->ThisNode().SetActive(false);
    SendMessage(GameCustomEvent::DECAddComponentViewHide); // it would lie over what opens next
}

void DecorateView::Copy() {
    auto editor = BuildingManager::Current();
    if (editor->editorfh)
        return Toast("场景容量超负荷");
    // There may be no copy, and then no step is added either. Otherwise it is announced as a
    // tapped thing is, so that the tools go over to it, and then becomes a step.
    auto copy = editor->CopyBuild();
    if (!copy)
        return;
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, Ref<HGObject>(copy));
    OperatingStepManager::AddSteps(
        Create<DecorateStep::OperatingStepsData>(copy, DecorateStep::StepType::copy));
}

void DecorateView::RightRotFurniture() {
    if (!showbuild)
        return;
    auto step = Create<DecorateStep::OperatingStepsData>(showbuild, DecorateStep::StepType::rot);
    // The angles are read on both sides of the turn: those before it serve to undo it, those after
    // it to do it again. Read together, they would make a step that changes nothing.
    step->SetRevokeData(showbuild->ThisNode().Angles());
    showbuild->RightRot(1);
    step->SetStepData(showbuild->ThisNode().Angles());
    OperatingStepManager::AddSteps(step);
}

void DecorateView::Remove() {
    ClearBars(); // ends what another finger does with the thing, as a step of its own
    deleted();
}

void DecorateView::ComponentView() {
    // Switching all off runs the handlers from OnAwake, and as no tool is chosen then, they clear
    // the bars.
    barswitch->SetAllOff(); // the panel is where the bars have room
    SendMessage(GameCustomEvent::DECAddComponentViewOpen);
}

void DecorateView::ShowAttributes() {
    if (!showbuild)
        return;
    ClearEditorBuild();
    attributes->OnOpen(showbuild);
}

// -- Surfaces ----------------------------------------------------------------------------------------------------------

void DecorateView::Paint() {
    if (showbuild)
        OnClickTextureItem(showbuild);
}

void DecorateView::OnClickTextureItem(const Ref<BuildObject>& build) {
    ClearEditorBuild();
    scenetextureview->CloseForm();
    // ShowEditorMaterialView calls this from outside with its own choice; kept here, it is what
    // the tools return to when the panel closes.
    showbuild = build;
    textureview0->ShowElementBuild(build);
}

void DecorateView::OnClickTextureItem(const Ref<BuildTextureBar>& part) {
    ClearEditorBuild();
    textureview0->CloseForm();
    // No thing is chosen while a wall or a floor gets its surface, so OnTexturesClosed takes its
    // other branch and announces an empty choice.
    showbuild = nullptr;
    scenetextureview->ShowSpecialElement(part);
}

void DecorateView::OnTexturesClosed() {
    if (showbuild)
        OnRayClickDownBuild(showbuild);
    else // as a tap beside all things does: the screen shows again what it hid
        Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
}
