/*
 * Registers the types behind a match's pages with the engine, in one call for each page: match,
 * loading, game and over. Each call starts with the page's controller, view and form, and the
 * helpers follow.
 */
#include "games/Classes.h"

#include "games/module/SpriteCountTime.h"
#include "games/stage/DANStageSettlementScene.h"
#include "games/stage/pages/DANGameForm.h"
#include "games/stage/pages/DANGameMapItem.h"
#include "games/stage/pages/DANLoadSceneForm.h"
#include "games/stage/pages/DANMatchForm.h"
#include "games/stage/pages/DANMatchScene.h"
#include "games/stage/pages/DANOverForm.h"
#include "games/stage/pages/DANPages.h"
#include "games/stage/pages/DanStagePanels.h"
#include "games/stage/pages/DanStageSettelment.h"

void GameClasses::StagePages() {
    engine::RegisterTypes<DANMatchController, DANMatchView, DANMatchForm, DANMatchScene>();
    engine::RegisterTypes<DANLoadSceneController, DANLoadSceneView, DANLoadSceneForm,
                          DANGame::DANGameMapItem>();
    // The largest group, since the game page has its panels as types of their own. SpriteCountTime
    // is among them because DANGameForm holds one as its clock.
    engine::RegisterTypes<DANGameController, DANGameView, DANGameForm, DanRaceView, DanWatcherView,
                          DanStageEventView, DanStageSettelment, DanSettlementBar,
                          DANStageSettlementScene, SpriteCountTime>();
    engine::RegisterTypes<DANOverController, DANOverView, DANOverForm>();
}
