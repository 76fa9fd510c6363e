/*
 * Keeps the user's team in mTeamInfo in step with the server, and takes people to rooms. A request
 * that needs a follow-up leaves the opcode of its answer and a continuation in asked_; the
 * response takes it out through Answered, while pushes change the team directly. There is one
 * asked_, so a newer request replaces what an older one waited for. Changing teams means leaving
 * first and joining then, with a way back if the join is refused. Listeners hear of changes
 * through two events, one for people and one for the scene.
 */
#include "hub/team/PlayMateManager.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/DataController.h"
#include "core/events/MessageTypes.h"
#include "engine/text/PeersText.h"
#include "hub/HomeController.h"
#include "hub/team/PlayMateController.h"
#include "hub/team/PlayMatePopInvite.h"
#include "hub/team/PlayMatePopPublic.h"
#include "hub/team/PlayMateType.h"
#include "proto/records/JsonUserInfoData.h"
#include "proto/records/RoomData.h"
#include "proto/result.pb.h"
#include "proto/team.pb.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "room/Whereabouts.h"
#include "server/commands/Sharing.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(PlayMateManager, Singleton<PlayMateManager>)

using Network::Opcode;
using Protos::TeamInfo;

// The scene's name travels in Nickname and its icon in TeamExt, where CopyScene and Invitation
// look for them. CreateTeamJoinRequest passes 0 as id, since there is no team yet.
static TeamInfo Team(std::uint64_t id, const std::string& roomId, std::uint32_t roomType,
                     const std::string& sceneId, const std::string& sceneName,
                     const std::string& sceneIcon) {
    TeamInfo team;
    team.TeamId = id;
    team.RoomId = roomId;
    team.RoomType = roomType;
    team.SceneId = sceneId;
    team.Nickname = sceneName;
    team.TeamExt = sceneIcon;
    return team;
}

// All messages about a team name its scene alike.
template <class To, class From>
static void CopyScene(To& to, const From& from) {
    // TeamId, Master and Users are left alone, so this can also run on the live team without
    // losing its members.
    to.RoomId = from.RoomId;
    to.RoomType = from.RoomType;
    to.SceneId = from.SceneId;
    to.Nickname = from.Nickname;
    to.TeamExt = from.TeamExt;
}

// Not if the answer comes late, and the user is elsewhere or on the way to a room.
static void OpenPage() {
    if (!RoomSync::GetInstance()->GetRoomData() && !Whereabouts::Current())
        SendMessage(GameCustomEvent::OPEN_PLAYMATE_VIEW);
}
static void ClosePage() { SendMessage(GameCustomEvent::CLOSE_PLAYMATE_VIEW); }
static bool IsPageThere() { // also while it is hidden
    // There is no controller before its Init has run.
    auto page = PlayMateController::GetInstance();
    return page && page->GetViewShow();
}

void PlayMateManager::Created() {
    Singleton::Created();
    Watcher::On(PlayMateType::PM_TeamBackRequest, {this, &PlayMateManager::TeamBackRequest});
    Watcher::On(PlayMateType::PM_RECONNECT_OK, {this, &PlayMateManager::PM_RECONNECT_OK});
}

// -- The team ------------------------------------------------------------------------------------------------------

bool PlayMateManager::GetIsMaster() const { return mTeamInfo && mTeamInfo->Master == OwnId(); }
// "0" stands for no team, which WhileInThisTeam compares like any other id.
std::string PlayMateManager::GetTeamId() const {
    return mTeamInfo ? ToText(mTeamInfo->TeamId) : "0";
}

int PlayMateManager::GetUserIndex(const std::string& userid) const {
    for (std::size_t i = 0; mTeamInfo && i < mTeamInfo->Users.size(); ++i)
        if (mTeamInfo->Users[i].UserId == userid)
            return int(i);
    // Also the answer when there is no team, so callers needn't check that first.
    return -1;
}

bool PlayMateManager::IsIn(std::uint64_t teamId) const {
    return mTeamInfo && mTeamInfo->TeamId == teamId;
}

