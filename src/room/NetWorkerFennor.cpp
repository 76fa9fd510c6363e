#include "room/NetWorkerFennor.h"

DESCRIBE(NetWorkerFennor, Singleton<NetWorkerFennor>)

void NetWorkerFennor::Reconnect() { NotYetBuilt(); }
