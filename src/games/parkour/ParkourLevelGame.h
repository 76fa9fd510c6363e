// ParkourLevelGame: parkour over levels, each a course that is always the same. Its clock runs from the second piece to the
// last one; who falls begins again at the start, with fewer stars. Whoever gets through opens the next level.
#pragma once

#include "games/parkour/ParkourGame.h"

class ParkourUserStagesData;

class ParkourLevelGame final : public ParkourGame {
    DESCRIBED(ParkourLevelGame)

    static Ref<ParkourLevelGame> Running(); // none in other rooms

    int curStage = 1;
    Shared<ParkourUserStagesData> stagesData; // the user's levels, this run's result included

    // -- For the pages -----------------------------------------------------------------------------------------------
    void SelectStage(int stage); // goes there: out of the room, and in again
    void NextStage() { SelectStage(curStage + 1); }
    void Pass(); // the user is through
    void Restart() override;

    // So far, in hundredths of a second; none while the clock stands.
    std::optional<int> UseTime() const;

    MSceneType GameMode() const override { return MSceneType::LevelParkour; }

protected:
    void Prepare() override;
    std::vector<std::string> Pieces() const override;
    void Build() override;
    void Begin() override;
    void UpdateCheckPoint(const Ref<ParkourTrack>& track) override;
    void Death() override;

private:
    void OnStages(const Shared<ParkourUserStagesData>& stages);
    void Start();
    void End();
    void StartStage(); // the clock runs
    void KeepResult(int stars, int useTime);

    List<Ref<ParkourTrack>> tracks_; // in their order
    bool wasChosen_ = false;         // on the page of levels
    int starCount = 3;
    std::optional<double> startTime; // in Clock::SinceStart(), while the clock runs
};
