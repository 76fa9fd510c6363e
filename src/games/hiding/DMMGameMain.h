// DMMGameMain: a game of hide-and-seek, from entering its room to leaving it. The server says who seeks, when each side may
// begin, whom a strike meets, and who wins; then the same people play again, with somebody else who seeks.
#pragma once

#include "core/module/ManagerBase.h"
#include "core/timers/Retry.h"
#include "games/framework/StepTimer.h"
#include "games/module/GameTypes.h"
#include "net/Begun.h"
#include "proto/dmm.pb.h"
#include "room/RoomService.h"

class Ai;
class RoomData;
namespace engine {
struct Clip;
}
namespace Mox_HL {
class GamePlayer;
class GamePlayerManager;
class MoxGameStateManager;
} // namespace Mox_HL
namespace DMMGame {
class DMMGameModel;
class DMMPlayer;
class DMMPlayerController;
class DMMSocketMain;
class IdentityData;
} // namespace DMMGame

class DMMGameMain final : public ManagerBase, public RoomService {
    DESCRIBED(DMMGameMain)

    static void Register();
    // Around the user stands the room already. Nothing happens while a game runs.
    static void InitEntity(const Shared<RoomData>& roomData, const Ref<Node>& gamenode);
    static Ref<DMMGameMain> Instance() { return *instance; } // none outside a game

    // -- What the user does --------------------------------------------------------------------------------------------
    void JoinGame(const Callback<>& joined);
    void PlayerReady(bool ready);
    void PlayerShapeShift(); // asks the server
    void PlayerAttack();     // whoever is nearest before them
    void GameQuit();         // home

    // -- What the server says ------------------------------------------------------------------------------------------
    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;
    bool IsUnderWay() const override;
    void OnSeat(const Protos::DMMPrepareResponse& response);
    void SetUser(const std::string& userId, unsigned seat, bool ready);
    void BeginGame(const Begun& since = Begun::JustNow()); // all are there
    int LeftToStart() const;                               // seconds; the last one shows as 0
    int ReadyCount() const; // without the user from when they ask to stop waiting
    void GmmeGetIdentity(int identity);
    void Active(bool hiders); // that side may begin: the hiders, or the seekers
    void PlayerShapeShiftResult();
    void AIHideResult(const std::string& userId);
    void OnStrike(const Protos::DMMAtkResponse& response);
    void Struck(const std::string& userId); // who strikes is a seeker, even if nobody was hit
    void Found(const std::string& userId, const std::string& by);
    void GameOver(const Protos::DMMGameFinishPush& finish);

    void StartGameWaitTime(); // the time to hide
    const Ref<Mox_HL::MoxGameStateManager>& GetStateManager() const { return mstatemanager; }
    Ref<DMMGame::DMMPlayer> mplayer() const; // the user; none while they don't play

    Ref<DMMGame::DMMGameModel> gamemodel;           // from the join on
    Map<std::string, Shared<engine::Clip>> clipdic; // how people move in this game
    Protos::DMMGameFinishPush finish;               // how the last one ended

protected:
    void Listen(bool on) override;
    void OnClear() override;

private:
    void ComeBack(const Protos::DMMInfo& game);
    Routine ICatchUp();
    void OnLinkLost();
    Begun StartWithoutUser() const;
    void EndWithoutUser();
    Protos::DMMGameFinishPush Result() const;
    void OnAvatar(const Ref<Ai>& ai);
    void OnGetIdentity(const Shared<DMMGame::IdentityData>& card);
    void OnWatch(const Ref<Mox_HL::GamePlayer>& player);
    Routine IAddRobot(double wait);
    void StartControl();
    void EndControl();
    void EndGame();
    void TurnDoor(bool open);
    void ShowOnlyPlayers(bool on);

    static inline PerWorld<Ref<DMMGameMain>> instance;
    Ref<DMMGame::DMMSocketMain> socketmain; // from the template
    Shared<RoomData> roomData;
    Callback<> joinhandle;
    Ref<Mox_HL::MoxGameStateManager> mstatemanager;
    Ref<Mox_HL::GamePlayerManager> playermanager;
    Ref<DMMGame::DMMPlayerController> playercontroller; // while the game has the stick
    Ref<Node> door;
    Quaternion shut_;                // how the door stands
    Begun begun_ = Begun::JustNow(); // the count to the start
    std::optional<Begun> lost_;      // when the link was lost; none while it is there
    bool isready_ = false;           // the user is ready, or has asked to be
    StepTimer wait_;                 // the time to hide
    Retry asking_{this, 3};          // for a seat, or to give it back
    bool autoaddai = false;          // robots may take the empty seats
};
