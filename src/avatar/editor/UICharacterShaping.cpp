// Shaping and dyeing in the avatar editor: sliders, a pad for what moves two ways, and colours.
#include "avatar/CustomManager.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CharacterElementListPanel.h"
#include "avatar/editor/ColorPick.h"
#include "avatar/editor/ControllPanel.h"
#include "avatar/editor/ElementListData.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/ElementTypeListPanel.h"
#include "avatar/editor/TopFunctionListPanel.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/editor/UICharacterView.h"
#include "avatar/record/RoleCustomData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/ColourDot.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/widgets/HoldButton.h"
#include "util/GameTool.h"

#include <cmath>

using VantaClient::BodyShaping, VantaClient::ECustomStyple, VantaClient::PartData;

static Ref<UICharacterController> Controller() { return UICharacterController::GetInstance(); }

// A part of the avatar, of the kind that shows; none when it has no such part.
static Shared<PartData> FindPart(int id) {
    auto role = CustomManager::Instance()->testPlayer;
    auto kind = UICharacterModel::Get()->CurType();
    if (!role || !kind)
        return {};
    const auto& parts =
        kind->type == ECustomStyple::NieLian ? role->bodyData->faceList : role->bodyData->bodyList;
    const auto* part = parts.Get(id);
    return part ? *part : nullptr;
}

void UICharacterView::InitShaping() {
    auto find = [this](const char* name) { return mFrameObj->FindDeep(name); };
    m_ZidingyiSelect = find("ZidingyiSelect");
    m_ZidingyiPanel = find("ZidingyiList");
    colorPanel = find("ColorPanel");
    clickBackMask = find("clickBackMask");
    controlPanel = find("direction")->Get<ControllPanel>();
    TiaoSeBan = find("TiaoSeBan")->GetBelow<ColorPick>(Inactive::Include);
    auto tap = [&](const char* name, const Callback<>& action) {
        find(name)->Get<engine::Button>()->clicked.Add(action);
    };
    tap("clickBackMask", {this, &UICharacterView::OnClickBackMask});
    tap("zidingyiToggle", {this, [] { Controller()->ChangeZidingyi(true); }});
    tap("zidingyiBack", {this, &UICharacterView::OnClickBackMask});
    tap("customColorBtn", {this, &UICharacterView::ShowTiaoseBan});
    tap("cancelBtn", {this, [] { Controller()->CancelColor(); }});
    tap("confirmBtn", {this, [] { Controller()->ConfirmColor(); }});
    TiaoSeBan->colorUpdateAction.Add(
        {this, [](const Colour& c) { Controller()->ChangeColor(c.r, c.g, c.b, false); }});
    controlPanel->valueChangeAction = {
        this, [](const Vector2& value) { Controller()->ChangeBlend(value.x, value.y); }};
    controlPanel->letGo = {this, [] { Controller()->FinishBlend(); }};
    InitColorPanel();
}

// -- Into it and out of it -----------------------------------------------------------------------------------------

void UICharacterView::CloseShaping() {
    controlPanel->ThisNode().SetActive(false);
    colorPanel->SetActive(false);
    HideTiaoseban();
}

void UICharacterView::OnClickBackMask() { Controller()->ChangeZidingyi(false); }

void UICharacterView::SwitchZidingyiView(bool zidingyi) {
    m_TopFuncPanel->ThisNode().SetActive(!zidingyi);
    m_ElementTypePanel->ThisNode().SetActive(!zidingyi);
    m_ElementPanel->ThisNode().SetActive(!zidingyi);
    m_ZidingyiPanel->SetActive(zidingyi);
    m_ZidingyiSelect->SetActive(zidingyi);
    clickBackMask->SetActive(zidingyi);
    mFrameObj->FindDeep("Failed")->SetActive(false);
    if (!zidingyi)
        shapes_.clear();
    CloseShaping();
}

void UICharacterView::UpdateZidingyiSelect(const Kind& data) {
    ShowTranslated(m_ZidingyiSelect->FindDeep("zidingyiName")->Get<engine::Label>(),
                   data->typeName);
}

void UICharacterView::InitZidingyi(bool zidingyi, bool typeiscustom) {
    mFrameObj->FindDeep("zidingyiToggle")->SetActive(typeiscustom && !zidingyi);
    colorPanel->SetActive(UICharacterModel::Get()->CurType()->isColor && !zidingyi);
    colorPanel->GetBelow<engine::ToggleGroup>(Inactive::Include)->SetAllOff(); // was another part's
}

