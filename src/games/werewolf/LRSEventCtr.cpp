/*
 * Takes in each step of the game, stores it and turns it into what the table shows. A live step
 * enters through EventPush, is stored by AddEvent and is handed by Deal to the vote, talk or
 * operation controller, while night, dawn and deaths run here on one shared timer. After a lost
 * link ReconnectEventPush brings the stored list in line with the server's and deals only the
 * newest step. day_ holds a dawn that is still opening and night_ holds deaths not yet shown, so
 * that a later step can drop the one and finish the other.
 */
#include "games/werewolf/LRSEventCtr.h"

#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSOperationCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSTalkCtr.h"
#include "games/werewolf/LRSVoteCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/RobotController.h"
#include "games/werewolf/staging/LRS3DEffectCtr.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "games/werewolf/views/LRSTipShowplane.h"
#include "games/werewolf/views/LRSView.h"
#include "proto/werewolf.pb.h"

#include <algorithm>

DESCRIBE(LRSEventCtr, CSingletion<LRSEventCtr>)

using M = LRSmessages;
using enum eLRSEvent;

LRSEventCtr::LRSEventCtr() { Watcher::On(M::LRSRESETDATA, {this, &LRSEventCtr::Reset}); }

// The flag is not looked at: the reset between games and the one on leaving the room do the same
// here. Closing the timers keeps a pending sound, fall or daybreak of the old game from reaching
// the next one.
void LRSEventCtr::Reset(bool) {
    readygameTimer.Close();
    falls_.Close();
    lRSEvents.clear();
    showlistevent.clear();
    curLrsEvent = day_ = night_ = nullptr;
    stepBegan_.reset();
}

// Adds the time already gone to the seconds left: with 12 left in a step that began 8 seconds ago
// the result is 20. Without stepBegan_ the seconds left count as the whole step. The result is at
// least 1, even when nothing is left.
int LRSEventCtr::StepLasts(int left) const {
    return std::max(left + (stepBegan_ ? int(stepBegan_->Since()) : 0), 1);
}

// The newest night or daylight step decides, however many votes and talks came after it. Before
// the first of them it counts as night.
bool LRSEventCtr::IsNight() const {
    auto isTurn = [](const auto& event) {
        return event->topic == EventNight || event->topic == EventDayLight;
    };
    auto last = std::find_if(lRSEvents.rbegin(), lRSEvents.rend(), isTurn);
    return last == lRSEvents.rend() || (*last)->topic == EventNight;
}

// -- What the server says ------------------------------------------------------------------------------------------

static bool IsOfStory(eLRSEvent topic) {
    // The range test below leans on the order of the enum: a topic added between EventFull and
    // EventPoliceVoteEnd joins the story unless it is listed here.
    static constexpr auto others = {EventFull,     EventStart,    EventVote,   EventWolfStart,
                                    EventWolfDone, EventGodStart, EventGodDone};
    return topic >= EventFull && topic <= EventPoliceVoteEnd &&
           std::ranges::find(others, topic) == others.end();
}

// Each step goes into lRSEvents, also those that are not told in the story, because
// ReconnectEventPush compares that list with the server's place by place.
Shared<LRSEvent> LRSEventCtr::AddEvent(const Protos::WEvent& event) {
    curLrsEvent = Create<LRSEvent>(event);
    lRSEvents.push_back(curLrsEvent);
    if (IsOfStory(curLrsEvent->topic))
        showlistevent.push_back(curLrsEvent);
    return curLrsEvent;
}

