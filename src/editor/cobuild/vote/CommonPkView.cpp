/*
 * Leads the user through pages of paired works and takes a vote on each. Begin shows page 0,
 * ShowPage starts both downloads, and ShowPair waits for them and then opens the pair to OnClick.
 * A vote, answered or not, ends in GoOn, which starts Next once; Next brings the following page
 * or, after the last one, EndEvent. state_ guards every one of these steps, and the model's
 * currenid tells a reply for this page from one for an earlier page.
 */
#include "editor/cobuild/vote/CommonPkView.h"

#include "editor/cobuild/SpecialSceneControl.h"
#include "editor/cobuild/vote/CommonMaster.h"
#include "editor/cobuild/vote/CommonPk.h"
#include "editor/cobuild/vote/CommonPkController.h"
#include "engine/controls/Button.h"
#include "engine/scene/Resting.h"
#include "engine/ui/Label.h"
#include "hub/HomeController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/Halves.h"
#include "util/ConstantUtils.h"

DESCRIBE(CommonPkView, AddCanvasGroupBase)

static const Ref<CommonPkController>& Controller() { return CommonPkController::Instance; }
static const Ref<CommonPkDataModel>& Model() { return Controller()->commonPkDataModel; }

void CommonPkView::OnCreate() {
    AddCanvasGroupBase::OnCreate();
    mFrameObj->Get<engine::Button>()->clicked.Add({Controller().Get(), &CommonPkController::Leave});
    waiting_ = mFrameObj->Find("Waiting");
    pair_ = mFrameObj->Find("pair");
    firstUser = pair_->Find("up")->Get<CommonMaster>();
    secondUser = pair_->Find("down")->Get<CommonMaster>();
    tip = mFrameObj->FindDeep("tip")->Get<engine::Label>();
    for (const auto& card : {firstUser, secondUser})
        card->tapped.Add({this, &CommonPkView::OnClick});
    Halves::Place(firstUser->ThisNode(), secondUser->ThisNode());
}

void CommonPkView::OnActive() {
    AddCanvasGroupBase::OnActive();
    ParentHolder()->SetLastSibling();
}

void CommonPkView::OnDestroy() {
    HintBillboard::TakeBack({this, &CommonPkView::OnAnswer}); // called elsewhere meanwhile
    AddCanvasGroupBase::OnDestroy();
}

void CommonPkView::UpdataTip(const std::string& text) { tip->SetText(text); }

// -- A page ------------------------------------------------------------------------------------------------------

// When there are no pairs, a scene that one can paint still has its offer to do so.
void CommonPkView::Begin(const bool& hasList) {
    if (hasList)
        return ShowPage(0);
    Toast("加载失败");
    if (SpecialSceneControl::Instance()->IsThere())
        EndEvent();
    else
        Controller()->Leave();
}

void CommonPkView::ShowPage(int page) {
    // The marks are cleared so that OnClick takes a tap on each card again. state_ is still Closed
    // here, so taps during the loading do nothing.
    firstUser->isClicked = secondUser->isClicked = false;
    waiting_->SetActive(true);
    Model()->SetIndex(page);
    const auto& works = Model()->pkClasses[std::size_t(page)];
    firstUser->DownLoad(Model()->typeid_, works[0]);
    secondUser->DownLoad(Model()->typeid_, works[1]);
    firstUser->StartRoutine(engine::Resting(ShowPair()));
}

// Both at once; a picture that doesn't come keeps nobody waiting for long.
Routine CommonPkView::ShowPair() {
    constexpr double patience = 5;
    // If one picture is done after 2 seconds and the other would need 9, the wait ends just after
    // 5, and both cards are told to stop waiting.
    double end = Clock::Now() + patience;
    co_await Until([=, this] {
        return Clock::Now() > end || (!firstUser->IsLoading() && !secondUser->IsLoading());
    });
    firstUser->EndWait();
    secondUser->EndWait();
    // Taps count from here on, even before the pair has fully appeared.
    state_ = Pair::Open;
    waiting_->SetActive(false);
    ConstantUtils::SetCanvasGroup(pair_, true, 1, 0.2f);
    if (!SpecialSceneControl::Instance()->IsThere())
        co_return;
    SendMessage(GameCustomEvent::CLOSE_HOME_VIEW, true);
    SendMessage(GameCustomEvent::CLOSE_MAIN_VIEW, true);
}

