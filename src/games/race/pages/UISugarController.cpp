#include "games/race/pages/UISugarController.h"

#include "config/account/MainAccountData.h"
#include "games/race/SugarGameEvent.h"
#include "games/race/flow/SugarGame.h"
#include "games/race/flow/SugarGameData.h"
#include "games/race/pages/CountDown.h"
#include "games/race/pages/SugarPanels.h"
#include "games/race/pages/UISugarLoadView.h"
#include "games/race/pages/UISugarView.h"
#include "games/race/results/SugarSettlementPanel.h"
#include "games/race/results/SugarStageSettlementPanel.h"
#include "net/Begun.h"
#include "proto/sugarman.pb.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UISugarModel, brask::uikit::BaseModel)
DESCRIBE(UISugarController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UISugarController::Init() {
    BaseController::Init();
    using C = UISugarController;
    BindMsg(GameCustomEvent::OPEN_SUGAR_VIEW, {this, &C::OnOpenSugarView});
    Watcher::On(SugarGameEvent::StageLoading, {this, &C::OnShowStageLoading});
    Watcher::On(SugarGameEvent::ShowReady, {this, &C::ShowReady});
    Watcher::On(SugarGameEvent::StageStart, {this, &C::OnStageStart});
    Watcher::On(SugarGameEvent::TimeLeft, {this, &C::OnTimeLeft});
    Watcher::On(SugarGameEvent::RankUpdate, {this, &C::OnRankUpdate});
    Watcher::On(SugarGameEvent::StagePush, {this, &C::OnStagePush});
    Watcher::On(SugarGameEvent::ShowPassResult, {this, &C::ShowPassResult});
    Watcher::On(SugarGameEvent::StageEnd, {this, &C::OnStageEnd});
    Watcher::On(SugarGameEvent::GameFinish, {this, &C::OnGameFinish});
}

// Each race has a fresh page.
void UISugarController::OnOpenSugarView() {
    UIManager::Close(mView);
    mView = UIManager::Inst()->PushView(EnumUIView::UISugarView).As<UISugarView>();
}

void UISugarController::OnShowStageLoading(const Shared<SugarLoadData>& course) {
    if (!mView)
        return;
    if (course->isComplete)
        return mView->m_LoadPanel->jiazaijieshu();
    mView->m_LoadPanel->Show(*course);
    HideStage(); // after a lost link the next course may load in the middle of a stage
}

void UISugarController::ShowReady(const bool& isShow) {
    if (!mView)
        return;
    mView->m_ReadyPanel->ThisNode().SetActive(isShow);
    if (!isShow) // a stage begins, perhaps before the loading page has counted to its end
        mView->m_LoadPanel->Hide();
}

// -- A stage -------------------------------------------------------------------------------------------------------------

static constexpr int UntilGo = 3; // seconds

// The server counts a stage from its push, the shown clock from "Go!" three seconds later. The last half minute is the
// same for both.
static int OnClocks(int left) {
    constexpr int AfterFirst = 30;
    return left > AfterFirst ? std::min(left + UntilGo, SugarGameData::StageLasts) : left;
}

void UISugarController::OnStageStart(const Callback<>& go) {
    if (!mView)
        return go(); // without the page nothing else opens the barrier
    const int missed = SugarGame::Running()->GameInfo->Missed;
    const int count = std::max(UntilGo - missed, 0);
    auto run = [=, this, counts = Begun::JustNow()] {
        const int left = SugarGameData::StageLasts - missed - int(counts.Since());
        if (mView)
            mView->m_CountDown->StartCountDown(std::max(OnClocks(left), 0),
                                               {this, &UISugarController::OnTimeUp});
        go();
    };
    mView->m_StageStartPopPanel->Show(count, {this, run});
}

void UISugarController::OnRankUpdate(const int& now, const int& total) {
    if (!mView)
        return;
    mView->ShowRunningRank(now, total);
    if (now > 0) // not only for the first one: that message may be lost with the link
        mView->m_CountDown->FirstPlayerPass();
}

void UISugarController::OnStagePush(const int& rank, const std::string& userId) {
    if (!mView || rank != 1)
        return;
    mView->m_CountDown->FirstPlayerPass();
    if (userId != OwnId())
        Toast("第一名已通关，最多还有30秒", 3);
}

void UISugarController::OnTimeLeft(const int& seconds) {
    const int left = OnClocks(seconds);
    if (mView)
        mView->m_CountDown->Shorten(left > seconds ? left + 1 : left); // it was rounded down
}

void UISugarController::OnTimeUp() {
    auto race = SugarGame::Running();
    auto self = race ? race->GameInfo->GetSelf() : nullptr;
    if (!self || !self->HasCrossed(race->GameInfo->Round))
        ShowPassResult(false);
}

void UISugarController::ShowPassResult(const bool& isSuccess) {
    if (mView)
        mView->m_PassPanel->Show(isSuccess);
}

void UISugarController::HideStage() {
    mView->m_CountDown->Hide();
    mView->HideRunningRank();
}

// -- How it ended --------------------------------------------------------------------------------------------------------

void UISugarController::OnStageEnd(const Protos::MStageFinishPush& push) {
    if (!mView || mView->m_SettlementPanel->ThisNode().IsSwitchedOn()) // the others run on
        return;
    mView->m_StageSettlementPanel->Show(push);
    if (mView->m_CountDown->IsRunning())
        OnTimeUp();
    HideStage();
}

void UISugarController::OnGameFinish(const Shared<SugarGameData>& race) {
    if (!mView)
        return;
    HideStage();
    mView->m_StageSettlementPanel->Hide();
    mView->m_PassPanel->Hide(); // the result shows the same
    mView->m_SettlementPanel->Show(race);
}
