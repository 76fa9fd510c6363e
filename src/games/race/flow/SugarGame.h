// SugarGame: the obstacle race: all run over a course, those who reach its end in time go on to the next one. The server says
// who is through and when a stage begins and ends; this loads the courses, keeps what it says, and has the pages show it.
#pragma once

#include "core/util/Latest.h"
#include "games/framework/StepTimer.h"
#include "net/Begun.h"
#include "room/GameBase.h"

class Ai;
class CustomSceneInfo;
class CustomScenesData;
class RefreshSceneSpawn;
class SceneDetailInfo;
class SugarGameData;
class SugarGameMap;
class SugerPlayer;
namespace Mox_HL {
class MoxScene;
}
namespace Protos {
struct MStageFinishPush;
}

class SugarGame final : public GameBase {
    DESCRIBED(SugarGame)

    static Ref<SugarGame> Running(); // none in other rooms
    static Ref<SugerPlayer> Racer(); // the user's; none before it is made

    Ref<RefreshSceneSpawn> mScene;
    Shared<SugarGameData> GameInfo;
    Shared<CustomSceneInfo> mCustomSceneInfo; // of the course, like the next two
    Shared<SceneDetailInfo> SceneDetail;
    Ref<SugarGameMap> GameMap;
    bool loadingScene = false;

    // -- After a stage, for the pages ------------------------------------------------------------------------------------
    void ToNextScene();      // after the last one it leads to the end
    void ToFailSettlement(); // the user is out, and sees how it ended
    void NextGame();         // in the same room
    void LeaveGame();

    // -- The start -------------------------------------------------------------------------------------------------------
    void ReadyRequest();
    static Vector3 GetSitOffset(unsigned sit); // five in a row
    Vector3 GetSitPos(unsigned sit) const;
    Quaternion GetSitRot() const;
    void OnReadyPopViewEnd(); // everybody may run

    void AIReload(); // all others stand up

    // What analytics hears of the race: its stage, and whether it is a small one.
    Json AboutStage() const;

    // -- Its life --------------------------------------------------------------------------------------------------------
    MSceneType GameMode() const override { return MSceneType::SugarRun; }
    bool OpensRoom() const override { return false; } // each course opens one
    void Init(const Shared<Protos::RoomInfo>& roomInfo) override;
    void Shutdown() override;
    bool CheckCanLeave() override { return true; }
    void Update() override;
    void RestoreGame(const Shared<Protos::RoomInfo>& roomInfo) override;

    // -- What the server says ----------------------------------------------------------------------------------------------
    void ReadyResponse(const Any& response) override;
    void ReadyPush(const Any& push) override;
    void FinishPush(const Any& push) override;
    void StageStart(const Any& push) override;
    void StageCrossResponse(const Any& response) override;
    void StageCrossPush(const Any& push) override;
    void StageEndPush(const Any& push) override;
    void AddRobot(const Any& push) override;

private:
    void Listen(bool on) override;
    // -- From course to course, in SugarGameStages.cpp -------------------------------------------------------------------
    void LoadStage(void (SugarGame::*built)());
    void Build(const Shared<CustomScenesData>& scene, void (SugarGame::*built)());
    void StageRefused(const std::string& why);
    void TakeStageAway();
    void ForgetStage();
    void ShowLoading(bool isComplete) const;
    void InitGameMap() { ReadyRequest(); }
    void InitPlayer();
    void OnAvatar();
    void InitGameComplete();
    void ReloadGameMap();
    void OnCourse();
    void BeginStage();
    void CountDown();
    void OnCameraMoveEnd(const std::string& lineName);

    void OnLinkLost(); // in SugarGameRestore.cpp, as the next two
    void CatchUp(const Shared<SugarGameData>& now, const std::optional<Begun>& lost, double age);
    void MissedTheEnd();

    void ShowCount() const;
    void OnPlayerDeath();
    void OnPlayerEnd();
    void TakeSeat(unsigned sit);
    void IsThrough(unsigned place, unsigned time); // the user
    static void GetRoomData(const std::string& roomId);
    static void Tell(const char* event, const Json& properties);

    void ShowRacers() const;

    // -- Robots, in SugarGameRobots.cpp ------------------------------------------------------------------------------------
    void OnAiCreate(const Ref<Ai>& avatar);
    void SeatRobot(const std::string& robotId) const;
    void StartRobot();
    void SetOut(const std::string& robotId) const;
    void DropRobots(const Protos::MStageFinishPush& push);

    Ref<Mox_HL::MoxScene> stage_;
    Ref<Node> place_;               // where it stands
    Callback<> LoadSceneCompleteCb; // a stage that has begun before its course was there
    int onCourse_ = 0;              // the one that stands there, as CurSceneIndex counts them
    bool isUpdateRank = false;      // a stage runs
    float curinterval = 0;
    Latest course_{this};
    static constexpr float LearnedStart = 0.5f; // seconds into a stage
    StepTimer robotsSetOut_, count_;
    StepTimer asking_;          // for a place in the race, or whether the user is through
    std::optional<Begun> lost_; // the link; none while it is there
    std::optional<Begun> woke_; // the phone; none once the room's record has come
    StepTimer late_;            // a start that waits for that
};
