/*
 * Moves the user into the avatar tool and out of it. Enter hides the hub's views and opens the
 * main menu form; the ways out all pass through Close, which removes the forms and releases
 * CustomManager.
 */
#include "avatar/formshell/ProcedureCustomRole.h"

#include "animaker/UIAnMakerControl.h"
#include "avatar/CustomManager.h"
#include "avatar/GameController.h"
#include "avatar/formshell/UIExtension.h"
#include "avatar/record/ElementModule.h"
#include "hub/HomeTab.h"
#include "ui/mvc/Emvc.h"

namespace VantaClient {

void ProcedureCustomRole::Enter() {
    SendMessage(GameCustomEvent::CLOSE_CHARACTER_VIEW);
    brask::uikit::Emvc::Inst()->ViewMgr()->HideAllView();
    UIExtension::OpenUIForm(UIFormId::GameMainMenuForm);
    // An empty CurMouldId means there is no look yet. The false hides the card's close button,
    // which makes TryToClose do nothing.
    if (ElementModule::Instance()->CurMouldId.empty())
        UIExtension::OpenSelectSystemCard(false);
}

void ProcedureCustomRole::Close() {
    UIExtension::CloseAllForms();
    CustomManager::Instance()->Release();
}

void ProcedureCustomRole::Leave() {
    Close();
    SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::def);
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::my);
}

void ProcedureCustomRole::GoToAni() {
    Close();
    UIAnMakerControl::Load(&ProcedureCustomRole::Enter, {}, "", "");
}

void ProcedureCustomRole::GoToVanta() {
    GameController::GetInstance()->ChangeModule(2);
    Leave();
}

} // namespace VantaClient
