/*
 * Holds what this client knows of the people at the fire, on top of the list kept by Seated.
 * Changes to seats switch the chairs on or off, and the setters write roles, the police mark and
 * the user's own deeds into the shared LRSUser records. Those for other people return null or do
 * nothing for an unknown id; those for the user's own deeds do nothing while selfUser is null, as
 * it is for somebody who only watches.
 */
#include "games/werewolf/LRSDataCtr.h"

#include "core/events/MessageTypes.h"
#include "games/werewolf/LRSChairCtr.h"
#include "games/werewolf/LRSmessages.h"

#include <set>

DESCRIBE(LRSDataCtr, CSingletion<LRSDataCtr>)

LRSDataCtr::LRSDataCtr() {
    Watcher::On(LRSmessages::LRSRESETDATA, {this, &LRSDataCtr::Reset});
    Watcher::On(MessageTypes::roomoffline, {this, &LRSDataCtr::SetOffline});
}

// -- Who sits there ----------------------------------------------------------------------------------------------

void LRSDataCtr::OnSeat(const LRSUser& user, bool) {
    // The flag is ignored and userDic asked instead, as two people can be listed for one seat for
    // a while. If one of two at seat 5 goes, ishavebody is still true and the chair stays off.
    if (auto chair = LRSChairCtr::Instance()->GetChairById(user.sit))
        chair->SetLrsChairEnable(!chair->ishavebody());
}

int LRSDataCtr::SeatOf(const std::string& userid) const {
    auto user = GetData(userid);
    return user ? user->sit : 0;
}

// Counts seats, not people: who gets up stays in the list until the answer, and somebody else may sit there by then.
std::string LRSDataCtr::SeatsTaken() const {
    // Two people listed at seat 5 and one at seat 7 give "2/12".
    std::set<int> seats;
    for (const auto& [id, user] : userDic)
        seats.insert(user->sit);
    return Format("{0}/12", seats.size());
}

// -- What is known of them -----------------------------------------------------------------------------------------

Shared<LRSUser> LRSDataCtr::GetIdentity(const std::string& userid) const {
    return userid.empty() ? selfUser : GetData(userid);
}

bool LRSDataCtr::IsSelf(eLRSIdentity identity) const {
    return selfUser && selfUser->identity == identity;
}

Shared<LRSUser> LRSDataCtr::SetIdentity(const std::string& userid, std::uint32_t Identity) {
    using enum eLRSIdentity;
    auto user = GetIdentity(userid);
    if (!user)
        return nullptr;
    auto has = [=](eLRSIdentity bit) { return (Identity & std::uint32_t(bit)) != 0; };
    // Overwritten each time, so bits without Police take the mark away, whereas bits without a
    // role leave the old role in place.
    user->ispolice = has(Police);
    for (auto role : {Wolf, Witch_nvwu, Prophet_yuyanjia, Hunter, Idiot_baici, Civilian_pinmin})
        if (has(role)) {
            // Police is no role of its own: the bits Police and Hunter together give ispolice true
            // and the identity Hunter. If several roles were set, the first in the list would win.
            user->identity = role;
            break;
        }
    return user;
}

Shared<LRSUser> LRSDataCtr::SetPolice(const std::string& userid, bool ispolice) {
    auto user = GetIdentity(userid);
    if (user)
        user->ispolice = ispolice;
    return user;
}

// Who is out is marked as that, not as without a link.
void LRSDataCtr::SetOffline(const std::string& userid, int offline) {
    auto user = Set(userid, &LRSUser::offline, offline);
    // Only the value 1 shows the cover; any other takes it away. For somebody who is out the value
    // is stored but nothing is sent.
    if (user && user->IsAtTable())
        Watcher::Dispatch(LRSmessages::LRSshowdeadtip, offline == 1, user->sit,
                          int(LRSSeatCover::Offline));
}

// -- What the user has done ----------------------------------------------------------------------------------------

constexpr int UsedUp = 2;

// The caller names the field, so both potions share the null check and the message, which goes out
// after the change because the card reads the new value.
void LRSDataCtr::UseUp(int LRSUser::* potion) {
    if (!selfUser)
        return;
    (*selfUser).*potion = UsedUp;
    // The card shows which potions are left.
    Watcher::Dispatch(LRSmessages::LRSsetIdentity, selfUser);
}
void LRSDataCtr::UseredPosion() { UseUp(&LRSUser::Poison); }
void LRSDataCtr::UseredRevival() { UseUp(&LRSUser::Revival); }
// Holds a single target, so a second call replaces the first.
void LRSDataCtr::SetHunted(const std::string& targetid) {
    if (selfUser)
        selfUser->Hunted = targetid;
}
// Results are kept for each target, so earlier ones stay and only a repeated check of the same
// person is overwritten.
void LRSDataCtr::Verifed(const std::string& targetid, bool isgood) {
    if (selfUser)
        selfUser->Verified[targetid] = isgood;
}
