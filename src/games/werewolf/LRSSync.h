// LRSSync: what the client asks of the server in a game of werewolves, what becomes of its seat, and how a whole table is
// put together from the room's snapshot: on entering, and after a lost link.
#pragma once

#include "core/Singleton.h"
#include "games/table/AwaitedAnswer.h"
#include "games/werewolf/LRSTypes.h"
#include "room/RoomService.h"

class RoomData;
namespace Protos {
struct GameStartPush;
struct PreparePush;
struct Result;
struct WUser;
struct WereWolfInfo;
} // namespace Protos

class LRSSync final : public CSingletion<LRSSync>, public RoomService {
    DESCRIBED(LRSSync)
    LRSSync();

    static void Register();                                       // hears what happens in rooms
    static void Enter(const Shared<RoomData>& room, bool isBack); // by way of the others who wait

    static void Want(eLRSIdentity identity); // with the next seat; Random leaves it to the server

    void PrepareRequest(int sit, bool ready);                  // false: gives it up
    void VoteRequest(int voteid, const std::string& targetid); // "" for nobody
    void OperationRequest(int groupid, eLRSOpera operation, const std::string& targets = "");
    void OverTalk(int talkid);
    void SyncTalkAni(const std::string& name); // the others see the user's avatar do it

    void PrepareResponse(const Protos::Result& result);
    void PreparePush(const Protos::PreparePush& push);
    void GameStart(const Protos::GameStartPush& push);
    void StopWaiting() { answer_.End(); } // for a seat
    void GameBegins() { answer_.GameBegins(); }
    bool ishowloading() const { return answer_.IsAwaited(); }

    void ComeIn(const Shared<Protos::RoomInfo>& roomInfo);

    void RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool isReconnect) override;
    bool IsPlaying(MSceneType type) const override;
    void RestoreFailed(MSceneType type) override;
    bool IsUnderWay() const override;

    bool ready = false; // what was asked for last
    int sit = 0;
    eLRSIdentity eLRSIdentity_ = eLRSIdentity::Random;

private:
    static void TellSeats();
    static void SitSelf(int seat, bool isReady); // false: gets up
    static void Leave(const std::string& userid);

    // Of the table, as the snapshot has it.
    using Game = Protos::WereWolfInfo;
    static void Seat(const Game& game);
    static void Know(const Protos::WUser& user);
    static void GoOn(const Game& game, bool isGhost);
    static void Gather(const Game& game, int satBefore); // 0: nowhere
    static void SetDay(const Game& game);
    static void Ask(const Game& game);

    AwaitedAnswer answer_;
};
