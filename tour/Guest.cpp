/*
 * Plays one user against the web API and the game server. The constructor signs in over the API
 * and opens a session, whose callbacks lead to Login and Read. What is sent before the server
 * accepts the login waits in waiting_ and goes out, after the join, when LoginResponse brings code
 * 0. Update runs on the fixed step, sends heartbeats and moves position towards target_. Incoming
 * messages pass through Read, which sorts what it keeps into heard, found, positions and played.
 */
#include "tour/Guest.h"

#include "avatar/record/UserMouldCustomData.h"
#include "engine/scene/Frame.h"
#include "engine/web/WebRequest.h"
#include "net/socket/Session.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "proto/msg.pb.h"
#include "proto/result.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/team.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "server/commands/AvatarMessages.h"

using Network::ErrorCode;
using Network::MessageInfo;
using Network::Opcode;

DESCRIBE(Guest, Object)

static constexpr int stepsASecond = 50, positionsASecond = 10;

Guest::Guest(const std::string& api, const std::string& name, const std::string& rooms)
    : api_(api), rooms_(rooms) {
    login_ = Ask("user/login", {{"login_type", "6"}, {"token", "guest " + name}});
    id = login_["user_base"]["user_id"].AsText();
    token = login_["token"].AsText();
    if (id.empty())
        throw Error(name + " can't sign in: " + login_["message"].AsText());
    Json named = Ask("user/userInfoSet", {{"nickname", name}})["user_info"];
    if (named.IsNull()) // somebody else has the name; he calls himself so all the same
        named = Json(login_["user_base"]).Set("nickname", name);
    login_.Set("user_base", named);
    if (rooms_.empty())
        rooms_ = login_["app_setting"]["tcp_server_host"].AsText();
    engine::OnStage(engine::Stage::FixedStep, {this, &Guest::Update});
    Connect();
}

Json Guest::Ask(const std::string& path, Map<std::string, std::string> form) const {
    engine::WebForm fields;
    // A token in the form goes before the guest's own, as in the login, when he has none yet.
    if (!form.contains("token"))
        fields.Add("token", token);
    for (const auto& [name, value] : form)
        fields.Add(name, value);
    auto request = engine::WebRequest::Post(api_ + path, fields);
    request->timeout = 10;
    request->SendAndWait();
    auto reply = Json::Parse(request->Body());
    // A body that is no JSON becomes code "-1" with the request's error, so callers can look up
    // fields in whatever comes back.
    return reply ? *reply : Json::Object({{"code", "-1"}, {"message", request->Error()}});
}

// -- The link ----------------------------------------------------------------------------------------

void Guest::Connect() {
    // The old session goes first and both flags fall, so Send queues again until the new login is
    // accepted.
    LoseLink();
    session_ =
        Create<Network::Session>(rooms_, Callback<>{this, &Guest::Login}, Callback<ErrorCode>{},
                                 Callback<MessageInfo>{this, &Guest::Read});
}

void Guest::LoseLink() {
    // room and waiting_ stay as they are: the next login joins that room again and delivers what
    // was told meanwhile.
    DestroyNow(session_);
    isLoggedIn_ = isIn = false;
}

static Protos::UserMould Mould(const Json& look) {
    auto worn = engine::FromJson<VantaClient::UserMouldCustomData>(look);
    Protos::UserMould mould;
    mould.MouldWear = AvatarMessages::StringToVirtual(worn->mould_wear);
    mould.MouldGerden = worn->mould_gender;
    mould.ElementData = AvatarMessages::_ToVirtualCloth(worn->element_data);
    return mould;
}

void Guest::Login() {
    const Json& account = login_["user_base"];
    Protos::UserDataBase about;
    about.UserName = account["nickname"].AsText();
    about.AvartImage = account["avatar"].AsText();
    Protos::UserInfoExt ext;
    ext.Values["userData"] = about.Serialize();
    if (!login_["user_mould"]["mould_wear"].AsText().empty())
        ext.Values["UserMould"] = Mould(login_["user_mould"]).Serialize();
    Protos::LoginRequest request;
    request.UserId = id;
    request.Token = token;
    request.UserInfo.Make().UserId = id;
    // Bytes within bytes: each value of ext is a message serialized on its own, and ext is
    // serialized once more to fit into UserInfo.
    request.UserInfo->Ext = ext.Serialize();
    // Straight to the session, since Send would queue the request behind the very login it asks
    // for.
    session_->Send({Opcode::LoginRequest, request});
}

void Guest::Send(Opcode message, const Protos::Message& body) {
    if (isLoggedIn_)
        session_->Send({message, body});
    else
        waiting_.emplace_back(message, body);
}

