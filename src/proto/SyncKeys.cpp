/*
 * Ties the keys of four shared maps to the messages that are stored under them. SyncKeysOf picks
 * the table of a map and FindSyncKey searches it from the top. EndsWithRoom and NothingBy build on
 * that search for the keys of a user. The tables are constant and hold only the addresses of
 * descriptors, so lookups change nothing and the entries they return stay valid as long as the
 * program runs.
 */
#include "proto/SyncKeys.h"

#include "proto/FieldAccess.h"
#include "proto/clients.pb.h"
#include "proto/school.pb.h"
#include "proto/userinfo.pb.h"

namespace Protos {

namespace {

// Keys are compared character by character with those in the shared maps, so odd spellings such as
// "Vheicle_" must stay as they are. An entry that ends in "_" stands for a whole family of keys
// and hides any longer key that begins the same way and is listed after it. Entries without a
// descriptor hold plain text.
constexpr SyncKey userStateKeys[] = {
    {"Vheicle_", &SyncVehicle::Descriptor},
    {"Pets", &PetComponentSync::Descriptor},
    {"TakeRideSync_", &TakeRideSync::Descriptor},
    {"SkierAniamtorControl", &SkierAniamtorControl::Descriptor},
    {"SkierTransform", &SkierTransform::Descriptor},
    {"VoiceUporDown", &VoiceUpOrDown::Descriptor},
    {"Black", &UserBlackSync::Descriptor},
    {"ToUserStopMic", &ToUserStopMic::Descriptor},
    {"AllForbid", &VoiceStop::Descriptor},
    {"ChatContent", &UserChat::Descriptor},
    {"PushDoublePersonAction", &SendPlayerInter::Descriptor},
    {"DoubleInterRoleAnimator", &DoubleInterRoleAnimator::Descriptor},
    {"OpenKRCPlane", &OpenKRCPlane::Descriptor},
    {"KRCSync", &KRCSync::Descriptor},
    {"PushShapeShift", &ShapeShiftSync::Descriptor},
    {"PushFpsFire", &MoxFpsFireSync::Descriptor},
    {"PushFpsClip", &MoxFpsClipSync::Descriptor},
    {"PushMoxPlayClip", &MoxClipSync::Descriptor},
    {"PushMoxPlayEffect", &MoxEffectSync::Descriptor},
    {"FpsWeapon", &FpsWeapon::Descriptor},
    {"FpsAnimatorState", &FpsAnimatorState::Descriptor},
    {"FpsIKTarget", &FpsIKTarget::Descriptor},
    {"FpsBulletTransform", &BulletDirect::Descriptor},
    {"FpsBulletBloom", &BulletHarm::Descriptor},
    {"DoublePersonActionSync_", &UserRoomAction::Descriptor},
    {"SinglePersonActionSync_", &SinglePersonActionSync::Descriptor},
    {"MusicRoomSync_", &MusicRoomSync::Descriptor},
    {"RopeRoomSync_", &RopeRoomSync::Descriptor},
    {"BasketBallInput", &BasketBallInput::Descriptor},
    {"BasketballTarget", &BasketballTarget::Descriptor},
    {"DrawPointClient", &DrawPointClient::Descriptor},
    {"WriteCharClient", &WriteCharClient::Descriptor},
    {"TweenComponentSync_", &TweenComponentSync::Descriptor},
    {"manager", &UserInfo::Descriptor},
    {"schoolMic", &SchoolOpenMic::Descriptor},
    {"CArrestStudent", &CArrestStudent::Descriptor},
    {"SchoolWalk", &WalkState::Descriptor},
    {"AiScorePush_", &AiScorePush::Descriptor},
    {"UserAnis"},
    {"lrsvoice"},
    {"GameTalkVoice"},
    {"SKtalkinput"},
    {"LRSGhost"},
    {"SKGhost"},
    {"VehicleUserClear"},
    {"VehicleUseRequest"},
    {"VehicleUseResponse"},
    {"VehiclePlayCarHorn"},
    {"VehiclePlayCarLight"},
    {"VehiclePlayCarEngine"},
    {"VehiclePlayCarMusic"},
    {"NPCRoleAiState_TriggerPlayer"},
    {"NPCRoleAiState_CalibrationRequest"},
    {"NPCRoleAiState_CalibrationPush"},
    {"FootballMoveSync"},
    {"FootballUserSyncChange"},
    {"PokerTableUserSyncChange"},
};

constexpr SyncKey roomStateKeys[] = {
    {"SingList", &SingSongStage::Descriptor},
};

// Each entry here needs a payload, because NothingBy uses it without a test. None ends in "_", so
// keys match only as a whole: "RoomFishing" doesn't catch "RoomFishingModel". The flags are set by
// name, which keeps the two bools from being mixed up.
constexpr SyncKey userKeys[] = {
    {"UserMould", &UserMould::Descriptor},
    {"userData", &UserDataBase::Descriptor},
    {"UserInfoUpdata", &UserDataBase::Descriptor},
    {"PetsCreate", &PetUseSync::Descriptor},
    {"BagToolID", &BagToolUseSync::Descriptor},
    {.key = "CookingPrefabShowSync",
     .payload = &CookingPrefabShowSync::Descriptor,
     .isInHand = true},
    {"VoiceData", &VoiceData::Descriptor},
    {.key = "PushRoomVideo", .payload = &PushRoomVideo::Descriptor, .endsWithRoom = true},
    {"DriftBoxActSyncChange", &SyncDriftBottleAct::Descriptor},
    {.key = "MoxPropUserSyncChange", .payload = &HoldNodeGobjSync::Descriptor, .isInHand = true},
    {.key = "MoxWeaponUserSyncChange", .payload = &MoxFpsSync::Descriptor, .isInHand = true},
    {.key = "MoxTpsWeaponUserSyncChange", .payload = &MoxTpsSync::Descriptor, .isInHand = true},
    {"MoxWeaponHitUserSyncChange", &MoxFpsHitSync::Descriptor},
    {.key = "EffectRoomSync", .payload = &EffectRoomSync::Descriptor, .endsWithRoom = true},
    {.key = "RoomFishing", .payload = &FishingComponentSync::Descriptor, .isInHand = true},
    {"RoomFishingModel", &FishedModelSync::Descriptor},
    {.key = "FireworkCompontSyncChange", .payload = &FireworkSync::Descriptor, .isInHand = true},
    {.key = "HoldComponentSync", .payload = &HoldComponentSync::Descriptor, .isInHand = true},
};

// VehicleTran carries the same message as "Vheicle_" in a user's state; the other two are plain
// text.
constexpr SyncKey vehicleKeys[] = {
    {"VehicleTran", &SyncVehicle::Descriptor},
    {"VehicleName"},
    {"VehicleModelId"},
};

} // namespace

// The span points into a static table, so callers may keep it.
std::span<const SyncKey> SyncKeysOf(SyncMap map) {
    switch (map) {
    case SyncMap::UserState: return userStateKeys;
    case SyncMap::RoomState: return roomStateKeys;
    case SyncMap::User: return userKeys;
    case SyncMap::Vehicle: return vehicleKeys;
    }
    // Reached only with a value that is no enumerator. The empty span makes FindSyncKey find
    // nothing.
    return {};
}

// "TakeRideSync_42" finds the entry "TakeRideSync_", since that one ends in "_" and the key starts
// with it. "Pets42" finds nothing, because "Pets" has no "_" and must match exactly.
const SyncKey* FindSyncKey(SyncMap map, std::string_view key) {
    for (const SyncKey& entry : SyncKeysOf(map))
        if (entry.key == key || (entry.key.ends_with('_') && key.starts_with(entry.key)))
            return &entry;
    // Null is an ordinary answer: a user's state also has keys that are ids and stand in no table.
    return nullptr;
}

bool EndsWithRoom(std::string_view key) {
    const SyncKey* known = FindSyncKey(SyncMap::User, key);
    // A key that isn't in the table counts as one that doesn't end with the room.
    return known && known->endsWithRoom;
}

std::string NothingBy(const std::string& userId, std::string_view key) {
    // The key must be one of the user's table: the result of the search is used without a test for
    // null.
    auto message = FindSyncKey(SyncMap::User, key)->payload->Make();
    // Only the descriptor is known here, not the class, so the field is found by its name in the
    // schema. It must be a String, as ValueIn is asked for one. The other fields stay as Make left
    // them, and without a "userid" field so does the whole message.
    for (const FieldDescriptor& field : message->GetDescriptor().fields)
        if (field.name == "userid")
            ValueIn<String>(field, *message) = userId;
    return message->Serialize();
}

} // namespace Protos