void LRSEventCtr::EventPush(const Protos::WEventPush& data) {
    if (!data.E)
        return;
    auto event = AddEvent(*data.E);
    stepBegan_.reset();
    // A step 1 second old leaves stepBegan_ empty, and StepLasts then returns the seconds left as
    // they are. One that is 8 seconds old sets it, and those 8 seconds are added.
    constexpr double Asleep = 2; // seconds. Only a phone that slept gets an event so late
    if (const Begun began = Begun::At(event->createtime); began.Since() >= Asleep)
        stepBegan_ = began;
    Log::Info(Format("游戏事件推送...{0}   {1}   {2}", EnumName(event->topic),
                     RobotController::LogTimes(std::uint64_t(event->createtime)), event->round));
    // Has to come before Deal. Deal may put the deaths of a new dawn into night_, and they would
    // fall at once, before anybody was told.
    FallLastNight();
    Deal(event, From::Server);
    Watcher::Dispatch(M::LRSupdateduijueinfo);
    // Each other step takes the exile result away. EventExileKilled has just opened it in Deal, so
    // it must not be closed here.
    if (event->topic != EventExileKilled)
        Watcher::Dispatch(M::LRSshowfangzhuresultplane, false, nullptr);
}

// A live step passes through here once, but after a lost link the newest step may come a second
// time. What should happen only live, such as the welcome or the result of a vote, therefore asks
// for From::Server.
void LRSEventCtr::Deal(const Shared<LRSEvent>& event, From from) {
    auto votes = LRSVoteCtr::Instance();
    auto operations = LRSOperationCtr::Instance();
    auto talks = LRSTalkCtr::Instance();
    if (event->topic == EventNight || event->topic == EventPoliceVoteStart ||
        event->topic == EventExileStart)
        talks->EndOthers();
    switch (event->topic) {
    case EventFull: return AllAreHere(*event, from);
    case EventStart: return Watcher::Dispatch(M::LRSclosestartdaojishi);
    case EventNight: return DayNight(event);
    case EventDayLight: return DayLight(event);
    // DayLight leaves night_ empty in the first round, so the dead of that night arrive with this
    // step and are told right away.
    case EventDayFirst: night_ = event; return LightResult();

    case EventPoliceApplyDone: return votes->ApplyPoliceDoneEventPussh(event);
    case EventPoliceVoteStart: return votes->JZVoteStartEventPush(event);
    case EventPoliceVoteEnd:
        if (from == From::Server)
            votes->JZVoteDoneEventPush(event);
        return;
    case EventVote: return votes->VoteRequestPush(event);
    case EventWolfStart: return votes->WolfKillStartEvent(event);
    case EventWolfDone: EndNightfall(event->round); return votes->WolfKillDoneEvent(event);
    case EventExileStart: return votes->EventExileStart(event);
    case EventExileKilled:
        votes->EventExileKilled(event);
        if (from == From::Server)
            Watcher::Dispatch(M::LRSshowfangzhuresultplane, true, event->voteResultPush);
        return;

    case EventTalkStart:
        Watcher::Dispatch(M::LRSclosedaynightresult);
        return talks->TalkStartPush(event->FirstUser());
    case EventTalkDone: return talks->TalkDonePush(event->FirstUser());

    case EventGodStart: return operations->GodEventStartPush(event);
    case EventGodDone: return operations->GodEventDonePush(event);
    case EventPoliceTransferStart:
        Watcher::Dispatch(M::LRSclosedaynightresult);
        return operations->EventPoliceTransferStart(event);
    case EventPoliceTransferDone: return operations->EventPoliceTransferDone(event);
    case EventHuntStart:
        Watcher::Dispatch(M::LRSclosedaynightresult);
        return operations->LieRenStartPush(event);
    case EventHuntDone: return operations->LieRenDonePush(event);
    default: return; // all others are only kept for the story
    }
}

static void Play(const char* cue) { LRSAudioCtr::GetInstance()->PlayAudio(cue, LRSAudioCtr::Fire); }

// The countdown gets the time at which the server made the step, not the time of arrival, so a
// client that comes back late does not start it anew.
void LRSEventCtr::AllAreHere(const LRSEvent& event, From from) {
    LRSSync::Instance()->GameBegins();
    if (from == From::Server)
        Play(LRSAudioName::wellcom);
    LRSController::GetInstance()->StartGameDoajiShi(Begun::At(event.createtime));
    Watcher::Dispatch(M::LRScloseallReadygou, false, -1, SelectGouGouType::duihao);
    Watcher::Dispatch(M::LRSshowuireadybtn, false, -1, false);
}

