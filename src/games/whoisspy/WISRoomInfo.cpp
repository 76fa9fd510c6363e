/*
 * Builds the client's record of the table from the server's snapshot and keeps it current as users
 * and events are added. Both the snapshot and later changes go through AddUser, which holds each
 * user id to one entry. Lookups walk the list and give null when nobody matches, so callers must
 * check.
 */
#include "games/whoisspy/WISRoomInfo.h"

#include "config/account/MainAccountData.h"

#include <algorithm>

DESCRIBE(WISUserData, Record)
DESCRIBE(WISEvent, Record)
DESCRIBE(WISRoomInfo, Record)
DESCRIBE(WISGameCancelReadyData, Record)
DESCRIBE(WISGameShowReadyData, WISGameCancelReadyData)
DESCRIBE(WISGameTalkData, Record)

WISUserData::WISUserData(const std::string& userId, std::uint32_t sit) : UserId(userId), Sit(sit) {}

// Any Offline value other than 0 means offline.
WISUserData::WISUserData(const Protos::UUser& user)
    : UserId(user.UserId), Sit(user.Sit), Identity(user.Identity), Word(user.Word),
      Status(user.Status), isOnline(user.Offline == 0) {}

WISEvent::WISEvent(const Protos::UEvent& event)
    : Users(event.Users.begin(), event.Users.end()),
      Targets(event.Targets.begin(), event.Targets.end()), CreateTime(event.CreateTime),
      Round(event.Round) {
    // Copied into a record of its own; VoteResult stays null for steps that carry none.
    if (event.VoteResult)
        VoteResult = Create<Protos::UVoteResultPush>(*event.VoteResult);
}

WISRoomInfo::WISRoomInfo(const Protos::UnderCoverInfo& info)
    : Status(GameState(info.Status)), Round(info.Round) {
    for (const auto& user : info.Users)
        AddUser(Create<WISUserData>(user));
    for (const auto& event : info.Events) {
        Events.push_back(Create<WISEvent>(event));
        // WISEvent doesn't keep the topic, so the time of the deal has to be taken here. With
        // several start events the last in the list counts.
        if (WISGameEvent(event.Topic) == WISGameEvent::EventStart)
            Dealt = Begun::At(event.CreateTime);
    }
    if (info.Vote)
        Vote = Create<Protos::UVoteStartPush>(*info.Vote);
    if (info.Talk)
        Talk = Create<Protos::UTalkPush>(*info.Talk);
}

template <class Is>
static Shared<WISUserData> Find(const List<Shared<WISUserData>>& users, const Is& is) {
    auto user = std::ranges::find_if(users, is);
    return user == users.end() ? nullptr : *user;
}
Shared<WISUserData> WISRoomInfo::GetUser(const std::string& userId) const {
    return Find(Users, [&](const auto& user) { return user->UserId == userId; });
}
Shared<WISUserData> WISRoomInfo::GetUser(std::uint32_t sit) const {
    return Find(Users, [&](const auto& user) { return user->Sit == sit; });
}
Shared<WISUserData> WISRoomInfo::Self() const { return GetUser(OwnId()); }

void WISRoomInfo::AddUser(const Shared<WISUserData>& user) {
    // A user on seat 3 who is told again on seat 3 keeps the old record, and the new one is
    // dropped. Told on seat 5, they lose the old record with all it held and go to the end of the
    // list.
    if (auto known = GetUser(user->UserId); known && known->Sit == user->Sit)
        return; // told twice: the known record may have their word already
    RemoveUser(user->UserId);
    Users.push_back(user);
}
void WISRoomInfo::RemoveUser(const std::string& userId) {
    std::erase_if(Users, [&](const auto& user) { return user->UserId == userId; });
}

void WISRoomInfo::AddEvent(const Protos::UEventPush& push) {
    // A push without an event changes nothing.
    if (push.E)
        Events.push_back(Create<WISEvent>(*push.E));
}
