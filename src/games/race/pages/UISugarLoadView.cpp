/*
 * Shows a percentage that follows a clock, not real progress. PerFrame counts up and waits short
 * of the end until iscomplete is set, then runs on to 100 and hides the page.
 */
#include "games/race/pages/UISugarLoadView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Progress.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UISugarLoadView, Behaviour,
         FIELDS(MainBg, touxiang, jiazaitiao, roomName, checkPoint, round, Bar), METHODS(Leave))

// Once more when more is known of the course.
void UISugarLoadView::Show(const SugarLoadData& course) {
    // A repeated Show for a load under way keeps the number reached. This has to be read before
    // the page is switched on and iscomplete cleared below.
    if (iscomplete || !ThisNode().IsSwitchedOn())
        startNum = 0;
    ThisNode().SetActive(true);
    iscomplete = false;
    Timer = 0;
    ShowNumber();
    ShowTranslated(round, "第{0}关", {ToText(course.round)});
    ShowTranslated(roomName, "房间号：{0}", {course.roomName});
    checkPoint->SetText(course.checkPoint);
    PictureLoader::ShowHead(touxiang, MainAccountData::Instance()->userBase->avatar);
    PictureLoader::Show(MainBg, course.mainbgpath, DownType::Texture);
}

void UISugarLoadView::PerFrame() {
    constexpr float Step = 0.05f;
    constexpr int Waits = 79; // for the course
    Timer += Clock::FrameTime();
    // 79 is reached after about 4 s at the earliest. Timer keeps growing during the wait, so the
    // first step after completion comes at once, and the 21 steps left take about a second.
    if (Timer < Step || (startNum >= Waits && !iscomplete))
        return;
    Timer = 0;
    ++startNum;
    ShowNumber();
    if (startNum >= 100)
        Hide();
}

void UISugarLoadView::ShowNumber() {
    jiazaitiao->SetText(ToText(startNum) + "%");
    Bar->SetValueAtOnce(float(startNum) / 100);
}

void UISugarLoadView::Hide() { ThisNode().SetActive(false); }

void UISugarLoadView::Leave() {
    if (auto race = SugarGame::Running())
        race->LeaveGame();
}
