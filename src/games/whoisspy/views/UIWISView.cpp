/*
 * Builds the page from its template and passes what the controller tells it on to the panels and
 * seats. Wishes go the other way, as messages or through PlayerChoice. The texts at the top aren't
 * stored: ShowStep works them out from the running game and talks_, and is called again whenever
 * somebody talks, votes or changes their head. At the end one timer, step_, leads from the result
 * in the centre to both words at the top and on to a fresh room.
 */
#include "games/whoisspy/views/UIWISView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "games/framework/PlayerNames.h"
#include "games/table/PlayerChoice.h"
#include "games/werewolf/LRSmessages.h"
#include "games/whoisspy/UIWISController.h"
#include "games/whoisspy/WISGame.h"
#include "games/whoisspy/views/UIWISFinishPanel.h"
#include "games/whoisspy/views/UIWISFinishTopView.h"
#include "games/whoisspy/views/UIWISGameEventPanel.h"
#include "games/whoisspy/views/UIWISHeadItem.h"
#include "games/whoisspy/views/UIWISPKPanel.h"
#include "games/whoisspy/views/UIWISSpeakCom.h"
#include "games/whoisspy/views/UIWISStartView.h"
#include "games/whoisspy/views/UIWISTopView.h"
#include "games/whoisspy/views/UIWISUserItem.h"
#include "games/whoisspy/views/UIWISVoteResultPanel.h"
#include "games/whoisspy/views/WISNames.h"

#include <algorithm>

DESCRIBE(UIWISView, brask::uikit::BaseView)

using WhoIsSpy::WISGame;

static Shared<WISRoomInfo> Table() { // none once the room is left
    auto game = WISGame::Running();
    return game ? game->GameInfo() : nullptr;
}

void UIWISView::OnCreate() {
    BaseView::OnCreate();
    // A child right under the frame goes before one of the same name deeper down.
    auto node = [&](const char* name) {
        auto atTop = mFrameObj->Find(name);
        return atTop ? atTop : mFrameObj->FindDeep(name);
    };
    // The type to look for comes from the member handed in, so a name and its member must fit
    // together.
    auto find = [&]<class T>(const char* name, Ref<T>& part) { part = node(name)->Get<T>(); };
    find("Top", mTop);
    find("StartPop", mStart);
    find("speakCountdown", mSpeak);
    find("PKPanel", mPK);
    find("VoteResultPanel", mVoteResult);
    find("Finish", mFinishPanel);
    find("GameEventPanel", mEventPanel);
    find("FinishTop", mFinishTop);
    find("FinishCenter", mFinishCenter);
    find("readyBtn", mReadyBtn);
    find("SendVote", mVoteBtn);
    mWord = mFrameObj->Find("Word/Words/Name")->Get<engine::Label>();
    auto label = [&](const char* name) {
        // Panels may be switched off while the page is built, and their labels have to be found
        // all the same.
        return node(name)->GetBelow<engine::Label>(Inactive::Include);
    };
    mVoteText = label("SendVote");
    mFinishText = label("FinishCenter");
    mWaitRestart = label("WaitRestart");

    Ref<UIVoteItem> voteItem;
    find("voteSelect", voteItem);
    // The order makes the seat numbers: left side first, then right, each from its first child.
    for (const char* side : {"UserPanel/Left", "UserPanel/Right"})
        for (Node* place : mFrameObj->Find(side)->Children()) { // in which the seat slides
            mUserInfoDic.push_back(place->GetBelow<UIWISUserItem>(Inactive::Include));
            // Counted after the push, so the first seat is 1. With four places on the left, the
            // first on the right becomes 5, which is where UIWISUserItem starts to slide the other
            // way.
            mUserInfoDic.back()->Init(Seat(mUserInfoDic.size()), voteItem);
        }

    auto click = [&](const char* name, const Callback<>& action) {
        node(name)->Get<engine::Button>()->clicked.Add(action);
    };
    click("backBtn", {this, [this] { SendMessage(GameCustomEvent::Game_Leave); }});
    click("readyBtn", {this, &UIWISView::GameReady});
    // The vote goes straight to PlayerChoice; this page only hears of it through changed and the
    // calls of its controller.
    click("SendVote", {PlayerChoice::Instance(), &PlayerChoice::Sure});
    click("OpenEventBtn", {this, &UIWISView::ShowEventPanel});
    click("HideBtn", {this, &UIWISView::HideEventPanel});
    click("Word", {this, &UIWISView::TurnWord});
    click("OwnWord", {this, &UIWISView::TurnWord});
    click("WaitRestart", {this, &UIWISView::Restart});
    Watcher::On(MessageTypes::AiCreatSure, {this, &UIWISView::ShowHeads});
    PlayerChoice::Instance()->changed.Add({this, &UIWISView::ShowChoice});
}

