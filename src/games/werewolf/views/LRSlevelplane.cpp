/*
 * Puts the question in a HintBillboard and passes the answer to LRSChairCtr; the question is taken
 * back by the same callback that opened it.
 */
#include "games/werewolf/views/LRSlevelplane.h"

#include "games/werewolf/LRSChairCtr.h"
#include "ui/dialogs/HintBillboard.h"

DESCRIBE(LRSlevelplane, Behaviour)

void LRSlevelplane::SetShow(bool isshow) {
    const Callback<bool> answer{this, &LRSlevelplane::Answer};
    if (isshow)
        HintBillboard::Show("提示", "是否离开座位?", answer);
    else
        HintBillboard::TakeBack(answer);
}

void LRSlevelplane::Answer(bool getsUp) { LRSChairCtr::Instance()->ClickLeave(getsUp); }
