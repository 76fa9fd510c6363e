// GameProcedure: runs the mini-game of a room.
#pragma once

#include "core/Singleton.h"
#include "room/MSceneType.h"

class GameBase;
class RoomData;
namespace Protos {
struct RoomInfo;
}

class GameProcedure final : public Singleton<GameProcedure> {
    DESCRIBED(GameProcedure)

    void Init(MSceneType type, const Shared<RoomData>& roomData, bool IsReconnect,
              const Callback<>& action);
    void RoomJoinResponse(const Shared<Protos::RoomInfo>& roomInfo);
    void RestoreGameRequest();
    void GameEnd();
    const Ref<GameBase>& RunningGame() const { return mRunningGame; } // none outside games

private:
    Ref<GameBase> mRunningGame;
};