void UIWISView::OnActive() {
    BaseView::OnActive();
    // The button stays away until ShowReady brings the data that goes with it.
    HideReady();
}

void UIWISView::OnDestroy() {
    BaseView::OnDestroy();
    step_.Close();
    // The page can close in the middle of a game, after HoldSeat took the walking away; this gives
    // it back.
    Watcher::Dispatch(LRSmessages::LRSShowmovehandle, true);
}

// -- Seats -----------------------------------------------------------------------------------------------------------

Ref<UIWISUserItem> UIWISView::Head(Seat sit) const {
    // Seats count from 1 and the list from 0. 0 and numbers past the last seat give null, which
    // callers take as nothing to do.
    return sit >= 1 && sit <= mUserInfoDic.size() ? mUserInfoDic[sit - 1] : nullptr;
}

// Sets the ready sign, the own mark and the head together. With isReady false the seat is emptied,
// whatever userId says.
void UIWISView::RefreshHeadReady(Seat sit, bool isReady, const std::string& userId) {
    auto head = Head(sit);
    if (!head)
        return;
    head->RefreshReady(isReady);
    head->RefreshMe(isReady && PlayerNames::IsOwn(userId));
    head->SetHead(isReady ? userId : "");
    // An empty seat can be taken again. For a taken one the button is left as it is, and
    // HideReadyBtn has to put it away.
    if (!isReady)
        head->ShowReadyBtn(true);
}
void UIWISView::RefreshHeadIcon(Seat sit, const std::string& userId) {
    if (auto head = Head(sit))
        head->SetHead(userId);
}
// Sets the same ids once more so that the heads are drawn anew. The title at the top may hold a
// name, so it is made again as well.
void UIWISView::ShowHeads(const Ref<Ai>&) {
    for (const auto& head : mUserInfoDic)
        head->SetHead(head->UserId());
    ShowStep();
}

void UIWISView::ShowReadyBtn(Seat sit) {
    if (auto head = Head(sit))
        head->ShowReadyBtn(true);
}
void UIWISView::HideReadyBtn(Seat sit) {
    if (auto head = Head(sit))
        head->ShowReadyBtn(false);
}
void UIWISView::ShowCancelReadyBtn(Seat sit) {
    if (auto head = Head(sit))
        head->ShowCancelReadyBtn(true);
}
void UIWISView::HideCancelReadyBtn(Seat sit) {
    if (auto head = Head(sit))
        head->ShowCancelReadyBtn(false);
}
void UIWISView::ShowOffline(Seat sit) {
    if (auto head = Head(sit))
        head->ShowOffline(true);
}
void UIWISView::HideOffline(Seat sit) {
    if (auto head = Head(sit))
        head->ShowOffline(false);
}
// The flag reaches only the ready signs; the buttons to take or leave a seat go in either case.
void UIWISView::RefreshAllHeadReady(bool isReady) {
    for (const auto& head : mUserInfoDic) {
        head->RefreshReady(isReady);
        head->ShowReadyBtn(false);
        head->ShowCancelReadyBtn(false);
    }
}
void UIWISView::UpdateHeadState(const Shared<WISUserData>& user, bool isSettlement) {
    if (auto head = Head(user->Sit))
        head->UpdateState(user->Status, user->Identity, isSettlement);
}