// A snapshot: the number of members is that of this moment, and later joins don't change an
// invitation already made.
Shared<PlayMatePopInvite> PlayMateManager::Invitation() const {
    if (!mTeamInfo)
        return nullptr;
    auto invitation = Create<PlayMatePopInvite>();
    invitation->TeamId = mTeamInfo->TeamId;
    invitation->RoomId = mTeamInfo->RoomId;
    invitation->RoomType = mTeamInfo->RoomType;
    invitation->SceneId = mTeamInfo->SceneId;
    invitation->SceneName = mTeamInfo->Nickname;
    invitation->SceneIcon = mTeamInfo->TeamExt;
    invitation->userNickName = MainAccountData::Instance()->userBase->nickname;
    invitation->num = int(mTeamInfo->Users.size());
    invitation->numMax = mPlayMateNum;
    return invitation;
}

Protos::TeamUserInfo PlayMateManager::GetNewTeamUserInfo() {
    const auto& user = *MainAccountData::Instance()->userBase;
    Protos::TeamUserInfo info;
    info.UserId = user.user_id;
    info.Avatar = std::string(user.avatar); // some have none
    info.Nickname = user.nickname;
    return info;
}

// Notes the team's id now and compares it when the callback runs, so a dialog that is answered
// late can't act on a team joined meanwhile.
Callback<> PlayMateManager::WhileInThisTeam(const Callback<>& then) {
    return {this, [=, this, team = GetTeamId()] {
                if (team == GetTeamId())
                    then();
            }};
}

Callback<std::string> PlayMateManager::Answered(Opcode answer) {
    // asked_ is emptied before the continuation runs, so it runs once at most and can store a
    // request of its own there. An answer with another opcode gets nothing and leaves asked_
    // waiting.
    return asked_.answer == answer ? std::exchange(asked_, {}).then : nullptr;
}

