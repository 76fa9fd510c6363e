// The robots of the obstacle race, as all clients see them.
#include "engine/data/Encode.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/robots/RobotPlayRecordManager.h"
#include "games/race/robots/SugarRobotManager.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/sugarman.pb.h"
#include "scene/document/SceneDetailInfo.h"

static auto Robots() { return SugarRobotManager::Instance(); }

void SugarGame::AddRobot(const Any& push) {
    Robots()->CreatePlayRobot(push.As<Protos::MRobotCreatePush>());
    Tell("enter_robot_obr_game", AboutStage());
}

static Result<Protos::PlayerPathRecord> Read(const std::string& line) {
    auto bytes = engine::FromBase64(line);
    return bytes ? Protos::PlayerPathRecord::Parse(*bytes) : std::unexpected(bytes.error());
}

// Robots never tell where they are, so each client seats them. People who play tell it themselves.
void SugarGame::SeatRobot(const std::string& robotId) const {
    auto robot = AiController::GetInstance()->GetAi(robotId);
    // Robots that run by a record have isSugarAni, too.
    const bool hasRun = Robots()->RobotPathDic().contains(robotId);
    if (!robot || !mScene || (robot->isSugarAni && !hasRun))
        return;
    if (auto user = GameInfo->GetUser(robotId))
        robot->PutTo(GetSitPos(user->Sit), GetSitRot().Angles().y);
}

// Avatars may come before or after the course.
void SugarGame::OnAiCreate(const Ref<Ai>& avatar) {
    if (!mScene)
        return; // AIReload seats them when the course is there
    ShowRacers();
    SeatRobot(avatar->AiUserId);
    if (isUpdateRank && !robotsSetOut_.IsRunning())
        SetOut(avatar->AiUserId);
}

void SugarGame::StartRobot() {
    for (const auto& [robotId, lines] : Robots()->RobotPathDic())
        SetOut(robotId);
}

// It runs as somebody has run this course before.
void SugarGame::SetOut(const std::string& robotId) const {
    auto robot = AiController::GetInstance()->GetAi(robotId);
    const auto* lines = Robots()->RobotPathDic().Get(robotId);
    const std::string* line =
        lines && SceneDetail ? lines->Get(std::string(SceneDetail->scene_id)) : nullptr;
    if (!robot || Robots()->taotai.contains(robotId) || !line || line->empty())
        return;
    if (auto path = Read(*line))
        RobotPlayRecordManager::Instance()->AddRecordPlay(
            robot, path->SyncUserPositions, GameInfo->StageBegan.Since() - LearnedStart);
    else
        Log::Error("the run of the robot " + robotId + " can't be read");
}

void SugarGame::DropRobots(const Protos::MStageFinishPush& push) {
    for (const auto& [robotId, lines] : Robots()->RobotPathDic()) {
        if (push.StageCrossUsers.contains(robotId) || !Robots()->taotai.insert(robotId).second)
            continue;
        if (auto robot = AiController::GetInstance()->GetAi(robotId))
            robot->ThisNode().SetActive(false);
    }
}
