/*
 * Opens and closes the page that looks for a stranger, driven by messages alone. It closes when
 * the user enters a party or the scene changes, so it doesn't stay over the new place.
 */
#include "hub/match/UISoulMatchCtr.h"

#include "core/events/MessageTypes.h"
#include "tasks/Deeds.h"
#include "tasks/TaskFunID.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UISoulMatchView, brask::uikit::BaseView)
DESCRIBE(UISoulMatchCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UISoulMatchCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_SOULMATCH_VIEW, {this, &UISoulMatchCtr::OnOpenView});
    BindMsg(GameCustomEvent::ClOSE_PARTY_NEW_VIEW, // whoever enters a party sends it
            {this, &UISoulMatchCtr::CloseView});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &UISoulMatchCtr::CloseView});
}

void UISoulMatchCtr::OnOpenView() {
    if (!UIManager::Open(uISoulMatchView, EnumUIView::UISoulMatchView))
        return;
    // Told only after the page has opened; a failed Open counts for no task.
    Deeds::Tell(TaskFunID::ChatOneByOne);
    Deeds::Tell(TaskFunID::AchievementSoulMatch);
}
void UISoulMatchCtr::CloseView() { UIManager::Close(uISoulMatchView); }
