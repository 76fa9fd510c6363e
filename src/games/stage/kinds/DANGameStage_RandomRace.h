// DANGameStage_RandomRace: a course of pieces that the server draws for each match. Whoever falls begins again at the piece
// that they have reached; whoever reaches the last one is through.
#pragma once

#include "games/parkour/ParkourGameMap.h"
#include "games/stage/DANGameStage.h"

namespace Mox_HL {

class RandomRaceTrack;

class DANGameStage_RandomRace final : public DANGameStage {
    DESCRIBED(DANGameStage_RandomRace)

    // -- For the pieces and what is below them -----------------------------------------------------------------------
    bool IsGoal(const RandomRaceTrack& track) const { return tracks_.back().Get() == &track; }
    void UpdateCheckPoint(const Ref<RandomRaceTrack>& track); // the user has come so far
    void UpdateCurTrack(const Ref<RandomRaceTrack>& track);   // and is there now
    void Death();

protected:
    void OnCustomSceneElements(const Callback<bool, List<Shared<ElementData>>>& go) override;
    void OnLoadGenerate() override;
    void OnPlayerCrossed(const std::string& userId) override { HidePlayer(userId); }
    Seat SeatPoint(const DANGameUserData& user) const override;

private:
    std::vector<std::string> Pieces() const; // each once
    void OnPiece(const std::string& pieceId, const std::string& file, bool isThere);

    Ref<class RandomRaceDeadLine> deadLine;
    Shared<ParkourGameMap> parkourMap;
    List<Ref<RandomRaceTrack>> tracks_; // in their order
    Ref<RandomRaceTrack> reviveTrack;
    std::size_t loading_ = 0;
    bool hasFailed_ = false;
    Callback<bool, List<Shared<ElementData>>> go_;
};

} // namespace Mox_HL
