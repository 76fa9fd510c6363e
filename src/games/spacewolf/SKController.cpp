/*
 * Enters the game's room: starts listening, remembers the room, prepares chairs and scene
 * elements, and joins or restores the game last.
 */
#include "games/spacewolf/SKController.h"

#include "games/spacewolf/SKElementMag.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKResetCtr.h"
#include "platform/PalluPlatformSDK.h"
#include "room/GameExit.h"
#include "room/GameProcedure.h"

DESCRIBE(SKController, SKRoomController)

void SKController::Init() {
    BaseController::Init();
    instance = this;
}

void SKController::ComeIn(const Shared<RoomData>& room) {
    PalluSDK::PalluPlatformSDK::GetInstance()->tks_game_ready();
    Listen(true);
    roomData = room;
    isin = true;
    // Registered before joining, so leaving at any later point reaches SKResetCtr.
    GameExit::GetInstance()->WhenLeft({SKResetCtr::Instance(), &SKResetCtr::Left});
    SKReadyGameCtr::Instance()->InitChairs();
    SKElementMag::GetInstance()->Init(); // before the answer, which asks for its doors
    GameProcedure::JoinOrRestore(room);
}
