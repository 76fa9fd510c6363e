/*
 * Builds the requests about rooms and hands them to Networker, loosely or surely. Shared values of
 * the user take the way through SetUserRequest, which remembers them before sending: lasting ones
 * for the next login, and those that end with the room until another user takes over or the user
 * leaves. Both of these then send a "nothing" value in their place. The requests that have an
 * answer to be matched are returned to the caller.
 */
#include "server/commands/RoomRequests.h"

#include "chat/voice/PersonalChatVoice.h"
#include "config/account/MainAccountData.h"
#include "net/socket/Networker.h"
#include "proto/SyncKeys.h"
#include "proto/chat.pb.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/user.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

using Network::Opcode;

// Without a networker the message is dropped and the caller isn't told.
static void Send(Opcode id, const Protos::Message& message) {
    if (auto networker = Networker::GetInstance()) // none when the client ends
        networker->Send({id, message});
}

// -- Sharing -----------------------------------------------------------------------------------------

static void SetUser(const std::string& key, const std::string& value, const std::string& state) {
    // Packs the pair in layers: a map with this one entry is encoded into Ext, which sits in a
    // UserInfo with the same id as the request. `state` goes to SendSurely beside the message and
    // is empty for a value that isn't lasting.
    Protos::UserInfoExt ext;
    ext.Values[key] = value;
    Protos::SetUserRequest request;
    request.UserId = OwnId();
    request.UserInfo.Make().UserId = request.UserId;
    request.UserInfo->Ext = ext.Serialize();
    if (auto networker = Networker::GetInstance())
        networker->SendSurely({Opcode::SetUserRequest, request}, state);
}

void RoomRequests::SetUserRequest(const std::string& key, const std::string& value) {
    // The two tests are independent, so a key may be remembered in both maps, in one or in
    // neither. The same key set again replaces the earlier value and, in setOff_, its time.
    const bool isLasting = SharedKeys::IsLasting(key);
    if (isLasting)
        states_[key] = value;
    if (Protos::EndsWithRoom(key))
        setOff_[key] = {value, Clock::SinceStart()};
    SetUser(key, value, isLasting ? key : "");
}

// If two set the same at the same moment, each hears the other one last, and the room keeps either. So the smaller id
// wins, and says it again.
bool RoomRequests::GivesWay(const std::string& key, const std::string& userId) {
    // Say the user's value was set at 10.0 and the other one is heard at 10.4. That is before
    // 11.0, so the ids decide. They are compared as text: "120" comes before "95", so 120 keeps
    // its value and 95 gives way. From 11.0 on the newcomer counts, whatever the ids.
    constexpr double atOnce = 1; // seconds; later ones answer what they have seen
    // A copy, since SetUserRequest below writes to this very entry while it uses the value.
    const SetOff own = setOff_[key];
    if (Clock::SinceStart() < own.since + atOnce && OwnId() < userId) {
        // This also renews the time, so the second in which the ids decide starts again.
        SetUserRequest(key, own.value);
        return false;
    }
    setOff_.erase(key);
    // Sent by SetUser directly, as SetUserRequest would put the key back into setOff_.
    SetUser(key, Protos::NothingBy(OwnId(), key), "");
    return true;
}

void RoomRequests::SyncPushRequest(const Protos::Nested<Protos::State>& state,
                                   const Protos::Nested<Protos::StepState>& stepState) {
    Protos::SyncRequest request;
    request.UserState = state;
    request.RoomState = stepState;
    Send(Opcode::SyncRequest, request);
}

// -- Rooms -------------------------------------------------------------------------------------------

void RoomRequests::RoomJoinRequest(const Protos::RoomJoinRequest& request) {
    Log::Info("socket request: roomjoin");
    Send(Opcode::RoomJoinRequest, request);
}

void RoomRequests::RoomLevelRequest(const Protos::RoomLeaveRequest& request, Farewell how) {
    Log::Info("离开房间请求");
    auto networker = Networker::GetInstance();
    // Returns before anything is forgotten, so setOff_ keeps its entries. Otherwise the map is
    // emptied before the loop below, and a second farewell has nothing left to take back.
    if (!networker)
        return;
    networker->ForgetRoom();
    const Network::MessageInfo farewell(Opcode::RoomLeaveRequest, request);
    how == Farewell::Surely ? networker->SendSurely(farewell) : networker->Send(farewell);
    // After leaving, or people in the room would see lights go out that are to stay on.
    for (const auto& [key, last] : std::exchange(setOff_, {}))
        SetUser(key, Protos::NothingBy(OwnId(), key), "");
}

void RoomRequests::RoomRestoreRequest() {
    Log::Info("重连请求....");
    Send(Opcode::RoomRestoreRequest, Protos::RoomRestoreRequest());
}

