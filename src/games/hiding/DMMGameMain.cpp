#include "games/hiding/DMMGameMain.h"

#include "room/RoomData.h"

void DMMGameMain::InitEntity(const Shared<RoomData>&, const Ref<Node>&) { NotYetBuilt(); }
