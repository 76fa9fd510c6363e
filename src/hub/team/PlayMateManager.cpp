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

template <class T>
static T TakeFirst(std::queue<T>& waiting) {
    if (waiting.empty())
        return {};
    T first = waiting.front();
    waiting.pop();
    return first;
}

// The answer may come when the user is elsewhere already, or on the way to a room.
static void OpenPage() {
    if (!RoomSync::GetInstance()->GetRoomData() && !Whereabouts::Current())
        SendMessage(GameCustomEvent::OPEN_PLAYMATE_VIEW);
}
static void ClosePage() { SendMessage(GameCustomEvent::CLOSE_PLAYMATE_VIEW); }

void PlayMateManager::Created() {
    Singleton::Created();
    Watcher::On(PlayMateType::PM_TeamBackRequest, {this, &PlayMateManager::TeamBackRequest});
    Watcher::On(PlayMateType::PM_RECONNECT_OK, {this, &PlayMateManager::PM_RECONNECT_OK});
}
void PlayMateManager::Destroyed() {
    Watcher::Off(PlayMateType::PM_TeamBackRequest, {this, &PlayMateManager::TeamBackRequest});
    Watcher::Off(PlayMateType::PM_RECONNECT_OK, {this, &PlayMateManager::PM_RECONNECT_OK});
    Singleton::Destroyed();
}

// -- The team ------------------------------------------------------------------------------------------------------

bool PlayMateManager::GetIsMaster() const { return mTeamInfo && mTeamInfo->Master == OwnId(); }
std::string PlayMateManager::GetTeamId() const {
    return mTeamInfo ? ToText(mTeamInfo->TeamId) : "0";
}

int PlayMateManager::GetUserIndex(const std::string& userid) const {
    for (std::size_t i = 0; mTeamInfo && i < mTeamInfo->Users.size(); ++i)
        if (mTeamInfo->Users[i].UserId == userid)
            return int(i);
    return -1;
}

bool PlayMateManager::IsIn(std::uint64_t teamId) const {
    return mTeamInfo && mTeamInfo->TeamId == teamId && !mayBeOut_;
}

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

Callback<> PlayMateManager::WhileInThisTeam(const Callback<>& then) {
    return {this, [=, this, team = GetTeamId()] {
                if (team == GetTeamId())
                    then();
            }};
}

void PlayMateManager::ExitPlayMate() {
    mTeamInfo = nullptr;
    ClosePage();
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// -- Joining ----------------------------------------------------------------------------------------------------------

void PlayMateManager::CreateTeamJoinRequest() {
    mTeamBackRequestErrorCall = {
        this, [this] {
            const Json& room = DataController::CustomArg->team_default_room_info;
            leftRoom_ = "";
            TeamJoinRequest(0, room["room_id"].AsText(), std::uint32_t(room["room_type"].AsInt()),
                            room["scene_id"].AsText(), room["scene_name"].AsText(),
                            room["scene_icon"].AsText());
        }};
    TeamBackRequest();
}

void PlayMateManager::EnterTeamJoinRequest(std::uint64_t teamId, const std::string& roomId,
                                           std::uint32_t roomType, const std::string& sceneId,
                                           const std::string& sceneName,
                                           const std::string& sceneIcon) {
    Callback<> join{this, [=, this] {
                        TeamJoinRequest(teamId, roomId, roomType, sceneId, sceneName, sceneIcon);
                    }};
    AskToLeaveFor(teamId, {this, [=, this] { LeaveFor(teamId, join); }});
}

void PlayMateManager::AskToLeaveFor(std::uint64_t teamId, const Callback<>& go) {
    const bool isIn = mTeamInfo && mTeamInfo->TeamId == teamId;
    if (IsIn(teamId))
        PlayMatePopPublic::Show("You are already in the playmate!", "CLOSE");
    else if (isIn && Whereabouts::Current()) // they may still be, and would leave it for nothing
        PlayMatePopPublic::Show("是否退出场景", "CONFIRM", "CANCEL", go);
    else if (isIn || !mTeamInfo || mTeamInfo->Users.size() < 2)
        go();
    else
        PlayMatePopPublic::Show("Are you leaving the playmate,join a new playmate?", "CONFIRM",
                                "CANCEL", go);
}

void PlayMateManager::LeaveFor(std::uint64_t teamId, const Callback<>& join) {
    RoomDoors::SetOut(); // or a room that they waited for takes them away
    left_ = nullptr;
    if (mTeamInfo && mTeamInfo->TeamId == teamId) { // the server knows whether they still are
        mTeamBackRequestErrorCall = join;
        return TeamBackRequest();
    }
    if (!mTeamInfo) // it may have been over before the answer
        return join();
    TeamLeaveRequest(OwnId(), {this, [=, this, old = mTeamInfo] {
                                   left_ = old;
                                   join();
                               }});
}

void PlayMateManager::Accept(const PlayMatePopInvite& invite) {
    if (Whereabouts::Current()) // whoever stays in their team stays in their room, too
        return AskToLeaveFor(invite.TeamId, {this, [=, this] { GoAndJoin(invite); }});
    SendMessage(GameCustomEvent::PayMoneyViewClose); // it would lie over the team's page
    leftRoom_ = "";
    EnterTeamJoinRequest(invite.TeamId, invite.RoomId, invite.RoomType, invite.SceneId,
                         invite.SceneName, invite.SceneIcon);
}

void PlayMateManager::GoAndJoin(const PlayMatePopInvite& invite) {
    const auto room = RoomSync::GetInstance()->room_Data();
    Callback<> join{this, [=, this] {
                        leftRoom_ = room ? std::string(room->room_id) : "";
                        LeaveFor(invite.TeamId,
                                 {this, [=, this] {
                                      TeamJoinRequest(invite.TeamId, invite.RoomId, invite.RoomType,
                                                      invite.SceneId, invite.SceneName,
                                                      invite.SceneIcon);
                                  }});
                    }};
    auto atHub = [=, this] {
        if (room)
            mTeamBackRequestBackMain = join;
        else
            join();
    };
    HomeController::GetInstance()->ToHub({this, atHub});
}

void PlayMateManager::TeamJoinRequest(std::uint64_t teamId, const std::string& roomId,
                                      std::uint32_t roomType, const std::string& sceneId,
                                      const std::string& sceneName, const std::string& sceneIcon) {
    Protos::TeamJoinRequest request;
    request.TeamId = teamId;
    request.RoomId = roomId;
    request.RoomType = roomType;
    request.SceneId = sceneId;
    request.Nickname = sceneName;
    request.TeamExt = sceneIcon;
    request.TeamUserInfo = GetNewTeamUserInfo();
    Sharing::Send(Opcode::TeamJoinRequest, request);
    ++joins_;
    joining_ = {this, [=, this, isWanted = RoomDoors::StillOnAnyPage()] {
                    if (isWanted())
                        TeamJoinRequest(teamId, roomId, roomType, sceneId, sceneName, sceneIcon);
                }};
}

void PlayMateManager::Show(const Protos::TeamInfo& team, bool opensPage) {
    mTeamInfo = Create<TeamInfo>(team);
    mayBeOut_ = false;
    if (opensPage)
        OpenPage();
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_Scene);
}

