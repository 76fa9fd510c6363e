/*
 * Runs one robot's session from the login to the leaving. ConnectAndLogin opens a link, whose
 * connect callback logs in; the accepted login starts the heartbeat and asks for the user's room,
 * and the accepted join sets isIn and calls Joined. A refusal or a link error ends in Failed.
 * Introduce has to come before the login, which carries what it has prepared. The heartbeat, the
 * delayed request and the sitting down each have a routine of their own, stopped before a new one
 * takes its place.
 */
#include "games/framework/robots/RobotSocketService.h"

#include "avatar/record/UserMouldCustomData.h"
#include "engine/scene/Frame.h"
#include "net/socket/Networker.h"
#include "net/socket/Session.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "server/commands/AvatarMessages.h"
#include "util/GameTool.h"

DESCRIBE(RobotSocketService, Behaviour)

using Network::ErrorCode, Network::MessageInfo, Network::Opcode;

void RobotSocketService::Created() {
    // The running number follows the time stamp, so robots created at the same stamp still get
    // different ids.
    robotid = Format("uid:{0}{1}", GameTool::GetTimeStamp(), GetUnip());
}

// Leaves the room by itself: until the server notices, the others would play with somebody who stands still.
void RobotSocketService::Destroyed() {
    // The leave request has to go out before the session is destroyed, since SendMsg drops what it
    // gets without one.
    if (hasToLeave_)
        LevelRoom();
    DestroyNow(Session);
}

// -- The link --------------------------------------------------------------------------------------------

void RobotSocketService::ConnectAndLogin() {
    // A second call replaces the old link instead of running two under one id.
    DestroyNow(Session);
    Session = Create<Network::Session>(
        *Networker::address, Callback<>{this, &RobotSocketService::OnConnect},
        Callback<ErrorCode>{this, &RobotSocketService::OnError},
        Callback<MessageInfo>{this, [this](const auto& info) { ReadSocketMsg(info); }});
}

void RobotSocketService::OnConnect() {
    Log::Info(robotid + "服务器链接成功");
    Login();
}

void RobotSocketService::OnError(ErrorCode code) {
    Log::Warning(Format("{0}服务器链接网络错误：{1}", robotid, int(code)));
    // Beats would reach nobody now. The next accepted login starts them again.
    StopRoutine(heart_);
    isIn = false;
    Failed();
}

// The link stays open, and after a refused room the heartbeat goes on. What becomes of the robot
// is left to Failed in the derived class.
void RobotSocketService::Refused(const std::string& what, const std::string& why) {
    Log::Warning(Format("the robot {0} was refused {1}: {2}", robotid, what, why));
    Failed();
}

Routine RobotSocketService::IEHeart() {
    while (true) {
        // The wait comes first, so by default the first beat follows the accepted login by 2
        // seconds. The interval is asked for in each round, so an override may vary it.
        co_await RealSeconds(Heartbeat());
        Protos::HeartbeatRequest request;
        request.Ping = 1;
        SendMsg({Opcode::HeartbeatRequest, request});
    }
}

// -- What it says ----------------------------------------------------------------------------------------

void RobotSocketService::SendMsg(const MessageInfo& info) {
    if (Session)
        Session->Send(info);
}

void RobotSocketService::RobotRequest(const MessageInfo& info, float delay) {
    // A request without delay also cancels the waiting one: if one with delay 3 is followed after
    // a second by one with delay 0, the first isn't sent.
    StopRoutine(request_);
    if (delay > 0)
        request_ = StartRoutine(IERequest(info, delay));
    else
        SendMsg(info);
}

// The message is taken by value, because the caller's may be gone when the delay is over.
Routine RobotSocketService::IERequest(MessageInfo info, float delay) {
    co_await RealSeconds(delay);
    SendMsg(info);
}

// A record that can't be parsed, or that has nothing worn, gives an empty mould, which Introduce
// leaves out.
static Protos::UserMould LookOf(const std::string& record, const std::string& gender) {
    auto json = Json::Parse(record);
    auto look = json ? engine::FromJson<VantaClient::UserMouldCustomData>(*json) : nullptr;
    Protos::UserMould mould;
    if (!look || look->mould_wear.empty())
        return mould;
    mould.MouldWear = AvatarMessages::StringToVirtual(look->mould_wear);
    // A gender that parses as a number wins over the record's: "1" with a recorded 2 gives 1.
    // Otherwise the record decides.
    mould.MouldGerden = std::uint32_t(engine::ParseInteger(gender).value_or(look->mould_gender));
    mould.ElementData = AvatarMessages::_ToVirtualCloth(look->element_data);
    return mould;
}

