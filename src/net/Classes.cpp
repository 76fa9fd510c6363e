#include "net/Classes.h"

#include "net/commands/CommadTable.h"
#include "net/commands/LinkCommads.h"
#include "net/devtools/KCPClientController.h"
#include "net/devtools/Net_Kcp_Test.h"
#include "net/devtools/Nettest.h"
#include "net/devtools/UDPManager.h"
#include "net/socket/ReconnectController.h"
#include "net/socket/ReconnetView.h"

void RegisterNetClasses() {
    engine::RegisterTypes<ReconnectController, ReconnetView>();
    engine::RegisterTypes<ConnectCommad, HeartbeatResponeCommad, IgnoredCommad,
                          RoomDismissPushCommad, RoomDismissResponseCommad,
                          RoomGameRewardPushCommad, RoomLeaveResponseCommad, RoomOfflinePushCommad,
                          RoomOnlinePushCommad, RoomrRestoreCancelResponseCommad>();
    engine::RegisterTypes<KCPClientController, Net_Kcp_Test, Nettest, UDPManager>();
}
