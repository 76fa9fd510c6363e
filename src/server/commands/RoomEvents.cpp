/*
 * Packs what the user does in a room into messages and hands them on under text keys. Most methods
 * fill one message and choose a way to send it: surely, for a change that others must not miss, or
 * loosely, for values that follow one another fast. Some go out as a state of the user instead of
 * a push. What is put on the board or played as a film is also told on Watcher here, so that this
 * client hears of it with the same key and bytes. Some keys end with the user's id, which keeps
 * the messages of several people apart.
 */
#include "server/commands/RoomEvents.h"

#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "proto/sync.pb.h"
#include "proto/userinfo.pb.h"
#include "server/commands/Sharing.h"

using namespace Sharing;

// -- Talking -----------------------------------------------------------------------------------------

void RoomEvents::SyncPushManagerSet(const Protos::UserInfo& user) { PushSurely("manager", user); }
// Like the rest of this group, it sends the message just as the caller filled it. No id is added
// on the way, so whatever ids the receivers need must be in it already.
void RoomEvents::SyncPushVoiceUpOrDownSet(const Protos::VoiceUpOrDown& message) {
    PushSurely("VoiceUporDown", message);
}
void RoomEvents::SyncPushBlackSet(const Protos::UserBlackSync& message) {
    PushSurely("Black", message);
}
void RoomEvents::SyncPushOnerForbid(const Protos::ToUserStopMic& message) {
    PushSurely("ToUserStopMic", message);
}
// The key is not the name of the message type. Whoever reads "AllForbid" has to parse a VoiceStop,
// so neither can be changed alone.
void RoomEvents::SyncPushAllForbid(const Protos::VoiceStop& message) {
    PushSurely("AllForbid", message);
}
void RoomEvents::SyncPushChatContent(const Protos::UserChat& message) {
    PushSurely("ChatContent", message);
}

// -- Movements ---------------------------------------------------------------------------------------

void RoomEvents::SyncAni(const std::string& name) {
    // Without this, an empty name would go out as an id with nothing after the colon.
    if (name.empty())
        return;
    Protos::State state;
    // Id and name share one value: user 42 with "wave" gives "42:wave". A reader has to split it
    // at the first colon, since the name is not checked for colons. No room state goes with it.
    state.Values["UserAnis"] = OwnId() + ":" + name;
    NetworkController::GetInstance()->SyncPushRequest(state);
}

// The index travels as ExecuteActionId here, but as Index in SinglePersonActionSync. Both put the
// user's id into the key, so two people who act at once use two keys.
void RoomEvents::DoubleUserActionSync(const std::string& guid, int index, bool isexecute) {
    Protos::UserRoomAction action;
    action.Guid = guid;
    action.ExecuteActionId = index;
    action.Isexecute = isexecute;
    PushMineSurely("DoublePersonActionSync_" + OwnId(), action);
}

void RoomEvents::SinglePersonActionSync(const std::string& guid, int index, bool isexecute) {
    Protos::SinglePersonActionSync action;
    action.Guid = guid;
    action.Index = index;
    action.Isexecute = isexecute;
    PushMineSurely("SinglePersonActionSync_" + OwnId(), action);
}

// Fills in the user as the sender and leaves the sending to the other overload. That one takes the
// message as it is, so who calls it directly must set SendUserID too.
void RoomEvents::PushDoublePersonAction(const std::string& targetUserId, int actionType, int type) {
    Protos::SendPlayerInter message;
    message.SendUserID = OwnId();
    message.BeinterUserID = targetUserId;
    message.ActionType = actionType;
    message.Type = type;
    PushDoublePersonAction(message);
}

void RoomEvents::PushDoublePersonAction(const Protos::SendPlayerInter& message) {
    PushSurely("PushDoublePersonAction", message);
}