// The data is kept until the button is pressed, and GameReady sends it along. HideReady drops both
// together.
void UIWISView::ShowReady(const Shared<WISGameShowReadyData>& data) {
    readyData = data;
    mReadyBtn->ThisNode().SetActive(true);
}
void UIWISView::HideReady() {
    readyData = nullptr;
    mReadyBtn->ThisNode().SetActive(false);
}
void UIWISView::ShowWaiting() {
    auto table = Table();
    // Without a table, or once the game has started, the plate is hidden.
    const bool waits = table && table->Status < GameState::GameStatusStart;
    auto plate = mFrameObj->Find("Waiting");
    plate->SetActive(waits);
    // With three users and eight seats the count reads (3/8).
    if (waits)
        plate->Find("Count")->Get<engine::Label>()->SetText(
            Format("{0}... ({1}/{2})", Translated("等待玩家进入"), table->Users.size(),
                   mUserInfoDic.size()));
}
void UIWISView::GameReady() { SendMessage(GameCustomEvent::Game_Ready, readyData); }

// -- The word, and whose turn it is ------------------------------------------------------------------------------------

void UIWISView::ShowStart(const std::string& word, int seconds) {
    HoldSeat();
    mStart->Show(word, seconds);
}

// Those who play can't get up before the game is over; who only watches still walks.
void UIWISView::HoldSeat() {
    if (auto table = Table(); table && table->Self())
        Watcher::Dispatch(LRSmessages::LRSShowmovehandle, false);
}

// Opens a turn or a vote. The plate's Show clears the time, so UpdateTopCountDown has to be called
// after this one.
void UIWISView::ShowTop(const std::string& word) {
    HoldSeat();
    mStart->Hide();
    mPK->Hide(); // a tie is over when somebody talks
    // Stored before ShowWord, which reads it, as TurnWord does later.
    word_ = word;
    ShowWord();
    mTop->Show();
    ShowStep();
}
// An empty word also hides the small word plate.
void UIWISView::HideTop() {
    word_ = "";
    ShowWord();
    mTop->Hide();
}
void UIWISView::UpdateTopCountDown(int seconds) { mTop->ShowCountDown(seconds); }

// What the plate at the top says.
void UIWISView::ShowStep() {
    auto table = Table();
    if (!table)
        return;
    // If nobody is found on the seat in talks_, the title is the question of the game.
    auto speaker = table->GetUser(talks_);
    std::string title = !speaker ? Translated("谁是卧底?")
                        : PlayerNames::IsOwn(speaker->UserId)
                            ? Translated("轮到你了")
                            : Translated("{0}正在发言", {WISNames::Of(speaker->UserId, talks_)});
    auto count = [&](auto counts) { return ToText(std::ranges::count_if(table->Users, counts)); };
    // Who isn't at the table is told they watch. Others read the round, or during a vote how many
    // have voted. Those who are out count on neither side: with six users, one of them out and
    // three votes from the rest, it says 3/5.
    mTop->Say(title,
              !table->Self() ? Translated("这一局你旁观，下一局再坐下")
              : table->Status != GameState::GameStatusVote
                  ? Translated("第{0}轮，然后投票", {ToText(table->Round)})
                  : Translated("{0}/{1}人已投票",
                               {count([](auto& user) { return !user->IsOut() && user->isVoted; }),
                                count([](auto& user) { return !user->IsOut(); })}));
}

// Large in the user's turn, else small. Hidden from who looks over their shoulder, it is so in both places.
void UIWISView::ShowWord() {
    // Depends on whether the speak panel is on, so ShowWord must follow each change to that panel.
    const bool isOwnTurn = mSpeak->ThisNode().IsSwitchedOn();
    mFrameObj->Find("Word")->SetActive(!word_.empty() && !isOwnTurn);
    const std::string text = isWordHidden_ ? "• • •" : Translated(word_);
    mWord->SetText(text);
    mSpeak->ShowWord(text);
}
void UIWISView::TurnWord() {
    isWordHidden_ = !isWordHidden_;
    ShowWord();
}

