/*
 * Shows place, turn, size and colour of the chosen model and writes the user's changes back to it.
 * Group_Show takes the active model into shown_ and fills everything in; after that LateFrame
 * watches the model's place version, so moves made elsewhere show up too. The number fields report
 * to ValueEventHandler, which changes the model and adds a step to undo it. Colours come from the
 * offered toggles or from the picker and go to the surfaces through RTCApplyPlaneView.
 */
#include "editor/modelbuilder/RTCBaseComponent.h"

#include "editor/modelbuilder/RTCApplyPlaneView.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/ui/Picture.h"

#include <algorithm>

DESCRIBE(RTCBaseComponent, AnimatorEditor::AddGroupBase,
         FIELDS(TranPositonParent, TranRotateParent, TranScaleParent, Colours, More))

using engine::Editor, engine::Toggle;

// The picture "Dot" below a toggle is what says which colour it offers, so each toggle under
// Colours needs one.
static Colour ColourOf(const Ref<Toggle>& offered) {
    return offered->ThisNode().Find("Dot")->Get<engine::Picture>()->Fill().top;
}

// White when there is no model or it has no material, so the picker has a colour to start from.
static Colour ColourOf(const Ref<Node>& model) {
    auto material = model ? model->Get<engine::MeshRenderer>()->GetMaterial() : nullptr;
    return material ? material->GetColour("_BaseColor") : Colour::White;
}

void RTCBaseComponent::Created() {
    AddGroupBase::Created();
    TransFrom::Changed changed{this, &RTCBaseComponent::ValueEventHandler};
    // All three report to the same handler, and the kind tells it which value of the model is
    // meant.
    m_transPosition.emplace(TranPositonParent, changed, GameTransformType::Position);
    m_transRotate.emplace(TranRotateParent, changed, GameTransformType::Rotate);
    m_transScale.emplace(TranScaleParent, changed, GameTransformType::Scale);
    for (const auto& offered : Colours->GetAllBelow<Toggle>())
        offered->changed.Add({this, [=, this](bool isOn) {
                                  // A toggle that goes off because another was chosen must not
                                  // paint its own colour.
                                  if (isOn)
                                      ColorEventHandle(ColourOf(offered));
                              }});
    More->clicked.Add({this, [this] {
                           (*RTCApplyPlaneView::Instance)
                               ->SetFlexibleColorPicker(
                                   ColourOf(Editor::Inst()->Active()),
                                   {this, &RTCBaseComponent::ColorEventHandle});
                       }});
}

// -- What it shows -------------------------------------------------------------------------------------------------------------

void RTCBaseComponent::Group_Show() {
    ThisNode().SetActive(true);
    // Taken over even when it is null, so that LateFrame stops following the model shown before.
    shown_ = Editor::Inst()->Active();
    if (!shown_)
        return;
    ShowPlace();
    ShowColour();
}
void RTCBaseComponent::Group_Hide() { ThisNode().SetActive(false); }

void RTCBaseComponent::LateFrame() {
    // ShowPlace stores the version it has shown, so the fields are written once for each change
    // and not in each frame.
    if (shown_ && shown_->PlaceVersion() != place_)
        ShowPlace();
}

void RTCBaseComponent::ShowPlace() {
    place_ = shown_->PlaceVersion();
    m_transPosition->SetValue(shown_->Position());
    m_transRotate->SetValue(shown_->Angles());
    m_transScale->SetValue(shown_->LocalScale());
}

// None is marked that isn't the colour of all of it, so that a tap can paint the rest.
void RTCBaseComponent::ShowColour() {
    // Six digits leave the alpha out: a half clear red still counts as the offered red.
    auto hex = [](Colour colour) { return colour.ToHex().substr(0, 6); };
    Colours->Get<engine::ToggleGroup>()->SetAllOff();
    const auto materials = shown_->Get<engine::MeshRenderer>()->Materials();
    // The mark is set silently, since `changed` would paint the model again just for showing its
    // colour.
    for (const auto& offered : Colours->GetAllBelow<Toggle>())
        if (std::ranges::all_of(materials, [&](const auto& material) {
                return hex(material->GetColour("_BaseColor")) == hex(ColourOf(offered));
            }))
            offered->SetOnSilently(true);
}

// -- What it changes -----------------------------------------------------------------------------------------------------------

static void Put(const Ref<Node>& model, GameTransformType kind, Vector3 value) {
    // Undo and redo call this later, when the model may be gone.
    if (!model)
        return;
    if (kind == GameTransformType::Position)
        model->SetPosition(value);
    else if (kind == GameTransformType::Rotate)
        model->SetAngles(value);
    else
        model->SetLocalScale(value);
}

void RTCBaseComponent::ValueEventHandler(const GameTransformType& kind, const Vector3& value) {
    auto model = Editor::Inst()->Active();
    if (!model)
        return;
    // Read before Put overwrites it, as undo needs the old value.
    const Vector3 before = kind == GameTransformType::Position ? model->Position()
                           : kind == GameTransformType::Rotate ? model->Angles()
                                                               : model->LocalScale();
    Put(model, kind, value);
    // The step has its own copies of model, kind and both values, so it still acts on this model
    // when another one is chosen by then.
    Editor::Inst()->steps.Add(
        {[=] { Put(model, kind, before); }, [=] { Put(model, kind, value); }});
}

void RTCBaseComponent::ColorEventHandle(const Colour& colour) {
    (*RTCApplyPlaneView::Instance)->SetColour("_BaseColor", [&](Colour own) {
        return colour.WithAlpha(own.a); // how clear it is
    });
    // Refresh is held back while the panel changes surfaces, so the marks have to be renewed here.
    ShowColour();
}
