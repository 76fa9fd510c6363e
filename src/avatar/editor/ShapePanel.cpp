/*
 * Builds the controls for shaping parts of the avatar and keeps them in step with it. Show sorts
 * the elements into sliders and pads; if there are pads, a row of toggles switches between the
 * list of sliders and the one pad, `direction`, that they share. Controls send their values
 * through ChangeBlend as they move and call FinishBlend when let go. Refresh goes the other way,
 * from the avatar to the controls.
 */
#include "avatar/editor/ShapePanel.h"

#include "avatar/CustomManager.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/ControllPanel.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/record/RoleCustomData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "ui/widgets/HoldButton.h"
#include "util/GameTool.h"

#include <cmath>

DESCRIBE(ShapePanel, Behaviour,
         FIELDS(Content, customElementList_2, customElementCell_2, customElementList_4,
                customElementCell_4, direction))

using VantaClient::BodyShaping, VantaClient::ECustomStyple, VantaClient::PartData;

static Ref<UICharacterController> Controller() { return UICharacterController::GetInstance(); }

// A part of the avatar, of the kind that shows; none when it has no such part.
static Shared<PartData> FindPart(int id) {
    auto role = CustomManager::Instance()->testPlayer;
    auto kind = UICharacterModel::Get()->CurType();
    if (!role || !kind)
        return {};
    // The same id is looked up in the face's parts or in the body's, depending on the tab that is
    // chosen now, so the answer changes with the tab.
    const auto& parts =
        kind->type == ECustomStyple::NieLian ? role->bodyData->faceList : role->bodyData->bodyList;
    const auto* part = parts.Get(id);
    return part ? *part : nullptr;
}

void ShapePanel::Created() {
    // These calls don't say which element is meant; AddPads notes it as CurSelectElement before it
    // shows the pad.
    direction->valueChangeAction = {
        this, [](const Vector2& value) { Controller()->ChangeBlend(value.x, value.y); }};
    direction->letGo = {this, [] { Controller()->FinishBlend(); }};
}

void ShapePanel::Clear() {
    GameTool::ClearChild(Content);
    // The sliders went with Content's children, so the list that Refresh walks through must be
    // emptied as well.
    shapes_.clear();
    direction->ThisNode().SetActive(false);
}

void ShapePanel::Show(const List<Element>& elements) {
    Clear();
    List<Element> sliders, pads;
    for (const Element& element : elements)
        if (auto part = FindPart(element->id)) {
            // With useBlend, one or two shapes make a slider and four make a pad; any other count,
            // such as three, gets no control. Without useBlend it is a slider whatever the count.
            // Elements for which the avatar has no part are left out.
            const auto shapes = part->blendName.size();
            if (!part->useBlend || shapes == 1 || shapes == 2)
                sliders.push_back(element);
            else if (shapes == 4)
                pads.push_back(element);
        }
    if (pads.empty())
        ShowSliders(sliders);
    else
        AddPads(sliders, pads);
}

void ShapePanel::AddPads(const List<Element>& sliders, const List<Element>& pads) {
    auto choices = customElementList_4->Copy(Content);
    choices->SetActive(true);
    auto row = choices->FindDeep("Content");
    auto add = [&](const std::string& name, const Callback<>& chosen) {
        auto cell = customElementCell_4->Copy(row);
        cell->SetActive(true);
        ShowTranslated(cell->GetBelow<engine::Label>(Inactive::Include), name);
        auto toggle = cell->Get<engine::Toggle>();
        toggle->changed.Add({this, [=, this](bool isOn) {
                                 if (!isOn)
                                     return;
                                 // What showed before goes first, since `chosen` then brings up
                                 // either the sliders or the pad; in the other order its work
                                 // would be undone.
                                 direction->ThisNode().SetActive(false);
                                 ShowSliders({});
                                 chosen();
                             }});
        return toggle;
    };
    Ref<engine::Toggle> first;
    if (!sliders.empty())
        first = add("全部", {this, [=, this] { ShowSliders(sliders); }});
    for (const Element& pad : pads) {
        auto toggle = add(pad->element_name, {this, [=, this] {
                                                  // Both this and switching the pad on must come
                                                  // before Refresh, which finds the pad's part through
                                                  // CurSelectElement and passes over a pad that is
                                                  // off.
                                                  UICharacterModel::Get()->UpdateData(
                                                      UICharacterModel::CurSelectElement, pad);
                                                  direction->ThisNode().SetActive(true);
                                                  Refresh();
                                              }});
        if (!first)
            first = toggle;
    }
    // Show calls this only with at least one pad, so `first` is set: to the sliders' toggle if
    // there are sliders, else to the first pad's.
    first->SetOn(true);
}

static void ShowValue(const Ref<Node>& cell, float value) {
    // Shown in whole hundredths: 0.256 appears as 26.
    cell->FindDeep("Shows")->Get<engine::Label>()->SetText(
        ToText(int(std::nearbyint(value * 100))));
}

void ShapePanel::ShowSliders(const List<Element>& elements) {
    // Emptied before the old list is destroyed, so that Refresh can't reach its sliders.
    shapes_.clear();
    if (auto before = Content->Find("sliderlist")) {
        // Under its old name it could be found again in place of the new list while it waits to be
        // destroyed.
        before->SetName("gone"); // it stays until the next picture
        before->SetActive(false);
        Destroy(before);
    }
    // An empty list just takes the sliders away, which is how the toggles clear the panel.
    if (elements.empty())
        return;
    auto list = customElementList_2->Copy(Content);
    list->SetName("sliderlist");
    list->SetActive(true);
    for (const Element& element : elements) {
        auto cell = customElementCell_2->Copy(list);
        cell->SetActive(true);
        ShowTranslated(cell->FindDeep("Name")->Get<engine::Label>(), element->element_name);
        auto slider = cell->Get<engine::Slider>();
        shapes_.push_back({element->id, slider});
        slider->changed.Add({this, [=](float value) {
                                 Controller()->ChangeBlend(element->id, value);
                                 ShowValue(cell, value);
                             }});
        // The slider's own changes only send values; the end of a hold is what finishes the
        // shaping.
        cell->Get<HoldButton>()->held.Add({this, [](bool isHeld) {
                                               if (!isHeld)
                                                   Controller()->FinishBlend();
                                           }});
    }
    // The new sliders don't have the avatar's values yet.
    Refresh();
}

void ShapePanel::Refresh() {
    for (const auto& [id, slider] : shapes_)
        if (auto part = FindPart(id); part && slider) {
            // Set silently, or the handler would send the avatar's own value back to it as a
            // change. The handler doesn't run, so the number beside the slider is written here.
            slider->SetValueSilently(BodyShaping::GetSlider(*part));
            ShowValue(&slider->ThisNode(), slider->Value());
        }
    auto chosen = UICharacterModel::Get()->GetData(UICharacterModel::CurSelectElement);
    auto part =
        chosen && direction->ThisNode().IsActive() ? FindPart(chosen.As<Element>()->id) : nullptr;
    if (part)
        direction->Init(part->blendValue.x, part->blendValue.y);
}
