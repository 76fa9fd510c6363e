/*
 * Takes the game from joining its room to the time to hide. DMM_Init joins, then requests all
 * clips at once, and moves on to Idle when the last answer is in. DMM_Start later counts down to
 * the start and sets off the time to hide. The remaining states add nothing to their bases.
 */
#include "games/hiding/DMMStates.h"

#include "core/module/HEventMain.h"
#include "games/hiding/DMMGameMain.h"
#include "games/hiding/DMMGameModel.h"
#include "games/module/MoxGameStateManager.h"
#include "player/actions/AniController.h"
#include "player/playing/AnimatorManager.h"
#include "player/playing/DMMClip.h"
#include "player/playing/GamePlayer.h"
#include "player/playing/GamePlayerManager.h"

namespace Mox_HL {

DESCRIBE(DMM_Init, MoxGameInit)
DESCRIBE(DMM_Start, MoxGameStart)
DESCRIBE(DMM_Idle, MoxGameIdle)
DESCRIBE(DMM_Ready, MoxGameReady)
DESCRIBE(DMM_Playing, MoxGamePlaying)
DESCRIBE(DMM_Over, MoxGameOver)

void DMM_Init::Enter(const Any& args) {
    MoxGameInit::Enter(args);
    DMMGameMain::Instance()->JoinGame({this, &DMM_Init::LoadClip});
}

void DMM_Init::LoadClip() {
    const auto& clips = NamesOf(DMMClip{}).Values();
    // Set before the first request, because an answer may come at once. With 3 clips, the first
    // two answers leave 2 and 1, and the third gives 0 and goes on.
    loading_ = int(clips.size());
    clips_.Set(true);
    for (const auto& [value, clip] : clips) {
        // The callback keeps its own copy of the name for when the answer comes.
        std::string name(clip);
        AniController::GetInstance()->GetAinRes(
            name, {this, [this, name](const auto& found) { OnClip(name, found); }});
    }
}

// One that is missing isn't played.
void DMM_Init::OnClip(const std::string& name, const Shared<engine::Clip>& clip) {
    auto game = DMMGameMain::Instance();
    if (clip)
        game->clipdic[name] = clip;
    // A missing clip counts as an answer too, so it doesn't hold up the game.
    if (--loading_ > 0)
        return;
    clips_.Set(false);
    for (const auto& [id, player] : GamePlayerManager::Instance()->playerdic())
        // Players who were there first have come without clips.
        player->Clips()->AddClips(game->clipdic);
    game->GetStateManager()->ChangeState(GameState::Idle);
}

void DMM_Start::Enter(const Any& args) {
    MoxGameStart::Enter(args);
    const auto game = DMMGameMain::Instance();
    auto own = game->gamemodel->getmainplayerdata();
    // The card is dealt after the count, so the others have counted already.
    const bool isLate = own && own->indentitycard;
    auto show = [](int left) { HEventMain::Send(EventType::GameCountTime, left - 1); };
    // A late user gets a count of 0 instead of the seconds left. In the count, 1 second left is
    // sent as 0; the closing show(0) sends -1, which sets the end apart from the last second.
    count_.CountDown(isLate ? 0 : game->LeftToStart(), show, [show] {
        show(0);
        DMMGameMain::Instance()->StartGameWaitTime();
    });
}

} // namespace Mox_HL
