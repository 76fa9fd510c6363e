#include "games/spacewolf/SKStatusCtr.h"

#include "config/account/MainAccountData.h"
#include "games/spacewolf/SKEvent.h"
#include "games/spacewolf/SKStatus.h"
#include "games/spacewolf/SKSync.h"
#include "games/spacewolf/SKmessages.h"
#include "proto/spacewolf.pb.h"
#include "ui/stack/AskedNow.h"

DESCRIBE(SKBaseStatus, Object)
DESCRIBE(SKStatusCtr, CSingletion<SKStatusCtr>)

SKStatusCtr::SKStatusCtr() { Watcher::On(SKmessages::SKRESETDATA, {this, &SKStatusCtr::Reset}); }

// Closes pages that would hide what begins. While others talk, the user may go on writing.
static void ClearTheWay(const SKBaseStatus::Cause& cause) {
    if (!cause.talk)
        AskedNow::ToAct();
    else if (cause.talk->UserId == OwnId())
        AskedNow::ToTalk();
}

void SKStatusCtr::SetStatus(eSKGameStatus status, const SKBaseStatus::Cause& cause) {
    if (curstatus && GetCurGameStatus() == status)
        return curstatus->Refresh(cause);
    ClearCurStatus();
    // An answer may be lost: nobody waits for it in the next phase.
    SKSync::Instance()->StopWaiting();
    curstatus = SKStatus::Make(status);
    if (!curstatus)
        return;
    now_ = {status, cause.event ? cause.event->createtime : 0};
    if (std::exchange(beforeLostLink_, {}) != now_ || now_.since == 0)
        ClearTheWay(cause);
    curstatus->eSKGameStatus_ = status;
    curstatus->InTo(cause);
}

void SKStatusCtr::ClearCurStatus() {
    if (auto status = std::exchange(curstatus, nullptr)) {
        status->OutTo();
        Destroy(status);
    }
}

// Remembers the phase: if it is the same after a lost link, no page has to close for it.
void SKStatusCtr::Reset(const SKReset& reset) {
    beforeLostLink_ = reset.why == SKReset::LostLink && curstatus ? now_ : Phase();
    ClearCurStatus();
}
