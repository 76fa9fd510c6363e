// GameProcedure: runs the game of a room: who is the spy, the obstacle race, parkour. It makes the game, brings the
// user in, hands it what the server says, and ends it with the room. The room's kind names the game, and when it begins:
//
//   RoomKind::Add(MSceneType::WHOISSPY, {.comeIn = &GameProcedure::ComeIn, .game = &GameBase::Make<WISGame>});
#pragma once

#include "core/Singleton.h"
#include "proto/records/MSceneType.h"
#include "room/RoomService.h"

class GameBase;
class RoomData;

class GameProcedure final : public Singleton<GameProcedure>, public RoomService {
    DESCRIBED(GameProcedure)

    static void Register(); // hears what happens in rooms
    // For a RoomKind: the game builds what it is played in, or it is played in the room's own scene.
    static void Enter(const Shared<RoomData>& room, bool isBack);
    static void ComeIn(const Shared<RoomData>& room);
    // For games that GameProcedure doesn't run: into the room, or back into what is played there.
    static void JoinOrRestore(const Shared<RoomData>& room);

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
