/*
 * Registers the types of the obstacle race with the engine, then enters SugarRun in RoomKind with
 * the settings for its rooms.
 */
#include "games/Classes.h"

#include "games/race/SugarAutoRotate.h"
#include "games/race/flow/SugarCommads.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/pages/CountDown.h"
#include "games/race/pages/SugarPanels.h"
#include "games/race/pages/SugarPersonRewardPanel.h"
#include "games/race/pages/SugarRobotPanel.h"
#include "games/race/pages/UISugarController.h"
#include "games/race/pages/UISugarLoadView.h"
#include "games/race/pages/UISugarView.h"
#include "room/GameProcedure.h"
#include "room/RoomKind.h"

void GameClasses::Race() {
    // Another page, command or component of the race that needs registering belongs in one of
    // these lists.
    engine::RegisterTypes<UISugarController, UISugarModel, UISugarView>();
    engine::RegisterTypes<UISugarLoadView, SugarReadyPanel, SugarGameStartPopPanel, SugarPassPanel,
                          CountDown, SugarPersonRewardPanel, SugarRobotPanel>();
    engine::RegisterTypes<MPrepareResponseCommand, MPreparePushCommand, MGameStartPushCommand,
                          MStageStartPushCommand, MStageCrossResponseCommand,
                          MStageCrossPushCommand, MStageFinishPushCommand, MRobotCreatePushCommand,
                          MGameFinishPushCommand>();
    engine::RegisterTypes<SugarAutoRotate>();
    // Functions are handed over here, not called, so no race is made yet. The robots' panel is
    // given as text, which the compiler doesn't compare with the class registered above: whoever
    // renames one has to change the other.
    RoomKind::Add(MSceneType::SugarRun, {.enter = &GameProcedure::Enter,
                                         .game = &GameBase::Make<SugarGame>,
                                         .isCourse = true,
                                         .robots = "SugarRobotPanel",
                                         .lacks = RoomKind::NotInMatches | RoomButtons::Top,
                                         .people = RoomKind::Moved,
                                         .hasCards = false,
                                         .back = RoomKind::Restored});
}
