// Teams of up to eight, who gather in the hub and travel to rooms together. One of them leads.
#include "localserver/Manners.h"
#include "localserver/Reactions.h"
#include "localserver/Rooms.h"
#include "proto/result.pb.h"

using Protos::TeamInfo;
using Protos::TeamUserInfo;

static auto FindMember(TeamInfo& team, const std::string& userId) {
    return std::ranges::find_if(team.Users,
                                [&](const auto& user) { return user.UserId == userId; });
}

// Gives the first team found, so nobody may be in two at once; JoinTeam takes people out of their
// old one first.
TeamInfo* Rooms::TeamOf(const std::string& userId) {
    for (auto& [id, team] : teams_)
        if (FindMember(team, userId) != team.Users.end())
            return &team;
    return nullptr;
}

void Rooms::SendToTeam(const TeamInfo& team, Opcode id, const Protos::Message& message,
                       const std::string& but) {
    // With strange manners, the one to be left out gets the message too.
    for (const TeamUserInfo& member : team.Users)
        if (member.UserId != but || Manners::AreStrange())
            Send(member.UserId, id, message);
}

// Callers pass an id of their own, not the one inside team->Users, as it is still read after the
// erase. Whoever is left in the team must also be in users_, because at throws for an id it
// doesn't know.
void Rooms::TakeFromTeam(const std::string& userId) {
    TeamInfo* team = TeamOf(userId);
    if (!team)
        return;
    team->Users.erase(FindMember(*team, userId));
    auto next = std::ranges::find_if(team->Users, [&](const TeamUserInfo& member) {
        return users_.at(member.UserId).IsVisitor();
    });
    // No push goes out for a team that ends: only residents would be left to hear it.
    if (next == team->Users.end()) // residents don't go anywhere by themselves
        return void(teams_.erase(team->TeamId));
    // The lead passes on only when the leader goes, and then to the visitor who joined earliest
    // among those left.
    if (team->Master == userId)
        team->Master = next->UserId;
    Protos::TeamLeavePush push;
    push.UserId = userId;
    push.Master = team->Master;
    SendToTeam(*team, Opcode::TeamLeavePush, push);
}

// Fills the result. True when it's a refusal.
template <class M>
static bool IsRefused(M& response, bool isRefused, const char* message) {
    // Code is 1 for a refusal and 0 otherwise, and each call sets it again. Callers chain the
    // calls with &&, so the first refusal stands and later conditions aren't worked out. These may
    // therefore use what the earlier ones made sure of, such as a team that is there.
    response.Result.Make().Code = isRefused;
    if (isRefused)
        response.Result->Msg = message;
    return isRefused;
}

constexpr const char* masterOnly = "Only who leads the team can do that";

// Serves the requests for joining and for switching, which name these fields alike.
template <class M>
static void TakeScene(TeamInfo& team, const M& request) {
    team.RoomId = request.RoomId;
    team.RoomType = request.RoomType;
    team.SceneId = request.SceneId;
    team.Nickname = request.Nickname;
    team.TeamExt = request.TeamExt;
}

void Rooms::JoinTeam(User& user, const std::string& body) {
    auto request = Parse<Protos::TeamJoinRequest>(body);
    auto found = teams_.find(request.TeamId);
    // Team 0 asks for a new one, so neither check applies to it. The second reads found->second
    // only after the first has made sure of it.
    bool isNew = request.TeamId == 0;
    Protos::TeamJoinResponse response;
    if (!IsRefused(response, !isNew && found == teams_.end(), "This team is gone") &&
        !IsRefused(response, !isNew && found->second.Users.size() >= 8, "This team is full")) {
        std::uint64_t id = isNew ? ++newestTeam_ : request.TeamId;
        // The old team is left before the user enters the other, and this can't erase the team
        // being joined, as the ids differ. Who asks for the team they are in isn't taken out of
        // it.
        if (TeamInfo* old = TeamOf(user.id); old && old->TeamId != id)
            TakeFromTeam(user.id);
        TeamInfo& team = teams_[id];
        if (isNew) {
            team.TeamId = id;
            team.Master = user.id;
            TakeScene(team, request);
        }
        if (FindMember(team, user.id) == team.Users.end()) {
            Protos::TeamJoinPush push;
            push.UserInfo = request.TeamUserInfo.Make();
            push.UserInfo->UserId = user.id;
            push.UserInfo->Prepare = true;
            // Sent before the newcomer is added, so only the others get the push; the newcomer
            // learns the whole team from the response, which is filled afterwards.
            SendToTeam(team, Opcode::TeamJoinPush, push);
            team.Users.push_back(*push.UserInfo);
        }
        response.TeamInfo = team;
    }
    Send(user, Opcode::TeamJoinResponse, response);
}

