// SKTalkCtr: people talk in turn, once somebody has called a meeting.
#pragma once

#include "core/Singleton.h"

class SKEvent;
namespace Protos {
struct STalkPush;
}

class SKTalkCtr final : public CSingletion<SKTalkCtr> {
    DESCRIBED(SKTalkCtr)
    SKTalkCtr();

    void StartTalk(const Protos::STalkPush& push); // with the time that is left
    void TalkDonePush();
    void OverTalk(); // the user has said it all
    void SetAlarmData(const Shared<SKEvent>& event) { sK = event; }
    void Reset(bool isdestory);

    static void EndRound();    // nobody walks or works any more
    static void ShowMeeting(); // its page, also for who comes back in the middle of it
    static void ShowInput();   // what people say, and where one writes oneself

    Shared<SKEvent> sK; // what the last meeting was called for

private:
    Shared<Protos::STalkPush> _talkPush; // none between two turns
};
