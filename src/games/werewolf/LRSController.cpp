#include "games/werewolf/LRSController.h"

#include "proto/records/RoomData.h"

void LRSController::ComeIn(const Shared<RoomData>&) { NotYetBuilt(); }
