// GameProcedure: runs the game of a room: who is the spy, the obstacle race, parkour. It makes the game, brings the
// user in, hands it what the server says, and ends it with the room. Each game's area lists it:
//
//   GameProcedure::AddGame(MSceneType::SugarRun, []() -> Ref<GameBase> { return Create<SugarGame>(); });
#pragma once

#include "core/Singleton.h"
#include "proto/records/MSceneType.h"
#include "room/RoomService.h"

class GameBase;
class RoomData;

class GameProcedure final : public Singleton<GameProcedure>, public RoomService {
    DESCRIBED(GameProcedure)

    using Maker = Ref<GameBase> (*)();
    static void AddGame(MSceneType type, Maker maker);
    static void Register(); // hears what happens in rooms, and lets people into those with a game

    // Nothing happens while another game runs.
    void Init(MSceneType type, const Shared<RoomData>& roomData, bool IsReconnect);
    void RestoreGameRequest();
    void GameEnd(); // the user wants to leave
    void Restart();
    void End();
    const Ref<GameBase>& RunningGame() const { return mRunningGame; } // none outside games

    void RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool isReconnect) override;
    void UserLevel(const std::string& userId) override;
    void SyncPush(const Protos::SyncPush& push) override;
    bool IsPlaying(MSceneType type) const override;
    void RestoreFailed(MSceneType type) override;
    bool IsUnderWay() const override;

    Shared<RoomData> roomData;
    Shared<Protos::RoomInfo> RoomInfo; // as the game heard it last

protected:
    void Destroyed() override;
    void PerFrame() override;

private:
    Ref<GameBase> mRunningGame;
};
