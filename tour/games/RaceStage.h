// RaceStage: how far the user is in the obstacle race, for walks of the tour. Its stages count from 1.
#pragma once

#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/flow/SugarGameMap.h"

inline bool HasBegun(unsigned stage) {
    auto race = SugarGame::Running();
    return race && race->GameInfo && race->GameInfo->Round == stage && !race->loadingScene &&
           race->GameMap && !Node::FindInWorld("StartObstacle");
}
inline bool IsThrough(unsigned stage) {
    auto self = SugarGame::Running()->GameInfo->GetSelf();
    return self && self->HasCrossed(stage);
}
