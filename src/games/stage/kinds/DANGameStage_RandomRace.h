// DANGameStage_RandomRace: a course of pieces that the server draws for each match. Whoever falls begins again at the piece
// that they have reached; whoever reaches the last one is through.
#pragma once

#include "games/parkour/ParkourGameMap.h"
#include "games/stage/DANGameStage.h"

class ParkourDeadLine;
class ParkourTrack;

namespace Mox_HL {

class DANGameStage_RandomRace final : public DANGameStage {
    DESCRIBED(DANGameStage_RandomRace)

protected:
    void Listen(bool on) override;
    void OnCustomSceneElements(const Callback<bool, List<Shared<ElementData>>>& go) override;
    void OnLoadGenerate() override;
    void OnPlayerCrossed(const std::string& userId) override { HidePlayer(userId); }
    Seat SeatPoint(const DANGameUserData& user) const override;

private:
    std::vector<std::string> Pieces() const;               // each once
    void UpdateCheckPoint(const Ref<ParkourTrack>& track); // the user has come so far
    void UpdateCurTrack(const Ref<ParkourTrack>& track);   // the user is on this one now
    void Death();

    Ref<ParkourDeadLine> deadLine;
    Shared<ParkourGameMap> parkourMap;
    List<Ref<ParkourTrack>> tracks_; // in their order
    Ref<ParkourTrack> reviveTrack;
};

} // namespace Mox_HL
