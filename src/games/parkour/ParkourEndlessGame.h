// ParkourEndlessGame: parkour without an end. Each piece that the user reaches is a level, and brings another one ahead; a
// fall ends the run. From there they can go on, or begin anew.
#pragma once

#include "games/parkour/ParkourDraw.h"
#include "games/parkour/ParkourGame.h"

#include <deque>

class ParkourEndlessGame final : public ParkourGame {
    DESCRIBED(ParkourEndlessGame)

    static Ref<ParkourEndlessGame> Running(); // none in other rooms

    int CurLevel() const { return curLevel; }
    void Start(); // also goes on after a fall, from the last piece
    void Restart() override;

    MSceneType GameMode() const override { return MSceneType::EndlessParkour; }

protected:
    std::vector<std::string> Pieces() const override;
    void Build() override;
    void Begin() override;
    void UpdateCheckPoint(const Ref<ParkourTrack>& track) override;
    void Death() override;

private:
    Routine PreLoadAllTracks();
    void Offer(const std::string& pieceId);
    void OpenCourse();
    void ShowTrack(const std::string& pieceId);
    void HideOldest();

    std::string startPiece_;
    Map<std::string, Ref<ParkourTrack>> allTrackDict; // each piece once, most of them hidden
    std::deque<std::string> trackQueue;               // the shown ones, the oldest first
    ParkourDraw draw_;
    Ref<ParkourTrack> lastArriaveTrack, lastTrack; // reached, and shown
    int curLevel = 0;
};
