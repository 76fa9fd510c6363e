/*
 * Wires the page's four buttons and ties the 3D scene to the page: it is set up each time the page
 * becomes active and switched off when the page goes. The large buttons are handed in through
 * RefreshUi.
 */
#include "hub/NewMainView.h"

#include "engine/controls/Button.h"
#include "hub/HomeTab.h"
#include "hub/NewMainController.h"
#include "hub/entries/HomeGridNode.h"
#include "hub/stage/Home3DMainManager.h"

DESCRIBE(NewMainView, brask::uikit::BaseView)

void NewMainView::OnCreate() {
    BaseView::OnCreate();
    auto onTap = [this](const char* button, const Callback<>& action) {
        Frame()->FindDeep(button)->Get<engine::Button>()->clicked.Add(action);
    };
    onTap("setBtn", [] { ::SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW); });
    // The controller's instance is read once, here, so its Init must have run before the page is
    // created.
    onTap("nielianBtn", {NewMainController::GetInstance(), &NewMainController::OpenFaceEdit});
    onTap("homeBtn", {Home3DMainManager::GetInstance(), &Home3DMainManager::OpenUserHome});
    onTap("touxaing", [] { ::SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::my); });
}

void NewMainView::OnActive() {
    BaseView::OnActive();
    Home3DMainManager::GetInstance()->InitScene();
}
void NewMainView::OnDeactive() {
    Home3DMainManager::GetInstance()->SetEnable(false);
    BaseView::OnDeactive();
}

void NewMainView::RefreshUi(const List<Shared<NewMainButtonData>>& buttons) {
    Frame()->FindDeep("content")->Get<HomeGridNode>()->SetData(buttons);
}