void PlayMateManager::ExitPlayMate() {
    // Goes first, so that whoever hears the messages below already finds no team.
    mTeamInfo = nullptr;
    ClosePage();
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// -- Joining ----------------------------------------------------------------------------------------------------------

void PlayMateManager::CreateTeamJoinRequest() {
    // Looks for a team the user still belongs to before making one. TeamBackResponse runs this
    // continuation only if the server names none; the scene then comes from the configured default
    // room.
    asked_ = {Opcode::TeamBackResponse,
              {this, [this](const std::string&) {
                   const Json& room = DataController::CustomArg->team_default_room_info;
                   TeamJoinRequest(Team(0, room["room_id"].AsText(),
                                        std::uint32_t(room["room_type"].AsInt()),
                                        room["scene_id"].AsText(), room["scene_name"].AsText(),
                                        room["scene_icon"].AsText()));
               }}};
    TeamBackRequest();
}

void PlayMateManager::EnterTeamJoinRequest(std::uint64_t teamId, const std::string& roomId,
                                           std::uint32_t roomType, const std::string& sceneId,
                                           const std::string& sceneName,
                                           const std::string& sceneIcon) {
    const TeamInfo team = Team(teamId, roomId, roomType, sceneId, sceneName, sceneIcon);
    // LeaveFor gets no room here, so a refused join shows a plain message without an offer to go
    // back to one.
    AskToLeaveFor(teamId, {this, [=, this] { LeaveFor(team); }});
}

void PlayMateManager::Accept(const PlayMatePopInvite& invite) {
    const TeamInfo team = Team(invite.TeamId, invite.RoomId, invite.RoomType, invite.SceneId,
                               invite.SceneName, invite.SceneIcon);
    if (Whereabouts::Current()) // who stays in their team stays in this room, too
        return AskToLeaveFor(team.TeamId, {this, [=, this] { LeaveRoomFor(team); }});
    SendMessage(GameCustomEvent::PayMoneyViewClose); // it would lie over the team's page
    AskToLeaveFor(team.TeamId, {this, [=, this] { LeaveFor(team); }});
}

void PlayMateManager::AskToLeaveFor(std::uint64_t teamId, const Callback<>& go) {
    // Joining one's own team again would mean leaving it first, so this ends here. A team of one
    // is left without a question, as nobody stays behind; from two members on, `go` is handed to
    // the dialog for the user to confirm.
    if (IsIn(teamId))
        PlayMatePopPublic::Show("You are already in the playmate!", "CLOSE");
    else if (!mTeamInfo || mTeamInfo->Users.size() < 2)
        go();
    else
        PlayMatePopPublic::Show("Are you leaving the playmate,join a new playmate?", "CONFIRM",
                                "CANCEL", go);
}

void PlayMateManager::LeaveRoomFor(const TeamInfo& team) {
    // Read before ToHub, while the user is still in the room. Its id goes along so that GoBack can
    // offer the return.
    const auto room = RoomSync::GetInstance()->room_Data();
    Callback<> join{this, [=, this] { LeaveFor(team, room ? std::string(room->room_id) : ""); }};
    auto atHub = [=, this] {
        // Coming from a room, the join is put aside until PM_TeamBackRequest is dispatched, and
        // TeamBackRequest then runs it instead of asking for the team. With no room it runs as
        // soon as the hub is reached.
        if (room)
            mTeamBackRequestBackMain = join;
        else
            join();
    };
    HomeController::GetInstance()->ToHub({this, atHub});
}

void PlayMateManager::LeaveFor(const TeamInfo& team, const std::string& room) {
    RoomDoors::SetOut(); // a room that still loads doesn't take them away
    // The old team is captured now, because TeamLeaveResponse clears mTeamInfo before the join is
    // sent.
    Callback<> join{this, [=, this, old = mTeamInfo] { TeamJoinRequest(team, room, old); }};
    // With a team, the join waits for the answer to the leaving, so the two requests don't
    // overlap.
    if (mTeamInfo)
        TeamLeaveRequest(OwnId(), join);
    else
        join();
}

void PlayMateManager::TeamJoinRequest(const TeamInfo& team, const std::string& room,
                                      const Shared<TeamInfo>& old) {
    Protos::TeamJoinRequest request;
    request.TeamId = team.TeamId;
    CopyScene(request, team);
    request.TeamUserInfo = GetNewTeamUserInfo();
    // Here the continuation is the path for a refusal and gets the server's text. When the join is
    // granted, TeamJoinResponse takes it out and drops it.
    asked_ = {Opcode::TeamJoinResponse,
              {this, [=, this](const std::string& why) { GoBack(why, room, old); }}};
    Sharing::Send(Opcode::TeamJoinRequest, request);
}

void PlayMateManager::GoBack(const std::string& why, const std::string& room,
                             const Shared<TeamInfo>& old) {
    // A room's id is there only if the user left one for this team; then the dialog offers to
    // enter it again.
    if (room.empty())
        PlayMatePopPublic::Show(why, "CLOSE");
    else
        HintBillboard::Show(
            engine::PeersText(Translated(why)), "",
            [room](bool isSure) {
                if (isSure)
                    RoomDoors::Enter(room);
            },
            true, 0.2f, Colour::White, Colour::Clear, "回到房间", "以后再说");
    // The user is counted in Users, so 2 means that one other person is there. This second join
    // passes no old team on, so another refusal ends in ExitPlayMate and not in a circle.
    if (old && old->Users.size() > 1) // the others are still there
        TeamJoinRequest(*old);
    else
        ExitPlayMate();
}

void PlayMateManager::Show(const TeamInfo& team, bool opensPage) {
    // A new object takes the place of the former one, so a team that LeaveFor captured as `old`
    // keeps its members and scene.
    mTeamInfo = Create<TeamInfo>(team);
    if (opensPage)
        OpenPage();
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_Scene);
}

void PlayMateManager::TeamJoinResponse(const Protos::TeamJoinResponse& response) {
    // Taken out on success as well, or a later answer could still start the way back.
    auto refused = Answered(Opcode::TeamJoinResponse);
    if (response.Result->Code == 0 && response.TeamInfo)
        Show(*response.TeamInfo);
    else
        refused(response.Result->Msg);
}

