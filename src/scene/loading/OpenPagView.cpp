/*
 * Leaves the page 0.7 seconds after GifCall or the loaded scene reaches ExitFun, opening the login
 * before it closes itself.
 */
#include "scene/loading/OpenPagView.h"

#include "scene/SScenesManager.h"

DESCRIBE(OpenPagView, brask::uikit::BaseView, METHODS(EnterFun, CreateLoadScene, GifCall, StayFun))

void OpenPagView::OnDestroy() {
    t1.Kill();
    BaseView::OnDestroy();
}

void OpenPagView::EnterFun() { t1.Kill(); }
void OpenPagView::GifCall() { ExitFun(); }

void OpenPagView::CreateLoadScene() {
    Callback<> loaded = {this, &OpenPagView::ExitFun};
    SScenesManager::GetInstance()->LoadScene("jz", [loaded](const Shared<engine::SceneLoad>& load) {
        // Added before activation is allowed, so the completion can't be missed.
        load->completed.Add(loaded);
        load->mayActivate = true;
    });
}

void OpenPagView::ExitFun() {
    // A second signal during the wait neither restarts it nor sends the messages twice.
    if (t1.IsRunning())
        return;
    constexpr float seconds = 0.7f;
    auto leave = [this] {
        SendMessage(GameCustomEvent::OPEN_LOGIN_VIEW);
        SendMessage(GameCustomEvent::CLOSE_OpenPag_VIEW);
    };
    t1 = engine::StartTween(this, seconds, [](float) {}).OnComplete({this, leave});
}
