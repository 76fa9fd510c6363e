/*
 * Carries the user's requests for a chair to the server and applies the answers. ReadyGame and
 * CancelReady fill in the one stored request and send it through Ask; PrepareResponse then seats
 * the user or lets them stand. Since the answer does not say which request it belongs to, only one
 * may be under way, and answer_ guards that.
 */
#include "games/spacewolf/chairs/SpaceRoomMain.h"

#include "games/module/MoxGameStateManager.h"
#include "games/spacewolf/chairs/SpaceRoomChair.h"
#include "proto/records/RoomData.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "server/commands/Sharing.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/ConstantUtils.h"

DESCRIBE(SpaceRoomUserData, Record)
DESCRIBE(SpaceRoomModel, Record)
DESCRIBE(SpaceRoomMain, ManagerBase)

void SpaceRoomModel::OnEnterRoom(const Protos::RoomInfo& room) {
    // The model gets its own copy, or null when the room has no such part.
    SpaceWolfinfor = room.SpaceWolf ? Create<Protos::SpaceWolfInfo>(*room.SpaceWolf) : nullptr;
}

Ref<SpaceRoomMain> SpaceRoomMain::Instance() {
    if (*instance)
        return *instance;
    auto node = ConstantUtils::LoadResouces<Node>("ManagerEntity/SpaceRoomMain", {});
    node->SetName("SpaceRoomMain");
    Log::Info("SpaceRoomMain");
    return *instance = node->Get<SpaceRoomMain>();
}

void SpaceRoomMain::OnInit(const Any& args) {
    SendMessage(GameCustomEvent::OPEN_SKGAME_VIEW);
    // Arguments of another type leave roomData null.
    roomData = args.TryAs<Shared<RoomData>>().value_or(nullptr);
    gamemodel = Create<SpaceRoomModel>(roomData);
    mstatemanager = ThisNode().GetOrAdd<Mox_HL::MoxGameStateManager>();
}

void SpaceRoomMain::EnterGameRoom() {
    Log::Info("EnterGameRoom");
    // An answer still awaited from before must not block requests after entering.
    answer_.End();
    const auto& room = gamemodel->mroomdata;
    RoomSync::GetInstance()->RoomJoin(room, room->scene_id, MSceneType(room->room_type),
                                      !LightSceneController::GetInstance()->IsReconnect);
}

// -- Getting ready -------------------------------------------------------------------------------------------------------

void SpaceRoomMain::Ask() {
    answer_.Await();
    Sharing::Send(Sharing::Opcode::SPrepareRequest, curpersonrequest);
}

void SpaceRoomMain::ReadyGame(const Ref<SpaceRoomChair>& chair) {
    if (answer_.IsAwaited())
        return;
    Log::Info("ReadyGame");
    curperparechair = chair;
    curpersonrequest = {};
    // Chairs count from 0 and seats from 1, so chair 0 asks for seat 1.
    curpersonrequest.Sit = std::uint32_t(chair->getchairindex() + 1);
    curpersonrequest.Ready = true;
    Ask();
}

void SpaceRoomMain::CancelReady() {
    if (answer_.IsAwaited())
        return;
    Log::Info("CancelReady");
    // The seat number stays as ReadyGame set it; only the wish changes.
    curpersonrequest.Ready = false;
    Ask();
}

void SpaceRoomMain::PrepareResponse(const Protos::Result& result) {
    // Ended before the code is looked at, so that a refusal also lets the user try again.
    answer_.End();
    if (result.Code != 0)
        return;
    Log::Info("PrepareResponse");
    if (!curperparechair)
        return;
    // The stored request still tells what was asked: true is sitting down, false is getting up.
    if (curpersonrequest.Ready)
        curperparechair->OnShowSit();
    else
        std::exchange(curperparechair, nullptr)->OnShowStand();
}

void SpaceRoomMain::SPreparePush(const Protos::SPreparePush& push) {
    Log::Info("SPreparePush");
    gamemodel->OnGetPush(push);
}
