/*
 * Runs the page over a course, which has one part for levels and one for endless runs; Open shows
 * the part for the given scene type. In a level, Count copies the game's time to the clock in each
 * frame, and Pass sends the result to the server and shows it once the answer is there. End does
 * likewise for an endless run and opens the ranking. OnCreate must have found the nodes before any
 * of this.
 */
#include "games/parkour/pages/UIParkourGameView.h"

#include "config/AppSettings.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Label.h"
#include "games/parkour/ParkourLevelGame.h"
#include "games/parkour/ParkourProxy.h"
#include "games/parkour/pages/ParkourPassResult.h"
#include "games/parkour/pages/ParkourRankingList.h"
#include "games/parkour/pages/ParkourSelectLevel.h"
#include "ui/dialogs/UniversalHnit.h"

#include <cmath>

DESCRIBE(UIParkourGameView, brask::uikit::BaseView)

std::string UIParkourGameView::GetTimeString(float seconds) {
    auto two = [](int number) { return (number < 10 ? "0" : "") + ToText(number); };
    // Rounds once to whole hundredths and splits that number, so a carry reaches all parts: 59.999
    // gives 6000 and thus 01:00:00, not 00:60:00. Less than zero counts as zero.
    const int hundredths = int(std::lround(std::max(seconds, 0.f) * 100)), whole = hundredths / 100;
    return two(whole / 60) + ":" + two(whole % 60) + ":" + two(hundredths % 100);
}

void UIParkourGameView::OnCreate() {
    BaseView::OnCreate();
    mEndLess = mFrameObj->Find("EndLess");
    mLevel = mFrameObj->Find("Level");
    mOpenSelect = mLevel->Find("Run/OpenSelect");
    mLevel_time = mLevel->Find("Run/TimeRect/Time")->Get<engine::Label>();
    mRankingList = mEndLess->Find("RankingList")->Get<ParkourRankingList>();
    mPassResult = mLevel->Find("PassResult")->Get<ParkourPassResult>();
    mSelectLevel = mLevel->Find("SelectLevel")->Get<ParkourSelectLevel>();
    mOpenSelect->Get<engine::Button>()->clicked.Add({this, &UIParkourGameView::OnOpenSelect});
    mPassResult->levels.Add({this, &UIParkourGameView::OnOpenSelect});
    auto pass = mLevel->Find("Pass");
    // The button ends a level at once through OnPass, so it stays hidden unless the setting is
    // exactly "on".
    pass->SetActive(AppSettings::Get("testers") == "on");
    pass->Get<engine::Button>()->clicked.Add({this, &UIParkourGameView::OnPass});
    engine::OnStage(engine::Stage::PerFrame, {this, &UIParkourGameView::Count});
}
void UIParkourGameView::OnDestroy() {
    // Takes back what OnCreate added, with the same stage and method, so that Count isn't called
    // for a page that is gone.
    engine::OffStage(engine::Stage::PerFrame, {this, &UIParkourGameView::Count});
    BaseView::OnDestroy();
}

void UIParkourGameView::Open(MSceneType sceneType) {
    Show();
    mSceneType = sceneType;
    mEndLess->SetActive(sceneType == MSceneType::EndlessParkour);
    mLevel->SetActive(sceneType == MSceneType::LevelParkour);
    if (auto game = ParkourLevelGame::Running())
        ShowTranslated(mLevel->Find("Run/TimeRect/Number")->Get<engine::Label>(), "关卡{0}",
                       {ToText(game->curStage)});
    Reset();
}

// -- A level -----------------------------------------------------------------------------------------------------------

void UIParkourGameView::ShowTime(int hundredths) {
    mLevel_time->SetText(GetTimeString(float(hundredths) / 100));
}

void UIParkourGameView::Count() {
    auto game = ParkourLevelGame::Running();
    // Without a game, or while it has no time to give, the clock keeps what it showed last.
    if (auto time = game ? game->UseTime() : std::nullopt)
        ShowTime(*time);
}
void UIParkourGameView::Reset() { ShowTime(0); }

// The user sees the result, whether the server has kept it or not.
void UIParkourGameView::Pass(const std::string& stageId, int useTime, int stars) {
    ShowTime(useTime);
    // Runs only when the server has answered, so it holds copies of its values; stageId came as a
    // reference that may be gone by then.
    auto told = [=, this](bool isKept) {
        mPassResult->Show(stageId, GetTimeString(float(useTime) / 100), stars);
        if (!isKept)
            Toast("成绩没有保存");
    };
    ParkourProxy::RoomPaokuStageRecord(stageId, stars, useTime, {this, told});
}

void UIParkourGameView::ShowSelectLevel(const Shared<ParkourUserStagesData>& stages) {
    mSelectLevel->Show(stages, mOpenSelect);
}
void UIParkourGameView::OnOpenSelect() {
    if (auto game = ParkourLevelGame::Running())
        ShowSelectLevel(game->stagesData);
}

void UIParkourGameView::OnPass() {
    if (auto game = ParkourLevelGame::Running())
        game->Pass();
}

// -- An endless run ----------------------------------------------------------------------------------------------------

void UIParkourGameView::End(int level) {
    // Only an endless run has a ranking; for other scene types nothing is sent.
    if (mSceneType != MSceneType::EndlessParkour)
        return;
    // The ranking opens with the answer and not before it, also when the record wasn't kept; then
    // a toast says so.
    ParkourProxy::RoomPaokuRecord(level, {this, [this](bool isKept) {
                                              mRankingList->ThisNode().SetActive(true);
                                              if (!isKept)
                                                  Toast("成绩没有保存");
                                          }});
}
