// MiniGameController: opens and closes the page of games that are web pages, which MiniGameView owns. Whoever wants to
// play one opens it and says which:
//
//   SendMessage(GameCustomEvent::OPEN_MINIGAME_VIEW);
//   if (auto game = MiniGameForm::Instance()) game->LoadMiniGame(address);
//
// CLOSE_MINIGAME_VIEW tells that it is over.
#pragma once

#include "ui/mvc/FormPages.h"

class MiniGameView final : public FormView {
    DESCRIBED(MiniGameView)
    MiniGameView()
        : FormView(
              {.mPrefabPath = "PersonCenter/MiniGameView", .mRootNodeLayer = UILayer::System}) {}
};

class MiniGameController final : public PageController {
    DESCRIBED(MiniGameController)
    MiniGameController()
        : PageController({EnumUIView::MiniGameView, GameCustomEvent::OPEN_MINIGAME_VIEW,
                          GameCustomEvent::CLOSE_MINIGAME_VIEW}) {}
};
