#include "games/spacewolf/SKController.h"

#include "proto/records/RoomData.h"

void SKController::ComeIn(const Shared<RoomData>&) { NotYetBuilt(); }