void PlayMateManager::TeamJoinPush(const Protos::TeamJoinPush& push) {
    // Somebody who is in the list already isn't added twice.
    if (!mTeamInfo || !push.UserInfo || GetUserIndex(push.UserInfo->UserId) >= 0)
        return;
    mTeamInfo->Users.push_back(*push.UserInfo);
    // Set here whatever the push says.
    mTeamInfo->Users.back().Prepare = true;
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// -- Leaving ------------------------------------------------------------------------------------------------------------

void PlayMateManager::TeamLeaveRequest(const std::string& userId, const Callback<>& action) {
    // Without an action asked_ stays as it is, and the answer then ends in ExitPlayMate for the
    // user or RemoveUser for somebody else.
    if (action)
        asked_ = {Opcode::TeamLeaveResponse, [action](const std::string&) { action(); }};
    Protos::TeamLeaveRequest request;
    request.UserId = userId;
    Sharing::SendSurely(Opcode::TeamLeaveRequest, request);
}

void PlayMateManager::TeamLeaveResponse(const Protos::TeamLeaveResponse& response) {
    const bool isOwn = response.UserId == OwnId();
    // Only an answer about the user may take the continuation: one about a removed member mustn't
    // start a join that waits for the user's own leaving.
    if (auto next = isOwn ? Answered(Opcode::TeamLeaveResponse) : nullptr) {
        mTeamInfo = nullptr; // the page stays, for the next team
        next("");            // after a refusal, too: the user was out already
    } else if (response.Result->Code != 0) {
        PlayMatePopPublic::Show(response.Result->Msg, "CLOSE");
    } else if (isOwn) {
        ExitPlayMate();
    } else {
        RemoveUser(response.UserId);
    }
}

void PlayMateManager::TeamLeavePush(const Protos::TeamLeavePush& push) {
    if (!mTeamInfo)
        return;
    if (push.UserId == OwnId()) {
        // Cleared before WhileInThisTeam is called below, which therefore notes "0". Closing the
        // dialog shuts the page if there is still no team, and leaves it alone if the user has
        // joined another.
        mTeamInfo = nullptr;
        Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
        return PlayMatePopPublic::Show("The owner kicked you out of the room!", "CLOSE", "",
                                       WhileInThisTeam(&ClosePage));
    }
    if (GetUserIndex(push.UserId) < 0)
        return;
    // The push names the master as well, who may have changed with this departure. It is set
    // before RemoveUser, whose single event then covers both changes.
    mTeamInfo->Master = push.Master;
    RemoveUser(push.UserId);
}

void PlayMateManager::RemoveUser(const std::string& userId) {
    // The event goes out only if somebody was removed, so a second message about the same person
    // is silent.
    if (mTeamInfo && std::erase_if(mTeamInfo->Users,
                                   [&](const auto& user) { return user.UserId == userId; }) > 0)
        Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// -- Coming back ---------------------------------------------------------------------------------------------------------

void PlayMateManager::TeamBackRequest() {
    // A join put aside by LeaveRoomFor goes first. It is taken out before it runs, so the next
    // request asks the server again.
    if (mTeamBackRequestBackMain)
        return std::exchange(mTeamBackRequestBackMain, {})();
    AskForTeam(true);
}

void PlayMateManager::AskForTeam(bool opensPage) {
    // The answer doesn't say why it was asked for, so the wish is kept here until TeamBackResponse
    // reads it.
    opensPage_ = opensPage;
    Protos::TeamBackRequest request;
    request.TeamUserInfo = GetNewTeamUserInfo();
    Sharing::Send(Opcode::TeamBackRequest, request);
}

void PlayMateManager::TeamBackResponse(const Protos::TeamBackResponse& response) {
    // Taken out even if a team is found: the continuation of CreateTeamJoinRequest, which would
    // make a new one, is then dropped.
    auto create = Answered(Opcode::TeamBackResponse);
    if (response.Result->Code == 0 && response.TeamInfo)
        return Show(*response.TeamInfo, opensPage_);
    if (mTeamInfo && IsPageThere())
        Toast("你已不在队伍中"); // says why the page closes
    // Must come before `create`, which sends the next join: the old team and page are cleared by
    // then.
    ExitPlayMate();
    create(response.Result->Msg);
}

void PlayMateManager::TeamBackPush(const Protos::TeamBackPush& push) {
    if (!mTeamInfo || !push.UserInfo)
        return;
    // A member who is known already is changed in place and keeps the position in the list;
    // somebody unknown is added at the end.
    if (int index = GetUserIndex(push.UserInfo->UserId); index >= 0) {
        auto& member = mTeamInfo->Users[std::size_t(index)];
        member.Prepare = true;
        // An empty nickname counts as no news, and then the picture stays as well.
        if (!push.UserInfo->Nickname.empty()) { // they may have a new one, or another picture
            member.Nickname = push.UserInfo->Nickname;
            member.Avatar = push.UserInfo->Avatar;
        }
    } else {
        mTeamInfo->Users.push_back(*push.UserInfo);
    }
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// A request or its answer may have got lost with the link, so people choose again. Whoever is in a room is told at the
// hub: asking would count them as back there.
void PlayMateManager::PM_RECONNECT_OK() {
    // The continuation is dropped, not run, so a late answer to the old request starts nothing. If
    // one was waiting and no page is there, the team found opens its page; with a page there,
    // shown or hidden, only its contents change.
    const bool isWaiting(std::exchange(asked_, {}).then);
    if (isWaiting || IsPageThere())
        AskForTeam(!IsPageThere()); // a hidden page stays hidden
}

// -- Where to -----------------------------------------------------------------------------------------------------------------

void PlayMateManager::TeamSwitchSceneRequest(const std::string& roomId, std::uint32_t roomType,
                                             const std::string& sceneId,
                                             const std::string& sceneName,
                                             const std::string& sceneIcon) {
    const TeamInfo scene = Team(0, roomId, roomType, sceneId, sceneName, sceneIcon);
    Protos::TeamSwitchSceneRequest request;
    CopyScene(request, scene);
    // The scene waits in the continuation and reaches mTeamInfo once the server has granted it.
    asked_ = {Opcode::TeamSwitchSceneResponse,
              {this, [=, this](const std::string&) { TakeScene(scene); }}};
    Sharing::Send(Opcode::TeamSwitchSceneRequest, request);
}

void PlayMateManager::TeamSwitchSceneResponse(const Protos::TeamSwitchSceneResponse& response) {
    if (response.Result->Code != 0)
        PlayMatePopPublic::Show(response.Result->Msg, "CANCEL");
    // Also after a refusal, since OnChoice then fetches the team as the server has it.
    OnChoice(Opcode::TeamSwitchSceneResponse, response.Result->Code == 0);
}
// A scene announced by the server is taken at once and leaves asked_ untouched.
void PlayMateManager::TeamSwitchScenePush(const Protos::TeamSwitchScenePush& push) {
    if (push.TeamInfo)
        TakeScene(*push.TeamInfo);
}

void PlayMateManager::TakeScene(const TeamInfo& from) {
    // The team may be gone by the time an answer or push arrives.
    if (!mTeamInfo)
        return;
    CopyScene(*mTeamInfo, from);
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_Scene);
}

// After a refusal, or if something else was chosen meanwhile, the server is asked how things are.
void PlayMateManager::OnChoice(Opcode answer, bool isGranted) {
    // If two scenes are chosen quickly, the first answer takes the continuation of the second, as
    // both have the same opcode. The second answer finds none, so the team is asked for and
    // replaces what was assumed.
    auto take = Answered(answer);
    if (isGranted && take)
        take("");
    else
        AskForTeam(false);
}

// Leaves nothing in asked_: a refusal is merely logged, and the way into the room starts with
// Team2RoomResultPush.
void PlayMateManager::Team2RoomRequest() {
    Sharing::Send(Opcode::Team2RoomRequest, Protos::Team2RoomRequest());
}
void PlayMateManager::Team2RoomResponse(const Protos::Team2RoomResponse& response) {
    if (response.Result->Code != 0)
        Log::Warning("the team stays: " + std::string(response.Result->Msg));
}
void PlayMateManager::Team2RoomResultPush(const Protos::Team2RoomResultPush& push) {
    // The push's SceneId goes in as room_id and its RoomId as room_id_origin, which is the one
    // whose data is asked for below.
    if (push.Code != 0)
        Toast(push.Msg, 3);
    else
        NewsFeed_RoomJump(push.SceneId, push.RoomId, push.TeamId, push.Jcode);
}

void PlayMateManager::NewsFeed_RoomJump(const std::string& room_id,
                                        const std::string& room_id_origin, std::uint64_t TeamId,
                                        const std::string& Jcode, const Callback<>& shut) {
    // True for an empty id and for one of blanks alone, such as two spaces. `shut` is handed to
    // the request further down, so the early returns don't call it.
    if (room_id.find_first_not_of(" \t\r\n") == std::string::npos)
        return;
    auto present = RoomSync::GetInstance()->GetRoomData();
    // A match with either id means that the user is there already.
    if (present && (present->room_id == room_id || present->room_id == room_id_origin))
        return Toast("已在同一房间内");
    if (room_id_origin.empty())
        return Toast("房间不存在");
    // Handed to RoomDoors::Enter and not run here, so the pages stay while the room's data is
    // being fetched.
    auto left = [] {
        ClosePage();
        Watcher::Dispatch(MessageTypes::NewSend_SceneJump);
        HintBillboard::TakeBack();
        brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true); // closes what lies over the hub
        // Comes after PopAllView, so that the loading page isn't among the views cleared there.
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    };
    auto go = [=](const Shared<RoomData>& room) {
        // The invitation's own values are put on the record before Enter gets it.
        room->invite_sceneid = room_id;
        room->TeamId = TeamId;
        room->Jcode = Jcode;
        RoomDoors::Enter(room, {.left = left});
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", room_id_origin}},
                   SharedCall::Read("room_data", Callback<Shared<RoomData>>(this, go)), shut);
}

void PlayMateManager::JoinPerson(const std::string& userId, const Callback<>& hasLeft) {
    auto go = [=, this](const Shared<JsonUserInfoData>& user) {
        // All three are needed: online must be 1 and both ids filled. Otherwise the caller hears
        // it through hasLeft.
        if (user->online != 1 || user->room.empty() || user->room_server.empty()) {
            Toast("对方已经离开那里了");
            return hasLeft();
        }
        // No team leads there, hence id 0 and an empty Jcode.
        NewsFeed_RoomJump(user->room_server, user->room, 0, "");
    };
    RoomDoors::Ask(PROTOCOLS::user_userInfo, {{"uid", userId}},
                   SharedCall::Read("user_info", Callback<Shared<JsonUserInfoData>>(this, go)));
}

// -- Who leads -------------------------------------------------------------------------------------------------------------------

void PlayMateManager::TeamTransferMasterRequest(const std::string& newMaster) {
    // As with a scene, the new master counts here only after the server agrees.
    asked_ = {Opcode::TeamTransferMasterResponse,
              {this, [=, this](const std::string&) { TakeMaster(newMaster); }}};
    Protos::TeamTransferMasterRequest request;
    request.Master = newMaster;
    Sharing::Send(Opcode::TeamTransferMasterRequest, request);
}
void PlayMateManager::TeamTransferMasterResponse(
    const Protos::TeamTransferMasterResponse& response) {
    // The user sees no message for this; OnChoice then asks for the team and so shows who leads.
    if (response.Result->Code != 0)
        Log::Warning("the team keeps its master: " + std::string(response.Result->Msg));
    OnChoice(Opcode::TeamTransferMasterResponse, response.Result->Code == 0);
}
void PlayMateManager::TeamTransferMasterPush(const Protos::TeamTransferMasterPush& push) {
    TakeMaster(push.Master);
}

void PlayMateManager::TakeMaster(const std::string& master) {
    if (!mTeamInfo)
        return;
    // GetIsMaster compares the user with this, so it is set before the event makes listeners look.
    mTeamInfo->Master = master;
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// -- Talking ---------------------------------------------------------------------------------------------------------------------

void PlayMateManager::WorldChat(const std::string& content) {
    // Without a team the text is dropped. TeamChat keeps the same rule and differs in the event it
    // sends.
    if (mTeamInfo)
        Watcher::Dispatch(PlayMateType::PM_ChatWorld, content);
}
void PlayMateManager::TeamChat(const std::string& content) {
    if (mTeamInfo)
        Watcher::Dispatch(PlayMateType::PM_ChatTeam, content);
}
