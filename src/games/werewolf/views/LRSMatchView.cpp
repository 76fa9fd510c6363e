#include "games/werewolf/views/LRSMatchView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "games/werewolf/LRSController.h"
#include "util/GameTool.h"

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
    constexpr float Longest = 3600;
    lootime.Start(Longest, {}, {this, &LRSMatchView::OneSecond});
    ShowTime();
}

void LRSMatchView::OneSecond() {
    ++curtime;
    ShowTime();
}
void LRSMatchView::ShowTime() {
    waittime->SetText(Translated("已等待") + " " + GameTool::Sec2vtm(curtime, 6));
}
void LRSMatchView::Cancel() { LRSController::GetInstance()->CancelMatch(); }
