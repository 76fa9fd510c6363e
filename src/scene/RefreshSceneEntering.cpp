// The part of RefreshSceneController that brings the user into a room, from its document to the others who are there.
#include "chat/panel/CommonChatSystemController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "core/world/Visit.h"
#include "inventory/pets/SimplePetMgr.h"
#include "platform/PalluPlatformSDK.h"
#include "player/PlayerController.h"
#include "player/actions/AniController.h"
#include "proto/records/RoomData.h"
#include "room/NorController.h"
#include "room/RoomDoors.h"
#include "room/RoomKind.h"
#include "room/RoomSync.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/document/CustomSceneInfo.h"
#include "ui/mvc/LandScapeChange.h"

static void Open(const Shared<RoomData>& room, bool) {
    AniController::GetInstance()->SetInHome(RoomDoors::Now().info);
    auto turned = [room] {
        // Asked for once the screen has turned, not kept from the time Open was called.
        const RoomDoors::Way& way = RoomDoors::Now();
        // Comes first, so that the hub's pages close and the room is built behind the loading
        // view. The background message needs that view too, as ShowLoadBg ignores it without one.
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
        SendMessage(GameCustomEvent::SHOW_LOAD_VIEW_BG, std::string(room->scene_bg));
        if (way.index == 0) {
            SendMessage(GameCustomEvent::CLOSE_HOME_VIEW, true);
            SendMessage(GameCustomEvent::CLOSE_MAIN_VIEW, true);
        }
        way.covered();
        RefreshSceneController::GetInstance()->ComeFormUiEntrance(room, way.scene, way.info,
                                                                  way.index);
        SendMessage(GameCustomEvent::OPEN_CREATE_BAG_VIEW);
    };
    LandScapeChange::ScreenOrientation(true, Visit::Then(turned));
}

void RefreshSceneController::Register() {
    // The test returns true without looking at the room, so this way takes every kind.
    RoomDoors::Add({RoomDoors::Kind::Document, [](const RoomData&) { return true; }, &Open});
}

// A scene that was left still exists until the frame ends.
static bool IsKept(const Ref<RefreshSceneSpawn>& spawn) { return spawn && spawn->IsEnabled(); }

// Hands two callbacks to BringIn: place puts the avatar into the scene, and stands opens the room
// around it. Both ask IsKept when they run, as the user may have left by then.
void RefreshSceneController::InToScene(const Shared<RoomData>& room,
                                       const Ref<RefreshSceneSpawn>& spawn) {
    PalluSDK::PalluPlatformSDK::GetInstance()->EndSceneLoad(room);
    // Both callbacks hold this by reference, so what RoomKind::Of returns has to outlive them.
    const RoomKind& kind = RoomKind::Of(*room);
    auto stands = [=, this, &kind] {
        if (!IsKept(spawn)) // the user went back meanwhile
            return;
        // The view closes only when its bar is full, so the steps below may run while it still
        // covers the room.
        LoadController::GetInstance()->PreLoadOk(false);
        PlayerController::GetInstance()->EnableCharacterController(true);
        // A room of this kind ends here: it gets no page, no SceneCreateOk, no RoomJoin, no voice
        // and no pet.
        if (kind.people == RoomKind::Absent)
            return kind.begin(room, &spawn->ThisNode());
        SendMessage(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, true);
        // comeIn goes before begin when a kind has both. A kind with comeIn also skips the
        // RoomJoin below; one with only begin, or with neither, is joined there.
        if (kind.comeIn)
            kind.comeIn(room);
        else if (kind.begin)
            kind.begin(room, &spawn->ThisNode());
        Watcher::Dispatch(MessageTypes::SceneCreateOk);
        if (!kind.comeIn)
            RoomSync::GetInstance()->RoomJoin(room, room->scene_id, MSceneType(room->room_type),
                                              true);
        CommonChatSystemController::JoinVoice();
        const auto& user = *MainAccountData::Instance()->userBase;
        if (!user.pets_id.empty())
            SimplePetMgr::GetInstance()->UseFun(user.user_id, user.pets_id);
    };
    // NorController isn't asked to place anyone in an Absent room, just as stands doesn't join
    // one.
    auto place = [=, &kind] {
        if (IsKept(spawn) && kind.people != RoomKind::Absent)
            NorController::GetInstance()->GoIn(spawn);
    };
    PlayerController::GetInstance()->BringIn({this, place}, {this, stands});
}
