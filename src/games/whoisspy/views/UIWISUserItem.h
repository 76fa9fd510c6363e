// UIWISUserItem: a seat of UIWISView: who sits there, and what goes on with them. A tap takes a free seat, or chooses whom to
// vote for.
#pragma once

#include "ui/mvc/GameCustomEvent.h"

class UIVoiceCtr;
class UIVoteItem;
namespace engine {
class CanvasGroup;
class Label;
} // namespace engine

class UIWISUserItem final : public Behaviour {
    DESCRIBED(UIWISUserItem)

    void Init(std::uint32_t sit, const Ref<UIVoteItem>& voteItem);

    void RefreshReady(bool isReady);
    void RefreshMe(bool isOwn);
    void SetHead(const std::string& userId); // "": nobody
    const std::string& UserId() const { return userId_; }
    void ShowReadyBtn(bool show);
    void ShowCancelReadyBtn(bool show);
    void ShowOffline(bool show);

    void StartTalk();
    void EndTalk();
    void UpdateTalkVolume(float volume);

    void ShowChoice(); // whether they may be chosen, and are
    void ShowVoteTicketPanel();
    void ShowVoteTicket(std::uint32_t voter, bool isSelf);
    void HideVoteTicketPanel(); // forgets the votes, too
    void ShowVoting(bool show); // a sign that they still have to vote
    void UpdateState(std::uint32_t status, std::uint32_t identity, bool isSettlement);

    // -- For the template ----------------------------------------------------------------------------------------------
    void Click();
    void GetUp();

private:
    void SlideTo(float x);
    void CheckClick();
    void Ask(GameCustomEvent wish);

    // From the template.
    Ref<engine::CanvasGroup> mHead;
    Ref<engine::Label> mSeatId;
    Ref<UIVoiceCtr> mVoice;
    Ref<Node> mYou, mReady, mVoteBtn, mChosen, mVoting, mDeath, mSpy, mCommon, mVotePanel,
        mReadyBtn, mCancelReadyBtn, mLight, mOffline;

    Ref<UIVoteItem> VoteItem;
    std::uint32_t mSit = 0;
    std::string userId_;
};
