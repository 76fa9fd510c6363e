/*
 * Opens, hides and closes the team's page on messages. Hiding switches the frame off and keeps
 * mView, while closing also ends the pages opened from it and clears the models of the scene and
 * friend controllers.
 */
#include "hub/team/PlayMateController.h"

#include "core/events/MessageTypes.h"
#include "hub/team/PlayMateFriendController.h"
#include "hub/team/PlayMateSceneController.h"
#include "hub/team/PlayMateType.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PlayMateDataModel, brask::uikit::BaseModel)
DESCRIBE(PlayMateView, brask::uikit::BaseView)
DESCRIBE(PlayMateController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void PlayMateView::SetViewShow(bool show) { mFrameObj->SetActive(show); }

void PlayMateController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_PLAYMATE_VIEW, {this, &PlayMateController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_PLAYMATE_VIEW, {this, &PlayMateController::CloseView});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &PlayMateController::CloseView});
    // The event's bool goes straight to the frame: false hides the page, true brings it back.
    Watcher::On(PlayMateType::PM_CLOSE, {this, &PlayMateController::SetViewShow});
}

void PlayMateController::SetViewShow(bool show) {
    if (mView)
        mView->SetViewShow(show);
}

void PlayMateController::OnOpenView() {
    UIManager::Open(mView, EnumUIView::PlayMateView);
    // A page that was hidden still has its mView, so its frame has to be switched on again.
    SetViewShow(true);
}

// The lists of rooms and friends are asked for anew next time.
void PlayMateController::CloseView() {
    // Without a page no closing messages go out and the lists stay.
    if (!mView)
        return;
    for (auto opened :
         {GameCustomEvent::CLOSE_PlayMateIcon_VIEW, GameCustomEvent::CLOSE_PlayMateScene_VIEW,
          GameCustomEvent::CLOSE_PlayMateFriend_VIEW})
        SendMessage(opened);
    UIManager::Close(mView);
    PlayMateSceneController::GetInstance()->mDataModel()->ClearPlayMateSceneData();
    PlayMateFriendController::GetInstance()->mDataModel()->ClearPlayMateFriendData();
}
