/*
 * Times the range's way to the first shot. Init, Ready and Start each run a routine that waits
 * some seconds and ends by asking FPSGameMain to go on; Ready and Start also send their countdown
 * as events, which the page shows. Idle and Playing add nothing here, and the page acts on them.
 */
#include "games/shooter/range/FPSGameStates.h"

#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "games/shooter/range/FPSGameMain.h"
#include "scene/LoadController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UILoading.h"

#include <cmath>

namespace Mox_HL {

DESCRIBE(FPS_Init, MoxGameInit)
DESCRIBE(FPS_Idle, MoxGameIdle)
DESCRIBE(FPS_Ready, MoxGameReady)
DESCRIBE(FPS_Start, MoxGameStart)
DESCRIBE(FPS_Playing, MoxGamePlaying)

static FPSGameMain& Game(const Behaviour& state) { return *state.ThisNode().Get<FPSGameMain>(); }

void FPS_Init::Enter(const Any& data) {
    MoxGameInit::Enter(data);
    StartRoutine(ILoopInit());
}
Routine FPS_Init::ILoopInit() {
    isBusy_ = true;
    UILoading::Instance()->Show(false);
    co_await Seconds(1);
    Game(*this).ChangeState(GameState::Idle);
}
// Hides the loading sign on both ways out, going on to Idle or leaving early, and only if it was
// shown.
void FPS_Init::Destroyed() {
    if (std::exchange(isBusy_, false))
        UILoading::Instance()->Hide(false);
}

void FPS_Ready::Enter(const Any& data) {
    MoxGameReady::Enter(data);
    StartRoutine(ICountWaitTime());
}
Routine FPS_Ready::ICountWaitTime() {
    auto& game = Game(*this);
    const int whole = game.GetGameWaitTime();
    // For 10 seconds this is ceil(2.5) = 3: names start after 7 s and are full about 1.75 s later,
    // so the game begins before the clock reaches 0.
    const int last = int(std::ceil(float(whole) * 0.25f)); // who isn't there by then won't come
    for (int timecount = whole;; --timecount) {
        HEventMain::Send(EventType::GameWaitTime, timecount);
        if (timecount == last)
            game.AiReady();
        if (timecount < 1)
            break;
        co_await Seconds(1);
    }
    game.BeginGame();
}

void FPS_Start::Enter(const Any& data) {
    MoxGameStart::Enter(data);
    StartRoutine(ILoopLoad());
}
Routine FPS_Start::ILoopLoad() {
    struct Step {
        float share, seconds;
    };
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    co_await Seconds(0.25f);
    // The shares follow the clock and measure no loading: with the wait before, the bar is full
    // after 0.25 + 0.25 + 0.1 + 0.1 = 0.7 s.
    for (auto [share, seconds] : {Step{0.2f, 0.25f}, Step{0.5f, 0.1f}, Step{0.8f, 0.1f}}) {
        Watcher::Dispatch(MessageTypes::loadprogressvalue, share);
        co_await Seconds(seconds);
    }
    Watcher::Dispatch(MessageTypes::loadprogressvalue, 1.f);
    LoadController::GetInstance()->CloseView();

    auto& game = Game(*this);
    for (int timecount = game.GetGameCountTime();; --timecount) {
        HEventMain::Send(EventType::GameCountTime, timecount);
        if (timecount < 1)
            break;
        co_await Seconds(1);
    }
    game.ChangeState(GameState::Playing);
}

} // namespace Mox_HL
