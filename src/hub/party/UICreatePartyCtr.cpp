/*
 * Opens and closes the sheet for a new party on messages, so that senders such as the hall needn't
 * know this controller. Init must run first, as it binds the messages and sets the instance; a
 * scene jump also closes the sheet.
 */
#include "hub/party/UICreatePartyCtr.h"

#include "core/events/MessageTypes.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UICreatePartyView, brask::uikit::BaseView)
DESCRIBE(UICreatePartyCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UICreatePartyCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_CREATE_PARTY_VIEW, {this, &UICreatePartyCtr::OnOpenView});
    BindMsg(GameCustomEvent::ClOSE_CREATE_PARTY_VIEW, {this, &UICreatePartyCtr::OnCloseView});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &UICreatePartyCtr::OnCloseView});
}

void UICreatePartyCtr::OnOpenView() {
    UIManager::Open(uICreatePartyView, EnumUIView::UICreatePartyView);
}
void UICreatePartyCtr::OnCloseView() { UIManager::Close(uICreatePartyView); }
