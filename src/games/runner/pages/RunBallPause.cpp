/*
 * Pairs the panel with the run's rest: opening starts both, going on ends both, and starting again
 * first goes on, so that the restart meets neither.
 */
#include "games/runner/pages/RunBallPause.h"

#include "games/runner/RunBallMgr.h"

DESCRIBE(RunBallPause, Behaviour, FIELDS(panel), METHODS(Open, GoOn, Again))

void RunBallPause::Open() {
    panel->SetActive(true);
    GMEditor::RunBallMgr::Instance()->Rest();
}
void RunBallPause::GoOn() {
    panel->SetActive(false);
    GMEditor::RunBallMgr::Instance()->GoOn();
}
void RunBallPause::Again() {
    GoOn();
    GMEditor::RunBallMgr::Instance()->GameReStartFun();
}
