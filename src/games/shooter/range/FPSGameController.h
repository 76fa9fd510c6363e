// FPSGameController: opens and closes the page over the shooting range, which is there while the user is.
#pragma once

#include "games/module/GamePages.h"

class FPSGameView final : public GamePageView {
    DESCRIBED(FPSGameView)
    FPSGameView() : GamePageView("FPSGameView", MSceneType::FPS) {}
};

class FPSGameController final : public GamePageController {
    DESCRIBED(FPSGameController)
    FPSGameController();
};
