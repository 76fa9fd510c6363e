#include "games/spacewolf/SKUserCtr.h"

#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "games/spacewolf/SKReadyGameCtr.h"
#include "games/spacewolf/SKmessages.h"
#include "games/werewolf/LRSCfg.h"
#include "util/GameTool.h"

DESCRIBE(SKUserCtr, CSingletion<SKUserCtr>)

SKUserCtr::SKUserCtr() {
    Watcher::On(SKmessages::SKRESETDATA, {this, &SKUserCtr::Reset});
    Watcher::On(MessageTypes::roomoffline, {this, &SKUserCtr::SetOffline});
}

Shared<SKUser> SKUserCtr::SetData(const std::string& userid, int sitindex) {
    if (auto known = GetData(userid))
        return known;
    auto user = Create<SKUser>();
    user->UserId = userid;
    user->Sit = sitindex;
    user->isself = userid == OwnId();
    userDic[userid] = user;
    if (user->isself)
        selfUser = user;
    SKReadyGameCtr::Instance()->SetChairs(userid, sitindex);
    return user;
}

Shared<SKUser> SKUserCtr::ClearData(const std::string& userid) {
    auto user = GetData(userid);
    if (!user)
        return nullptr;
    if (user == selfUser)
        selfUser = nullptr;
    userDic.erase(userid);
    SKReadyGameCtr::Instance()->SetChairs(userid, 0);
    return user;
}

Shared<SKUser> SKUserCtr::GetData(const std::string& userid) const {
    const auto* user = userDic.Get(userid);
    return user ? *user : nullptr;
}

Shared<SKUser> SKUserCtr::GetRandomData() const {
    if (userDic.empty())
        return nullptr;
    return std::next(userDic.begin(), GameTool::GetRandomInt(1, GetRoleCount()) - 1)->second;
}

std::string SKUserCtr::SeatsTaken() const {
    return Format("{0}/{1}", GetRoleCount(), LRSCfg::GetPlayerBySk());
}

bool SKUserCtr::IsWatching() const {
    const int seats = LRSCfg::GetPlayerBySk();
    return !selfUser && seats > 0 && GetRoleCount() >= seats;
}

void SKUserCtr::Reset(bool) {
    userDic.clear();
    selfUser = nullptr;
}

// -- What is known of them --------------------------------------------------------------------------------------------

Shared<SKUser> SKUserCtr::SetIdentity(const std::string& userid, int identity) {
    auto user = GetData(userid);
    if (user)
        user->Identity = eSKIdentity(identity);
    return user;
}

Shared<SKUser> SKUserCtr::SetStatus(const std::string& userid, bool isdead) {
    auto user = GetData(userid);
    if (user)
        user->Status = isdead;
    return user;
}

void SKUserCtr::SetTimeDown(const std::string& userid, int seconds) {
    if (auto user = GetData(userid))
        user->TimeDown = seconds;
}
void SKUserCtr::SetKilled(const std::string& userid, int killed) {
    if (auto user = GetData(userid))
        user->Killed = killed;
}
void SKUserCtr::SetDeadRound(const std::string& userid, unsigned round) {
    if (auto user = GetData(userid))
        user->DeadRound = round;
}

// Who is asleep needs no link: their seat says that they are.
void SKUserCtr::SetOffline(const std::string& userid, int offline) {
    auto user = GetData(userid);
    if (!user)
        return;
    user->Offline = offline;
    if (!user->IsDead())
        Watcher::Dispatch(SKmessages::SKshowDeadOrOffine, offline == 1, user,
                          int(SKSeatCover::Offline));
}
