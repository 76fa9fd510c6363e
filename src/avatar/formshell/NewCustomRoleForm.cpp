/*
 * Drives the editor page by page. A tab that is turned on makes UICharacterModel switch to its
 * kinds; these come back through the CurElementTypeList binding and fill elementTypeList. A
 * selected kind then fills elementList and decides whether the custom toggle and the colour button
 * appear. The colour panel is a trial that ends in ConfirmColor or CancelColor, and changing the
 * page or the kind cancels it.
 */
#include "avatar/formshell/NewCustomRoleForm.h"

#include "avatar/editor/CharacterTopFunctionDefine.h"
#include "avatar/editor/ColorPick.h"
#include "avatar/editor/ElementTypeListData.h"
#include "avatar/editor/ElementTypeListPanel.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/formshell/ElementArea.h"
#include "avatar/formshell/ProcedureCustomRole.h"
#include "engine/controls/Toggle.h"

namespace VantaClient {

DESCRIBE(NewCustomRoleForm, AvatarForm,
         FIELDS(topTypeToggleGroup, colorBtn, colorPanel, elementTypeList, elementList, zidingyiBtn,
                picker),
         METHODS(ClickBackBtn, OpenColours, ConfirmColor, CancelColor))

static Ref<UICharacterController> Controller() { return UICharacterController::GetInstance(); }

void NewCustomRoleForm::Created() {
    AvatarForm::Created();
    for (Node* tab : topTypeToggleGroup->Children())
        tab->Get<engine::Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                                     // A tab reports being turned off as well; acting on
                                                     // that would load the page that is being left.
                                                     if (isOn)
                                                         SelectTopType(tab->Name());
                                                 }});
    elementTypeList->Selected = {this, &NewCustomRoleForm::SelectElementType};
    zidingyiBtn->changed.Add({this, &NewCustomRoleForm::SwitchIsCustom});
    picker->colorUpdateAction.Add(
        {this, [](const Colour& c) { Controller()->ChangeColor(c.r, c.g, c.b, false); }});
    // SwitchCurElementType returns no kinds. They arrive here, possibly well after the page was
    // cleared.
    UICharacterModel::Get()->BindData(UICharacterModel::CurElementTypeList,
                                      {this, &NewCustomRoleForm::OpenElementTypeList});
}

void NewCustomRoleForm::OnOpen(const Any& userData) {
    AvatarForm::OnOpen(userData);
    // The first page is chosen through its tab: the handler added in Created turns this into
    // SelectTopType, so Created has to run first.
    topTypeToggleGroup->Find("face")->Get<engine::Toggle>()->SetOn(true);
}

void NewCustomRoleForm::ClickBackBtn() { AskAndThen(&ProcedureCustomRole::Leave); }

// -- What there is -----------------------------------------------------------------------------------------------

void NewCustomRoleForm::SelectTopType(const std::string& name) {
    using enum ECharacterTopFuntionType;
    // A colour still on trial belongs to the kind that is about to go, so it is given up before
    // the switch.
    CancelColor();
    for (Node* ofKind : {&zidingyiBtn->ThisNode(), &*colorBtn})
        ofKind->SetActive(false);
    elementTypeList->Clear(); // those of this page may take a moment
    elementList->Clear();
    // A name other than face and cloth ends up as Body, so a new tab needs a case here.
    UICharacterModel::Get()->SwitchCurElementType(name == "face"    ? Face
                                                  : name == "cloth" ? Cloth
                                                                    : Body);
}

void NewCustomRoleForm::OpenElementTypeList(const Any& kinds) {
    if (kinds)
        elementTypeList->Init(ElementArea::KindsOf(kinds));
}

void NewCustomRoleForm::SelectElementType(const Shared<ElementTypeListData>& kind) {
    curSelectElementType = kind;
    CancelColor();
    zidingyiBtn->ThisNode().SetActive(kind->isCustom);
    // Silently, or SwitchIsCustom would fill the list once more, besides the Show below.
    zidingyiBtn->SetOnSilently(false);
    colorBtn->SetActive(kind->isColor);
    elementList->Show(kind, false);
}

void NewCustomRoleForm::SwitchIsCustom(bool isCustom) {
    elementList->Show(curSelectElementType, isCustom);
}

// -- Colours -----------------------------------------------------------------------------------------------------

void NewCustomRoleForm::OpenColours() {
    Controller()->InitColor(picker);
    colorPanel->SetActive(true);
}

void NewCustomRoleForm::ConfirmColor() {
    colorPanel->SetActive(false);
    Controller()->ConfirmColor();
}

void NewCustomRoleForm::CancelColor() {
    // SelectTopType and SelectElementType call this each time, so it has to do nothing while no
    // colour is on trial.
    if (!colorPanel->IsSwitchedOn())
        return;
    colorPanel->SetActive(false);
    Controller()->CancelColor();
}

} // namespace VantaClient
