#include "room/NetWorkerFennor.h"

DESCRIBE(NetWorkerFennor, Singleton<NetWorkerFennor>)

void NetWorkerFennor::EnterRoom(const Protos::RoomInfo&, bool) { NotYetBuilt(); }
void NetWorkerFennor::FarClientLeavePush(const std::string&) { NotYetBuilt(); }
void NetWorkerFennor::Reconnect() { NotYetBuilt(); }
void NetWorkerFennor::SyncRoom(const Protos::SyncPush&) { NotYetBuilt(); }
void NetWorkerFennor::StartRoomAndInitAi(const Protos::RoomUserInfo&) { NotYetBuilt(); }
void NetWorkerFennor::ReconnectionRoomAndInitAi(const Protos::RoomUserInfo&) { NotYetBuilt(); }
void NetWorkerFennor::UserInfoSyncData(const Protos::UserInfo&, bool) { NotYetBuilt(); }
