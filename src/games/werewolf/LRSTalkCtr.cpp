/*
 * Leads the turns of talking. StartTalkPush opens a turn with its clock, TalkStartPush brings the
 * speaker on stage with camera and microphone, and TalkDonePush takes both back. `userid` is whose
 * turn the clock runs for and `speaker_` who stands there; they are kept apart because a new turn
 * may be announced before the last speaker has ended.
 */
#include "games/werewolf/LRSTalkCtr.h"

#include "config/account/MainAccountData.h"
#include "games/table/LRSVoiceCtr.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSSync.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRS3DEffectCtr.h"
#include "games/werewolf/staging/LRSAudioCtr.h"
#include "games/werewolf/views/LRSOperaplane.h"
#include "games/werewolf/views/LRSView.h"
#include "proto/werewolf.pb.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(LRSTalkCtr, CSingletion<LRSTalkCtr>)

using M = LRSmessages;

LRSTalkCtr::LRSTalkCtr() { Watcher::On(M::LRSRESETDATA, {this, &LRSTalkCtr::Reset}); }

void LRSTalkCtr::Reset(bool) {
    countdown_.Close();
    talkid = -1;
    userid.clear();
    speaker_.clear();
}

// -- The time ------------------------------------------------------------------------------------------------------

void LRSTalkCtr::StartTalkPush(const Protos::TalkPush& push) {
    Log::Info(Format("用户发言推送...{0}  {1}  {2}", push.Topic, push.UserId, push.T));
    talkid = int(push.TalkId);
    userid = push.UserId;
    int seconds = int(push.T);
    if (userid == OwnId()) {
        if (auto view = LRSController::View())
            view->operaPlane->ShowTalk(MainAccountData::Instance()->userBase->avatar);
        countdown_.Start(seconds, &LRSOperaplane::TalkTime);
        if (push.Topic == eLRSTalk::TalkTopicDaylight)
            Watcher::Dispatch(M::LRSshowyusheanibtn, true);
        return;
    }
    // For somebody else's turn the user gets the waiting time and a tip at the speaker's seat, not
    // the talk panel.
    int seat = LRSDataCtr::Instance()->SeatOf(userid);
    countdown_.WaitForTalk(seconds, seat);
    Watcher::Dispatch(M::LRSfayantip, true, seat);
}

// Closes the microphone at once, without waiting for an answer that may be lost.
void LRSTalkCtr::OverTalk() {
    LRSVoiceCtr::Instance()->OpenVoice(false);
    // With -1 it is nobody's turn and there is nothing to report. The number stays until
    // TalkDonePush clears it.
    if (talkid != -1)
        LRSSync::Instance()->OverTalk(talkid);
}

// -- What is seen and heard ----------------------------------------------------------------------------------------

void LRSTalkCtr::EndOthers(const std::string& next) {
    // The new name is stored before the old speaker is ended. If B follows A, TalkDonePush(A)
    // finds B in `speaker_` and leaves it alone. The same name again ends nothing.
    const std::string before = std::exchange(speaker_, next);
    if (!before.empty() && before != next)
        TalkDonePush(before);
}

void LRSTalkCtr::TalkStartPush(const std::string& userid) {
    EndOthers(userid);
    auto user = LRSDataCtr::Instance()->GetData(userid);
    if (!user)
        return;
    auto staging = LRS3DEffectCtr::Instance();
    if (user->isself) {
        LRSVoiceCtr::Instance()->OpenVoice(true);
        staging->ThirdCameraSelf();
    } else {
        staging->ThirdCameraOther(userid);
    }
    // Who is out may still have a turn, but isn't made to stand up at the table.
    if (user->IsAtTable())
        staging->TalkPlayAni(userid, true);
    LRSAudioCtr::GetInstance()->PlayAudioForTalk(user->sit, user->isself);
}

void LRSTalkCtr::TalkDonePush(const std::string& userid) {
    if (speaker_ == userid)
        speaker_.clear();
    SendMessage(GameCustomEvent::CLOSE_PREANI_VIEW);
    if (userid == this->userid) { // somebody else's turn may have begun already
        countdown_.Close();
        Watcher::Dispatch(M::LRSclosewaittime);
        talkid = -1;
    }
    // Looked up after the clock is stopped, so a turn also ends when its speaker has left the
    // table.
    auto user = LRSDataCtr::Instance()->GetData(userid);
    if (!user)
        return;
    if (user->isself) {
        Watcher::Dispatch(M::LRSclosetalkplane);
        LRSVoiceCtr::Instance()->OpenVoice(false);
        Watcher::Dispatch(M::LRSshowyusheanibtn, false);
    } else {
        Watcher::Dispatch(M::LRSfayantip, false, user->sit);
    }
    if (user->IsAtTable())
        LRS3DEffectCtr::Instance()->TalkPlayAni(userid, false);
}
