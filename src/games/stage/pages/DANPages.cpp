#include "games/stage/pages/DANPages.h"

DESCRIBE(DANMatchView, GamePageView)
DESCRIBE(DANLoadSceneView, GamePageView)
DESCRIBE(DANGameView, GamePageView)
DESCRIBE(DANOverView, GamePageView)
DESCRIBE(DANMatchController, GamePageController)
DESCRIBE(DANLoadSceneController, GamePageController)
DESCRIBE(DANGameController, GamePageController)
DESCRIBE(DANOverController, GamePageController)

using Message = brask::events::GameCustomEvent;

DANMatchController::DANMatchController()
    : GamePageController(
          {EnumUIView::DANMatchView, Message::OPEN_DANMATCH_VIEW, Message::CLOSE_DANMATCH_VIEW}) {}
DANLoadSceneController::DANLoadSceneController()
    : GamePageController({EnumUIView::DANLoadSceneView, Message::OPEN_DANLOADSCENE_VIEW,
                          Message::CLOSE_DANLOADSCENE_VIEW}) {}
DANGameController::DANGameController()
    : GamePageController({EnumUIView::DANGameView, Message::OPEN_DANGAME_VIEW,
                          Message::CLOSE_DANGAME_VIEW, Hides}) {}
DANOverController::DANOverController()
    : GamePageController(
          {EnumUIView::DANOverView, Message::OPEN_DANOVER_VIEW, Message::CLOSE_DANOVER_VIEW}) {}
