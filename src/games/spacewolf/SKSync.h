// SKSync: what the client asks of the server in the game on the starship, and how a whole game is put together from the
// room's snapshot: on entering, and after a lost link.
#pragma once

#include "core/Singleton.h"
#include "games/spacewolf/SKTypes.h"
#include "games/table/AwaitedAnswer.h"
#include "room/RoomService.h"

namespace Protos {
struct Result;
struct SGameStartPush;
struct SPreparePush;
struct SUser;
struct SpaceWolfInfo;
} // namespace Protos

class SKSync final : public CSingletion<SKSync>, public RoomService {
    DESCRIBED(SKSync)

    SKSync();
    static void Register(); // hears what happens in rooms

    static void Want(eSKIdentity identity); // with the next seat; Def leaves it to the server

    void PrepareRequest(int sit, bool ready); // false: gives it back
    void KillRequest(const std::string& userid);
    void BaoGaoRequest(SKAlarmType type);
    void OverTalk(std::uint32_t talkid);
    void SVoteRequest(std::uint32_t voteid, const std::string& targetid = ""); // nobody
    void STaskCompleteRequest(int taskid, const std::string& value);
    void STaskCommitRequest(int taskid);
    void STaskFlushRequest(std::uint32_t taskid = 0);
    void OverSStage(std::uint32_t stageid);
    void SyncTalkAni(const std::string& aniname); // the others see the user's avatar do it

    void PrepareResponse(const Protos::Result& result);
    void PreparePush(const Protos::SPreparePush& push);
    void GameStart(const Protos::SGameStartPush& push);
    void StopWaiting() { answer_.End(); } // the game has gone on, or is over
    void GameBegins() { answer_.GameBegins(); }
    void KillResponse(const Protos::Result& result);
    void BaoGaoResponse(const Protos::Result& result);

    void ComeIn(const Shared<Protos::RoomInfo>& roomInfo);
    static void Gather(); // for the next game

    void RoomJoinOk(const Shared<Protos::RoomInfo>& roomInfo, bool isReconnect) override;
    bool IsPlaying(MSceneType type) const override;
    void RestoreFailed(MSceneType type) override;
    bool IsUnderWay() const override;

private:
    // If it isn't, the user reads why.
    bool IsGranted(const Protos::Result& result, float seconds = 2);
    bool IsGrantedInRound(const Protos::Result& result);
    static void TellSeats();
    static void Seat(const std::string& userid, int seat);
    static void Leave(const std::string& userid);

    // From the snapshot.
    static void Know(const Protos::SUser& info);
    static void GoOn(const Protos::SpaceWolfInfo& game);

    void Reset(bool isLeaving);

    AwaitedAnswer answer_;
    bool ready = false; // what was asked for last
    int sit = 0;        // 0: nothing, or they have left since
    eSKIdentity wanted_ = eSKIdentity::Def;
};
