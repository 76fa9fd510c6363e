#include "home/musicbox/MusicBoxController.h"

#include "core/events/MessageTypes.h"
#include "home/musicbox/MusicBoxView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MusicBoxController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void MusicBoxController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_MUSICBOX_VIEW, {this, &MusicBoxController::OnOPEN_MUSICBOX_VIEW});
    BindMsg(GameCustomEvent::CLOSE_MUSICBOX_VIEW,
            {this, &MusicBoxController::OnCLOSE_MUSICBOX_VIEW});
    Watcher::On(MessageTypes::SceneQuit, {this, &MusicBoxController::OnCLOSE_MUSICBOX_VIEW});
}

void MusicBoxController::OnOPEN_MUSICBOX_VIEW() {
    if (!mview)
        mview = UIManager::Inst()->PushView(EnumUIView::MusicBoxView).As<MusicBoxView>();
}
void MusicBoxController::OnCLOSE_MUSICBOX_VIEW() {
    if (mview)
        UIManager::Inst()->CloseView(std::exchange(mview, nullptr));
}
