// RoomRequests: what NetworkController asks for in rooms, and the two ways to share something with
// everybody in them: a state of the user, which outlives the room, and a push, which is for the room.
// Not in use yet: RoomVehicleCreateRequestFun.
#pragma once

#include "proto/Fields.h"

namespace Protos {
struct ChatRequest;
struct PointSingData;
struct RoomJoinRequest;
struct RoomLeaveRequest;
struct RoomMusicPlayRequest;
struct RoomVehicleRideRequest;
struct State;
struct StepState;
struct UserDataBase;
struct VoiceData;
} // namespace Protos
enum class ChatMusicPage : int;

class RoomRequests {
public:
    using Bytes = Map<std::string, std::string>; // encoded messages by their keys, see SyncKeys.h

    void SetUserRequest(const std::string& key, const std::string& value);
    // Somebody else has now used the thing that `others` names. If the user did so before, under the same key, whoever
    // comes later is told of the other one only. If both did at once, one of them counts for everybody: false if it is
    // the user.
    template <class M>
    bool GivesWay(const std::string& key, const M& others, const std::string& userId) {
        const SetOff* own = setOff_.Get(key);
        return !own || M::Parse(own->value).value_or(M()).Guid != others.Guid ||
               GivesWay(key, userId);
    }
    // The user's state, the room's, or both.
    void SyncPushRequest(const Protos::Nested<Protos::State>& state,
                         const Protos::Nested<Protos::StepState>& stepState = {});

    void RoomJoinRequest(const Protos::RoomJoinRequest& request);
    // Leaves. Who has no link says so after the next login, unless the server is to offer them the way back.
    enum class Farewell { Surely, MayReturn };
    void RoomLevelRequest(const Protos::RoomLeaveRequest& request, Farewell how = Farewell::Surely);
    void RoomRestoreRequest();        // back into the game that went on
    void RoomRestoreCancelResponse(); // the user doesn't go back into it
    void JieSanRoom();                // sends everybody out

    // The request is kept by the caller, for the answer.
    Protos::RoomVehicleRideRequest RoomVehicleCreateRequestFun(const std::string& vehicleId,
                                                               const std::string& userId,
                                                               const Bytes& data, int sit,
                                                               int ready);
    Protos::RoomVehicleRideRequest RoomVehicleRideRequestFun(const std::string& vehicleId,
                                                             const std::string& userId, int sit,
                                                             const Bytes& data, int ready);
    Protos::RoomMusicPlayRequest RoomMusicPlayRequestFun(const std::string& musicId);
    void RoomGiftsSendRequestFun(const std::string& giftsId, const std::string& sendUser);
    void SyncPushWorldChatContent(const Protos::ChatRequest& request);

    static Protos::UserDataBase Profile(); // the user, as the account has them now
    // The user's own microphone and role. What was sent is returned.
    Protos::VoiceData UpdataVoice(bool micStatus, float volume);
    Protos::UserDataBase UpdataRoomUserInfo(int role);

    void UpdataSingList(const std::vector<Protos::PointSingData>& songs, bool isAddSing,
                        ChatMusicPage page);

protected:
    // The user's lasting states. Each login tells them again: the server may have forgotten everybody.
    Bytes states_;

private:
    struct SetOff {
        std::string value;
        double since = 0;
    };
    bool GivesWay(const std::string& key, const std::string& userId);

    Map<std::string, SetOff> setOff_; // by the user, in the room: the last of each key
};
