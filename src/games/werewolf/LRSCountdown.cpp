/*
 * Counts down the seconds of one step, either on the controls of whoever acts or on the waiting
 * display. Start, Wait and WaitForTalk all go through Run, which shares one timer and one end
 * time, so a new countdown takes the place of the last.
 */
#include "games/werewolf/LRSCountdown.h"

#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSOperaplane.h"
#include "games/werewolf/views/LRSTimeTipplane.h"
#include "games/werewolf/views/LRSView.h"
#include "ui/stack/AskedNow.h"

#include <cmath>

static float Now() { return float(Clock::SinceStart()); }

void LRSCountdown::Run(int seconds, const Callback<int>& show, const Callback<>& done) {
    until_ = Now() + float(seconds);
    timer_.CountDown(seconds, show, done);
}

void LRSCountdown::Start(int seconds, void (LRSOperaplane::*show)(int)) {
    AskedNow::ToAct();
    // No final callback is given here, while the waiting countdowns close their display at the
    // end.
    Run(seconds,
        [show](int left) {
            // Looked up again on each tick, as the page may close while the countdown runs.
            if (auto view = LRSController::View())
                (*view->operaPlane.*show)(left);
        },
        {});
}

static void ShowWaiting(int left) {
    if (auto view = LRSController::View())
        view->timeplane->WaitTimeObj(left);
}
static void CloseWaiting() { Watcher::Dispatch(LRSmessages::LRSclosewaittime); }

void LRSCountdown::Wait(int seconds, LRSTipShowText what) {
    if (auto view = LRSController::View())
        view->timeplane->SetWaitStart(what);
    Run(seconds, &ShowWaiting, &CloseWaiting);
}

void LRSCountdown::WaitForTalk(int seconds, int seat) {
    if (auto view = LRSController::View())
        view->timeplane->SetTalkStart(seat);
    Run(seconds, &ShowWaiting, &CloseWaiting);
}

void LRSCountdown::Close() { timer_.Close(); }
// Rounds up, so a second that has begun still counts: with until_ at 10 and the clock at 7.2 it
// gives 3. Once the time is past it gives 0, not a negative number.
int LRSCountdown::Left() const { return std::max(int(std::ceil(until_ - Now())), 0); }
