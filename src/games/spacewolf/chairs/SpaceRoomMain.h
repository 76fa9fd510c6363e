// SpaceRoomMain: another way to get ready on the starship: one takes a chair (SpaceRoomChair) and waits there. SpaceRoomModel
// knows the room.
// Not in use yet: OnEnterRoom.
#pragma once

#include "core/module/HDictionary.h"
#include "core/module/ManagerBase.h"
#include "games/table/AwaitedAnswer.h"
#include "proto/spacewolf.pb.h"

class RoomData;
class SpaceRoomChair;
namespace Protos {
struct Result;
struct RoomInfo;
} // namespace Protos
namespace Mox_HL {
class MoxGameStateManager;
}

class SpaceRoomUserData final : public Record {
    DESCRIBED(SpaceRoomUserData)

    std::string UserId;
    std::uint32_t Si = 0, Identity = 0, Status = 0, Offline = 0, Killed = 0, AlarmCount = 0,
                  STaskTask = 0;
};

class SpaceRoomModel final : public Record {
    DESCRIBED(SpaceRoomModel)
    explicit SpaceRoomModel(const Shared<RoomData>& room) : mroomdata(room) {}

    void OnEnterRoom(const Protos::RoomInfo& room);
    void OnGetPush(const Protos::SPreparePush&) {} // nobody else's chair is shown

    Shared<RoomData> mroomdata;
    Shared<Protos::SpaceWolfInfo> SpaceWolfinfor;
    HDictionary<std::uint32_t, Shared<SpaceRoomUserData>> userdic; // by their seats
    HDictionary<std::string, Shared<SpaceRoomUserData>> useriddic;
};

class SpaceRoomMain final : public ManagerBase {
    DESCRIBED(SpaceRoomMain)

    static Ref<SpaceRoomMain> Instance(); // made when it is first asked for
    void EnterGameRoom();

    // One request after the other: nothing happens while an answer is awaited.
    void ReadyGame(const Ref<SpaceRoomChair>& chair);
    void CancelReady();
    void PrepareResponse(const Protos::Result& result);
    void SPreparePush(const Protos::SPreparePush& push);

    Shared<RoomData> roomData;
    Shared<SpaceRoomModel> gamemodel;

protected:
    void OnInit(const Any& args) override; // a RoomData

private:
    void Ask();

    static inline PerWorld<Ref<SpaceRoomMain>> instance;
    Ref<Mox_HL::MoxGameStateManager> mstatemanager;
    Protos::SPrepareRequest curpersonrequest;
    Ref<SpaceRoomChair> curperparechair; // where the user sits or wants to
    AwaitedAnswer answer_;
};
