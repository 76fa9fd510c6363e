#include "games/shooter/range/FPSGameController.h"

DESCRIBE(FPSGameView, GamePageView)
DESCRIBE(FPSGameController, GamePageController)

FPSGameController::FPSGameController()
    : GamePageController({EnumUIView::FPSGameView, GameCustomEvent::OPEN_FPSGAME_VIEW,
                          GameCustomEvent::CLOSE_FPSGAME_VIEW}) {}
