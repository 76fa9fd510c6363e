/*
 * Keeps the steps that the server reports for the running game, in the order they come, and turns
 * each new one into a status page, a kill round or a meeting. A live step goes through EventPush,
 * is stored by AddEvent and acted on by Deal. ReconnectionEvent fills the list anew from a whole
 * history and acts only on the step that still goes on. Meeting and clock are worked out from that
 * list when somebody asks, so their answers hold only if it is complete and in order.
 */
#include "games/spacewolf/SKEventCtr.h"

#include "games/spacewolf/SKKillAfterCtr.h"
#include "games/spacewolf/SKKillCtr.h"
#include "games/spacewolf/SKStatusCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/meeting/SKTalkCtr.h"
#include "games/werewolf/LRSCfg.h"
#include "net/Begun.h"
#include "proto/spacewolf.pb.h"

#include <algorithm>
#include <ranges>

DESCRIBE(SKEventCtr, CSingletion<SKEventCtr>)

using enum eSKEvent;
using enum eSKGameStatus;

SKEventCtr::SKEventCtr() { Watcher::On(SKmessages::SKRESETDATA, {this, &SKEventCtr::Reset}); }

void SKEventCtr::Reset(bool) {
    skevents.clear();
    desevents.clear();
    curskevent = nullptr;
}

int SKEventCtr::GetRound() const { return curskevent ? curskevent->round : 0; }

// Looks back to the last alarm or round start. Talks, votes and exiles in between don't end a
// meeting, and an empty list is no meeting.
bool SKEventCtr::IsMeeting() const {
    for (const auto& event : skevents | std::views::reverse)
        if (event->topic == EventAlarm || event->topic == EventRoundStart)
            return event->topic == EventAlarm;
    return false;
}

// A round start adds the time since then and an alarm takes it off again, so each pair leaves the
// stretch between them. Round start 300 s ago, alarm 200 s ago, next round 50 s ago: 300 - 200 +
// 50 = 150 s walked.
int SKEventCtr::SecondsLeft() const {
    double walked = 0;
    for (const auto& event : skevents)
        if (event->topic == EventRoundStart)
            walked += Begun::At(event->createtime).Since();
        else if (event->topic == EventAlarm)
            walked -= Begun::At(event->createtime).Since();
    return std::max(LRSCfg::SKDurationGame - int(walked), 0);
}

bool SKEventCtr::IsOtherGame(const std::vector<Protos::SEvent>& events) const {
    return SKEvent::AreOfOtherGame(events, skevents);
}

Shared<SKEvent> SKEventCtr::AddEvent(const Protos::SEvent& event) {
    curskevent = Create<SKEvent>(event);
    skevents.push_back(curskevent);
    if (curskevent->topic == EventAlarm || curskevent->topic == EventExileKilled)
        desevents.push_back(curskevent);
    return curskevent;
}

// Stored first, so that GetRound and IsMeeting already count this step while it is dealt with.
void SKEventCtr::EventPush(const Protos::SEvent& event) { Deal(AddEvent(event)); }

void SKEventCtr::Deal(const Shared<SKEvent>& event) {
    Log::Info(Format("sk游戏事件:{0}  {1}回合", EnumName(event->topic), event->round));
    auto show = [&](eSKGameStatus status) {
        SKStatusCtr::Instance()->SetStatus(status, {.event = event});
    };
    switch (event->topic) {
    case EventFull: SKSync::Instance()->GameBegins(); return show(GameStatusFull);
    case EventRoundStart:
        show(GameStatusRoundStart);
        return SKKillCtr::Instance()->RoundStart(event->round);
    case EventKill: return SKKillCtr::Instance()->EventKill(event);
    case EventAlarm:
        SKTalkCtr::Instance()->SetAlarmData(event); // the page of the meeting says who called it
        return show(GameStatusAlarm);
    case EventTalkDone: SKTalkCtr::Instance()->TalkDonePush(); return show(GameStatusTalkDone);
    case EventExileStart: return show(GameStatusExileStart);
    case EventExileKilled: return show(GameStatusExileDone);
    case EventFinish: return show(GameStatusFinish);
    default: return;
    }
}

// After a lost link, or on entering: only what still goes on is shown, the
// round or the meeting's newest step.
void SKEventCtr::ReconnectionEvent(const std::vector<Protos::SEvent>& events) {
    Reset(false);
    for (const auto& event : events)
        if (AddEvent(event)->topic == EventAlarm)
            SKTalkCtr::Instance()->SetAlarmData(curskevent);
    // Kills and votes happen within a stage and don't open one: after round start, kill, kill the
    // round start is found.
    const auto newest = std::find_if(skevents.rbegin(), skevents.rend(), [](const auto& event) {
        return event->topic != EventKill && event->topic != EventVote;
    });
    if (newest == skevents.rend())
        return;
    const auto goesOn = *newest;
    if (goesOn->topic == EventRoundStart) {
        List<std::string> bodies;
        // base() points just behind the step that was found, so only the kills of this round are
        // gathered.
        for (auto event = newest.base(); event != skevents.end(); ++event)
            if ((*event)->topic == EventKill)
                bodies.push_back((*event)->FirstTarget());
        // Not through Deal, whose RoundStart would begin the wolf's full wait again.
        SKStatusCtr::Instance()->SetStatus(GameStatusRoundStart, {.event = goesOn});
        SKKillCtr::Instance()->RecontentRoundStart(bodies);
    } else {
        if (IsMeeting()) // nothing else opens the page for who has voted already
            SKTalkCtr::ShowMeeting();
        Deal(goesOn);
    }
    // Comes last, as it asks IsMeeting and GetRound, which need the list filled above.
    SKKillAfterCtr::Instance()->Reconnect();
}
