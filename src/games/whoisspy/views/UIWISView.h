// UIWISView: the page of "who is the spy?" over its room: eight seats, the word, who talks, votes, the story so far, and at
// the end both words. UIWISController tells it what happens; a seat is 1 to 8, others are left out.
// Not in use yet: RefreshHeadIcon.
#pragma once

#include "games/framework/StepTimer.h"
#include "games/whoisspy/WISRoomInfo.h"
#include "ui/mvc/BaseView.h"

class UIWISFinishPanel;
class UIWISFinishTopView;
class UIWISGameEventPanel;
class UIWISPKPanel;
class UIWISPanel;
class UIWISSpeakCom;
class UIWISStartView;
class UIWISTopView;
class UIWISUserItem;
class UIWISVoteResultPanel;
class Ai;
namespace engine {
class Button;
class Label;
} // namespace engine

class UIWISView final : public brask::uikit::BaseView {
    DESCRIBED(UIWISView)
    UIWISView()
        : BaseView({.mPrefabPath = "SceneModule/WIS/UIWIS", .mRootNodeLayer = UILayer::Popup}) {}
    using Seat = std::uint32_t;

    void OnCreate() override;
    void OnActive() override;
    void OnUncovered() override {} // the game has gone on meanwhile
    void OnDestroy() override;

    // -- Seats -----------------------------------------------------------------------------------------------------
    void RefreshHeadReady(Seat sit, bool isReady, const std::string& userId);
    void RefreshHeadIcon(Seat sit, const std::string& userId);
    void ShowReadyBtn(Seat sit);
    void HideReadyBtn(Seat sit);
    void ShowCancelReadyBtn(Seat sit);
    void HideCancelReadyBtn(Seat sit);
    void ShowOffline(Seat sit);
    void HideOffline(Seat sit);
    void RefreshAllHeadReady(bool isReady);
    void UpdateHeadState(const Shared<WISUserData>& user, bool isSettlement);
    void ShowReady(const Shared<WISGameShowReadyData>& data); // one button for any seat
    void HideReady();
    void ShowWaiting(); // for how many, until it begins

    // -- The word, and whose turn it is --------------------------------------------------------------------------------
    void ShowStart(const std::string& word, int seconds); // "" for who only watches
    void ShowTop(const std::string& word);
    void HideTop();
    void UpdateTopCountDown(int seconds);
    void ShowSpeak(int seconds, const Callback<>& end); // `end` only if the user ends it
    void HideSpeak();
    void HeadTalk(Seat sit);
    void HideHeadTalk();
    void UpdateTalkVolume(Seat sit, float volume); // 0 to 1

    // -- Votes ---------------------------------------------------------------------------------------------------------
    void ShowVoteTicket();
    void HideVoteTicket();
    void ShowVoterVoted(Seat sit); // who still has to vote
    void HeadVoteTicket(Seat target, Seat voter, bool isSelf);
    void ShowPK(const std::vector<Shared<WISUserData>>& users);
    void ShowVoteResult(const Shared<WISUserData>& user);

    // -- The story so far ----------------------------------------------------------------------------------------------
    void ShowEventPanel();
    void HideEventPanel();
    void ClearEvents();
    void AddEventPanel(bool isTitle, const std::string& text);
    void AddEventVoteResult(const Map<Seat, std::vector<Seat>>& votes); // the voters of each seat

    // -- The end: who won, then both words, then the next game -----------------------------------------------------------
    void ShowFinish(WISGameResult result, const std::vector<Protos::UUser>& users);

private:
    Ref<UIWISUserItem> Head(Seat sit) const; // none for others than 1 to 8
    void ShowHeads(const Ref<Ai>&);          // avatars come later than the news of who sits there
    void GameReady();
    void HoldSeat();

    void ShowStep();
    void ShowWord();
    void TurnWord();

    void ShowChoice(); // PlayerChoice's

    void ShowTempFinishPanel(const std::string& title, const std::vector<Protos::UUser>& users);
    void ShowRestart(int seconds);
    void Restart();

    List<Ref<UIWISUserItem>> mUserInfoDic; // seat 1 first
    Ref<UIWISTopView> mTop;
    Ref<UIWISStartView> mStart;
    Ref<UIWISSpeakCom> mSpeak;
    Ref<UIWISPKPanel> mPK;
    Ref<UIWISVoteResultPanel> mVoteResult;
    Ref<UIWISFinishPanel> mFinishPanel;
    Ref<UIWISGameEventPanel> mEventPanel;
    Ref<UIWISFinishTopView> mFinishTop;
    Ref<UIWISPanel> mFinishCenter;
    Ref<engine::Button> mReadyBtn, mVoteBtn;
    Ref<engine::Label> mWord, mVoteText, mFinishText, mWaitRestart;
    Shared<WISGameShowReadyData> readyData;

    std::string word_;
    bool isWordHidden_ = false;
    Seat talks_ = 0;
    StepTimer step_; // after the game; it ends with the page
};
