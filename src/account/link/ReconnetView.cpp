/*
 * Builds the cover for a lost link and passes its buttons on to ReconnectController. OnCreate must
 * run before ShowType, which uses the nodes found there without a check. ShowType shows either the
 * spinner or the question, and a tap on the spinner is kept by its LostTap for TookTap to report.
 */
#include "account/link/ReconnetView.h"

#include "account/link/ReconnectController.h"
#include "engine/controls/Button.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/stack/InFront.h"

DESCRIBE(ReconnetView, brask::uikit::BaseView)
DESCRIBE(LostTap, Behaviour)

void ReconnetView::OnCreate() {
    BaseView::OnCreate();
    LieInFront(mFrameObj, Front::LostLink);
    rot = mFrameObj->Find("rot");
    win = mFrameObj->Find("win");
    auto button = [&](const char* name) { return win->FindDeep(name)->Get<engine::Button>(); };
    button("surelevelBtn")->clicked.Add({this, &ReconnetView::OnRetry});
    button("homeBtn")->clicked.Add({this, &ReconnetView::OnHome});
    home = win->FindDeep("homeBtn");
    button("cancellevelBtn")->clicked.Add({this, &ReconnetView::OnQuit});
}

void ReconnetView::ShowType(bool spinner) {
    home->SetActive(ReconnectController::IsInPlace());
    rot->SetActive(spinner);
    win->SetActive(!spinner);
}

// False until OnCreate has found the spinner.
bool ReconnetView::TookTap() const { return rot && rot->Get<LostTap>()->isThere; }

void ReconnetView::OnRetry() { ReconnectController::GetInstance()->Reconnect(true); }

void ReconnetView::OnHome() { ReconnectController::GetInstance()->GoHome(); }

void ReconnetView::OnQuit() {
    // Reported first, because ExitGame ends the client.
    PalluPlatformSDK::GetInstance()->TaEvent("socketreconnect_cancel");
    ReconnectController::ExitGame();
}