// -- Parts to shape ------------------------------------------------------------------------------------------------

void UICharacterView::OpenZidingyiPanel(const List<Element>& elements) {
    auto content = m_ZidingyiPanel->FindDeep("Content");
    GameTool::ClearChild(content);
    List<Element> sliders, pads;
    for (const Element& element : elements)
        if (auto part = FindPart(element->id)) {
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

void UICharacterView::AddPads(const List<Element>& sliders, const List<Element>& pads) {
    auto choices =
        mFrameObj->FindDeep("customElementList_4")->Copy(m_ZidingyiPanel->FindDeep("Content"));
    choices->SetActive(true);
    auto row = choices->FindDeep("Content");
    auto add = [&](const std::string& name, const Callback<>& chosen) {
        auto cell = mFrameObj->FindDeep("customElementCell_4")->Copy(row);
        cell->SetActive(true);
        ShowTranslated(cell->GetBelow<engine::Label>(Inactive::Include), name);
        auto toggle = cell->Get<engine::Toggle>();
        toggle->changed.Add({this, [=, this](bool isOn) {
                                 if (!isOn)
                                     return;
                                 controlPanel->ThisNode().SetActive(false);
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
                                                  UICharacterModel::Get()->UpdateData(
                                                      UICharacterModel::CurSelectElement, pad);
                                                  controlPanel->ThisNode().SetActive(true);
                                                  RefreshShapes();
                                              }});
        if (!first)
            first = toggle;
    }
    first->SetOn(true);
}

static void ShowValue(const Ref<Node>& cell, float value) {
    cell->FindDeep("Shows")->Get<engine::Label>()->SetText(
        ToText(int(std::nearbyint(value * 100))));
}

void UICharacterView::ShowSliders(const List<Element>& elements) {
    shapes_.clear();
    auto content = m_ZidingyiPanel->FindDeep("Content");
    if (auto before = content->Find("sliderlist")) {
        before->SetName("gone"); // it stays until the next picture
        before->SetActive(false);
        Destroy(before);
    }
    if (elements.empty())
        return;
    auto list = mFrameObj->FindDeep("customElementList_2")->Copy(content);
    list->SetName("sliderlist");
    list->SetActive(true);
    for (const Element& element : elements) {
        auto cell = mFrameObj->FindDeep("customElementCell_2")->Copy(list);
        cell->SetActive(true);
        ShowTranslated(cell->FindDeep("Name")->Get<engine::Label>(), element->element_name);
        auto slider = cell->Get<engine::Slider>();
        shapes_.push_back({element->id, slider});
        slider->changed.Add({this, [=](float value) {
                                 Controller()->ChangeBlend(element->id, value);
                                 ShowValue(cell, value);
                             }});
        cell->Get<HoldButton>()->held.Add({this, [](bool isHeld) {
                                               if (!isHeld)
                                                   Controller()->FinishBlend();
                                           }});
    }
    RefreshShapes();
}

void UICharacterView::RefreshShapes() {
    for (const auto& [id, slider] : shapes_)
        if (auto part = FindPart(id); part && slider) {
            slider->SetValueSilently(BodyShaping::GetSlider(*part));
            ShowValue(&slider->ThisNode(), slider->Value());
        }
    auto chosen = UICharacterModel::Get()->GetData(UICharacterModel::CurSelectElement);
    auto part = chosen && controlPanel->ThisNode().IsActive() ? FindPart(chosen.As<Element>()->id)
                                                              : nullptr;
    if (part)
        controlPanel->Init(part->blendValue.x, part->blendValue.y);
}

// -- Colours -------------------------------------------------------------------------------------------------------

void UICharacterView::InitColorPanel() {
    for (const auto& dot :
         colorPanel->FindDeep("systemColorList")->GetAllBelow<engine::ColourDot>(Inactive::Include))
        dot->Get<engine::Toggle>()->changed.Add(
            {this, [=](bool isOn) {
                 const Colour c = dot->ThisNode().Find("Dot")->Get<engine::Picture>()->Fill().top;
                 if (isOn)
                     Controller()->ChangeColor(c.r, c.g, c.b, true);
             }});
}

void UICharacterView::ShowTiaoseBan() {
    Controller()->InitColor();
    mFrameObj->FindDeep("TiaoSeBan")->SetActive(true);
}

void UICharacterView::HideTiaoseban() { mFrameObj->FindDeep("TiaoSeBan")->SetActive(false); }
