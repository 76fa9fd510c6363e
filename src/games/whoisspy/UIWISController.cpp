/*
 * Turns the game's messages and WISGame's direct calls into calls on one view, and switches the
 * microphone, the camera and the choice of a player as talks and votes begin and end. Init binds
 * the messages; OPEN_WIS_VIEW opens the view, and handlers that draw first test whether it is
 * there. Seats, words and status aren't kept here but read from the running game's table at each
 * call, so WISGame has to change its table before it tells the page.
 */
#include "games/whoisspy/UIWISController.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "games/table/PlayerChoice.h"
#include "games/whoisspy/WISCameraCtr.h"
#include "games/whoisspy/WISGame.h"
#include "games/whoisspy/WISRoom.h"
#include "games/whoisspy/WISVoiceCtr.h"
#include "games/whoisspy/views/UIWISView.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIWISModel, brask::uikit::BaseModel)
DESCRIBE(UIWISProxy, brask::uikit::BaseProxy)
DESCRIBE(UIWISController, brask::uikit::BaseController)

using namespace brask::uikit;
using WhoIsSpy::WISGame, WhoIsSpy::WISPlayerIdentity;

// Seats count from 1 up to and including this number, which leaves 0 free for "no seat".
static constexpr std::uint32_t Seats = WhoIsSpy::WISRoom::MAXSEAT;

// Needs a running game that has a table, since both are dereferenced untested. InitGameInfo puts a
// new table in place of the old one, so use the reference at once and don't keep it.
static const WISRoomInfo& Table() { return *WISGame::Running()->GameInfo(); }
// The vote and volume methods take 0 as the sign to skip a user, so nothing is drawn at a seat
// that doesn't exist.
static std::uint32_t SeatOf(const std::string& userId) { // 0 without one
    auto user = Table().GetUser(userId);
    return user ? user->Sit : 0;
}
static std::string OwnWord() { // "" for who only watches
    auto self = Table().Self();
    return self ? self->Word : "";
}

void UIWISController::Init() {
    BaseController::Init();
    instance = this;
    using C = UIWISController;
    using enum GameCustomEvent;
    BindMsg(OPEN_WIS_VIEW, {this, &C::OnOpenWISView});
    BindMsg(Game_ShowReady, {this, &C::ShowReady});
    // Sitting down and getting up share OnSeat, which ignores what the message carries: the table
    // has changed by then, and all seats are drawn from it.
    BindMsg(Game_CancelReadyComplete, {this, &C::OnSeat});
    BindMsg(Game_ReadyComplete, {this, &C::OnSeat});
    BindMsg(Game_SwitchGameState, {this, &C::ChangeGameState});
    BindMsg(Game_TalkStart, {this, &C::TalkStart});
    BindMsg(Game_VoteStart, {this, &C::VoteStart});
    BindMsg(Game_VotePush, {this, &C::VotePush});
    BindMsg(Game_FinishPush, {this, &C::GameFinish});
    BindMsg(Game_Event, {this, &C::EventPush});
    BindMsg(Game_StateRefresh, {this, &C::HeadStatusUpdate});
    BindMsg(Game_TalkVoiceUpdate, {this, &C::TalkVoiceUpdate});
}

void UIWISController::OnOpenWISView() {
    // An open view is only shown again. OpenAnew therefore depends on mWISView being empty after
    // CloseView; otherwise it would bring back the old page with its old contents.
    if (mWISView)
        return mWISView->Show();
    mWISView = UIManager::Inst()->PushView(EnumUIView::UIWISView).As<UIWISView>();
}

void UIWISController::CloseView() {
    // PlayerChoice holds the offered choice, not the view, so closing the view alone would leave
    // it open.
    PlayerChoice::Instance()->End();
    UIManager::Close(mWISView);
}
void UIWISController::OpenAnew() {
    CloseView();
    OnOpenWISView();
}

// -- Seats -----------------------------------------------------------------------------------------------------------

void UIWISController::ShowReady() {
    if (!mWISView)
        return;
    auto self = Table().Self();
    for (std::uint32_t sit = 1; sit <= Seats; ++sit) {
        auto user = Table().GetUser(sit);
        mWISView->RefreshHeadReady(sit, bool(user), user ? user->UserId : "");
        // A chair offers itself only while it is empty and the user has none. With the user on
        // seat 3, seat 3 gets the cancel button and no seat gets a ready button; without a seat,
        // all the empty ones get it.
        if (self || user)
            mWISView->HideReadyBtn(sit);
        else
            mWISView->ShowReadyBtn(sit);
        if (user && user == self)
            mWISView->ShowCancelReadyBtn(sit);
        else
            mWISView->HideCancelReadyBtn(sit);
        if (user)
            UpdateOfflineState(user);
        else
            mWISView->HideOffline(sit);
    }
    // Has to follow the loop, whose ready marks it takes back. HeadStatusUpdate comes through here
    // during a game as well, when nobody is getting ready any more.
    if (Table().Status != GameState::GameStatusPrepare)
        CantReadyAndCancelReady();
    mWISView->ShowWaiting();
}

