// PlayMateManager's way into rooms, which inbox, home pages and tasks take too.
#include "core/events/MessageTypes.h"
#include "hub/team/PlayMateManager.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "room/Whereabouts.h"
#include "ugc/SceneDetailsController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

// Takes the user from the hub or from another room into the room of a given id. NewsFeed_RoomJump
// turns away blank ids and the room where the user is already, then asks for the origin room's
// data. The answer is checked and marked with what the caller gave, and Enter, handed to
// Whereabouts::LeaveFirst as a callback, closes the pages and passes the room on.
static void Enter(const Shared<RoomData>& room) {
    SendMessage(GameCustomEvent::CLOSE_PLAYMATE_VIEW);
    Watcher::Dispatch(MessageTypes::NewSend_SceneJump);
    HintBillboard::TakeBack();
    Emvc::Inst()->ViewMgr()->PopAllView(true); // whatever lies over the hub
    // Comes after PopAllView, which would otherwise take the load view away with the rest.
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    SceneDetailsController::GetInstance()->ToSceneByGoogle(room, {}, {}, 1);
}

void PlayMateManager::NewsFeed_RoomJump(const std::string& room_id,
                                        const std::string& room_id_origin, std::uint64_t TeamId,
                                        const std::string& Jcode) {
    if (room_id.find_first_not_of(" \t\r\n") == std::string::npos)
        return;
    auto present = RoomSync::GetInstance()->GetRoomData();
    // The present room may be known by either id, so both are compared.
    if (present && (present->room_id == room_id || present->room_id == room_id_origin))
        return Toast("已在同一房间内");
    if (room_id_origin.empty())
        return Toast("房间不存在");
    auto go = [=](const Shared<RoomData>& room) {
        if (!SceneDetailsController::GetInstance()->MayEnter(*room))
            return;
        // The server was asked for room_id_origin, so the id that the caller came with is noted on
        // the record here.
        room->invite_sceneid = room_id;
        room->TeamId = TeamId;
        room->Jcode = Jcode;
        Whereabouts::LeaveFirst([room] { Enter(room); });
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", room_id_origin}},
                   SharedCall::Read<RoomData>("room_data", Callback<Shared<RoomData>>(this, go)));
}
