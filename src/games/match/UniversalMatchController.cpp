/*
 * Opens the page of a match on one message and closes it on another, while other code reaches the
 * page's content through a static accessor, which gives nothing until Init has set the instance.
 */
#include "games/match/UniversalMatchController.h"

#include "games/match/UniversalMatchMono.h"
#include "games/match/UniversalMatchView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UniversalMatchController, brask::uikit::BaseController)

using brask::uikit::UIManager;

Ref<UniversalMatchMono> UniversalMatchController::Page() {
    auto view = Instance ? Instance->universalMatchView : nullptr;
    return view ? view->universalMatchMono : nullptr;
}

void UniversalMatchController::Init() {
    BaseController::Init();
    Instance = this;
    BindMsg(GameCustomEvent::UniversalMatchView_Open,
            {this, &UniversalMatchController::OnpnViewVIEW});
    BindMsg(GameCustomEvent::UniversalMatchView_Close, {this, &UniversalMatchController::Close});
}

void UniversalMatchController::OnpnViewVIEW() {
    UIManager::Open(universalMatchView, EnumUIView::UniversalMatchView);
}

void UniversalMatchController::Close() {
    // The field is emptied before the view closes, so Page gives none from then on and a second
    // message to close does nothing.
    if (auto view = std::exchange(universalMatchView, nullptr))
        view->Close();
}
