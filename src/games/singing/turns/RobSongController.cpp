/*
 * Keeps at most one page of singing in turns. Init publishes the controller in Instance and binds
 * the message that leads to OnOpen, which shows the present page again or pushes a new one.
 */
#include "games/singing/turns/RobSongController.h"

#include "games/singing/turns/RobSongView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RobSongController, brask::uikit::BaseController)

using namespace brask::uikit;

void RobSongController::Init() {
    BaseController::Init();
    Instance = this;
    BindMsg(GameCustomEvent::RobSongView, DataListener(this, [this](const Any&) { OnOpen(); }));
}

void RobSongController::OnOpen() {
    if (robSongView)
        return robSongView->Show();
    robSongView = UIManager::Inst()->PushView(EnumUIView::RobSongView).As<RobSongView>();
}