void RoomRequests::RoomRestoreCancelResponse() {
    Log::Info("取消重连请求");
    Send(Opcode::RoomRestoreCancelRequest, Protos::RoomRestoreCancelRequest());
}

void RoomRequests::JieSanRoom() {
    Log::Info("解散房间请求");
    Send(Opcode::RoomDismissRequest, Protos::RoomDismissRequest());
}

Protos::RoomVehicleRideRequest RoomRequests::RoomVehicleCreateRequestFun(
    const std::string& vehicleId, const std::string& userId, const Bytes& data, int sit,
    int ready) {
    return RoomVehicleRideRequestFun(vehicleId, userId, sit, data, ready);
}

Protos::RoomVehicleRideRequest RoomRequests::RoomVehicleRideRequestFun(const std::string& vehicleId,
                                                                       const std::string& userId,
                                                                       int sit, const Bytes& data,
                                                                       int ready) {
    Log::Info(Format("载具乘坐请求:{0}  {1}  {2}", vehicleId, sit, ready));
    Protos::RoomVehicleRideRequest request;
    request.VehicleId = vehicleId;
    request.UserId = userId;
    request.Sit = sit;
    request.Data = data;
    request.Ready = ready;
    Send(Opcode::RoomVehicleRideRequest, request);
    return request;
}

Protos::RoomMusicPlayRequest RoomRequests::RoomMusicPlayRequestFun(const std::string& musicId) {
    Protos::RoomMusicPlayRequest request;
    request.MusicID = musicId;
    Send(Opcode::RoomMusicPlayRequest, request);
    return request;
}

void RoomRequests::RoomGiftsSendRequestFun(const std::string& giftsId,
                                           const std::string& sendUser) {
    Protos::RoomGiftsSendRequest request;
    request.GiftsId = giftsId;
    request.SendUser = sendUser;
    // It is paid, so it mustn't get lost.
    Networker::GetInstance()->SendSurely({Opcode::RoomGiftsSendRequest, request});
}

void RoomRequests::SyncPushWorldChatContent(const Protos::ChatRequest& request) {
    Networker::GetInstance()->SendSurely({Opcode::ChatRequest, request});
}

// -- The user's own state ----------------------------------------------------------------------------

Protos::VoiceData RoomRequests::UpdataVoice(bool micStatus, float volume) {
    // The microphone's status and volume come from the caller, but MicLink and UpVoicetime are
    // read from PersonalChatVoice now. Whoever changes those must do so before calling this.
    auto voice = PersonalChatVoice::Instance();
    Protos::VoiceData data;
    data.Userid = OwnId();
    data.MicStatus = micStatus;
    data.MicVolume = volume;
    data.MicLink = voice->IsUpperWheat;
    data.UpVoicetime = voice->UpVoicetime;
    SetUserRequest("VoiceData", data.Serialize());
    return data;
}

// Builds a fresh record and sends nothing. Userid and UserRoomType are not filled in, unlike in
// UpdataRoomUserInfo.
Protos::UserDataBase RoomRequests::Profile() {
    const auto& user = *MainAccountData::Instance()->userBase;
    Protos::UserDataBase profile;
    profile.UserName = engine::Replace(user.nickname, "\r", "");
    profile.AvartImage = std::string(user.avatar); // some have none
    profile.VipLevel = user.vip_level;
    profile.VipEtime = user.vip_etime;
    return profile;
}

// The VIP level stays as it was at the login.
Protos::UserDataBase RoomRequests::UpdataRoomUserInfo(int role) {
    auto& user = *MainAccountData::Instance()->userBase;
    // A reference, so the record that NetworkController holds changes along with what is sent. The
    // caller gets a copy. Fields that aren't set here go out with the values they had.
    Protos::UserDataBase& data = *NetworkController::GetInstance()->userData;
    data.Userid = user.user_id;
    data.UserName = engine::Replace(user.nickname, "\r", "");
    data.AvartImage = std::string(user.avatar); // some have none
    data.UserRoomType = role;
    SetUserRequest("UserInfoUpdata", data.Serialize());
    return data;
}

// The whole list is encoded into one value of the room's state, and the user's state stays empty.
// An empty list is sent as well.
void RoomRequests::UpdataSingList(const std::vector<Protos::PointSingData>& songs, bool isAddSing,
                                  ChatMusicPage page) {
    Protos::SingSongStage stage;
    stage.Singdata = songs;
    stage.IsAddSing = isAddSing;
    stage.ChatMusicPage = int(page);
    Protos::StepState room;
    room.Values["SingList"] = stage.Serialize();
    SyncPushRequest({}, room);
}