// The key is the same for everybody, so the message has to carry the user's id.
void RoomEvents::DoubleInterRoleAnimator(int typeId) {
    Protos::DoubleInterRoleAnimator message;
    message.Uid = OwnId();
    message.Typeid = typeId;
    Push("DoubleInterRoleAnimator", message);
}

// A change of clip is sent surely, as it comes once. The positions in SkierTransform go the loose
// way.
void RoomEvents::SkierControl(bool state, int clip) {
    Protos::SkierAniamtorControl skier;
    skier.State = state;
    skier.ClipEnum = clip;
    PushMineSurely("SkierAniamtorControl", skier);
}

void RoomEvents::SkierTransform(Vector3 position, Quaternion rotation, Quaternion offset) {
    Protos::SkierTransform skier;
    skier.Movepositon = Floats(position);
    skier.Rotate = Floats(rotation);
    skier.Offset = Floats(offset);
    PushMine("SkierTransform", skier);
}

// -- Things ------------------------------------------------------------------------------------------

void RoomEvents::TakeRideSync(const std::string& guid, Vector3 position, Quaternion rotation,
                              float speed, const RideStep& step) {
    Protos::TakeRideSync ride;
    ride.Guid = guid;
    ride.Isexecute = step.isexecute;
    ride.Position = Floats(position);
    ride.Rotate = Floats(rotation);
    ride.IsStart = step.isStart;
    ride.RideSpeed = speed;
    ride.Isjump = step.isJump;
    ride.IsInput = step.isInput;
    // The first and the last step must arrive, or others would miss the getting on or off. With
    // the defaults of RideStep, isexecute is true and isStart false, so the step goes the loose
    // way; with isexecute false it goes surely, whatever isStart says. A jump alone does not make
    // a step sure.
    if (step.isStart || !step.isexecute)
        PushMineSurely("TakeRideSync_" + OwnId(), ride);
    else
        PushMine("TakeRideSync_" + OwnId(), ride); // may get lost, as the next one follows soon
}

// Angles are a Vector3 here, so Rot holds three numbers, while the rotation of a ride comes from a
// Quaternion. Readers must not treat the two alike.
void RoomEvents::SyncPushDotween(bool start, const std::string& guid, bool followTween,
                                 Vector3 position, Vector3 angles, Vector3 scale) {
    Protos::TweenComponentSync tween;
    tween.Start = start;
    tween.Guid = guid;
    tween.FollowTween = followTween;
    tween.Pos = Floats(position);
    tween.Rot = Floats(angles);
    tween.Sca = Floats(scale);
    PushMineSurely("TweenComponentSync_" + OwnId(), tween);
}

void RoomEvents::MusicRoomsSync(bool isexecute, const std::string& guid) {
    Protos::MusicRoomSync music;
    music.Guid = guid;
    music.Isexecute = isexecute;
    PushMine("MusicRoomSync_" + OwnId(), music);
}

void RoomEvents::RopeRoomSync(bool isexecute, const std::string& guid) {
    Protos::RopeRoomSync rope;
    rope.Guid = guid;
    rope.Isexecute = isexecute;
    PushMineSurely("RopeRoomSync_" + OwnId(), rope);
}

// Set as the user's own value, not pushed as the rope is. Switching off is a message too, with
// isexecute false.
void RoomEvents::EffectRoomsSync(bool isexecute, const std::string& guid) {
    Protos::EffectRoomSync effect;
    effect.Guid = guid;
    effect.Isexecute = isexecute;
    SetMine("EffectRoomSync", effect);
}

// All held things go into one message under one key, so two things need one call with both guids,
// not two calls.
void RoomEvents::SyncPushHold(bool start, const std::vector<std::string>& guids) {
    Protos::HoldComponentSync hold;
    hold.Start = start;
    hold.Guid = guids;
    SetMine("HoldComponentSync", hold);
}

