#include "games/Classes.h"

#include "games/parkour/ParkourEndlessGame.h"
#include "games/parkour/ParkourLevelGame.h"
#include "games/parkour/ParkourProxy.h"
#include "games/parkour/pages/ParkourPassResult.h"
#include "games/parkour/pages/ParkourRankingList.h"
#include "games/parkour/pages/ParkourSelectLevel.h"
#include "games/parkour/pages/UIParkourGameController.h"
#include "games/parkour/pages/UIParkourGameView.h"
#include "room/GameProcedure.h"

void GameClasses::Parkour() {
    engine::RegisterTypes<UIParkourGameController, UIParkourGameView, ParkourPassResult,
                          ParkourRankingList, ParkourSelectLevel, ParkourLevelButton>();
    engine::RegisterTypes<ParkourProxy>();
    GameProcedure::AddGame(MSceneType::EndlessParkour,
                           []() -> Ref<GameBase> { return Create<ParkourEndlessGame>(); });
    GameProcedure::AddGame(MSceneType::LevelParkour,
                           []() -> Ref<GameBase> { return Create<ParkourLevelGame>(); });
}
