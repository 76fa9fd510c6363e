/*
 * Leads the user through the talking part of a meeting. ShowMeeting ends the round and opens the
 * page, ShowInput adds what is needed for writing, and StartTalk notes whose turn it is and passes
 * it to SKStatusCtr. _talkPush lasts from there to TalkDonePush; OverTalk needs it to name the
 * turn that the user ends.
 */
#include "games/spacewolf/meeting/SKTalkCtr.h"

#include "core/events/MessageTypes.h"
#include "games/spacewolf/SKBaderCtr.h"
#include "games/spacewolf/SKKillCtr.h"
#include "games/spacewolf/SKStatusCtr.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/spacewolf/meeting/SKInputTalkCtr.h"
#include "games/spacewolf/tasks/SKTaskCtr.h"
#include "games/table/LRSVoiceCtr.h"
#include "proto/spacewolf.pb.h"

DESCRIBE(SKTalkCtr, CSingletion<SKTalkCtr>)

using M = SKmessages;

SKTalkCtr::SKTalkCtr() { Watcher::On(M::SKRESETDATA, {this, &SKTalkCtr::Reset}); }

void SKTalkCtr::Reset(bool) {
    _talkPush = nullptr;
    sK = nullptr;
}

void SKTalkCtr::EndRound() {
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    Watcher::Dispatch(M::SKshowmovehandle, false);
    Watcher::Dispatch(M::SKshowoperabtn, false, false);
    Watcher::Dispatch(M::SKshowgamepronode, eSKIdentity::Def);
    SKTaskCtr::Instance()->ShowTaskPlane(false);
}

void SKTalkCtr::ShowMeeting() {
    // The round ends before the meeting's page opens, so its controls and the task page are gone
    // by then. SKVoteCtr calls this too when a vote starts, so it can run more than once in a
    // meeting.
    EndRound();
    SKBaderCtr::Instance()->BaoGao();
    SKKillCtr::Instance()->OutGame();
    Watcher::Dispatch(M::SKshowbaogaoplane, "", {});
    Watcher::Dispatch(M::SKshowuserplane, true);
}

void SKTalkCtr::ShowInput() {
    auto user = SKUserCtr::Instance()->selfUser;
    Watcher::Dispatch(M::SKshowinputplane, true);
    Watcher::Dispatch(M::SKshowinputtopnode, true);
    // The dead may read but not write, and neither may a user whose own data isn't there yet.
    Watcher::Dispatch(M::SKshowinput, user && !user->IsDead());
}

void SKTalkCtr::StartTalk(const Protos::STalkPush& push) {
    auto status = SKStatusCtr::Instance();
    if (!status->HasStatus()) { // after a lost link; otherwise the alarm has opened the page
        ShowMeeting();
        ShowInput();
    }
    // The push belongs to the caller, so a copy is kept. The status shares this same copy.
    _talkPush = Create<Protos::STalkPush>(push);
    status->SetStatus(eSKGameStatus::GameStatusTalkStart, {.talk = _talkPush});
}

// Closes the microphone at once, without waiting for an answer that may be lost.
void SKTalkCtr::OverTalk() {
    LRSVoiceCtr::Instance()->OpenVoice(false);
    // Between two turns there is no TalkId to send, and closing the microphone is all that
    // happens.
    if (_talkPush)
        SKSync::Instance()->OverTalk(_talkPush->TalkId);
}

void SKTalkCtr::TalkDonePush() {
    // From here on OverTalk sends nothing until the next turn, and the texts written in this one
    // are dropped.
    _talkPush = nullptr;
    SKInputTalkCtr::Instance()->TalkOver();
}