// The fishing itself and what was caught have separate keys, "RoomFishing" here and
// "RoomFishingModel" in FishedModelSync, so setting one does not replace the other.
void RoomEvents::FishingSync(const FishingStep& step, const std::string& guid, float speed,
                             bool isDaoju, const std::string& daojuString) {
    Protos::FishingComponentSync fishing;
    fishing.Isexecute = step.isexecute;
    fishing.Start = step.start;
    fishing.Guid = guid;
    fishing.Speed = speed;
    fishing.IsDaoju = isDaoju;
    fishing.DaojuString = daojuString;
    SetMine("RoomFishing", fishing);
}

void RoomEvents::FishedModelSync(bool isexecute, const std::string& guid, const std::string& desc,
                                 const std::vector<float>& position,
                                 const std::vector<float>& rotation, bool isDaoju) {
    Protos::FishedModelSync fish;
    fish.Isexecute = isexecute;
    fish.Guid = guid;
    fish.Desc = desc;
    // Position and rotation come as plain floats already and are passed on unchecked, so the
    // caller answers for their number and order.
    fish.Pos = position;
    fish.Rot = rotation;
    fish.IsDaoju = isDaoju;
    SetMine("RoomFishingModel", fish);
}

// Input is sent surely, but the aim in BasketballTarget loosely. The two may therefore arrive out
// of step, and a reader should not count on an aim for each input.
void RoomEvents::BasketBallInput(const std::string& guid, bool isEnable, int basketAni,
                                 bool iscontinue, float normalizedTime) {
    Protos::BasketBallInput input;
    input.Guid = guid;
    input.IsEnable = isEnable;
    input.BasketAni = basketAni;
    input.Iscontinue = iscontinue;
    input.NormalizedTime = normalizedTime;
    PushMineSurely("BasketBallInput", input);
}

void RoomEvents::BasketballTarget(const std::string& guid, Vector3 position, float slider,
                                  const std::string& effect) {
    Protos::BasketballTarget target;
    target.Guid = guid;
    target.Pos = Floats(position);
    target.SliderFloat = slider;
    target.Effect = effect;
    PushMine("BasketballTarget", target);
}

template <class M>
static void PutOnBoard(const std::string& key, M message) {
    // The message is a copy, so stamping the user's id leaves the caller's own untouched. M needs
    // a Userid field and Serialize.
    message.Userid = OwnId();
    PushSurely(key, message);
    // Told here after the id is set, so listeners on this client get the same author as the others
    // do.
    Watcher::Dispatch(RoomEvents::BoardShared, key, message.Serialize());
}

void RoomEvents::DrawPointFunc(const std::string& path, const std::string& guid, int type) {
    Protos::DrawPointClient drawing;
    drawing.Path = path;
    drawing.Guid = guid;
    drawing.Type = type;
    PutOnBoard("DrawPointClient", drawing);
}

void RoomEvents::WriteCharFun(const std::string& content, const std::string& guid) {
    Protos::WriteCharClient writing;
    writing.Content = content;
    writing.Guid = guid;
    PutOnBoard("WriteCharClient", writing);
}

void RoomEvents::PushRoomVideo(const std::string& guid, const std::string& videoUrl,
                               const std::string& videoType, int type, bool isplaying,
                               const std::string& videoName) {
    // A film without a name is neither sent nor told on Watcher, even if it has an address. To
    // stop a film, pass its name with isplaying false.
    if (videoName.empty())
        return;
    Protos::PushRoomVideo video;
    video.Guid = guid;
    video.VideoUrl = videoUrl;
    video.VideoType = videoType;
    video.Type = type;
    video.Isplaying = isplaying;
    video.VideoName = videoName;
    // A state of the user, not a push like the drawings, so it passes through the bookkeeping of
    // SetUserRequest. That is why PutOnBoard isn't used, and no user id is written into the
    // message.
    NetworkController::GetInstance()->SetUserRequest("PushRoomVideo", video.Serialize());
    Watcher::Dispatch(RoomEvents::BoardShared, "PushRoomVideo", video.Serialize());
}
