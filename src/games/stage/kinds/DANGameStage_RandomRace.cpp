#include "games/stage/kinds/DANGameStage_RandomRace.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "components/framework/SceneElement.h"
#include "config/tables/CfgManager.h"
#include "games/module/MoxScene.h"
#include "games/stage/DANGameModel.h"
#include "games/stage/kinds/RandomRaceTrack.h"
#include "player/PlayerController.h"
#include "scene/document/CustomScenesData.h"

#include <algorithm>

namespace Mox_HL {

DESCRIBE(DANGameStage_RandomRace, DANGameStage)

// -- The pieces --------------------------------------------------------------------------------------------------------

std::vector<std::string> DANGameStage_RandomRace::Pieces() const {
    std::vector<std::string> pieces;
    for (const std::string& id : Room().ScenePiece)
        if (std::ranges::find(pieces, id) == pieces.end())
            pieces.push_back(id);
    return pieces;
}

void DANGameStage_RandomRace::OnCustomSceneElements(
    const Callback<bool, List<Shared<ElementData>>>& go) {
    go_ = go;
    parkourMap = Create<ParkourGameMap>();
    const auto pieces = Pieces();
    loading_ = pieces.size();
    if (pieces.empty())
        return go(false, {});
    for (const auto& id : pieces) {
        const auto* row = CfgManager::Instance().dic_vantor_scene_piece.Get(id);
        std::string file = row ? std::string((*row)->piece_json) : "";
        Callback<bool> came(this, [=, this](bool isThere) { OnPiece(id, file, isThere); });
        file.empty() ? came(false) : DownLoadController::GetInstance()->DownJsonFile(file, came);
    }
}

void DANGameStage_RandomRace::OnPiece(const std::string& pieceId, const std::string& file,
                                      bool isThere) {
    auto text = isThere ? ResourceManager::GetInstance()->GetJsonFileText(file) : Text();
    auto json = Json::Parse(std::string(text));
    if (auto piece = json ? engine::FromJson<CustomScenesData>(*json) : nullptr)
        parkourMap->AddSceneData(pieceId, *piece);
    if (!parkourMap->Track(pieceId)) {
        Log::Error("the piece " + pieceId + " of a course can't be loaded");
        hasFailed_ = true;
    }
    if (--loading_ == 0)
        go_(!hasFailed_, parkourMap->allElementDatas);
}

void DANGameStage_RandomRace::OnLoadGenerate() {
    unsigned chance = 17;
    for (const auto& id : Pieces())
        for (char letter : id + ".")
            chance = chance * 31 + unsigned(letter);
    for (const auto& id : Pieces()) {
        auto element = mscene->CreateElement(parkourMap->Track(id));
        if (!element)
            throw Error("the piece " + id + " of a course has no model");
        element->ThisNode().SetName(id);
        auto track = element->ThisNode().Add<RandomRaceTrack>();
        track->Begin(this, chance + unsigned(tracks_.size()));
        if (!tracks_.empty())
            track->SetPosByStartPoint(tracks_.back()->EndPos());
        tracks_.push_back(track);
    }
    reviveTrack = tracks_[0];
    UpdateCurTrack(reviveTrack);
}

DANGameStage::Seat DANGameStage_RandomRace::SeatPoint(const DANGameUserData& user) const {
    return {SeatBeside(tracks_[0]->BornPos(), user.Sit), 0};
}

// -- On the way --------------------------------------------------------------------------------------------------------

void DANGameStage_RandomRace::UpdateCheckPoint(const Ref<RandomRaceTrack>& track) {
    reviveTrack = track;
    if (IsGoal(*track))
        AskToCross();
}

void DANGameStage_RandomRace::UpdateCurTrack(const Ref<RandomRaceTrack>& track) {
    constexpr float Below = 8;
    if (!deadLine) {
        deadLine = Create<Node>("DeathLine", stagenode)->Add<RandomRaceDeadLine>();
        deadLine->game = this;
    }
    deadLine->ThisNode().SetPosition(
        {0, std::min(track->StartPos().y, track->EndPos().y) - Below, 0});
}

void DANGameStage_RandomRace::Death() {
    auto avatar = OwnPlayer();
    if (!avatar)
        return;
    avatar->ClearAllForce();
    reviveTrack->SetPlayerToBornPos();
    avatar->PlayEffect("tx001", 1, {0, -1.1f, 0});
}

} // namespace Mox_HL
