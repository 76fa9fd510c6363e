// What the game server does with each message. One more needs a function here, a line in the table
// and its declaration in Rooms.h.
#include "localserver/Accounts.h"
#include "localserver/Rooms.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "proto/msg.pb.h"
#include "proto/result.pb.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"

#include <chrono>

const std::map<Rooms::Opcode, Rooms::Handler> Rooms::handlers = {
    {Opcode::SYN, &Rooms::Connect},
    {Opcode::LoginRequest, &Rooms::Login},
    {Opcode::HeartbeatRequest, &Rooms::Heartbeat},
    {Opcode::SetUserRequest, &Rooms::SetUser},
    {Opcode::ChatRequest, &Rooms::Chat},
    {Opcode::RoomJoinRequest, &Rooms::Join},
    {Opcode::RoomLeaveRequest, &Rooms::Leave},
    {Opcode::RoomRestoreRequest, &Rooms::Restore},
    {Opcode::SyncRequest, &Rooms::Sync},
};

template <class M>
static M Parse(const std::string& body) {
    return M::Parse(body).value_or(M());
}

void Rooms::Connect(User& user, const std::string&) { Send(user, Opcode::SYN, Protos::SYN()); }

void Rooms::Login(User& user, const std::string& body) {
    auto request = Parse<Protos::LoginRequest>(body);
    auto account = Accounts::ByToken(request.Token);
    Protos::LoginResponse response;
    if (account && account->Id() == request.UserId) {
        for (auto& [client, other] : users_)
            if (&other != &user && other.id == request.UserId)
                client->Close(); // from a link that was lost
        user.id = request.UserId;
        user.info = request.UserInfo.Make();
        user.info.UserId = user.id;
    } else {
        response.Result.Make().Code = 1;
        response.Result->Msg = "Please sign in again";
    }
    Send(user, Opcode::LoginResponse, response);
}

void Rooms::Heartbeat(User& user, const std::string&) {
    auto now = std::chrono::system_clock::now().time_since_epoch();
    Protos::HeartbeatResponse response;
    response.NowTime = std::chrono::duration_cast<std::chrono::seconds>(now).count();
    Send(user, Opcode::HeartbeatResponse, response);
}

template <class M>
static void Merge(M& into, const M& values) {
    for (const auto& [key, value] : values.Values)
        into.Values[key] = value;
}

void Rooms::SetUser(User& user, const std::string& body) {
    auto request = Parse<Protos::SetUserRequest>(body);
    auto known = Parse<Protos::UserInfoExt>(user.info.Ext);
    Merge(known, Parse<Protos::UserInfoExt>(request.UserInfo.Make().Ext));
    user.info.Ext = known.Serialize();

    Protos::SetUserPush push;
    push.UserId = user.id;
    push.UserInfo = request.UserInfo;
    push.UserInfo->UserId = user.id;
    SendToOthers(user, Opcode::SetUserPush, push);
    Send(user, Opcode::SetUserResponse, Protos::SetUserResponse());
}

// Private messages come under the same id, with a sender that nobody checks.
void Rooms::Chat(User& user, const std::string& body) {
    enum Channel { World, Team, Private };
    Protos::MsgPush push;
    push.Msg = Parse<Protos::Msg>(body);
    push.Msg->Sender.Make().UserId = user.id;
    for (auto& [client, other] : users_)
        if (push.Msg->MType == World ||
            (push.Msg->MType == Private && other.id == push.Msg->Target))
            Send(other, Opcode::MsgPush, push);
}

void Rooms::Join(User& user, const std::string& body) {
    auto request = Parse<Protos::RoomJoinRequest>(body);
    LeaveRoom(user);
    Room& room = rooms_[request.RoomId];
    room.info.RoomId = request.RoomId;
    room.info.RoomType = request.RoomType;
    room.info.SceneId = request.SceneId;
    EnterRoom(user, room);
    Protos::RoomJoinResponse response;
    response.RoomInfo = Snapshot(room);
    Send(user, Opcode::RoomJoinResponse, response);
}

void Rooms::Leave(User& user, const std::string&) {
    LeaveRoom(user);
    Send(user, Opcode::RoomLeaveResponse, Protos::RoomLeaveResponse());
}

void Rooms::Restore(User& user, const std::string&) {
    Protos::RoomRestoreResponse response;
    if (user.room)
        response.RoomInfo = Snapshot(*user.room);
    else
        response.Result.Make().Code = 1;
    Send(user, Opcode::RoomRestoreResponse, response);
}

void Rooms::Sync(User& user, const std::string& body) {
    if (!user.room)
        return;
    auto request = Parse<Protos::SyncRequest>(body);
    Merge(user.state, request.UserState.Make());
    Protos::StepState& roomState = user.room->info.State.Make();
    Merge(roomState, request.RoomState.Make());
    Protos::SyncPush push;
    push.UserState = request.UserState;
    push.RoomState = request.RoomState;
    push.Action = request.Action;
    push.Step = ++roomState.Step;
    SendToOthers(user, Opcode::SyncPush, push);
    Protos::SyncResponse response;
    response.Step = push.Step;
    Send(user, Opcode::SyncResponse, response);
}
