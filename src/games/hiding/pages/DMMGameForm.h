// DMMGameForm: the page of hide-and-seek over its room: who is ready, what one is, how much time is left, and the button to
// hide or to strike with. DMMGameController opens and closes it.
#pragma once

#include "core/module/MoxForm.h"
#include "engine/scene/Tween.h"
#include "games/module/GameTypes.h"
#include "ui/mvc/FormPages.h"
#include "ui/stack/RoomButtons.h"

class DanWatcherView;
class GamePlayerBarView;
class SpriteCountTime;
namespace DMMGame {
class DMMIdentityCard;
class DMMRadioPan;
class DMMSettlement;
class IdentityData;
} // namespace DMMGame
namespace engine {
class Label;
}

class DMMGameForm final : public MoxForm {
    DESCRIBED(DMMGameForm)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;

    // -- For the template ----------------------------------------------------------------------------------------------
    void OnClickReadyGame();
    void OnShapeShift();
    void OnAttack();

protected:
    void Listen(bool on) override;

private:
    void OnMoxGameState(const Mox_HL::GameState& state, const Any&);
    void OnPlayerReady(const bool&, const std::string&) { ShowReady(); }
    void ShowReady();
    void OnGameCountTime(const int& count);
    void OnShowIdentity(const Shared<DMMGame::IdentityData>& card);
    void OnGetIdentity(const Shared<DMMGame::IdentityData>& card);
    void OnGameWaitTime(const int& seconds);
    void OnGamePlayingTime(const int& seconds);
    void OnOut(const int&, const std::string& userId);
    void OnGamePlaying();
    void ShowSearch(); // tells how many still hide
    void ShowTip(const std::string& text);

    // From the template.
    Ref<Node> readybtn, toptip, shapeshiftbtn, attackbtn, counttimepan;
    Ref<engine::Label> readytext, toptiptext, counttext;
    Ref<DMMGame::DMMIdentityCard> identityCard;
    Ref<DMMGame::DMMRadioPan> radiopan;
    Ref<DMMGame::DMMSettlement> settlement;
    Ref<GamePlayerBarView> playerbarview;
    Ref<SpriteCountTime> countTimepan;
    Ref<DanWatcherView> watcherview;

    RoomButtons watches_; // who is found doesn't move
    engine::Tween identityShows_;
};

class DMMGameView final : public FormView {
    DESCRIBED(DMMGameView)
    DMMGameView()
        : FormView({.mPrefabPath = "PersonCenter/DMMGameView", .mRootNodeLayer = UILayer::Popup},
                   MSceneType::DMM) {}
};
class DMMGameController final : public PageController {
    DESCRIBED(DMMGameController)
    DMMGameController()
        : PageController({EnumUIView::DMMGameView, GameCustomEvent::OPEN_DMMGAME_VIEW,
                          GameCustomEvent::CLOSE_DMMGAME_VIEW}) {}
};
