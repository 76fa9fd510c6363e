/*
 * Ties the list of seats to the chairs and covers on the ship: a change of seat goes on to the
 * chairs, a reset empties the list, and roomoffline marks lost links.
 */
#include "games/spacewolf/SKUserCtr.h"

#include "core/events/MessageTypes.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/werewolf/LRSCfg.h"

DESCRIBE(SKUserCtr, CSingletion<SKUserCtr>)

SKUserCtr::SKUserCtr() {
    Watcher::On(SKmessages::SKRESETDATA, {this, &SKUserCtr::Reset});
    Watcher::On(MessageTypes::roomoffline, {this, &SKUserCtr::SetOffline});
}

// Seats count from 1, so 0 says that the user has none.
void SKUserCtr::OnSeat(const SKUser& user, bool isTaken) {
    SKReadyGameCtr::Instance()->SetChairs(user.UserId, isTaken ? user.Sit : 0);
}

std::string SKUserCtr::SeatsTaken() const {
    return Format("{0}/{1}", GetRoleCount(), LRSCfg::GetPlayerBySk());
}

// Without seats > 0, an unset size of 0 would make everybody an onlooker, as 0 >= 0 holds.
bool SKUserCtr::IsWatching() const {
    const int seats = LRSCfg::GetPlayerBySk();
    return !selfUser && seats > 0 && GetRoleCount() >= seats;
}

// A sleeper's seat says that they sleep, not that their link is lost.
void SKUserCtr::SetOffline(const std::string& userid, int offline) {
    auto user = Set(userid, &SKUser::Offline, offline);
    if (user && !user->IsDead())
        Watcher::Dispatch(SKmessages::SKshowDeadOrOffine, offline == 1, user,
                          int(SKSeatCover::Offline));
}
