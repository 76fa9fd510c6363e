// MatchState: how far a party match is, for walks of the tour:
//
//   tour.Until(MatchIs(GameState::Playing), "the stage doesn't begin");
#pragma once

#include "games/module/MoxGameStateManager.h"
#include "games/stage/DANGameMain.h"

inline auto MatchIs(Mox_HL::GameState state) {
    return [=] {
        auto match = DANGame::DANGameMain::Instance();
        return match && match->GetStateManager() &&
               match->GetStateManager()->StateAskedFor() == state;
    };
}