void PlayMateManager::TeamJoinResponse(const Protos::TeamJoinResponse& response) {
    if (--joins_ <= 0)
        joining_ = {};
    auto left = std::exchange(left_, nullptr);
    const std::string room = std::exchange(leftRoom_, "");
    if (response.Result->Code != 0 || !response.TeamInfo) {
        if (room.empty())
            PlayMatePopPublic::Show(response.Result->Msg, "CLOSE");
        else
            HintBillboard::Show(
                engine::PeersText(Translated(response.Result->Msg)), "",
                [room](bool isSure) {
                    if (isSure)
                        RoomDoors::Enter(room);
                },
                true, 0.2f, Colour::White, Colour::Clear, "回到房间", "以后再说");
        if (mTeamInfo) // another invitation was accepted before
            return;
        if (!left || left->Users.size() < 2)
            return ExitPlayMate();
        return TeamJoinRequest( // the others are still there
            left->TeamId, left->RoomId, left->RoomType, left->SceneId, left->Nickname,
            left->TeamExt);
    }
    Show(*response.TeamInfo);
}

void PlayMateManager::TeamJoinPush(const Protos::TeamJoinPush& push) {
    if (!mTeamInfo || !push.UserInfo || GetUserIndex(push.UserInfo->UserId) >= 0)
        return;
    mTeamInfo->Users.push_back(*push.UserInfo);
    mTeamInfo->Users.back().Prepare = true;
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// -- Leaving ------------------------------------------------------------------------------------------------------------

void PlayMateManager::TeamLeaveRequest(const std::string& userId, const Callback<>& action) {
    if (userId == OwnId())
        mTeamLeaveCall = action;
    Protos::TeamLeaveRequest request;
    request.UserId = userId;
    Sharing::SendSurely(Opcode::TeamLeaveRequest, request);
}

void PlayMateManager::TeamLeaveResponse(const Protos::TeamLeaveResponse& response) {
    const bool isOwn = response.UserId == OwnId();
    const bool isJoining = mTeamLeaveCall && isOwn; // who is out already may, too
    if (response.Result->Code != 0 && !isJoining) {
        if (mTeamInfo || !isOwn) // else they left for an earlier invitation
            PlayMatePopPublic::Show(response.Result->Msg, "CLOSE");
        return;
    }
    if (!isOwn)
        return RemoveUser(response.UserId);
    auto next = std::exchange(mTeamLeaveCall, {});
    if (next)
        mTeamInfo = nullptr; // the page stays for the next team
    else
        ExitPlayMate();
    next();
}

void PlayMateManager::TeamLeavePush(const Protos::TeamLeavePush& push) {
    if (!mTeamInfo)
        return;
    if (push.UserId == OwnId()) {
        mTeamInfo = nullptr;
        Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
        return PlayMatePopPublic::Show("The owner kicked you out of the room!", "CLOSE", "",
                                       WhileInThisTeam(&ClosePage));
    }
    if (GetUserIndex(push.UserId) < 0)
        return;
    mTeamInfo->Master = push.Master;
    RemoveUser(push.UserId);
}

void PlayMateManager::RemoveUser(const std::string& userId) {
    if (mTeamInfo && std::erase_if(mTeamInfo->Users,
                                   [&](const auto& user) { return user.UserId == userId; }) > 0)
        Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// -- Coming back ---------------------------------------------------------------------------------------------------------

static bool IsPageThere() { // it may be hidden
    auto page = PlayMateController::GetInstance();
    return page && page->GetViewShow();
}

void PlayMateManager::TeamBackRequest() {
    onlyLooks_ = isAside_ = false;
    if (mTeamBackRequestBackMain)
        return std::exchange(mTeamBackRequestBackMain, {})();
    Protos::TeamBackRequest request;
    request.TeamUserInfo = GetNewTeamUserInfo();
    Sharing::Send(Opcode::TeamBackRequest, request);
}

void PlayMateManager::TeamBackResponse(const Protos::TeamBackResponse& response) {
    auto create = std::exchange(mTeamBackRequestErrorCall, {}); // only for this answer
    const auto lost = std::exchange(lost_, {});
    if (response.Result->Code != 0 || !response.TeamInfo) {
        if (onlyLooks_ && mTeamInfo)
            Toast("你已不在队伍中"); // else nothing says why its page closes
        if (create)
            mTeamInfo = nullptr;
        else
            ExitPlayMate(); // or one could neither leave it nor join another
        return create();
    }
    Show(*response.TeamInfo, !isAside_ && (!onlyLooks_ || !IsPageThere()));
    if (!GetIsMaster())
        return;
    if (const auto& scene = lost.scene)
        TeamSwitchSceneRequest(scene->RoomId, scene->RoomType, scene->SceneId, scene->Nickname,
                               scene->TeamExt);
    lost.start();
    if (!lost.master.empty())
        TeamTransferMasterRequest(lost.master);
}

void PlayMateManager::TeamBackPush(const Protos::TeamBackPush& push) {
    if (!mTeamInfo || !push.UserInfo)
        return;
    if (int index = GetUserIndex(push.UserInfo->UserId); index >= 0) {
        auto& member = mTeamInfo->Users[std::size_t(index)];
        member.Prepare = true;
        if (!push.UserInfo->Nickname.empty()) { // they may have a new one, or another picture
            member.Nickname = push.UserInfo->Nickname;
            member.Avatar = push.UserInfo->Avatar;
        }
    } else {
        mTeamInfo->Users.push_back(*push.UserInfo);
    }
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// The link was lost, and the server may have moved on.
void PlayMateManager::PM_RECONNECT_OK() {
    joins_ = 0;
    if (joining_) // they may be in it by now, without having heard of it
        mTeamBackRequestErrorCall = std::exchange(joining_, {});
    const bool isWanted(mTeamBackRequestErrorCall);
    for (; !scenes_.empty(); scenes_.pop())
        lost_.scene = scenes_.front();
    for (; !masters_.empty(); masters_.pop())
        lost_.master = masters_.front();
    if (start_)
        lost_.start = std::exchange(start_, {});
    if (!isWanted && !IsPageThere()) {
        lost_ = {};
        mayBeOut_ = true;
        Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
        return;
    }
    TeamBackRequest();
    onlyLooks_ = !isWanted; // who has put the page away does something else
}

// -- Where to -----------------------------------------------------------------------------------------------------------------

void PlayMateManager::TeamSwitchSceneRequest(const std::string& roomId, std::uint32_t roomType,
                                             const std::string& sceneId,
                                             const std::string& sceneName,
                                             const std::string& sceneIcon) {
    Protos::TeamSwitchSceneRequest request;
    request.RoomId = roomId;
    request.RoomType = roomType;
    request.SceneId = sceneId;
    request.Nickname = sceneName;
    request.TeamExt = sceneIcon;
    auto scene = Create<TeamInfo>();
    scene->RoomId = roomId;
    scene->RoomType = roomType;
    scene->SceneId = sceneId;
    scene->Nickname = sceneName;
    scene->TeamExt = sceneIcon;
    scenes_.push(scene);
    lost_.scene = {};
    Sharing::Send(Opcode::TeamSwitchSceneRequest, request);
}

void PlayMateManager::TeamSwitchSceneResponse(const Protos::TeamSwitchSceneResponse& response) {
    auto scene = TakeFirst(scenes_);
    if (response.Result->Code != 0)
        return PlayMatePopPublic::Show(response.Result->Msg, "CANCEL");
    if (scene)
        TakeScene(*scene);
}
void PlayMateManager::TeamSwitchScenePush(const Protos::TeamSwitchScenePush& push) {
    if (push.TeamInfo)
        TakeScene(*push.TeamInfo);
}

void PlayMateManager::TakeScene(const TeamInfo& from) {
    if (!mTeamInfo)
        return;
    mTeamInfo->RoomId = from.RoomId;
    mTeamInfo->RoomType = from.RoomType;
    mTeamInfo->SceneId = from.SceneId;
    mTeamInfo->Nickname = from.Nickname;
    mTeamInfo->TeamExt = from.TeamExt;
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_Scene);
}

void PlayMateManager::Team2RoomRequest() {
    Sharing::Send(Opcode::Team2RoomRequest, Protos::Team2RoomRequest());
    lost_.start = {};
    constexpr double Longest = 30; // seconds; if it did arrive, the others have gone on since
    start_ = {this, [this, isWanted = RoomDoors::StillOnAnyPage(),
                     until = Clock::SinceStart() + Longest] {
                  if (isWanted() && Clock::SinceStart() < until)
                      Team2RoomRequest();
              }};
}
void PlayMateManager::Team2RoomResponse(const Protos::Team2RoomResponse& response) {
    start_ = {};
    if (response.Result->Code != 0)
        Log::Warning("the team stays: " + std::string(response.Result->Msg));
}
void PlayMateManager::Team2RoomResultPush(const Protos::Team2RoomResultPush& push) {
    if (push.Code != 0)
        Toast(push.Msg, 3);
    else
        NewsFeed_RoomJump(push.SceneId, push.RoomId, push.TeamId, push.Jcode);
}

void PlayMateManager::NewsFeed_RoomJump(const std::string& room_id,
                                        const std::string& room_id_origin, std::uint64_t TeamId,
                                        const std::string& Jcode, const Callback<>& shut) {
    if (room_id.find_first_not_of(" \t\r\n") == std::string::npos)
        return;
    auto present = RoomSync::GetInstance()->GetRoomData();
    if (present && (present->room_id == room_id || present->room_id == room_id_origin))
        return Toast("已在同一房间内");
    if (room_id_origin.empty())
        return Toast("房间不存在");
    auto left = [] {
        ClosePage();
        Watcher::Dispatch(MessageTypes::NewSend_SceneJump);
        HintBillboard::TakeBack();
        brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true); // whatever lies over the hub
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    };
    auto go = [=](const Shared<RoomData>& room) {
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
        if (user->online != 1 || user->room.empty() || user->room_server.empty()) {
            Toast("对方已经离开那里了");
            return hasLeft();
        }
        NewsFeed_RoomJump(user->room_server, user->room, 0, "");
    };
    RoomDoors::Ask(PROTOCOLS::user_userInfo, {{"uid", userId}},
                   SharedCall::Read("user_info", Callback<Shared<JsonUserInfoData>>(this, go)));
}

// -- Who leads -------------------------------------------------------------------------------------------------------------------

void PlayMateManager::TeamTransferMasterRequest(const std::string& newMaster) {
    masters_.push(newMaster);
    lost_.master.clear();
    Protos::TeamTransferMasterRequest request;
    request.Master = newMaster;
    Sharing::Send(Opcode::TeamTransferMasterRequest, request);
}
void PlayMateManager::TeamTransferMasterResponse(
    const Protos::TeamTransferMasterResponse& response) {
    const std::string master = TakeFirst(masters_);
    if (response.Result->Code != 0)
        return Log::Warning("the team keeps its master: " + std::string(response.Result->Msg));
    Protos::TeamTransferMasterPush push;
    push.Master = master;
    TeamTransferMasterPush(push);
}
void PlayMateManager::TeamTransferMasterPush(const Protos::TeamTransferMasterPush& push) {
    if (!mTeamInfo)
        return;
    mTeamInfo->Master = push.Master;
    Watcher::Dispatch(PlayMateType::PM_UpdateTeamData_User);
}

// -- Talking ---------------------------------------------------------------------------------------------------------------------

void PlayMateManager::WorldChat(const std::string& content) {
    if (mTeamInfo)
        Watcher::Dispatch(PlayMateType::PM_ChatWorld, content);
}
void PlayMateManager::TeamChat(const std::string& content) {
    if (mTeamInfo)
        Watcher::Dispatch(PlayMateType::PM_ChatTeam, content);
}