void UIWISView::ShowSpeak(int seconds, const Callback<>& end) {
    // The panel has already hidden itself when this runs, so ShowWord brings the small word back
    // before the caller's own end.
    mSpeak->Show(seconds, {this, [this, end] {
                               ShowWord();
                               end();
                           }});
    ShowWord();
}
void UIWISView::HideSpeak() {
    mSpeak->Hide();
    ShowWord();
}

void UIWISView::HeadTalk(Seat sit) {
    // Ends the last speaker's turn first, so at most one seat is lit and moved aside. If the new
    // seat doesn't exist, nobody talks.
    HideHeadTalk();
    auto head = Head(sit);
    if (!head)
        return;
    talks_ = sit;
    head->StartTalk();
    ShowStep();
}
void UIWISView::HideHeadTalk() {
    // talks_ becomes 0 at once. Head(0) is null, so a second call only writes the top again.
    if (auto head = Head(std::exchange(talks_, 0)))
        head->EndTalk();
    ShowStep();
}
void UIWISView::UpdateTalkVolume(Seat sit, float volume) {
    if (auto head = Head(sit))
        head->UpdateTalkVolume(volume);
}

// -- Votes -----------------------------------------------------------------------------------------------------------

void UIWISView::ShowChoice() {
    // Runs at each change of PlayerChoice. All seats are asked again, since a new choice also
    // takes the mark from the one before.
    auto choice = PlayerChoice::Instance();
    const std::string& chosen = choice->Chosen();
    for (const auto& head : mUserInfoDic)
        head->ShowChoice();
    mVoteBtn->ThisNode().SetActive(choice->IsOn());
    // The button shows as soon as a choice is open, but takes no tap until somebody is chosen.
    mVoteBtn->SetInteractable(!chosen.empty());
    // Null if nobody is chosen, the id isn't at the table or the room has been left; then the
    // button asks for a choice.
    auto user = Table() ? Table()->GetUser(chosen) : nullptr;
    if (user) {
        ShowTranslated(mVoteText, choice->Now().says, {WISNames::Of(chosen, user->Sit)});
        UIWISController::GetInstance()->LookAt(chosen);
    } else {
        ShowTranslated(mVoteText, "选一个人");
    }
}

void UIWISView::ShowVoteTicket() {
    for (const auto& head : mUserInfoDic)
        head->ShowVoteTicketPanel();
}
// Closes a vote: the tickets are destroyed, and the signs go even from those who never voted.
void UIWISView::HideVoteTicket() {
    for (const auto& head : mUserInfoDic) {
        head->HideVoteTicketPanel();
        head->ShowVoting(false);
    }
}
// Turns on the sign that this seat still has to vote, in spite of the name. HeadVoteTicket turns
// it off.
void UIWISView::ShowVoterVoted(Seat sit) {
    if (auto head = Head(sit))
        head->ShowVoting(true);
}
void UIWISView::HeadVoteTicket(Seat target, Seat voter, bool isSelf) {
    if (auto head = Head(target))
        head->ShowVoteTicket(voter, isSelf);
    // Looked up apart from the target, so the voter's sign goes even if the target has no seat
    // here.
    if (auto head = Head(voter))
        head->ShowVoting(false);
    // Counts isVoted anew, so the caller has to set it on the user before this call.
    ShowStep();
}

void UIWISView::ShowPK(const std::vector<Shared<WISUserData>>& users) {
    // The time on the plate belongs to the vote that has just ended.
    mTop->HideCountDown();
    mPK->Show(users);
}
void UIWISView::ShowVoteResult(const Shared<WISUserData>& user) {
    mTop->HideCountDown();
    mVoteResult->Show(user);
}

