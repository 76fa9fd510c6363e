/*
 * Makes the reconnect types and those of the devtools known to the engine, all in the one call of
 * RegisterNetClasses().
 */
#include "net/Classes.h"

#include "net/devtools/KCPClientController.h"
#include "net/devtools/Net_Kcp_Test.h"
#include "net/devtools/Nettest.h"
#include "net/devtools/UDPManager.h"
#include "net/socket/ReconnectController.h"
#include "net/socket/ReconnetView.h"

void RegisterNetClasses() {
    engine::RegisterTypes<ReconnectController, ReconnetView>();
    engine::RegisterTypes<KCPClientController, Net_Kcp_Test, Nettest, UDPManager>();
}