void Guest::Update() {
    if (!isLoggedIn_)
        return;
    // 50 / 5 = 10, so each tenth step sends a heartbeat, five a second. The count is raised here,
    // ahead of the next return, so that it goes on while he stands.
    if (++steps_ % (stepsASecond / 5) ==
        0) // pictures of a tour hold him up, and the server doesn't wait
        Send(Opcode::HeartbeatRequest, Protos::HeartbeatRequest());
    constexpr float speed = 2; // metres a second
    // 50 / 10 = 5: he moves, and tells it, at each fifth step, and neither once he is there.
    if (position == target_ || steps_ % (stepsASecond / positionsASecond) != 0)
        return;
    Vector3 way = target_ - position;
    float step = speed / positionsASecond;
    // Each time he gets 2 / 10 = 0.2 metres on. With 0.5 left he comes to 0.3, 0.1 and then
    // exactly to target_; without that last jump he would step past it and the comparison above
    // might never hold.
    position = way.Length() <= step ? target_ : position + way * (step / way.Length());
    SendPosition();
}

// -- What he does ------------------------------------------------------------------------------------

void Guest::Enter(const std::string& roomId) {
    room = roomId;
    if (isLoggedIn_)
        Join();
}

void Guest::Join() {
    Json record = Ask("room/roomData/", {{"room_id", room}})["room_data"];
    Protos::RoomJoinRequest request;
    request.RoomId = room;
    request.RoomType = record["room_type"].AsInt(1);
    request.SceneId = record["scene_id"].AsText();
    Send(Opcode::RoomJoinRequest, request);
    // Update sends no position while he stands, so without this the room wouldn't learn where he
    // is.
    SendPosition();
}

void Guest::Leave() {
    room.clear();
    isIn = false;
    Protos::RoomLeaveRequest request;
    request.UserId = id;
    Send(Opcode::RoomLeaveRequest, request);
}

void Guest::Share(const std::string& key, const Protos::Message& message) {
    Protos::SyncRequest request;
    request.UserState.Make().Values[key] = message.Serialize();
    Send(Opcode::SyncRequest, request);
}

void Guest::SetState(const std::string& key, const Protos::Message& message) {
    Protos::UserInfoExt ext;
    ext.Values[key] = message.Serialize();
    Protos::SetUserRequest request;
    request.UserId = id;
    request.UserInfo.Make().UserId = id;
    request.UserInfo->Ext = ext.Serialize();
    Send(Opcode::SetUserRequest, request);
}

void Guest::Walk(Vector3 to, const std::string& clip) {
    // Update does the walking. A second call on the way turns him from wherever he has got to.
    walks_ = clip;
    target_ = to;
}

void Guest::Do(const std::string& clip) {
    does_ = clip;
    // During a walk this still tells walks_; the new clip shows with the position that reaches
    // target_.
    SendPosition();
}

void Guest::SendPosition() {
    Vector3 way = target_ - position;
    Protos::SyncUserPosition where;
    where.X = position.x;
    where.Y = position.y;
    where.Z = position.z;
    where.RY = std::atan2(way.x, way.z) * 180 / std::numbers::pi_v<float>;
    where.Ani = position == target_ ? does_ : walks_;
    where.TrafficID = "0";
    // His own id is the key, and Hear takes a key of digits alone for a position.
    Share(id, where);
}

void Guest::Say(const std::string& text) {
    Protos::UserChat line;
    line.Userid = line.Usermouldid = id;
    line.UserName = login_["user_base"]["nickname"].AsText();
    line.AvartImage = login_["user_base"]["avatar"].AsText();
    line.Content = text;
    Share("ChatContent", line);
}

void Guest::DressLike(const std::string& userId) {
    Json look = Ask("user/mouldData", {{"mould_id", userId}})["mould_data"];
    // The look goes to three places: into login_ for a later Login, to the API, and by SetState to
    // the game server.
    login_.Set("user_mould", look);
    Ask("user/mouldSave", {{"mould_wear", look["mould_wear"].AsText()},
                           {"mould_gender", look["mould_gender"].AsText()},
                           {"source", "1"}});
    SetState("UserMould", Mould(look));
}

void Guest::Hold(const std::string& toolId) {
    Protos::BagToolUseSync tool;
    tool.Toolid = toolId;
    tool.Type = toolId.empty() ? "0" : "1";
    SetState("BagToolID", tool);
}

// -- What he hears -----------------------------------------------------------------------------------

template <class M>
static M Parse(const MessageInfo& info) {
    return M::Parse(info.Message).value_or(M());
}

