// DANGameMain: a match of several stages, from choosing its room to the podium. The server says which stage is played
// when; this loads it, starts it and ends it, and cleans up behind it.
//
//   if (auto match = DANGameMain::Instance())
//       match->PlayerCrossStage();
#pragma once

#include "core/module/HDictionary.h"
#include "core/module/ManagerBase.h"
#include "core/timers/Retry.h"
#include "games/framework/StepTimer.h"
#include "games/module/GameTypes.h"
#include "net/Begun.h"
#include "player/HeldCamera.h"
#include "proto/zodevadi.pb.h"
#include "room/RoomService.h"

#include <set>

class Ai;
class CustomScenesData;
class RoleBase;
class RoomData;
namespace Mox_HL {
class DANGameStage;
class LoopMain;
class MoxGameStateManager;
class MoxScene;
} // namespace Mox_HL

namespace DANGame {

class DANAudioMananer;
class DANGameModel;
class DANSocketMain;

// How somebody did in the whole match.
class DanEScore final : public Record {
    DESCRIBED(DanEScore)

    unsigned Rank = 0, Score = 0; // rank 1 has won
    Text UserID;
};

class DANGameMain final : public ManagerBase, public RoomService {
    DESCRIBED(DANGameMain)

    static void Register(); // hears what happens in its rooms
    static void Enter(const Shared<RoomData>& room, bool isBack);
    static void InitEntity(const Shared<RoomData>& room); // nothing happens while a match runs
    static Ref<DANGameMain> Instance();                   // none without a match

    // -- What the user does --------------------------------------------------------------------------------------------
    void StartLoadStage(); // the loading page has shown which one it is
    void SendLoadComplete();
    void PlayerCrossStage(); // asks the server, which may refuse
    void PlayerOutStage();
    void GameQuit();                   // home
    void AskToQuit();                  // the others play on
    void PlayAgain();                  // another match, in the same kind of room
    void Fail(const std::string& why); // home, and the user reads why

    // -- What the server says ------------------------------------------------------------------------------------------
    void RoomJoinOk(const Shared<Protos::RoomInfo>& room, bool isReconnect) override;
    bool IsUnderWay() const override;
    void OnSeat(const Protos::EPrepareResponse& response);
    void SetUser(const std::string& userId, unsigned seat, bool ready);
    void TryLoadStage(unsigned index);
    void BeginGame(); // all have loaded
    void StageStart(const Protos::EStageStartPush& push);
    void StageCross(); // the user has
    void AiStageCross(const std::string& userId, const Begun& then);
    bool OnOutAnswer(bool isGranted); // whether the user is out now
    void StageOut();
    void StageOutPush(const Protos::EStageOutPush& push);
    void StageOver(const Protos::EStageFinishPush& finish);
    void GameOver(const HDictionary<std::string, Shared<DanEScore>>& scores);
    // While the stage still loads here, the others may play it: what happens in it is told once it has begun.
    void WhenItStands(const Callback<>& tell);

    // -- How the match stands ------------------------------------------------------------------------------------------
    const Shared<RoomData>& m_roomdata() const { return roomData; }
    unsigned mstageindex() const { return curstageindex; } // from 1 on
    int GetCrossNum() const { return crossnum; }
    const Protos::EStageFinishPush& curestagefinish() const { return estagefinish; }
    List<Shared<DanEScore>> scores() const { return curEggScore.m_base_TValue(); }
    const Ref<Mox_HL::MoxGameStateManager>& GetStateManager() const { return mstatemanager; }
    // Everybody's avatar, also of those who come later.
    void ShowPeople(bool show);

    // A file of the game's own settings; nobody is called when it can't be read.
    void LoadFileBytes(const std::string& name, const Callback<std::string>& callback);

    Ref<DANGameModel> gamemodel;      // from the join on
    Ref<Mox_HL::DANGameStage> mstage; // the current one
    Ref<Mox_HL::LoopMain> loopmain;
    Ref<DANAudioMananer> audiomanager; // from the template, as the next one
    Ref<DANSocketMain> socketmain;

protected:
    void Listen(bool on) override;
    void OnUpdate() override;
    void OnClear() override;

private:
    void GameMainInit(const Shared<RoomData>& room);
    void PlayMusic(const std::string& name); // round and round
    void OnAvatar(const Ref<Ai>& ai);
    void AskForSeat();
    Routine IAddRobot(double wait);

    void CheckNewStage(unsigned index);
    void OnStageLoadComplete(bool isThere);
    void OnStageGenerateComplete(bool stands);
    void OnRole();
    void OnChangeState(const Mox_HL::GameState& state, const Any& data);
    void StartStage();
    void OnCounted();
    void CountPlayingTime(int seconds);
    void SetGameTime(int seconds); // when more are left
    void EndStage();

    // -- The podium; DANGameOver.cpp -----------------------------------------------------------------------------------
    void LoadOverScene();
    void OnOverScene(const Shared<CustomScenesData>& scene);
    void ShowOver();
    void SetWinnerSeat();
    std::optional<Vector3> PlaceOnPodium(const std::string& userId) const; // none: not on it
    bool StandOnPodium(const std::string& userId, RoleBase& avatar) const;
    void StandOnPodium(Ai& ai);

    static inline PerWorld<Ref<DANGameMain>> instance;
    Shared<RoomData> roomData;
    Ref<Mox_HL::MoxGameStateManager> mstatemanager;
    std::string music_;     // the name of what is to play
    Retry asking_{this, 3}; // for a seat
    bool areShown_ = false;
    unsigned curstageindex = 0;
    bool createrole = false, gamebegain = false; // the stage stands here; all have loaded it
    std::optional<Begun> startedAt_;             // the stage, by the server
    StepTimer count_, playing_;                  // to the start; to its end
    std::vector<Callback<>> untold_;
    std::set<std::string> crossed_;
    bool isThrough_ = false; // the user, as the server has told them
    int outsAsked_ = 0;      // how often they have said that they are out, without an answer
    int crossnum = 0, gametime = 0;
    Protos::EStageFinishPush estagefinish;
    HDictionary<std::string, Shared<DanEScore>> curEggScore;
    Ref<Mox_HL::MoxScene> moverscene;
    HeldCamera camera_;                  // at the podium
    Map<std::string, Ref<Node>> showais; // the bodies on the podium, but for the user's own
};

} // namespace DANGame
