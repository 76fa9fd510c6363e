/*
 * Sends one message for both jobs: true with a seat puts a mark there, false with seat -1 clears
 * the marks. An id without a seat sends nothing.
 */
#include "games/werewolf/LRSChoice.h"

#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSmessages.h"

using M = LRSmessages;

void LRSChoice::Mark(const std::string& userid, SelectGouGouType mark) {
    if (int seat = LRSDataCtr::Instance()->SeatOf(userid))
        Watcher::Dispatch(M::LRScloseallReadygou, true, seat, mark);
}

void LRSChoice::ClearMarks() {
    Watcher::Dispatch(M::LRScloseallReadygou, false, -1, SelectGouGouType::duihao);
}