void UIWISController::OfferSeat(const Shared<WISGameShowReadyData>& offer) {
    if (mWISView && offer->IsShow)
        mWISView->ShowReady(offer);
    else if (mWISView)
        mWISView->HideReady();
}

void UIWISController::CantReadyAndCancelReady() {
    if (mWISView)
        mWISView->RefreshAllHeadReady(false);
}

// Follows a table that was loaded in the middle of a game. ShowReady draws who sits where, then
// each user's head state is laid over that.
void UIWISController::HeadStatusUpdate() {
    ShowReady();
    if (!mWISView)
        return;
    for (const auto& user : Table().Users)
        mWISView->UpdateHeadState(user, false);
    // InitGameInfo sends Game_TalkStart before this refresh, so the speaker's mark and the camera
    // are already set for the current turn; going on would undo them.
    if (Table().Talk)
        return;
    mWISView->HideSpeak(); // a turn may have ended while there was no link
    mWISView->HideHeadTalk();
    WISCameraCtr::GetInstance()->EndLook();
}
void UIWISController::UpdateOfflineState(const Shared<WISUserData>& user) {
    if (!mWISView)
        return;
    // Who is out of the game gets no offline mark, even without a link.
    if (user->isOnline || user->IsOut())
        mWISView->HideOffline(user->Sit);
    else
        mWISView->ShowOffline(user->Sit);
}

// -- Words and talks -------------------------------------------------------------------------------------------------

void UIWISController::ChangeGameState(const Any& state) {
    if (!mWISView)
        return;
    mWISView->ShowWaiting();
    switch (state.As<GameState>()) {
    case GameState::GameStatusStart:
        // WordsAreDealt notes the time in Dealt before it sends this state, so the view is given
        // what is left of the wait and not its full length.
        mWISView->ShowStart(OwnWord(), Table().Dealt.Left(WISGame::Ruler->WaitAfterFull));
        return mWISView->RefreshAllHeadReady(false);
    case GameState::GameStatusTalk:
        mWISView->ShowTop(OwnWord());
        PlayerChoice::Instance()->End();
        return mWISView->HideVoteTicket();
    case GameState::GameStatusVote:
        // Lifts the guard that VoteResultPush sets, so that this vote's result can be told.
        // Without it only the first vote of a game would show one.
        isResultTold_ = false;
        mWISView->ShowTop(OwnWord());
        mWISView->HideSpeak();
        mWISView->HideHeadTalk();
        PlayerChoice::Instance()->End(); // a vote may have ended while there was no link
        mWISView->HideVoteTicket();
        // The callback that ends the user's own turn may not have run, so the microphone is closed
        // here too.
        WISVoiceCtr::Instance()->OpenVoice(false);
        return WISCameraCtr::GetInstance()->EndLook();
    // Prepare and Full end up here: ShowWaiting above is all they need.
    default: return;
    }
}

void UIWISController::TalkStart(const Any& message) {
    auto push = message.As<Protos::UTalkPush>();
    if (!mWISView)
        return;
    mWISView->UpdateTopCountDown(int(push.T));
    mWISView->HeadTalk(SeatOf(push.UserId));
    if (push.UserId == OwnId()) {
        AskedNow::ToTalk();
        // The id is copied because push is gone when the view calls this, and it keeps the notice
        // tied to this turn even if another has begun. The game is looked up only then, since it
        // may have ended in between.
        auto end = [id = push.TalkId] {
            WISVoiceCtr::Instance()->OpenVoice(false);
            if (auto game = WISGame::Running())
                game->TalkNotify(id);
        };
        mWISView->ShowSpeak(int(push.T), {this, end});
        // The camera may still look at the previous speaker, and goes back to the user for their
        // own turn.
        return WISCameraCtr::GetInstance()->EndLook();
    }
    WISVoiceCtr::Instance()->OpenVoice(false);
    mWISView->HideSpeak();
    LookAt(push.UserId);
}

void UIWISController::LookAt(const std::string& userId) {
    if (!Table().Self()) // whoever only watches walks about, and keeps the camera
        return;
    // Their neighbours aren't behind the heads at the picture's edges, and the text they say is above their hats.
    constexpr float Distance = 3.4f, Height = 1.55f;
    if (auto avatar = AiController::GetInstance()->GetAi(userId))
        WISCameraCtr::GetInstance()->LookUserFace(&avatar->ThisNode(), Distance, Height);
    else
        WISCameraCtr::GetInstance()->EndLook(); // away from the last one who talked
}

