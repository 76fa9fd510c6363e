/*
 * Runs the panel about the chosen model. A toggle decides which of two groups is seen, and Refresh
 * shows that group anew when the toggle or the editor's steps change. Changes to the surface come
 * in through SetValue and SetColour, and both use Change to reach the materials that `surfaces_`
 * hands out. One colour picker serves whoever opened it last, with a text field for its hex
 * digits; LateFrame closes the picker and keeps the field up to date.
 */
#include "editor/modelbuilder/RTCApplyPlaneView.h"

#include "editor/modelbuilder/RTCBaseComponent.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/editing/Editor.h"
#include "engine/input/Pointers.h"
#include "scene/materials/RTCAdvanceComponent.h"
#include "ui/widgets/ColourPicker.h"
#include "util/ConstantUtils.h"

DESCRIBE(RTCApplyPlaneView, Behaviour,
         FIELDS(m_colorPicker, m_16system_Input, m_baseToogle, m_advanceToogle, m_rTCBaseComponent,
                m_rTCAdvanceComponent),
         METHODS(CloseColours))

using engine::Editor, engine::Pointers;

constexpr float Fade = 0.2f;

void RTCApplyPlaneView::Created() {
    *Instance = this;
    *IRTCApplyPlaneView::Inst = this;
    m_baseToogle->changed.Add({this, [this](bool) { Refresh(); }});
    m_16system_Input->ended.Add({this, &RTCApplyPlaneView::OnHex});
}

void RTCApplyPlaneView::FirstRun() {
    Editor::Inst()->steps.changed.Add({this, &RTCApplyPlaneView::Refresh});
}

void RTCApplyPlaneView::Show() {
    ConstantUtils::SetCanvasGroup(this, true, 1, Fade);
    // Has to be set before Refresh, which does nothing while the panel counts as hidden.
    isShow_ = true;
    Refresh();
    callbackShow_(true);
}

void RTCApplyPlaneView::Hide() {
    CloseColours();
    ConstantUtils::SetCanvasGroup(this, false, 0, Fade);
    isShow_ = false;
    callbackShow_(false);
}

void RTCApplyPlaneView::Refresh() {
    if (!isShow_ || isChanging_)
        return;
    if (m_baseToogle->IsOn()) {
        m_rTCAdvanceComponent->Group_Hide();
        m_rTCBaseComponent->Group_Show();
    } else {
        m_rTCBaseComponent->Group_Hide();
        m_rTCAdvanceComponent->Group_Show();
    }
}

void RTCApplyPlaneView::Change(const std::string& name,
                               const std::function<void(engine::Material&)>& change) {
    auto model = Editor::Inst()->Active();
    if (!model)
        return;
    // Holds Refresh back until all surfaces are done, should a step be added meanwhile: the group
    // would otherwise be filled anew in the middle of its own change.
    isChanging_ = true;
    for (const auto& material : surfaces_.ToChange(model, name))
        change(*material);
    isChanging_ = false;
}

void RTCApplyPlaneView::SetValue(const std::string& name, const std::string& text) {
    Change(name, [&](engine::Material& material) {
        RTCAdvanceComponent::SetValue(material, name, text);
    });
}
void RTCApplyPlaneView::SetColour(const std::string& name,
                                  const std::function<Colour(Colour own)>& change) {
    // The colour is read from each material in turn, so `change` can keep a part that differs
    // between them, such as the alpha.
    Change(name, [&](engine::Material& material) {
        material.SetColour(name, change(material.GetColour(name)));
    });
}

// -- Colours -----------------------------------------------------------------------------------------------------------------

void RTCApplyPlaneView::SetFlexibleColorPicker(Colour startColor, const Callback<Colour>& action) {
    // Whoever opened the colours before must no longer be told, or a pick would paint for both.
    m_colorPicker->changed.Clear();
    m_colorPicker->changed.Add(action);
    m_colorPicker->ThisNode().SetActive(true);
    m_colorPicker->SetColour(startColor);
}

void RTCApplyPlaneView::CloseColours() { m_colorPicker->ThisNode().SetActive(false); }

void RTCApplyPlaneView::OnHex(const std::string& text) {
    // "FF8A74" and "#FF8A74" both do. A text that is no colour leaves everything as it was.
    auto colour = Colour::Parse(text.starts_with('#') ? text : "#" + text);
    if (!colour)
        return;
    m_colorPicker->SetColour(*colour);
    // Tells the listener from SetFlexibleColorPicker, just as for a picked colour.
    m_colorPicker->changed(*colour);
}

// A finger that is lifted elsewhere closes the colours, but not the tap that has just opened them.
void RTCApplyPlaneView::LateFrame() {
    Node& colours = m_colorPicker->ThisNode();
    // wasOpen_ still has the state of the last frame, which is how the opening tap is told apart.
    // A finger lifted over nothing at all closes the colours as well.
    if (wasOpen_ && colours.IsActive())
        for (const auto& finger : Pointers::Lifted())
            if (auto hit = Pointers::At(finger.position); !hit || !hit->IsUnder(colours))
                CloseColours();
    wasOpen_ = colours.IsActive();
    // The field is left alone while the user types in it, or each frame would overwrite a
    // half-written colour.
    if (wasOpen_ && !m_16system_Input->IsFocused())
        m_16system_Input->SetTextSilently(m_colorPicker->Picked().ToHex().substr(0, 6));
}
