#include "games/parkour/ParkourEndlessGame.h"

#include "config/tables/CfgManager.h"
#include "engine/scene/Frame.h"
#include "games/parkour/ParkourGameEvent.h"
#include "games/parkour/ParkourGameMap.h"
#include "games/parkour/ParkourTrack.h"
#include "room/GameProcedure.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(ParkourEndlessGame, ParkourGame)

constexpr int StartPiece = 100; // a piece's type; those from here on are never drawn
constexpr std::size_t Ahead = 2, Behind = 2;

static int TypeOf(const CFG_vantor_scene_piece& row) { return engine::ToInt(row.piece_type); }

Ref<ParkourEndlessGame> ParkourEndlessGame::Running() {
    return GameProcedure::GetInstance()->RunningGame().As<ParkourEndlessGame>();
}

// -- The course --------------------------------------------------------------------------------------------------------

std::vector<std::string> ParkourEndlessGame::Pieces() const {
    std::vector<std::string> pieces;
    for (const auto& [id, row] : CfgManager::Instance().dic_vantor_scene_piece)
        if (TypeOf(*row) <= StartPiece)
            pieces.push_back(id);
    return pieces;
}

void ParkourEndlessGame::Build() { GameProcedure::GetInstance()->StartRoutine(PreLoadAllTracks()); }

void ParkourEndlessGame::Offer(const std::string& id) {
    const auto& row = **CfgManager::Instance().dic_vantor_scene_piece.Get(id);
    const std::string difficulty = row.piece_difficulty;
    if (TypeOf(row) == StartPiece && startPiece_.empty())
        startPiece_ = id;
    else if (TypeOf(row) < StartPiece && !difficulty.empty() && difficulty != "z")
        draw_.Add(id, difficulty);
}

// One in each frame. One can play without some of them.
Routine ParkourEndlessGame::PreLoadAllTracks() {
    for (const auto& id : Pieces()) {
        if (!map->Track(id))
            continue;
        auto create = [&] {
            auto track = allTrackDict[id] = CreateTrack(id);
            track->ThisNode().SetActive(false);
        };
        if (engine::Guarded("building a piece of a parkour course", create))
            Offer(id);
        else
            Destroy(parkourRootObj->FindDeep(id)); // what stands of it
        co_await NextFrame();
    }
    if (startPiece_.empty() || draw_.Count() < ParkourDraw::Fewest)
        co_return Fail("");
    OpenCourse();
    Join(lastArriaveTrack);
}

void ParkourEndlessGame::OpenCourse() {
    allTrackDict[startPiece_]->SetPosByStartPoint({});
    ShowTrack(startPiece_);
    lastArriaveTrack = lastTrack;
    for (std::size_t ahead = 0; ahead < Ahead; ++ahead)
        ShowTrack(draw_.GetRandomTrackId(curLevel));
}

void ParkourEndlessGame::ShowTrack(const std::string& pieceId) {
    auto track = allTrackDict[pieceId];
    if (lastTrack)
        track->SetPosByStartPoint(lastTrack->EndPos());
    track->Reset();
    track->DoRandom();
    track->ThisNode().SetActive(true);
    trackQueue.push_back(pieceId);
    lastTrack = track;
}

void ParkourEndlessGame::HideOldest() {
    allTrackDict[trackQueue.front()]->ThisNode().SetActive(false);
    trackQueue.pop_front();
}

// -- The run -----------------------------------------------------------------------------------------------------------

void ParkourEndlessGame::Begin() {
    lastArriaveTrack->Reset(); // so that it tells once more that the user stands there
    Start();
}

void ParkourEndlessGame::Start() {
    Toast("游戏开始");
    isStart = true;
    SetPlayerControl(true);
}

void ParkourEndlessGame::UpdateCheckPoint(const Ref<ParkourTrack>& track) {
    lastArriaveTrack = track;
    ++curLevel;
    ShowTrack(draw_.GetRandomTrackId(curLevel));
    if (trackQueue.size() > Ahead + Behind + 1)
        HideOldest();
}

void ParkourEndlessGame::Death() {
    const bool hasRun = std::exchange(isStart, false);
    if (hasRun)
        SetPlayerControl(false); // first: whoever was carried is put beside the other
    PutOnto(lastArriaveTrack);
    if (!hasRun)
        return;
    Toast("游戏结束");
    Watcher::Dispatch(ParkourGameEvent::End, curLevel);
    LeaveQuestion::GameIsOver(); // last: whoever was called elsewhere goes now
}

void ParkourEndlessGame::Restart() {
    while (!trackQueue.empty())
        HideOldest();
    lastTrack = nullptr;
    curLevel = 0;
    OpenCourse();
    PutAlone(lastArriaveTrack);
    Start();
}
