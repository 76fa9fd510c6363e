// DANPages: the four pages of a match: waiting for players, the next stage's door while it loads, the stage itself, and the
// final ranking.
#pragma once

#include "games/module/GamePages.h"

class DANMatchView final : public GamePageView {
    DESCRIBED(DANMatchView)
    DANMatchView() : GamePageView("DANMatchView") {}
};
class DANLoadSceneView final : public GamePageView {
    DESCRIBED(DANLoadSceneView)
    DANLoadSceneView() : GamePageView("DANLoadSceneView") {}
};
class DANGameView final : public GamePageView {
    DESCRIBED(DANGameView)
    DANGameView() : GamePageView("DANGameView", MSceneType::DAN) {}
};
class DANOverView final : public GamePageView {
    DESCRIBED(DANOverView)
    DANOverView() : GamePageView("DANOverView") {}
};

class DANMatchController final : public GamePageController {
    DESCRIBED(DANMatchController)
    DANMatchController();
};
class DANLoadSceneController final : public GamePageController {
    DESCRIBED(DANLoadSceneController)
    DANLoadSceneController();
};
class DANGameController final : public GamePageController {
    DESCRIBED(DANGameController)
    DANGameController();
};
class DANOverController final : public GamePageController {
    DESCRIBED(DANOverController)
    DANOverController();
};