// -- Night and day -------------------------------------------------------------------------------------------------

void LRSEventCtr::DayNight(const Shared<LRSEvent>& event) {
    // If the eyes are still opening from the last dawn, their callback no longer finds its step in
    // day_ and cannot turn the new night into day.
    day_ = nullptr;
    Play(LRSAudioName::day_close_bkg);
    if (auto view = LRSController::View())
        view->tipshowplane->HideIdentity();
    // Night falls in two stages: the table changes after 3 seconds and EyEDayNight follows 1
    // second later. Both use the same timer, so closing it stops whichever stage is pending.
    readygameTimer.Start(3, {this, [this, event] {
                                 Play(LRSAudioName::wolf_open);
                                 Watcher::Dispatch(M::LRSchangeday, true);
                                 Watcher::Dispatch(M::LRSdayvalue, event->round);
                                 readygameTimer.Start(
                                     1, {LRS3DEffectCtr::Instance(), &LRS3DEffectCtr::EyEDayNight});
                             }});
}

// If the next step comes before night has fallen here, it falls at once: all sleep before some wake up.
void LRSEventCtr::EndNightfall(int round) {
    // A running timer is taken for nightfall, though dawn uses the same timer. Only a step that
    // belongs to the night may call this.
    if (!readygameTimer.IsRunning())
        return;
    readygameTimer.Close();
    Watcher::Dispatch(M::LRSchangeday, true);
    Watcher::Dispatch(M::LRSdayvalue, round);
    LRS3DEffectCtr::Instance()->EyEDayNight();
}

void LRSEventCtr::DayLight(const Shared<LRSEvent>& event) {
    constexpr int First = 1; // an event of its own tells later who went out in the first night
    // Remembers which dawn is opening, for the callback below to compare with.
    day_ = event;
    // In round 1 LightResult finds nothing and returns until EventDayFirst brings the names. From
    // round 2 on the daylight step itself carries them.
    night_ = event->round == First ? nullptr : event;
    LRSVoteCtr::Instance()->EndHunt();
    Play(LRSAudioName::day_open_bkg);
    // Seconds until all eyes are open; a phone that slept for longer shows the day at once.
    constexpr int Opens = 4;
    // A step 1 second old still gets the full dawn, while one 5 seconds old goes straight to
    // DayLightCom.
    if (Begun::At(event->createtime).Left(Opens) == 0) {
        LRS3DEffectCtr::Instance()->WakeAtOnce();
        return DayLightCom();
    }
    readygameTimer.Start(2, {this, [this, event] {
                                 // This callback is held by the effects, so closing readygameTimer
                                 // does not call it back. A night, a reset or newer steps after a
                                 // lost link clear day_ instead, and the comparison then fails.
                                 LRS3DEffectCtr::Instance()->EyeDayLight({this, [this, event] {
                                                                              if (event == day_)
                                                                                  DayLightCom();
                                                                          }});
                             }});
}

// With day_ empty the dawn counts as over, and its callback would not match a second time.
void LRSEventCtr::DayLightCom() {
    day_ = nullptr;
    Watcher::Dispatch(M::LRSchangeday, false);
    Play(LRSAudioName::next_day_police);
    readygameTimer.Start(1, {this, &LRSEventCtr::LightResult});
}

// Opens the panel also for a night without dead, with an empty list. night_ stays set for one more
// second, so that FallLastNight still has the names; if the next step comes within that second,
// EventPush lets them fall early.
void LRSEventCtr::LightResult() {
    if (!night_) // nothing to tell, or it was told when the game went on
        return;
    Log::Info(Format("昨夜屎了几个人:{0}", night_->targets.size()));
    if (auto view = LRSController::View())
        view->tipshowplane->OpenDayNightResult(true, night_->targets);
    readygameTimer.Start(1, {this, &LRSEventCtr::FallLastNight});
}

// Both the timer and the next step may call this for the same night. Taking night_ out first makes
// sure that the deaths are dealt with once.
void LRSEventCtr::FallLastNight() {
    auto night = std::exchange(night_, nullptr);
    if (!night)
        return;
    Watcher::Dispatch(M::LRSwolfkilltip, false, -1);
    for (const std::string& userid : night->targets)
        GoOut(userid);
}