// -- The story so far ------------------------------------------------------------------------------------------------

void UIWISView::ShowEventPanel() {
    mEventPanel->Show();
    mTop->ShowEventBtn(false);
}
// The button at the top shows just while the panel is closed, so both are switched together. The
// lines are kept.
void UIWISView::HideEventPanel() {
    mEventPanel->Hide();
    mTop->ShowEventBtn(true);
}
void UIWISView::ClearEvents() { mEventPanel->Clear(); }
void UIWISView::AddEventPanel(bool isTitle, const std::string& text) {
    mEventPanel->AddEventMsg(isTitle, text);
}
void UIWISView::AddEventVoteResult(const Map<Seat, std::vector<Seat>>& votes) {
    mEventPanel->AddVoteResult(votes);
}

// -- The end ---------------------------------------------------------------------------------------------------------

void UIWISView::ShowFinish(WISGameResult result, const std::vector<Protos::UUser>& users) {
    constexpr float Seconds = 3.3f;
    // Only chooses between the texts for one spy and for several.
    const bool areMore =
        std::ranges::count_if(users, [](auto& user) { return WISUserData(user).IsSpy(); }) > 1;
    std::string title =
        Translated(result == WISGameResult::haoren ? areMore ? "卧底都被找到了！" : "卧底被找到了！"
                   : result == WISGameResult::wodi ? areMore ? "卧底们胜利了！" : "卧底胜利了！"
                                                   : "平局");
    mStart->Hide();
    mPK->Hide();
    // The centre gets the bare result. What is added to title below shows only in the panel at the
    // top.
    mFinishText->SetText(title);
    auto own = std::ranges::find(users, OwnId(), &Protos::UUser::UserId);
    // Being a spy and a win of wodi must agree. A spy with haoren gives true == false, so lost; a
    // common gives false == false, so won. A draw would look the same as haoren here, which is why
    // it is left out.
    if (own != users.end() && result != WISGameResult::pingju) // others have only watched
        title += " " + Translated(WISUserData(*own).IsSpy() == (result == WISGameResult::wodi)
                                      ? "你的阵营赢了"
                                      : "你的阵营输了");
    mFinishCenter->Appear(UIWISPanel::GrowsFast);
    Watcher::Dispatch(LRSmessages::LRSShowmovehandle, true); // all have got up, and may walk
    // title and users are captured as copies, since the local and the caller's list may be gone
    // after 3.3 seconds.
    step_.Start(Seconds, {this, [=, this] { ShowTempFinishPanel(title, users); }});
}

void UIWISView::ShowTempFinishPanel(const std::string& title,
                                    const std::vector<Protos::UUser>& users) {
    // With the settlement flag even those who are still in show which side they were on.
    for (const auto& user : users)
        UpdateHeadState(Create<WISUserData>(user), true);
    mFinishCenter->Hide(UIWISPanel::GrowsFast);
    mFinishTop->Show(title, users);
    // Clears what the last round may have left: the word, an open result, tickets, and a speaker
    // who is still aside.
    HideTop();
    mVoteResult->Hide();
    HideVoteTicket();
    HideHeadTalk();
    HideEventPanel(); // it would cover the words
    constexpr int ToRead = 15;
    // Reuses the timer that has just fired. The page goes on by itself after 15 seconds, or
    // earlier by a tap on the same button.
    step_.CountDown(ToRead, {this, &UIWISView::ShowRestart}, {this, &UIWISView::Restart});
}

void UIWISView::ShowRestart(int seconds) {
    // 15 gives 0:15 and 9 gives 0:09. One digit for the tens is enough up to 99.
    ShowTranslated(mWaitRestart, "继续 ({0})", {Format("0:{0}{1}", seconds / 10, seconds % 10)});
}

void UIWISView::Restart() {
    // A tap comes before the countdown is over, so it is closed first, lest its end ask for
    // another reset.
    step_.Close();
    if (auto game = WISGame::Running())
        game->ResetRoom(); // which opens a fresh page
}
