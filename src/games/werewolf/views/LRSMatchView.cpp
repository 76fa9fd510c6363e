/*
 * Shows how long the user has waited for a table, refreshed each second, and passes a cancel on to
 * LRSController.
 */
#include "games/werewolf/views/LRSMatchView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "games/werewolf/LRSController.h"
#include "util/GameTool.h"

#include <cmath>

DESCRIBE(LRSMatchView, brask::uikit::BaseView)

void LRSMatchView::OnCreate() {
    BaseView::OnCreate();
    waittime = mFrameObj->Find("Image/waittime")->Get<engine::Label>();
    mFrameObj->Find("Image/cancelBtn")
        ->Get<engine::Button>()
        ->clicked.Add({this, &LRSMatchView::Cancel});
}

void LRSMatchView::OnActive() {
    BaseView::OnActive();
    lootime.Repeat(1, {this, &LRSMatchView::ShowTime});
    // Fills the label now rather than at the timer's next tick.
    ShowTime();
}

void LRSMatchView::ShowTime() {
    // Measured from begun_, not by counting ticks, so late ticks add no error. Rounding turns 2.98
    // into 3.
    const int seconds = int(std::lround(begun_.Since()));
    waittime->SetText(Translated("已等待") + " " + GameTool::Sec2vtm(seconds, 6));
}
void LRSMatchView::Cancel() { LRSController::GetInstance()->CancelMatch(); }