void LRSEventCtr::GoOut(const std::string& userid, float fallsAfter) {
    auto user = LRSDataCtr::Instance()->GetData(userid);
    if (!user || !user->IsAtTable())
        return;
    // Such a player is out already but still seated, so the old reason is taken back before the
    // player goes out for good.
    if (user->IsOut()) // the exiled fool, who stayed at the table until now
        LRSDataCtr::Instance()->SetKilled(userid, LRSKilled::Not);
    Log::Info(userid + "  死了");
    LRSDataCtr::Instance()->SetStatus(userid, true);
    Watcher::Dispatch(M::LRSshowdeadtip, true, user->sit, int(LRSSeatCover::Out));
    // The id is copied into the callback, as the caller's string may be gone by the time the fall
    // is due.
    falls_.After(fallsAfter, [userid] { LRS3DEffectCtr::Instance()->PlayDead(userid); });
}

// -- After a lost link ---------------------------------------------------------------------------------------------

bool LRSEventCtr::IsOtherGame(const Events& events) const {
    return LRSEvent::AreOfOtherGame(events, lRSEvents);
}

bool LRSEventCtr::Knows(const Protos::WEvent& event) const {
    return std::ranges::any_of(lRSEvents, [&](const auto& known) { return known->Is(event); });
}

// Has to run while curLrsEvent is still the old step. ReconnectEventPush replaces it, and after
// that nothing here tells whose talk was open.
void LRSEventCtr::DealCurEvent(const Protos::WEvent& newest) {
    if (curLrsEvent && curLrsEvent->topic == EventTalkStart && !curLrsEvent->Is(newest))
        LRSTalkCtr::Instance()->TalkDonePush(curLrsEvent->FirstUser());
}

void LRSEventCtr::ReconnectEventPush(const Events& events) {
    // Steps of another game must not be compared with these, so all that is stored goes first,
    // even if the new list is empty.
    if (IsOtherGame(events)) {
        Log::Warning("重连数据丢失 ????????????");
        Reset(false);
    }
    if (events.empty())
        return;
    std::size_t known = 0; // the newest may be here already, before those that were missed
    // Counts how many steps agree from the start. If A, B, C, E are stored and the server sends A,
    // B, C, D, E, known stops at 3; E is dropped from both lists, then D and E are added in the
    // right order.
    while (known < lRSEvents.size() && lRSEvents[known]->Is(events[known]))
        ++known;
    for (; lRSEvents.size() > known; lRSEvents.pop_back())
        std::erase(showlistevent, lRSEvents.back());
    // Without a new step the user's turn is still running, and the open panels and the chosen
    // player are left alone.
    if (events.size() > lRSEvents.size()) { // the game has gone on: ends what the user was at
        readygameTimer.Close();
        day_ = nullptr;
        LRSVoteCtr::Instance()->EndTurn();
        LRSOperationCtr::Instance()->EndTurn();
        Watcher::Dispatch(M::LRSclosedaynightresult);
        Watcher::Dispatch(M::LRSshowfangzhuresultplane, false, nullptr);
        if (auto view = LRSController::View())
            view->tipshowplane->HideIdentity();
    }
    // The missed steps are only stored. Their turns are over, so just the last one is dealt below.
    for (std::size_t next = lRSEvents.size(); next < events.size(); ++next)
        AddEvent(events[next]);
    Log::Info(Format("重连最后一个事件:{0}", EnumName(curLrsEvent->topic)));
    // As in EventPush, deaths left from before the break fall before Deal can set new ones.
    FallLastNight();
    // Set whatever the age of the step, and before Deal, so that a handler asking StepLasts gets
    // the length of the whole step and not just the rest.
    stepBegan_ = Begun::At(curLrsEvent->createtime);
    Deal(curLrsEvent, From::LostLink);
    Watcher::Dispatch(M::LRSupdateduijueinfo);
}
