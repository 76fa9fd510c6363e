#include "games/hiding/DMMGameMain.h"

#include "proto/records/RoomData.h"

void DMMGameMain::InitEntity(const Shared<RoomData>&, const Ref<Node>&) { NotYetBuilt(); }
