// TrafficSystemManager: the buses, trains and big wheels that go through a room by themselves. Others who ride on
// one are told by its id: the bus manager asks the wheel's, that the train's, and that the things of the room.
#pragma once

#include "components/rides/Carriers.h"
#include "core/Singleton.h"
#include "net/http/UntilThere.h"
#include "room/RoomService.h"

namespace TrafficSystem {
class RoomVehicleDataList;
}

class TrafficSystemManager final : public Singleton<TrafficSystemManager>, public RoomService {
    DESCRIBED(TrafficSystemManager)

    // Seats somebody else's avatar. False when it sits there already, or nothing has that id.
    bool SyncAiEnterTrafficSystem(const Ref<Node>& avatar, const std::string& trafficId);
    void SyncAiExitTrafficSystem(const Ref<Node>& avatar);

    void RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool isReconnect) override;
    void RoomLevel() override { ExitRoomClearTraffic(); }
    void ExitRoomClearTraffic();

    // A new copy of a model; nobody is called when it can't be had, or the user has left the room meanwhile.
    void LoadByAb(const std::string& name, const std::function<void(const Ref<Node>&)>& action);

private:
    void RoomJoinOkSuccess(const Json& reply);
    void InitVehicle(const Shared<TrafficSystem::RoomVehicleDataList>& vehicle);

    Map<std::string, Ref<Node>> mTrafficObjDic; // the buses
    Carriers carriers_;
    bool mTrafficSystemUser = false; // the user is in a room
    int visit_ = 0;                  // tells an earlier room's late models apart
    UntilThere buses_{this};
};
