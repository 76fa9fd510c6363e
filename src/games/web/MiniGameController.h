// MiniGameController: opens and closes the page of games that are web pages, which MiniGameView owns. Whoever wants to
// play one opens it and says which:
//
//   SendMessage(GameCustomEvent::OPEN_MINIGAME_VIEW);
//   if (auto game = MiniGameForm::Instance()) game->LoadMiniGame(address);
//
// CLOSE_MINIGAME_VIEW tells that it is over.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class MiniGameForm;

class MiniGameView final : public brask::uikit::BaseView {
    DESCRIBED(MiniGameView)

    void OnCreate() override;
    void OnActive() override;
    void OnDestroy() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<MiniGameForm> mview;
};

class MiniGameController final : public brask::uikit::BaseController {
    DESCRIBED(MiniGameController)

    void Init() override;

private:
    void OnOPEN_MINIGAME_VIEW();
    void OnCLOSE_MINIGAME_VIEW();

    Ref<brask::uikit::IView> mview;
};
