/*
 * Sets the starship room up once its snapshot has arrived and takes it down again when the scene
 * changes. ComeOk turns on the outline rendering, music, voice and game page; ClearSceneInfo
 * undoes the outline, the listening, the pages and the room data. Listen connects the events of
 * bots and of the scene change to the handlers here, and is protected, so a subclass has to switch
 * it on. The view references double as the record of which page is open.
 */
#include "games/spacewolf/SKRoomController.h"

#include "avatar/CustomManager.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "games/spacewolf/SKKillAfterCtr.h"
#include "games/spacewolf/SKUser.h"
#include "games/spacewolf/SKUserHandIconCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/panels/SKResultView.h"
#include "games/spacewolf/panels/SKView.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "proto/records/RoomData.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SKRoomController, brask::uikit::BaseController)

using brask::uikit::UIManager;

// -- Into the room ----------------------------------------------------------------------------------------------------

void SKRoomController::Listen(bool on) {
    Hearing change(this, on);
    change(GameCustomEvent::CreateAi, &SKRoomController::CreateAi);
    change(GameCustomEvent::LevelAi, &SKRoomController::LevelAi);
    // Bound through a pointer to a virtual member, so a subclass's own ClearSceneInfo is what
    // runs.
    change(RefreshSceneController::Refreshscene_scenechange, &SKRoomController::ClearSceneInfo);
}

// The sender has to pass the id as a std::string, since that is the type taken out of the Any.
void SKRoomController::CreateAi(const Any& userId) {
    SKUserHandIconCtr::Instance()->CreateAi(userId.As<std::string>());
    SKKillAfterCtr::Instance()->CreateAi(userId.As<std::string>());
}
void SKRoomController::LevelAi(const Any& userId) {
    SKUserHandIconCtr::Instance()->LevelAi(userId.As<std::string>());
}

void SKRoomController::ComeOk() {
    CustomManager::Instance()->SwitchForwardRenderUrpOutline(true);
    LRSAudioCtr::GetInstance()->PlayBgm(LRSAudioName::SKBGM, LRSAudioCtr::Ship);
    // The page is opened before the loading view closes, so the bare scene does not show in
    // between.
    OnOpenView();
    LoadController::GetInstance()->CloseView();
    SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, false);
    SendMessage(GameCustomEvent::LRSReadyDoSomethsing, false);
    Watcher::Dispatch(LRSmessages::LRSShowmovehandle,
                      false); // the ship's page has its own
    LRSVoiceCtr::Instance()->JoinVoice();
    SendMessage(GameCustomEvent::ClOSE_CREATE_BAG_VIEW);
    Watcher::Dispatch(MessageTypes::showXuanZhuanbtn, false);
}

void SKRoomController::ClearSceneInfo() {
    CustomManager::Instance()->SwitchForwardRenderUrpOutline(false);
    Listen(false);
    Watcher::Dispatch(MessageTypes::camerascaleswitch, true);
    OnCloseView();
    OnCloseLrsResultView();
    roomData = nullptr;
    isin = false;
}

// -- Pages ------------------------------------------------------------------------------------------------------------

void SKRoomController::OnOpenView() {
    // Pushes the page only if none is held, so ComeOk and a reset between games can both call this
    // without stacking two.
    if (!lrsView)
        lrsView = UIManager::Inst()->PushView(EnumUIView::SKView).As<SKView>();
}
void SKRoomController::OnCloseView() { UIManager::Close(lrsView); }
void SKRoomController::OpenResultView() { UIManager::Open(resultView, EnumUIView::SKResultView); }
void SKRoomController::OnCloseLrsResultView() { UIManager::Close(resultView); }
