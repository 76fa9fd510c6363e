/*
 * Keeps the callbacks of games that want to know when the user leaves, and calls them from
 * RoomLevel. Begin and End switch the busy state of avatar and pets for a round. On leaving, the
 * round's state ends first, then the callbacks run, and only then are avatar and camera set free,
 * so that they override what a game left behind.
 */
#include "room/GameExit.h"

#include "chat/panel/CommonChatMono.h"
#include "components/framework/UseInteractionState.h"
#include "core/events/MessageTypes.h"
#include "inventory/pets/SimplePetMgr.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/AskedNow.h"
#include "vehicles/VehicleManager.h"

DESCRIBE(GameExit, Singleton<GameExit>)

void GameExit::Register() {
    RoomService::Register([]() -> Ref<RoomService> { return GetInstance(); });
}

void GameExit::WhenLeft(const Callback<>& end) { ends_.push_back(end); }

// Rooms without settings have no switch to show hidden people again, so it is done here.
void GameExit::RoomJoinOk(const Shared<Protos::RoomInfo>&, bool) {
    if (RoomSync::GetInstance()->Kind().lacks & RoomButtons::Settings)
        SendMessage(GameCustomEvent::PhotoHideOther, false);
}

void GameExit::Begin() {
    // The exchange lets only the first Begin of a round call AskedNow::ToAct; the steps below are
    // simply set again.
    if (!std::exchange(isOn_, true))
        AskedNow::ToAct();
    Vehicle::VehicleManager::GetInstance()->PlayerClearVehicle(0);
    PlayerController::GetInstance()->SetIdle(UseInteractionState::Game);
    SimplePetMgr::GetInstance()->Rest(true);
}
void GameExit::End() {
    isOn_ = false;
    PlayerController::GetInstance()->SetIdle(UseInteractionState::None);
    SimplePetMgr::GetInstance()->Rest(false);
}

void GameExit::RoomLevel() {
    showsResult_ = false;
    End();
    // People are shown or hidden again as the user's own setting says, whatever the game had
    // chosen.
    SendMessage(GameCustomEvent::PhotoHideOther, CommonChatMono::roomSystemSetting->isShoRole);
    // Without a callback no game had announced itself here, so avatar and camera stay untouched.
    if (ends_.empty())
        return;
    // The list is emptied before the first call, so each callback runs once, and a WhenLeft from
    // within one counts for the next leave.
    for (const auto& end : std::exchange(ends_, {}))
        try {
            end();
        } catch (const std::exception& error) { // the other parts end all the same
            Log::Error(error.what());
        }
    FreeAvatar();
    FreeCamera();
}

void GameExit::FreeAvatar() {
    Watcher::Dispatch(MessageTypes::movehandleholdup); // a thumb may still be on the stick
    PlayerController::GetInstance()->IsContorl = true;
    auto avatar = OwnPlayer();
    if (!avatar)
        return;
    avatar->useGravity = true;
    avatar->SetNoActions(false);
    avatar->ClearAllForce();
    avatar->HideModel(false);
    if (avatar->CurShapeShift())
        avatar->ResumeShape();
}

void GameExit::FreeCamera() {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    if (!rig)
        return;
    rig->ThisNode().SetActive(true);
    rig->SetEnabled(true);
    rig->LimitMinCameraFieldView(false);
    rig->SetPhotoCameraField(false);
    using M = MessageTypes;
    Watcher::Dispatch(M::camerablockenable, true);
    Watcher::Dispatch(M::camerahandleenabled, true);
    Watcher::Dispatch(M::camerascaleswitch, true);
    Watcher::Dispatch(M::cameratargetheight, 0.f);
}
