#include "games/spacewolf/SKController.h"

#include "room/RoomData.h"

void SKController::ComeIn(const Shared<RoomData>&) { NotYetBuilt(); }