void RobotSocketService::Introduce(std::string name, const std::string& picture,
                                   const std::string& look, const std::string& gender) {
    std::erase(name, '\r');
    Protos::UserDataBase user;
    user.UserName = name;
    user.AvartImage = picture;
    Protos::UserInfoExt about;
    about.Values["userData"] = user.Serialize();
    // Name and picture are stored already, so a look that can't be converted costs nothing but
    // itself.
    engine::Guarded("the look of a robot", [&] {
        const std::string worn = LookOf(look, gender).Serialize();
        if (!worn.empty())
            about.Values["UserMould"] = worn;
    });
    about_ = about.Serialize();
}

void RobotSocketService::Login() {
    Protos::LoginRequest request;
    request.UserId = robotid;
    request.UserInfo.Make().UserId = robotid;
    request.UserInfo->Ext = about_;
    SendMsg({Opcode::LoginRequest, request});
}

// The room is read when the login is accepted, not when the robot is created, so it follows the
// user to where they are by then.
void RobotSocketService::JoinRoom() {
    const Text& room = RoomSync::GetInstance()->sceneId;
    if (room.empty())
        return Refused("a room", "the user is in none");
    Protos::RoomJoinRequest request;
    request.RoomId = room;
    request.RoomType = int(RoomType());
    Log::Info("机器人加入房间请求:" + request.RoomId);
    SendMsg({Opcode::RoomJoinRequest, request});
    hasToLeave_ = true; // the server lets it in, even if the answer is lost
}

void RobotSocketService::LevelRoom() {
    // The flag is cleared here so that Destroyed doesn't send a second leave request.
    hasToLeave_ = isIn = false;
    Protos::RoomLeaveRequest request;
    request.UserId = robotid;
    SendMsg({Opcode::RoomLeaveRequest, request});
}

void RobotSocketService::ReadSocketMsg(const MessageInfo& info) {
    if (Opcode(info.Opcode) == Opcode::LoginResponse) {
        auto response = Read<Protos::LoginResponse>(info);
        // An answer without Result counts as accepted, and so does an unreadable one, which Read
        // turns into an empty message.
        if (response.Result && response.Result->Code != 0)
            return Refused("the login", response.Result->Msg);
        // A repeated login answer replaces the heartbeat rather than adding a second one.
        StopRoutine(heart_);
        heart_ = StartRoutine(IEHeart());
        JoinRoom();
    } else if (Opcode(info.Opcode) == Opcode::RoomJoinResponse) {
        auto response = Read<Protos::RoomJoinResponse>(info);
        // An error code together with a RoomInfo still counts as joined; without one it is a
        // refusal.
        if (response.Result && response.Result->Code != 0 && !response.RoomInfo)
            return Refused("the room", response.Result->Msg);
        Log::Info("机器人加入房间成功:" + robotid);
        isIn = true;
        Joined();
    }
}

// -- Its avatar ------------------------------------------------------------------------------------------

Ref<Ai> RobotSocketService::Avatar() const { return AiController::GetInstance()->GetAi(robotid); }

void RobotSocketService::Sit(const Ref<Node>& place, const std::string& clip) {
    StopRoutine(sit_);
    sit_ = StartRoutine(IESit(place, clip));
}

// Looks for the avatar once per frame until the room shows it. Without a place it then stays as it
// is.
Routine RobotSocketService::IESit(Ref<Node> place, std::string clip) {
    while (!Avatar())
        co_await NextFrame();
    if (!place)
        co_return;
    Node& avatar = Avatar()->ThisNode();
    avatar.SetPosition(place->Position());
    avatar.SetAngles(place->Angles());
    Avatar()->SwitchState(clip);
    // Has to come after the move, as it reads position and angles back from the avatar's node.
    PushPosAndPosi(clip);
}

void RobotSocketService::Stand() {
    // Otherwise a Sit that still waits for the avatar would seat it after this call.
    StopRoutine(sit_);
    if (auto avatar = Avatar())
        avatar->SwitchState("idle");
}

void RobotSocketService::PushPosAndPosi(const std::string& clip) {
    if (auto avatar = Avatar())
        Share(avatar->ThisNode().Position(), avatar->ThisNode().Angles().y, clip);
}

// Of the angles just the turn about y is sent. The state goes into a map under the robot's own id.
void RobotSocketService::Share(Vector3 place, float yaw, const std::string& clip) {
    Protos::SyncUserPosition where;
    where.X = place.x;
    where.Y = place.y;
    where.Z = place.z;
    where.RY = yaw;
    where.Ani = clip;
    where.TrafficID = "0";
    Protos::SyncRequest request;
    request.UserState.Make().Values[robotid] = where.Serialize();
    SendMsg({Opcode::SyncRequest, request});
}
