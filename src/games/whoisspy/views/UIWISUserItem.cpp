/*
 * Draws one seat from what UIWISView tells it and turns taps into wishes. The id of the user on
 * the seat is the key: PlayerChoice is asked with it whether they may be chosen, and the answer
 * decides both the signs and whether the seat takes a tap at all. Taking or leaving a seat is only
 * sent as a message; nothing changes here until the view calls back.
 */
#include "games/whoisspy/views/UIWISUserItem.h"

#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "games/framework/PlayerNames.h"
#include "games/table/PlayerChoice.h"
#include "games/whoisspy/UIVoiceCtr.h"
#include "games/whoisspy/WISRoomInfo.h"
#include "games/whoisspy/views/UIWISHeadItem.h"

DESCRIBE(UIWISUserItem, Behaviour,
         FIELDS(mVoteBtn, mHead, mSeatId, mVoice, mYou, mReady, mChosen, mVoting, mDeath, mSpy,
                mCommon, mVotePanel, mReadyBtn, mCancelReadyBtn, mLight, mOffline),
         METHODS(Click, GetUp))

using WhoIsSpy::WISPlayerIdentity;

// Must run before the other calls: messages, the direction of the slide and the copies of vote
// heads depend on what it stores.
void UIWISUserItem::Init(std::uint32_t sit, const Ref<UIVoteItem>& voteItem) {
    mSit = sit;
    VoteItem = voteItem;
    mSeatId->SetText(ToText(sit));
    SetHead("");
}

// -- Who sits here ---------------------------------------------------------------------------------------------------

void UIWISUserItem::RefreshReady(bool isReady) { mReady->SetActive(isReady); }
void UIWISUserItem::RefreshMe(bool isOwn) { mYou->SetActive(isOwn); }
void UIWISUserItem::SetHead(const std::string& userId) {
    userId_ = userId;
    PlayerNames::ShowHead(ThisNode(), userId);
    // The choice hangs on the user's id, so another user means another answer.
    ShowChoice();
}
void UIWISUserItem::ShowOffline(bool show) { mOffline->SetActive(show); }

void UIWISUserItem::ShowReadyBtn(bool show) {
    mReadyBtn->SetActive(show);
    CheckClick();
}
void UIWISUserItem::ShowCancelReadyBtn(bool show) { mCancelReadyBtn->SetActive(show); }

// What has nothing to offer lets the finger through.
void UIWISUserItem::CheckClick() {
    // Both reasons for a tap count, so this has to run again after a change to either: ShowChoice
    // and ShowReadyBtn see to that.
    Get<engine::Button>()->SetInteractable(PlayerChoice::Instance()->May(userId_) ||
                                           mReadyBtn->IsSwitchedOn());
}
void UIWISUserItem::Click() {
    // A choice goes before a free seat, should both be possible.
    if (PlayerChoice::Instance()->May(userId_))
        PlayerChoice::Instance()->Choose(userId_);
    else if (mReadyBtn->IsSwitchedOn())
        Ask(GameCustomEvent::Game_Ready);
}
void UIWISUserItem::GetUp() { Ask(GameCustomEvent::Game_CancelReady); }

void UIWISUserItem::Ask(GameCustomEvent wish) {
    auto data = Create<WISGameShowReadyData>();
    data->Sit = mSit;
    data->isReady = wish == GameCustomEvent::Game_Ready;
    SendMessage(wish, data);
}

// -- Talking ---------------------------------------------------------------------------------------------------------

void UIWISUserItem::StartTalk() {
    mVoice->Refresh(0);
    mVoice->ThisNode().SetActive(true);
    mLight->SetActive(true);
    constexpr float Aside = 60;
    // Seats 1 to 4 move 60 to the right, seats from 5 on 60 to the left.
    SlideTo(mSit > 4 ? -Aside : Aside); // towards the middle of the page
}
void UIWISUserItem::EndTalk() {
    mVoice->ThisNode().SetActive(false);
    mLight->SetActive(false);
    SlideTo(0);
}
void UIWISUserItem::SlideTo(float x) {
    constexpr float Seconds = 0.3f;
    Ref<Node> node = &ThisNode();
    // A seat that stops talking while it still slides out goes back from where it is.
    engine::KillTweens(node);
    engine::StartTween(node, Seconds,
                       [node, x, from = node->Rectangle().AnchoredPosition().x](float part) {
                           node->Rectangle().SetAnchoredPosition({engine::Mix(from, x, part), 0});
                       });
}
void UIWISUserItem::UpdateTalkVolume(float volume) { mVoice->Refresh(volume); }

// -- Votes -----------------------------------------------------------------------------------------------------------

void UIWISUserItem::ShowChoice() {
    auto choice = PlayerChoice::Instance();
    // Somebody who may no longer be chosen loses the mark too, even if PlayerChoice still has
    // their id. The vote button and the mark are never on together.
    const bool may = choice->May(userId_), isChosen = may && choice->Chosen() == userId_;
    mVoteBtn->SetActive(may && !isChosen);
    mChosen->SetActive(isChosen);
    CheckClick();
}

void UIWISUserItem::ShowVoteTicketPanel() { mVotePanel->SetActive(true); }
void UIWISUserItem::ShowVoteTicket(std::uint32_t voter, bool isSelf) {
    // Each call adds a head; they stay until HideVoteTicketPanel.
    auto ticket = VoteItem->ThisNode().Copy(mVotePanel);
    ticket->SetActive(true);
    ticket->Get<UIVoteItem>()->Refresh(isSelf, voter);
}
void UIWISUserItem::HideVoteTicketPanel() {
    while (mVotePanel->ChildCount() > 0)
        DestroyNow(mVotePanel->Child(0));
    mVotePanel->SetActive(false);
}
void UIWISUserItem::ShowVoting(bool show) { mVoting->SetActive(show); }

void UIWISUserItem::UpdateState(std::uint32_t status, std::uint32_t identity, bool isSettlement) {
    constexpr float Pale = 0.45f;
    // Status 1 is out, and any status but 0 opens the identity. So with status 0 neither side
    // shows during the game, but at the settlement it does, without the pale head.
    const bool isOut = status == 1, isOpen = status != 0 || isSettlement;
    mDeath->SetActive(isOut);
    mHead->SetAlpha(isOut ? Pale : 1);
    mSpy->SetActive(isOpen && identity == std::uint32_t(WISPlayerIdentity::Spy));
    mCommon->SetActive(isOpen && identity == std::uint32_t(WISPlayerIdentity::Common));
}
