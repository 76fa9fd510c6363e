/*
 * Makes the behaviours of the runner's pages and effects known to the engine, then has
 * UIRunBallViewCtr do its own registration.
 */
#include "games/Classes.h"

#include "games/runner/effects/A_MT_Prefab.h"
#include "games/runner/effects/GM_E_MGR.h"
#include "games/runner/effects/RunBallScore.h"
#include "games/runner/pages/MusicGameTaskViewCtr.h"
#include "games/runner/pages/RunBallPause.h"
#include "games/runner/pages/RunBallResultView.h"
#include "games/runner/pages/RunBallStartView.h"
#include "games/runner/pages/UIRunBailCtr.h"
#include "games/runner/pages/UIRunBallViewCtr.h"

void GameClasses::RunnerPages() {
    // RunBallResultView is left out because its Comes is pure virtual, so no object of it can
    // exist; the win and fail views stand here instead.
    engine::RegisterTypes<A_MT_Prefab, GM_E_MGR, GM_E_Topic, MusicGameTaskItem, MusicGameTaskView,
                          MusicGameTaskViewCtr, MusicGaneTask, RunBallFailView, RunBallPause,
                          RunBallScore, RunBallStartView, RunBallWinView, RunBall_SongItem,
                          UIRunBailCtr, UIRunBallStrartView, UIRunBallView, UIRunBallViewCtr>();
    UIRunBallViewCtr::Register();
}
