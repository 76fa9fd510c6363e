#include "room/GameProcedure.h"

#include "games/framework/GameBase.h"
#include "proto/room.pb.h"
#include "room/RoomData.h"

DESCRIBE(GameProcedure, Singleton<GameProcedure>)

void GameProcedure::Init(MSceneType, const Shared<RoomData>&, bool, const Callback<>&) {
    NotYetBuilt();
}
void GameProcedure::RoomJoinResponse(const Shared<Protos::RoomInfo>&) { NotYetBuilt(); }
void GameProcedure::RestoreGameRequest() { NotYetBuilt(); }
void GameProcedure::GameEnd() { NotYetBuilt(); }