// -- A vote ------------------------------------------------------------------------------------------------------

// One for each card, as long as the pair shows.
void CommonPkView::OnClick(const Ref<CommonMaster>& chosen) {
    // The order matters: a tap on a closed pair returns before the exchange and so leaves no mark
    // on the card. A second tap on the same card ends here, while the other card can still send a
    // vote of its own.
    if (state_ == Pair::Closed || std::exchange(chosen->isClicked, true))
        return;
    for (const auto& card : {firstUser, secondUser})
        card->SelectSucceed(card == chosen);
    if (trial)
        return GoOn();
    auto voted = [=, this, page = Model()->currenid](const Json& reply) {
        // A reply to page 0 that comes when page 1 is up is dropped, or its scores would land on
        // the wrong cards.
        if (page != Model()->currenid)
            return;
        firstUser->SendScore(reply["result"]["pk_a"].AsText());
        secondUser->SendScore(reply["result"]["pk_b"].AsText());
        GoOn();
    };
    auto failed = [=, this, page = Model()->currenid](const Json& refusal) {
        if (page == Model()->currenid)
            OnNotVoted(chosen, refusal);
    };
    Model()->UpdataData(chosen == firstUser ? 0 : 1, {this, voted}, {this, failed});
}

void CommonPkView::OnNotVoted(const Ref<CommonMaster>& chosen, const Json& refusal) {
    if (refusal.IsNull()) // no answer: the vote may count, and isn't sent twice
        return GoOn();
    Toast("操作失败");
    if (state_ != Pair::Open) // after a second refusal the next pair comes
        return GoOn();
    state_ = Pair::Refused;
    // Only the refused card can be tapped again; the other one keeps its mark, as its own vote may
    // be under way.
    chosen->isClicked = false;
    firstUser->Free();
    secondUser->Free();
}

void CommonPkView::GoOn() {
    // Both cards may have been voted on, so this can be called twice for a pair. A second Next
    // would skip a page.
    if (state_ == Pair::Closed || state_ == Pair::Ending)
        return;
    state_ = Pair::Ending;
    firstUser->StartRoutine(engine::Resting(Next()));
}

Routine CommonPkView::Next() {
    constexpr double out = 0.2;
    // 1.8 seconds to look at the scores and 0.2 for the pair to go make 2 in all. The state is
    // closed before the pair goes, so that late taps and replies change nothing.
    co_await Seconds(2 - out);
    state_ = Pair::Closed;
    // Pages count from 0, so the last one is PageCount - 1. Its pair isn't hidden here.
    if (Model()->currenid + 1 == CommonPkDataModel::PageCount) {
        EndEvent();
        co_return;
    }
    ConstantUtils::SetCanvasGroup(pair_, false, 0, out);
    co_await Seconds(out);
    ShowPage(Model()->currenid + 1);
}

// -- What comes after it -----------------------------------------------------------------------------------------

void CommonPkView::EndEvent() {
    if (trial) {
        firstUser->Stop();
        secondUser->Stop();
        return trial->EndEvent();
    }
    // Films lead straight on to the next room; for scenes and outfits a question comes first, so
    // OnAnswer deals with these two alone.
    if (Model()->typeid_ == PkType::Video)
        return GoOnToNextRoom();
    bool isScene = Model()->typeid_ == PkType::Scene;
    if (isScene && SpecialSceneControl::Instance()->IsThere()) {
        SpecialSceneControl::Instance()->EnterSceneCameraSet();
        Group_Hide(); // the question is about the scene behind the page
    }
    HintBillboard::Show("提示",
                        isScene ? "是否参与装修一套自己风格的场景" : "是否拍摄一张属于自己的照片",
                        {this, &CommonPkView::OnAnswer});
}

void CommonPkView::OnAnswer(bool isSure) {
    if (!isSure)
        return Controller()->Leave();
    if (Model()->typeid_ == PkType::Scene)
        return Controller()->BuildOwn();
    SendMessage(GameCustomEvent::OPEN_PHOTOGRAPH_VIEW);
    Controller()->CloseView();
}

void CommonPkView::GoOnToNextRoom() {
    firstUser->Stop();
    secondUser->Stop();
    // Taken before Leave, so that what is passed on doesn't hang on what Leave does to roomdata.
    auto voted = *CommonPkController::roomdata;
    Controller()->Leave();
    HomeController::GetInstance()->PKIntoLoadModel(voted);
}
