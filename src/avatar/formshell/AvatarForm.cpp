/*
 * Holds what forms in front of the avatar share: one form at a time owns the stage, and onStage
 * names it. OnOpen takes the stage over, resets the change flags and states, and has CustomManager
 * create the avatar. Destroyed releases all that, but only if no later form has taken over. Code
 * that wants to leave goes through AskAndThen, which may save first.
 */
#include "avatar/formshell/AvatarForm.h"

#include "avatar/CustomManager.h"
#include "avatar/editor/CostomRoleStateManager.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/editor/UICharacterModel.h"
#include "avatar/formshell/DialogForm.h"
#include "avatar/formshell/UIExtension.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/widgets/UGUIDargEvent.h"

namespace VantaClient {

DESCRIBE(AvatarForm, UGuiForm, METHODS(ClickSaveBtn, ClickResetBtn))

static PerWorld<Ref<AvatarForm>> onStage; // the last one that was opened

void AvatarForm::OnOpen(const Any& userData) {
    UGuiForm::OnOpen(userData);
    ThisNode().SetFirstSibling(); // behind the bar and any question
    // The new form enters onStage before the old one closes, so the old one's Destroyed finds
    // another form there and leaves the stage alone.
    if (auto before = std::exchange(*onStage, this))
        before->CloseNow();
    auto controller = UICharacterController::GetInstance();
    controller->isZidingyi = controller->haveChange = false;
    UICharacterModel::Get()->Open(false);
    auto manager = CustomManager::Instance();
    manager->camera.coveredBy = &ThisNode();
    CostomRoleStateManager::Instance()->RemoveAllState(); // those of the form before
    manager->CreateCustomPlayer(
        false, {}, {this, [](const Json& reply) { SayFailed(reply, "网络不太好，请再试一次"); }});
    ThisNode().Find("touch")->Get<UGUIDargEvent>()->onDrag = {
        this, [this](const engine::PointerEvent& event) {
            CustomManager::Instance()->RotateModel(event.DeltaIn(ThisNode()).x, 0);
        }};
}

void AvatarForm::Destroyed() {
    UGuiForm::Destroyed();
    if (*onStage != this)
        return;
    if (auto controller = UICharacterController::GetInstance())
        controller->haveChange = false;
    auto model = UICharacterModel::Get();
    for (const char* name : {UICharacterModel::CurElementTypeList, UICharacterModel::CurElementList,
                             UICharacterModel::CurElementType, UICharacterModel::CurSelectElement})
        if (model)
            model->UpdateData(name, {});
    CustomManager::Instance()->Release();
}

// Asks for the things anew, since what was bought has no price any more.
static void ShowOwned() {
    auto kind = UICharacterModel::Get()->CurType();
    // Nothing is asked for while shapes are shown, as these come from GetLocalElement instead.
    if (kind && !UICharacterController::GetInstance()->isZidingyi)
        UICharacterModel::Get()->GetCurElement(kind);
}

void AvatarForm::Save(const Callback<>& saved) {
    auto controller = UICharacterController::GetInstance();
    // A slider may still be held here as well, so its blend ends before the save.
    controller->FinishBlend();
    CustomManager::Instance()->CheckGoodsAndSave(
        &ShowOwned, controller->WhenSaved(saved),
        [](const Json& reply) { SayFailed(reply, "保存失败，请再试一次"); });
}

void AvatarForm::ClickSaveBtn() { Save({}); }
void AvatarForm::ClickResetBtn() {
    UICharacterController::GetInstance()->FinishBlend(); // a thumb may rest on a slider
    CostomRoleStateManager::Instance()->ToFirstState();
}

void AvatarForm::AskAndThen(const Callback<>& go) {
    auto controller = UICharacterController::GetInstance();
    // With no form on stage or no change, `go` runs within this call. Otherwise saving hands it to
    // WhenSaved, leaving runs it directly, and a tap beside the question runs neither.
    if (!*onStage || !controller->haveChange)
        return go();
    UIExtension::OpenDialog(
        {.Title = "新形象未保存",
         .Message = "您的形象有改动，是/否保存并退出",
         .ConfirmText = "保存",
         .OnClickConfirm = [=] { Save(go); },
         .CancelText = "退出",
         .OnClickCancel = go}); // `go` may fail, so the changes still count as unsaved
}

} // namespace VantaClient
