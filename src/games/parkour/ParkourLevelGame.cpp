/*
 * Runs one level, from the request for the user's stages to the result. Prepare asks the API,
 * OnStages settles the level and loads the scene, Build lays the pieces end to end, and Begin lets
 * the user run. The check points of the pieces then start the clock at the second piece and finish
 * the run at the last. A run's state is in isStart, startTime and starCount. Another level isn't
 * laid in place: SelectStage leaves the room and enters it again.
 */
#include "games/parkour/ParkourLevelGame.h"

#include "config/tables/CfgManager.h"
#include "games/parkour/ParkourGameEvent.h"
#include "games/parkour/ParkourGameMap.h"
#include "games/parkour/ParkourProxy.h"
#include "games/parkour/ParkourTrack.h"
#include "games/parkour/ParkourUserStagesData.h"
#include "hub/HomeController.h"
#include "proto/records/RoomData.h"
#include "room/GameProcedure.h"
#include "room/RoomDoors.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(ParkourLevelGame, ParkourGame)

Ref<ParkourLevelGame> ParkourLevelGame::Running() {
    return GameProcedure::GetInstance()->RunningGame().As<ParkourLevelGame>();
}

// -- The course --------------------------------------------------------------------------------------------------------

void ParkourLevelGame::Prepare() {
    // The scene has to wait for this answer, as Pieces() reads the row of curStage.
    ParkourProxy::GetRoomPaokuStage(
        {this, &ParkourLevelGame::OnStages},
        {this, [this](const Json& reply) { Fail(reply["message"].AsText()); }});
}

void ParkourLevelGame::OnStages(const Shared<ParkourUserStagesData>& stages) {
    stagesData = stages;
    wasChosen_ = !roomData->stageId.empty();
    const int last = int(CfgManager::Instance().dic_vantor_paoku_stage.size());
    // A chosen level is taken as it is, while the API's is kept within the table: with 20 levels,
    // 21 becomes 20. The inner max is for an empty table, since std::clamp needs an upper bound
    // that isn't below the lower one.
    curStage = wasChosen_ ? engine::ToInt(roomData->stageId)
                          : std::clamp(engine::ToInt(stages->stage_id), 1, std::max(last, 1));
    // The id goes into a copy, so whoever else holds the old record doesn't see it change.
    roomData = Clone(roomData);
    roomData->stageId = ToText(curStage); // the server hears it
    LoadScene();
}

std::vector<std::string> ParkourLevelGame::Pieces() const {
    const auto* row = CfgManager::Instance().dic_vantor_paoku_stage.Get(curStage);
    std::vector<std::string> pieces;
    // A repeated id counts once, for loading and for Build: "1,4,4,2" gives a course of 1, 4, 2.
    // Without a row there are too few pieces, and Build fails.
    for (const auto& id : engine::Split(row ? std::string((*row)->piece_ids) : "", ","))
        if (std::ranges::find(pieces, id) == pieces.end())
            pieces.push_back(id);
    return pieces;
}

void ParkourLevelGame::Build() {
    constexpr std::size_t Fewest = 3;       // the start, where the clock begins, and the goal
    constexpr Vector3 First = {10, 10, 10}; // where saved rooms have placed the scenery around it
    const auto pieces = Pieces();
    if (pieces.size() < Fewest || !map->HasAll(pieces))
        return Fail("");
    for (const auto& id : pieces) {
        auto track = CreateTrack(id);
        // The first piece is placed by its own node, every later one by its start point, which
        // comes to lie on the end of the piece before.
        tracks_.empty() ? track->ThisNode().SetPosition(First)
                        : track->SetPosByStartPoint(tracks_.back()->EndPos());
        tracks_.push_back(track);
    }
    Join(tracks_[0]);
}

// -- The run -----------------------------------------------------------------------------------------------------------

void ParkourLevelGame::Begin() {
    Watcher::Dispatch(ParkourGameEvent::Start, stagesData, wasChosen_);
    Start();
}

void ParkourLevelGame::Start() {
    isStart = true;
    SetPlayerControl(true);
}

void ParkourLevelGame::End() {
    isStart = false;
    startTime.reset();
    SetPlayerControl(false);
    Watcher::Dispatch(ParkourGameEvent::End, 0);
}

void ParkourLevelGame::UpdateCheckPoint(const Ref<ParkourTrack>& track) {
    // Build has insisted on three pieces, so tracks_[1] exists and isn't the last one.
    const auto &firstTrack = tracks_[1], &endTrack = tracks_.back();
    if (track == firstTrack)
        StartStage();
    else if (track == endTrack)
        Pass();
}

void ParkourLevelGame::StartStage() {
    startTime = Clock::SinceStart();
    Watcher::Dispatch(ParkourGameEvent::StartStage);
}

std::optional<int> ParkourLevelGame::UseTime() const {
    if (!startTime)
        return std::nullopt;
    // The clock counts seconds; the cast cuts off the rest, so 12.345 becomes 1234.
    return int((Clock::SinceStart() - *startTime) * 100);
}

// Who falls after the run is over comes back to its end.
void ParkourLevelGame::Death() {
    if (!isStart)
        return PutOnto(tracks_.back());
    // Each fall costs a star, but one is left: 3, 2, 1, 1. startTime isn't touched here.
    starCount = std::max(starCount - 1, 1);
    PutOnto(tracks_[0]);
}

void ParkourLevelGame::Pass() {
    if (!isStart)
        return;
    if (!startTime) // testers may pass at once
        StartStage();
    // Has to be read before End(), which empties startTime.
    const int useTime = *UseTime();
    // Takes this run's stars and gives the next run its three.
    const int stars = std::exchange(starCount, 3);
    End();
    // Comes before the event, so that pages which hear of the pass find it in stagesData.
    KeepResult(stars, useTime);
    Watcher::Dispatch(ParkourGameEvent::Pass, ToText(curStage), useTime, stars);
    LeaveQuestion::GameIsOver(); // last: whoever was called elsewhere goes now
}

void ParkourLevelGame::KeepResult(int stars, int useTime) {
    const std::string stage = ToText(curStage);
    for (const auto& known : stagesData->stage_list)
        if (known && known->stage_id == stage) {
            known->star = std::max(known->star, stars);
            known->use_time = useTime;
            break;
        }
    // Only passing the highest open level opens another. With 5 open, passing 4 ends here, while
    // passing 5 makes stage_id 6 and adds an entry without stars.
    if (stagesData->stage_id != stage)
        return;
    auto next = Create<ParkourUserStageData>();
    next->stage_id = stagesData->stage_id = ToText(curStage + 1);
    stagesData->stage_list.push_back(next);
}

void ParkourLevelGame::Restart() {
    End();
    // The pieces must forget the user. Otherwise the second one wouldn't report them again, and
    // the clock wouldn't start.
    for (const auto& track : tracks_)
        track->Reset();
    Watcher::Dispatch(ParkourGameEvent::Reset);
    PutAlone(tracks_[0]);
    Start();
}

void ParkourLevelGame::SelectStage(int stage) {
    auto room = Clone(roomData);
    room->stageId = ToText(stage);
    HomeController::GetInstance()->BackHome1([room] { // this game is gone then
        ::SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
        RoomDoors::Enter(room);
    });
}
