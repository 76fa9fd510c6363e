#include "games/werewolf/LRSChoice.h"

#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSmessages.h"

using M = LRSmessages;

void LRSChoice::Begin(const List<std::string>& among, Kind kind,
                      const Callback<Shared<LRSUser>>& chosen, SureBtnType button) {
    LRSController::GetInstance()->ClearClickEvent(); // whoever was tapped before
    Watcher::Dispatch(M::LRSopenuserclick, among, kind == Good);
    LRSController::GetInstance()->SetClick(chosen, button);
}

void LRSChoice::End() {
    LRSController::GetInstance()->ClearClickEvent();
    Watcher::Dispatch(M::LRSopenuserclick, std::nullopt, false);
}

void LRSChoice::Mark(const std::string& userid, SelectGouGouType mark) {
    if (int seat = LRSDataCtr::Instance()->SeatOf(userid))
        Watcher::Dispatch(M::LRScloseallReadygou, true, seat, mark);
}

void LRSChoice::ClearMarks() {
    Watcher::Dispatch(M::LRScloseallReadygou, false, -1, SelectGouGouType::duihao);
}
