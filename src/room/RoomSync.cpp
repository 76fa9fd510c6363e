#include "room/RoomSync.h"

#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "room/RoomData.h"

DESCRIBE(RoomSync, Singleton<RoomSync>)

void RoomSync::RoomJoin(const Shared<RoomData>&, const std::string&, MSceneType, bool) {
    NotYetBuilt();
}
void RoomSync::RoomJoin(const std::string&, const std::string&, MSceneType) { NotYetBuilt(); }
void RoomSync::RoomLevel() { NotYetBuilt(); }
void RoomSync::RoomJoinOk(const Shared<Protos::RoomInfo>&, bool, bool) { NotYetBuilt(); }
void RoomSync::UserComIn(const Shared<Protos::RoomUserInfo>&) { NotYetBuilt(); }
void RoomSync::UserLevel(const std::string&) { NotYetBuilt(); }
void RoomSync::SyncPush(const Protos::SyncPush&) { NotYetBuilt(); }
void RoomSync::Reconnection() { NotYetBuilt(); }
Shared<RoomData> RoomSync::room_Data() const { return m_roomData; }
Shared<RoomData> RoomSync::GetRoomData() { return NotYetBuilt(); }
Ref<Node> RoomSync::GetAiBornPosition() { return NotYetBuilt(); }
int RoomSync::GetCameraTimeline() { return NotYetBuilt(); }
bool RoomSync::IsVertical() { return NotYetBuilt(); }
bool RoomSync::NotSpecialGameScene() const { return int(mSceneType) < 10 || int(mSceneType) == 42; }
