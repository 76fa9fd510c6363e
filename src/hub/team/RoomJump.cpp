// PlayMateManager's way into rooms, which inbox, home pages and tasks take too.
#include "animaker/UIAnMakerControl.h"
#include "core/events/MessageTypes.h"
#include "editor/modelbuilder/RTCBuildProController.h"
#include "home/manager/SceneHomeManager.h"
#include "hub/HomeController.h"
#include "hub/team/PlayMateManager.h"
#include "net/http/SharedCall.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "ugc/SceneDetailsController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

static void Enter(const Shared<RoomData>& room) {
    SendMessage(GameCustomEvent::CLOSE_PLAYMATE_VIEW);
    Watcher::Dispatch(MessageTypes::NewSend_SceneJump);
    SceneDetailsController::GetInstance()->ToSceneByGoogle(room, {}, {}, 1);
}

void PlayMateManager::NewsFeed_RoomJump(const std::string& room_id,
                                        const std::string& room_id_origin, std::uint64_t TeamId,
                                        const std::string& Jcode) {
    if (room_id.find_first_not_of(" \t\r\n") == std::string::npos)
        return;
    auto present = RoomSync::GetInstance()->GetRoomData();
    if (present && (present->room_id == room_id || present->room_id == room_id_origin))
        return Toast("已在同一房间内");
    auto notThere = [](const Json&) { Toast("房间不存在"); };
    if (room_id_origin.empty())
        return notThere({});
    auto go = [=, this, jump = ++jump_](const Shared<RoomData>& room) {
        if (jump != jump_ || !SceneDetailsController::GetInstance()->MayEnter(*room))
            return;
        room->invite_sceneid = room_id;
        room->TeamId = TeamId;
        room->Jcode = Jcode;
        if (auto home = SceneHomeManager::Instance()) // its land would lie under the room
            return home->LeaveForRoom([room] { Enter(room); });
        if (!RoomSync::GetInstance()->GetRoomData()) // nor on the way to another one
            return UIAnMakerControl::LeaveFirst(
                [room] { RTCBuildProController::LeaveFirst([room] { Enter(room); }); });
        Emvc::Inst()->ViewMgr()->PopAllView(true);
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
        HomeController::GetInstance()->BackHome1([room] { Enter(room); });
    };
    SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", room_id_origin}},
                    SharedCall::Read<RoomData>("room_data", Callback<Shared<RoomData>>(this, go)),
                    notThere);
}
