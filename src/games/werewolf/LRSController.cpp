#include "games/werewolf/LRSController.h"

#include "room/RoomData.h"

void LRSController::ComeIn(const Shared<RoomData>&) { NotYetBuilt(); }
