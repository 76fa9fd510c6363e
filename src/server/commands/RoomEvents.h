// RoomEvents: how NetworkController tells the others in a room what the user does. What receives
// them is NetWorkerFennor. `guid` is the thing in the room that it is done with.
// Not in use yet: MusicRoomsSync.
#pragma once

#include "core/events/Watcher.h"

namespace Protos {
struct SendPlayerInter;
struct ToUserStopMic;
struct UserBlackSync;
struct UserChat;
struct UserInfo;
struct VoiceStop;
struct VoiceUpOrDown;
} // namespace Protos

class RoomEvents {
public:
    // Talking, and who may.
    void SyncPushManagerSet(const Protos::UserInfo& user);
    void SyncPushVoiceUpOrDownSet(const Protos::VoiceUpOrDown& message);
    void SyncPushBlackSet(const Protos::UserBlackSync& message);
    void SyncPushOnerForbid(const Protos::ToUserStopMic& message);
    void SyncPushAllForbid(const Protos::VoiceStop& message);
    void SyncPushChatContent(const Protos::UserChat& message);

    // Movements of people. An empty name sends nothing.
    void SyncAni(const std::string& name);
    void DoubleUserActionSync(const std::string& guid, int index, bool isexecute);
    void SinglePersonActionSync(const std::string& guid, int index, bool isexecute);
    void PushDoublePersonAction(const std::string& targetUserId, int actionType, int type);
    void PushDoublePersonAction(const Protos::SendPlayerInter& message);
    void DoubleInterRoleAnimator(int typeId);
    void SkierControl(bool state, int clip);
    void SkierTransform(Vector3 position, Quaternion rotation, Quaternion offset);

    // Things in the room.
    struct RideStep {
        bool isexecute = true, isStart = false, isInput = false, isJump = false;
    };
    void TakeRideSync(const std::string& guid, Vector3 position, Quaternion rotation, float speed,
                      const RideStep& step);
    void SyncPushDotween(bool start, const std::string& guid, bool followTween, Vector3 position,
                         Vector3 angles, Vector3 scale);
    void MusicRoomsSync(bool isexecute, const std::string& guid);
    void RopeRoomSync(bool isexecute, const std::string& guid);
    void EffectRoomsSync(bool isexecute, const std::string& guid);
    void SyncPushHold(bool start, const std::vector<std::string>& guids);
    struct FishingStep {
        bool isexecute = true, start = false;
    };
    void FishingSync(const FishingStep& step, const std::string& guid, float speed, bool isDaoju,
                     const std::string& daojuString = {});
    void FishedModelSync(bool isexecute, const std::string& guid, const std::string& desc,
                         const std::vector<float>& position, const std::vector<float>& rotation,
                         bool isDaoju);
    void BasketBallInput(const std::string& guid, bool isEnable, int basketAni, bool iscontinue,
                         float normalizedTime);
    void BasketballTarget(const std::string& guid, Vector3 position, float slider,
                          const std::string& effect);
    // Somebody else has chosen the film that plays now, or switched an effect: the key and the bytes as they are shared.
    static constexpr Event<std::string, std::string> OthersChose{"OthersChose"};
    // Both also tell it on Watcher, with its key and bytes.
    static constexpr Event<std::string, std::string> BoardShared{"BoardShared"};
    void DrawPointFunc(const std::string& path, const std::string& guid, int type);
    void WriteCharFun(const std::string& content, const std::string& guid);
    void PushRoomVideo(const std::string& guid, const std::string& videoUrl,
                       const std::string& videoType, int type, bool isplaying,
                       const std::string& videoName);
};
