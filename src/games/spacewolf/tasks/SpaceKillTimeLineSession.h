// SpaceKillTimeLineSession: what scripts of timelines know of the game on the starship, and what they want to hear of it.
#pragma once

#include "core/Singleton.h"

ENUM(SpaceKillGameState, Ready, Start, Win, Fail)

class SpaceKillTimeLineSession final : public CSingletion<SpaceKillTimeLineSession> {
    DESCRIBED(SpaceKillTimeLineSession)

    SpaceKillGameState gameState{};
    Callback<> OnStartNew, OnReportDead;

    void StartNewRun() { OnStartNew(); }
    void ReportDeadRun() { OnReportDead(); }
};
