/*
 * Opens and closes the hall on messages, and leads from it into a room. Init binds the messages
 * and sets the instance that PartyNewView asks whether the hall is open; a scene jump closes the
 * hall too.
 */
#include "hub/party/UIPartyNewCtr.h"

#include "core/events/MessageTypes.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "ugc/SceneDetailsController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIPartyNewView, brask::uikit::BaseView)
DESCRIBE(UIPartyNewCtr, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIPartyNewCtr::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_PARTY_NEW_VIEW, {this, &UIPartyNewCtr::OnOpenView});
    BindMsg(GameCustomEvent::ClOSE_PARTY_NEW_VIEW, {this, &UIPartyNewCtr::OnCloseView});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &UIPartyNewCtr::OnCloseView});
}

void UIPartyNewCtr::OnOpenView() { UIManager::Open(uIPartyNewView, EnumUIView::UIPartyNewView); }
void UIPartyNewCtr::OnCloseView() { UIManager::Close(uIPartyNewView); }

void UIPartyNewCtr::EnterToRoom(const Shared<RoomData>& room) {
    // Asked before anything closes, so that a user who may not enter keeps the pages that are
    // open.
    if (!SceneDetailsController::MayEnter(*room))
        return;
    auto bus = brask::uikit::Emvc::Inst()->EventBus();
    bus->Broadcast(GameCustomEvent::ClOSE_CREATE_PARTY_VIEW);
    bus->Broadcast(GameCustomEvent::ClOSE_PARTY_NEW_VIEW);
    RoomDoors::Enter(room);
}