void Guest::Hear(const std::string& key, const std::string& value) {
    if (key == "ChatContent") {
        auto line = *Protos::UserChat::Parse(value);
        heard += line.Userid + " says " + line.Content + " ";
    } else if (!key.empty() && std::ranges::all_of(key, ::isdigit)) {
        // The check for an empty key matters, as all_of holds for an empty range and would take it
        // for a position. A newer place replaces the older one.
        auto where = *Protos::SyncUserPosition::Parse(value);
        positions[key] = {where.X, where.Y, where.Z};
    } else {
        heard += key + " ";
    }
}

static std::string StatesOf(const Protos::UserInfo& user) {
    std::string states;
    for (const auto& [key, value] : Protos::UserInfoExt::Parse(user.Ext)->Values)
        states += user.UserId + " has " + key + " ";
    return states;
}

void Guest::Read(const MessageInfo& info) {
    switch (Opcode(info.Opcode)) {
    case Opcode::LoginResponse: {
        auto result = *Parse<Protos::LoginResponse>(info).Result;
        if (result.Code != 0) {
            heard += "refused: " + result.Msg + " ";
            break;
        }
        // Set before the rest, so that Join's messages go straight out, ahead of the waiting ones,
        // which may be meant for that room.
        isLoggedIn_ = true;
        if (!room.empty())
            Join();
        for (const MessageInfo& message : std::exchange(waiting_, {}))
            session_->Send(message);
        break;
    }
    case Opcode::RoomJoinResponse: {
        auto response = Parse<Protos::RoomJoinResponse>(info);
        // RoomInfo decides whether he is in; Result serves for the reason of a refusal and may be
        // missing.
        isIn = bool(response.RoomInfo);
        if (!isIn) {
            heard += "refused: " + (response.Result ? response.Result->Msg : "") + " ";
            break;
        }
        for (const auto& user : response.RoomInfo->Users) {
            heard += "with " + user.UserInfo->UserId + " ";
            found += StatesOf(*user.UserInfo);
            // The state under a user's own id is his position, as SendPosition shares it. Hearing
            // it here fills positions for those who stand still from now on.
            auto state = user.UserState->Values.find(user.UserInfo->UserId);
            if (state != user.UserState->Values.end() && user.UserInfo->UserId != id)
                Hear(state->first, state->second);
        }
        break;
    }
    case Opcode::RoomJoinPush:
        heard += "welcome " + Parse<Protos::RoomJoinPush>(info).UserInfo->UserInfo->UserId + " ";
        break;
    case Opcode::RoomLeavePush:
        heard += "bye " + Parse<Protos::RoomLeavePush>(info).UserId + " ";
        break;
    case Opcode::RoomOfflinePush:
        heard += "lost " + Parse<Protos::RoomOfflinePush>(info).UserId + " ";
        break;
    case Opcode::RoomOnlinePush:
        heard += "back " + Parse<Protos::RoomOnlinePush>(info).UserId + " ";
        break;
    case Opcode::TeamBackPush:
        heard += "ready " + Parse<Protos::TeamBackPush>(info).UserInfo->Nickname + " ";
        break;
    case Opcode::SyncPush: {
        const auto push = Parse<Protos::SyncPush>(info);
        if (push.UserState)
            for (const auto& [key, value] : push.UserState->Values)
                Hear(key, value);
        if (push.RoomState && !push.RoomState->Values.empty())
            played.push_back(info);
        break;
    }
    case Opcode::SyncPushByLockstep:
        // Each push in the bundle is read as if it had come alone, so played gets single pushes
        // and not the bundle.
        for (const auto& push : Parse<Protos::SyncPushByLockstep>(info).Values)
            Read({Opcode::SyncPush, push});
        break;
    case Opcode::SetUserPush: heard += StatesOf(*Parse<Protos::SetUserPush>(info).UserInfo); break;
    case Opcode::MsgPush: {
        auto message = *Parse<Protos::MsgPush>(info).Msg;
        const Json content = Json::Parse(message.Content).value_or(Json());
        constexpr int tasks = 9998; // one of the guest's own went on, which happens at any time
        if (!message.Sender && content["event_type"].AsInt() == tasks)
            break;
        heard += message.Sender ? message.Sender->UserId + " writes " : "a notice ";
        heard += message.Content + " ";
        break;
    }
    default:
        // Goes by the order of the numbers in Opcode; a message below WolfPrepareRequest that has
        // no case and isn't one of the two restore messages is dropped without a trace.
        if (info.Opcode >= int(Opcode::WolfPrepareRequest) || // all messages of games
            info.Opcode == int(Opcode::RoomRestoreResponse) ||
            info.Opcode == int(Opcode::RoomRestorePush))
            played.push_back(info);
    }
}