void UIWISController::TalkVoiceUpdate(const Any& data) {
    auto talk = data.As<Shared<WISGameTalkData>>();
    // Running() has to be tested before SeatOf, which reads the table of the running game; a
    // volume may still arrive when there is none.
    if (mWISView && WISGame::Running())
        if (auto sit = SeatOf(talk->userid))
            mWISView->UpdateTalkVolume(sit, talk->volume);
}

// -- Votes -----------------------------------------------------------------------------------------------------------

void UIWISController::VoteStart(const Any& push) {
    // Kept as a whole, since a refused vote leads to OfferVote again, with the same targets, and
    // Vote needs the id.
    vote_ = push.As<Protos::UVoteStartPush>();
    if (!mWISView)
        return;
    mWISView->UpdateTopCountDown(int(vote_.T));
    // Votes cast before this message are drawn at once, which matters for somebody who comes back
    // in the middle of a vote. A pair is left out if either of the two has no seat.
    for (const auto& [voter, target] : vote_.Voted)
        if (SeatOf(voter) && SeatOf(target))
            mWISView->HeadVoteTicket(SeatOf(target), SeatOf(voter), voter == OwnId());
    // A user who voted before the link was lost is among Voted and sees the votes; otherwise they
    // are asked to choose.
    if (vote_.Voted.contains(OwnId()))
        ShowVotes();
    else
        OfferVote();
}

// Leaves out the user and whoever has no seat. If the targets are A, B and C, the user is A and C
// isn't at the table, the choice is B alone.
void UIWISController::OfferVote() {
    List<std::string> among;
    for (const auto& target : vote_.Targets)
        if (target != OwnId() && SeatOf(target))
            among.push_back(target);
    PlayerChoice::Instance()->Begin(
        {among, {this, &UIWISController::Vote}, vote_.VoteId, "投给{0}"});
}

void UIWISController::Vote(const std::string& userId) {
    // Remembered because VoteResponse is told only whether the vote was taken, and still has to
    // draw the ticket at the chosen seat.
    voteTarget = SeatOf(userId);
    PlayerChoice::Instance()->End(); // no further choice until the answer
    WISGame::Running()->VoteRequest(vote_.VoteId, userId);
}

void UIWISController::ShowVotes() {
    PlayerChoice::Instance()->End();
    mWISView->ShowVoteTicket();
    // Picks those who are still in the game and whose vote is outstanding. The user isn't among
    // them after voting, because WISGame sets their isVoted before it calls VoteResponse.
    for (const auto& user : Table().Users)
        if (!user->isVoted && !user->IsOut())
            mWISView->ShowVoterVoted(user->Sit);
}

void UIWISController::VoteResponse(bool isTaken) {
    auto self = Table().Self();
    // An answer may come after the vote has ended; a ticket or a new choice would then appear in
    // the wrong phase.
    if (!mWISView || !self || Table().Status != GameState::GameStatusVote)
        return;
    // A refused vote is offered again unless the result is out, as no further vote can count then.
    if (!isTaken)
        return isResultTold_ ? void() : OfferVote();
    mWISView->HeadVoteTicket(voteTarget, self->Sit, true);
    ShowVotes();
}

// The user's own vote gets here only from WISGame::ShowResult, when its answer was lost.
// WISGame::VotePush sends it through VoteResponse instead.
void UIWISController::VotePush(const Any& message) {
    auto push = message.As<Protos::UVotePush>();
    if (mWISView && SeatOf(push.Target) && SeatOf(push.Voter))
        mWISView->HeadVoteTicket(SeatOf(push.Target), SeatOf(push.Voter), push.Voter == OwnId());
}

void UIWISController::VoteResultPush(const Protos::UVoteResultPush& result) {
    // The result comes with the vote event and also as a push of its own, both by way of
    // WISGame::ShowResult; whichever is second stops here. Without a view the flag stays as it is,
    // since the exchange isn't reached.
    if (!mWISView || std::exchange(isResultTold_, true))
        return;
    PlayerChoice::Instance()->End();
    TellVotes(result);
}

// Turns "who voted for whom" into "who was voted for by whom", in seats. With A, B and C on seats
// 1, 2 and 3, the votes A to C, B to C and C to A become 3: 1, 2 and 1: 3.
void UIWISController::TellVotes(const Protos::UVoteResultPush& result) {
    Map<std::uint32_t, std::vector<std::uint32_t>> votes;
    for (const auto& [voter, target] : result.Voted)
        if (SeatOf(voter) && SeatOf(target))
            votes[SeatOf(target)].push_back(SeatOf(voter));
    if (!votes.empty())
        mWISView->AddEventVoteResult(votes);
}

