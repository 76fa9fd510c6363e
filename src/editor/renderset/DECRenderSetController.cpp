/*
 * Creates the panel's behaviour and ties it to the messages of the editor. One message opens it,
 * and those of the component editor hide it, so the two don't stand in the same place together.
 */
#include "editor/renderset/DECRenderSetController.h"

#include "engine/controls/Button.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(DECRenderSetView, brask::uikit::BaseView)
DESCRIBE(DECRenderSetController, brask::uikit::BaseController)

void DECRenderSetView::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->Find("Panel/Top/Close")
        ->Get<engine::Button>()
        ->clicked.Add({this, &DECRenderSetView::Hide});
}

void DECRenderSetView::OnDeactive() {
    BaseView::OnDeactive();
    // Otherwise the colour picker would still be open the next time the panel is shown.
    mFrameObj->Find("colorPicker")->SetActive(false);
}

void DECRenderSetController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_DECRENDERSET_VIEW, {this, &DECRenderSetController::OnOpenVIEW});
    // The component editor stands in the same place, and whatever opens or closes it closes this.
    for (auto message :
         {GameCustomEvent::DECAddComponentViewOpen, GameCustomEvent::DECAddComponentViewClose,
          GameCustomEvent::DECAddComponentViewHide})
        BindMsg(message, {this, &DECRenderSetController::OnClickInDoor});
}

void DECRenderSetController::OnOpenVIEW(const Any&) {
    // Has to come before Open: this controller listens to the message as well and would hide the
    // panel it had just opened.
    SendMessage(GameCustomEvent::DECAddComponentViewHide);
    brask::uikit::UIManager::Open(decRenderSetView, EnumUIView::DECRenderSetView);
}

void DECRenderSetController::OnClickInDoor() {
    if (decRenderSetView)
        decRenderSetView->Hide();
}
