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
#include "room/RoomKind.h"

void GameClasses::Parkour() {
    engine::RegisterTypes<UIParkourGameController, UIParkourGameView, ParkourPassResult,
                          ParkourRankingList, ParkourSelectLevel, ParkourLevelButton>();
    engine::RegisterTypes<ParkourProxy>();
    RoomKind run{.enter = &GameProcedure::Enter, .isCourse = true, .people = RoomKind::Placed};
    run.game = &GameBase::Make<ParkourEndlessGame>;
    RoomKind::Add(MSceneType::EndlessParkour, run);
    run.game = &GameBase::Make<ParkourLevelGame>;
    run.isAlone = true;
    RoomKind::Add(MSceneType::LevelParkour, run);
}
