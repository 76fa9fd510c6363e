/*
 * Shows the buttons of the tool in use and passes their presses on to BagToolCtr. A tool's "UI"
 * setting sends the message that opens the page, with the mode as its number. PutAway() doesn't
 * close the page itself: it ends the tool, whose Destroyed() sends the message that does.
 */
#include "inventory/tools/UIBagToolCtr.h"

#include "inventory/tools/BagToolCtr.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(BagToolView, Behaviour, FIELDS(button_Light), METHODS(PutAway, SwitchLight))
DESCRIBE(UIBagToolView, brask::uikit::BaseView)
DESCRIBE(UIBagToolCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void BagToolView::SetData(int mode) { button_Light->SetActive(mode == 1); }
void BagToolView::PutAway() { BagToolCtr::GetInstance()->UnUseBagTool(); }
void BagToolView::SwitchLight(bool on) {
    BagToolCtr::GetInstance()->ChangeToolType(on ? "1" : "0");
}

void UIBagToolCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_BAG_TOOL_VIEW, {this, &UIBagToolCtr::OnOpenView});
    BindMsg(GameCustomEvent::ClOSE_BAG_TOOL_VIEW, {this, &UIBagToolCtr::OnCloseView});
}
void UIBagToolCtr::OnOpenView(const Any& mode) {
    UIManager::Open(uIBagView, EnumUIView::UIBagToolView);
    // Open() fills uIBagView, which is checked because it may still be null afterwards.
    if (uIBagView)
        uIBagView->Frame()->Get<BagToolView>()->SetData(mode.As<int>());
}
void UIBagToolCtr::OnCloseView() { UIManager::Close(uIBagView); }
