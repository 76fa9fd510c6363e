/*
 * Lets the user choose a body part in a list and change it with one slider. A chosen row becomes
 * selectData, and ShowSelected reads that part's value from the avatar into the slider; moving the
 * slider sends values the other way, through ChangeBlend. ShowSelected also runs on each
 * CharacterViewStateUpdate, so the slider follows changes made elsewhere. Independently of this,
 * LateFrame lays a dot over each bone.
 */
#include "avatar/formshell/CustomRoleForm.h"

#include "avatar/CustomManager.h"
#include "avatar/body/BodyShaping.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/formshell/CommonList.h"
#include "avatar/formshell/GameMainMenuForm.h"
#include "avatar/tables/AvatarTables.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "ui/widgets/HoldButton.h"
#include "util/ConstantUtils.h"

namespace VantaClient {

DESCRIBE(CustomRoleForm, AvatarForm, FIELDS(curShow, Scroll, curSlider, point),
         METHODS(ClickBackBtn))

void CustomRoleForm::Created() {
    AvatarForm::Created();
    Watcher::On(CostomRoleStateManager::CharacterViewStateUpdate,
                {this, &CustomRoleForm::ShowSelected});
}

void CustomRoleForm::OnOpen(const Any& userData) {
    AvatarForm::OnOpen(userData);
    CustomManager::Instance()->ChangeCustomCamera(ECustomStyple::Body, FaceType::Body);
    Scroll->RenderAction = {this, &CustomRoleForm::ShowRow};
    Scroll->Init(DataTable<DRCustomBody>::All());
    curSlider->changed.Add({this, &CustomRoleForm::OnSliderValueChange});
    // Moving the slider calls ChangeBlend for every value; letting go of it finishes the blend.
    curSlider->Get<HoldButton>()->held.Add(
        {this, [](bool isHeld) {
             if (!isHeld)
                 UICharacterController::GetInstance()->FinishBlend();
         }});
}

void CustomRoleForm::ClickBackBtn() {
    AskAndThen([] { GameMainMenuController::SwitchView("me"); });
}

void CustomRoleForm::ShowRow(const Ref<Node>& cell, const Any& data) {
    auto row = data.As<Shared<DRCustomBody>>();
    // A row that isn't active still has its cell, only hidden, so cells and records keep the same
    // indexes.
    cell->SetActive(row->IsActive != 0);
    ShowTranslated(cell->Find("Label")->Get<engine::Label>(), row->Name);
    cell->Get<engine::Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                                  // A cell that is switched off reports too, but only
                                                  // the one switched on becomes the selection.
                                                  if (!isOn)
                                                      return;
                                                  selectData = row;
                                                  ShowSelected();
                                              }});
}

void CustomRoleForm::ShowSelected() {
    auto role = CustomManager::Instance()->testPlayer;
    // Null without an avatar, without a selection, or when the body has no entry for this id. The
    // slider is hidden in each case.
    const auto* part = role && selectData ? role->bodyData->bodyList.Get(selectData->Id) : nullptr;
    curSlider->ThisNode().SetActive(bool(part));
    if (!part)
        return;
    ShowTranslated(curShow, selectData->Name);
    // Set silently, or showing a value would come back through OnSliderValueChange as an edit.
    curSlider->SetValueSilently(BodyShaping::GetSlider(**part));
}

void CustomRoleForm::OnSliderValueChange(float value) {
    if (selectData && selectData->Part != int(EditableBodyPart::None))
        UICharacterController::GetInstance()->ChangeBlend(ECustomStyple::Body, selectData->Id,
                                                          value);
}

void CustomRoleForm::LateFrame() {
    auto role = CustomManager::Instance()->testPlayer;
    const auto bones = role ? role->GetBonesTrans() : List<Ref<Node>>();
    // Dots are added but not removed: after 20 bones and then 15, the last 5 are hidden and wait
    // for reuse. Without an avatar the list is empty and all are hidden.
    while (pointList.size() < bones.size())
        pointList.push_back(point->Copy(point->Parent()));
    auto camera = CameraController::GetInstance()->GetCamera();
    for (std::size_t i = 0; i < pointList.size(); ++i) {
        pointList[i]->SetActive(i < bones.size());
        if (i < bones.size())
            pointList[i]->Rectangle().SetAnchoredPosition(
                ConstantUtils::CalWorldPositionToLocalRect(point->Parent(), bones[i]->Position(),
                                                           camera));
    }
}

} // namespace VantaClient
