// FPSGameController: opens and closes the page over the shooting range, which is there while the user is.
#pragma once

#include "ui/mvc/FormPages.h"

class FPSGameView final : public FormView {
    DESCRIBED(FPSGameView)
    FPSGameView()
        : FormView({.mPrefabPath = "PersonCenter/FPSGameView", .mRootNodeLayer = UILayer::Popup},
                   MSceneType::FPS) {}
};

class FPSGameController final : public PageController {
    DESCRIBED(FPSGameController)
    FPSGameController()
        : PageController({EnumUIView::FPSGameView, GameCustomEvent::OPEN_FPSGAME_VIEW,
                          GameCustomEvent::CLOSE_FPSGAME_VIEW}) {}
};
