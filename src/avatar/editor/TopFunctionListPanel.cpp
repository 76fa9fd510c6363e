/*
 * Shows the editor's top functions as a row of toggles, and tells the controller which one is
 * switched on. After Init none is on; SwitchTopFunctionToggle picks one by its type and from then
 * on forbids the empty state.
 */
#include "avatar/editor/TopFunctionListPanel.h"

#include "avatar/editor/UICharacterController.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/ui/Label.h"

DESCRIBE(TopFunctionListPanel, BaseListPanel, FIELDS(ToggleGroup))

void TopFunctionListPanel::Init(const AnyList& entries) {
    // Must come before the list is built, because RenderList leaves the toggles off.
    ToggleGroup->SetAllowsNone(true);
    BaseListPanel::Init(entries);
}

void TopFunctionListPanel::RenderList(const Ref<Node>& item, const Any& data) {
    BaseListPanel::RenderList(item, data);
    auto function = data.As<Shared<CharacterTopFunctionDefine>>();
    item->SetActive(true);
    ShowTranslated(item->Find("Label")->Get<engine::Label>(), function->name);
    auto toggle = item->Get<engine::Toggle>();
    toggle->SetGroup(ToggleGroup);
    // Silent, so that drawing the row doesn't count as a choice.
    toggle->SetOnSilently(false);
    toggle->changed.Add({this, [=](bool isOn) {
                             // The record follows both ways, on and off; only switching on reaches
                             // the controller.
                             function->isOn = isOn;
                             if (!isOn)
                                 return;
                             engine::ScrollView::BringToCentre(*item);
                             UICharacterController::GetInstance()->SwitchTopFunction(
                                 function->type);
                         }});
}

void TopFunctionListPanel::SwitchTopFunctionToggle(ECharacterTopFuntionType type, bool isOn) {
    ToggleGroup->SetAllowsNone(false);
    // A type that isn't in the row changes no toggle.
    for (std::size_t i = 0; i < m_ItemList.size(); ++i)
        if (m_ItemDataList[i].As<Shared<CharacterTopFunctionDefine>>()->type == type)
            m_ItemList[i]->Get<engine::Toggle>()->SetOn(isOn);
}