void Rooms::LeaveTeam(User& user, const std::string& body) {
    Protos::TeamLeaveResponse response;
    response.UserId = Parse<Protos::TeamLeaveRequest>(body).UserId;
    std::string who = response.UserId;
    TeamInfo* team = TeamOf(user.id);
    bool isMember = team && FindMember(*team, who) != team->Users.end();
    if (!IsRefused(response, !isMember, "Not in this team") &&
        !IsRefused(response, who != user.id && team->Master != user.id, masterOnly)) {
        // TakeFromTeam tells only those who are left, so whoever is sent away has to hear it here.
        if (who != user.id) { // somebody else is sent away
            Protos::TeamLeavePush push;
            push.UserId = who;
            push.Master = team->Master;
            Send(who, Opcode::TeamLeavePush, push);
        }
        TakeFromTeam(who);
    }
    Send(user, Opcode::TeamLeaveResponse, response);
}

// The answer goes out before the pushes, which name nobody to leave out, so the leader gets them
// too. Where to go is what TakeScene last stored in the team; for team 7 the Jcode is "team-7".
void Rooms::TravelWithTeam(User& user, const std::string&) {
    TeamInfo* team = TeamOf(user.id);
    Protos::Team2RoomResponse response;
    bool isRefused = IsRefused(response, !team || team->Master != user.id, masterOnly);
    Send(user, Opcode::Team2RoomResponse, response);
    if (isRefused)
        return;
    SendToTeam(*team, Opcode::Team2RoomPush, Protos::Team2RoomPush());
    Protos::Team2RoomResultPush push;
    push.TeamId = team->TeamId;
    push.RoomId = push.SceneId = team->RoomId;
    push.RoomType = team->RoomType;
    push.Jcode = "team-" + ToText(team->TeamId);
    SendToTeam(*team, Opcode::Team2RoomResultPush, push);
    for (TeamUserInfo& member : team->Users) {
        member.Prepare = users_.at(member.UserId).isResident; // others once they are back
        Reactions::To(Reactions::Departure,
                      {.by = user.id, .to = member.UserId, .about = team->RoomId});
    }
}

void Rooms::ComeBackToTeam(User& user, const std::string& body) {
    TeamInfo* team = TeamOf(user.id);
    Protos::TeamBackResponse response;
    if (!IsRefused(response, !team, "You are in no team")) {
        auto member = FindMember(*team, user.id);
        const auto request = Parse<Protos::TeamBackRequest>(body);
        if (const auto& now = request.TeamUserInfo) { // they may have a new name or picture
            member->Nickname = now->Nickname;
            member->Avatar = now->Avatar;
        }
        // Set before the team is copied, so that the response and the push both show this member
        // with Prepare true.
        member->Prepare = true;
        response.TeamInfo = *team;
        Protos::TeamBackPush push;
        push.UserInfo = *member;
        SendToTeam(*team, Opcode::TeamBackPush, push, user.id);
    }
    Send(user, Opcode::TeamBackResponse, response);
}

void Rooms::SwitchTeamScene(User& user, const std::string& body) {
    TeamInfo* team = TeamOf(user.id);
    Protos::TeamSwitchSceneResponse response;
    if (!IsRefused(response, !team || team->Master != user.id, masterOnly)) {
        // Nobody moves yet: this replaces the RoomId and RoomType that the next TravelWithTeam
        // sends out.
        TakeScene(*team, Parse<Protos::TeamSwitchSceneRequest>(body));
        Protos::TeamSwitchScenePush push;
        push.TeamInfo = *team;
        SendToTeam(*team, Opcode::TeamSwitchScenePush, push, user.id);
    }
    Send(user, Opcode::TeamSwitchSceneResponse, response);
}

void Rooms::TransferTeam(User& user, const std::string& body) {
    TeamInfo* team = TeamOf(user.id);
    std::string master = Parse<Protos::TeamTransferMasterRequest>(body).Master;
    Protos::TeamTransferMasterResponse response;
    if (!IsRefused(response, !team || team->Master != user.id, masterOnly) &&
        !IsRefused(response, FindMember(*team, master) == team->Users.end(), "Not in this team")) {
        team->Master = master;
        Protos::TeamTransferMasterPush push;
        push.Master = master;
        // The old leader is the one left out here, and learns of the change from the response.
        SendToTeam(*team, Opcode::TeamTransferMasterPush, push, user.id);
        Reactions::To(Reactions::Leadership, {.by = user.id, .to = master});
    }
    Send(user, Opcode::TeamTransferMasterResponse, response);
}