void UIWISController::ShowPK(const std::vector<Shared<WISUserData>>& users) {
    if (mWISView)
        mWISView->ShowPK(users);
}
void UIWISController::ShowVoteResult(const Shared<WISUserData>& user) {
    if (!mWISView)
        return;
    mWISView->ShowVoteResult(user);
    LookAt(user->UserId);
    // WISGame has written the identity and status into this user before the call, so the head and
    // the offline mark are drawn again from them.
    mWISView->UpdateHeadState(user, false);
    UpdateOfflineState(user);
}

// -- The story -------------------------------------------------------------------------------------------------------

static std::string SeatText(const std::string& userId) { return ToText(SeatOf(userId)); }
static std::string FirstSeat(const std::vector<std::string>& users) {
    return users.empty() ? "" : SeatText(users.front());
}

// Three outcomes are told apart by which lists are filled. Both empty: nobody is out. Only Winner
// filled: a tie, so winners on seats 2 and 5 are both named and vote again. Identity filled: one
// player is out, named with their side.
static std::string VoteLine(const Protos::UVoteResultPush& result) {
    if (result.Identity.empty() && result.Winner.empty())
        return Translated("没有人被放逐!");
    if (result.Identity.empty()) {
        std::string tied;
        for (const auto& userId : result.Winner)
            tied += Translated("【{0}】号", {SeatText(userId)});
        return tied + Translated("玩家平局,重新投票");
    }
    // Winner says who is out; if it is empty, the first entry of Identity does. That entry exists,
    // because an empty Identity has returned above.
    const std::string userId =
        result.Winner.empty() ? result.Identity.begin()->first : result.Winner.front();
    const auto* identity = result.Identity.Get(userId);
    bool isSpy = identity && *identity == std::uint32_t(WISPlayerIdentity::Spy);
    return Translated(isSpy ? "{0}号玩家被投出局了，他是卧底" : "{0}号玩家被投出局了，他是平民",
                      {SeatText(userId)});
}

void UIWISController::EventPush(const Any& message) {
    // E can be dereferenced because WISGame::EventPush drops a push without an event before
    // sending it on.
    if (mWISView)
        TellEvent(*message.As<Protos::UEventPush>().E);
}

// Told anew as a whole, since who had no link or comes in the middle has missed a part.
void UIWISController::TellStory(const std::vector<Protos::UEvent>& events) {
    if (!mWISView || events.empty())
        return;
    mWISView->ClearEvents();
    for (const auto& event : events) {
        // The votes are told here and not in TellEvent, because a live vote event gets them
        // through VoteResultPush; in TellEvent they would be added twice.
        if (WISGameEvent(event.Topic) == WISGameEvent::EventVote && event.VoteResult)
            TellVotes(*event.VoteResult);
        TellEvent(event);
    }
}

// Writes one line for the start of a vote, the start of a talk and a vote's result; other topics
// leave no trace in the story.
void UIWISController::TellEvent(const Protos::UEvent& event) {
    switch (WISGameEvent(event.Topic)) {
    case WISGameEvent::EventVoteStart:
        return mWISView->AddEventPanel(
            true, Translated("第{0}轮描述结束，投票开始。", {ToText(event.Round)}));
    case WISGameEvent::EventTalkStart:
        return mWISView->AddEventPanel(false,
                                       Translated("第{0}轮描述开始，{1}号玩家开始描述",
                                                  {ToText(event.Round), FirstSeat(event.Users)}));
    case WISGameEvent::EventVote:
        if (event.VoteResult)
            mWISView->AddEventPanel(false, VoteLine(*event.VoteResult));
        return;
    default: return;
    }
}

void UIWISController::GameFinish(const Any& message) {
    auto push = message.As<Protos::UGameFinishPush>();
    if (!mWISView)
        return;
    mWISView->HideSpeak();
    PlayerChoice::Instance()->End();
    auto winner = WISGameResult(push.Winner);
    mWISView->ShowFinish(winner, push.Users);
    std::string spies, spyWord, commonWord;
    // Seats and words come from the message itself. Spies on seats 2 and 4 are listed one after
    // the other, while of each side's words the last one found is told.
    for (const auto& user : push.Users)
        if (user.Identity == std::uint32_t(WISPlayerIdentity::Spy)) {
            spies += Translated("【{0}】号", {ToText(user.Sit)}) + " ";
            spyWord = Translated(user.Word);
        } else if (user.Identity == std::uint32_t(WISPlayerIdentity::Common)) {
            commonWord = Translated(user.Word);
        }
    // Whatever is neither of the two victories is told as a draw.
    const char* result = winner == WISGameResult::wodi     ? "游戏结束,卧底胜利!"
                         : winner == WISGameResult::haoren ? "游戏结束,平民胜利!"
                                                           : "游戏结束,平局!";
    mWISView->AddEventPanel(false,
                            Translated(result) + Translated("{0}是卧底,卧底词是{1},平民词是{2}",
                                                            {spies, spyWord, commonWord}));
    mWISView->HideTop();
}
