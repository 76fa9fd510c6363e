/*
 * Ties the keys under which others share something to the code that acts on it here. Register
 * pairs each key with a handler, and most of them are Tell, which looks up the sender's avatar and
 * passes the message to one method of Ai. Clothes and profiles have handlers of their own, as they
 * may rebuild an avatar or replace a record in AiController. Hits and harm have them too, because
 * the message itself names whom it concerns, which need not be the sender. A message for somebody
 * without an avatar is dropped by Tell.
 */
#include "player/others/AiSharing.h"

#include "avatar/AIPreLoad.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/body/CustomRoleCreater.h"
#include "avatar/record/SaveData.h"
#include "player/PlayerController.h"
#include "player/guns/FpsPersonController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "proto/clients_virtualdata.pb.h"
#include "room/SharedKeys.h"
#include "server/NetworkController.h"

using namespace VantaClient;

// Gives none for an id that AiController has no avatar for, so callers test the result.
static Ref<Ai> Of(const std::string& userId) { return AiController::GetInstance()->GetAi(userId); }

// New clothes either go onto the present body with Reload, or the whole avatar is built anew when
// that body cannot take them.
static void ChangeClothes(const Protos::UserMould& look, const SharedBy& by) {
    // Whoever was here before the user was built with these clothes.
    auto ai = by.isInitial ? nullptr : Of(by.userId);
    // Without an avatar or a MouldWear this is null, so the one test of wear below also covers ai
    // before it is used.
    auto wear = ai && look.MouldWear
                    ? CustomRoleCreater::Read(NetworkController::VirtualToString(*look.MouldWear))
                    : nullptr;
    if (!wear)
        return;
    auto body = ai->ThisNode().GetBelow<CustomRoleController>(Inactive::Include);
    auto isWhole = [](const auto& cloth) {
        return ClothType(cloth->id) == ClothType::SpecialModel;
    };
    // The tests for null come first, as the later ones read from creater. A gender of Both fits
    // either body: it skips the comparison, while any other must equal the gender of the present
    // body. One cloth of type SpecialModel among many is enough to build anew.
    if (!body || !body->creater || body->creater->isSpecial ||
        (look.MouldGerden != Gender::Both && body->creater->Gender != AIPreLoad::GenderOf(look)) ||
        std::ranges::any_of(wear->clothSave, isWhole)) // the clothes don't fit the present body
        return AiController::GetInstance()->BuildAnew(by.userId);
    // The pieces come from ElementData and not from MouldWear, so they have to be filled in before
    // Reload gets the clothes.
    wear->pieces = NetworkController::VirtualClothTo_(look.ElementData);
    body->creater->Reload(body, wear, {}, false);
}

static void ChangeProfile(const Protos::UserDataBase& profile, const SharedBy& by) {
    auto info = AiController::GetInstance()->GetAIUserInfo(by.userId);
    if (!info)
        return;
    // The message is only lent to this handler, so the record gets its own copy. It is in place
    // before the event goes out, so a listener that looks up the profile finds the new one.
    info->userDataBase = Create<Protos::UserDataBase>(profile);
    Watcher::Dispatch(AIUserInfo::Changed, by.userId);
}

// The method is a template argument, so each pair of message and method becomes a plain function
// whose address Hear can take. M has to be the type that the method accepts.
template <class M, void (Ai::*hear)(const M&)>
static void Tell(const M& message, const SharedBy& by) {
    if (auto ai = Of(by.userId))
        ((*ai).*hear)(message);
}

// The message names who was hit, so it counts only if that is the user's own keyvalue. It is
// ignored once by.IsOver() holds.
static void HitTheUser(const Protos::MoxFpsHitSync& hit, const SharedBy& by) {
    auto player = OwnPlayer();
    if (player && !by.IsOver() && hit.Hitplayerid == player->keyvalue)
        player->SyncBeHitByBullet(hit);
}

// The target is looked for among the others first and then compared with the user. Hands are null
// without a player, which keeps player->keyvalue from being read through null. If neither matches,
// nothing is harmed.
static void Harm(const Protos::BulletHarm& harm, const SharedBy&) {
    auto player = OwnPlayer();
    auto hands = player ? player->Get<FpsController::FpsPersonController>() : nullptr;
    if (auto ai = Of(harm.AiTarget))
        ai->BulletHarm(harm.HarmValue);
    else if (hands && harm.AiTarget == player->keyvalue)
        hands->FpsHarm(harm.HarmValue);
}

void AiSharing::Register() {
    SharedKeys::Hear<Protos::UserMould>("UserMould", &ChangeClothes);
    SharedKeys::Hear<Protos::UserDataBase>("userData", &ChangeProfile);
    // This one comes as raw text and goes to AiController as it is, without a look at the sender.
    SharedKeys::HearText("UserAnis", [](const std::string& text, const SharedBy&) {
        AiController::GetInstance()->SyncPush(text);
    });
    SharedKeys::Hear<Protos::ShapeShiftSync>(
        "PushShapeShift", &Tell<Protos::ShapeShiftSync, &Ai::UpdataProp>, Lasting::Yes);
    SharedKeys::Hear<Protos::MoxEffectSync>("PushMoxPlayEffect",
                                            &Tell<Protos::MoxEffectSync, &Ai::SyncMoxEffect>);
    SharedKeys::Hear<Protos::HoldNodeGobjSync>(
        "MoxPropUserSyncChange", &Tell<Protos::HoldNodeGobjSync, &Ai::UpdataSetNodeGobj>);
    SharedKeys::Hear<Protos::MoxClipSync>("PushMoxPlayClip",
                                          &Tell<Protos::MoxClipSync, &Ai::UpDataMoxClip>);
    SharedKeys::Hear<Protos::MoxTpsSync>("MoxTpsWeaponUserSyncChange",
                                         &Tell<Protos::MoxTpsSync, &Ai::UpdataTps>);
    SharedKeys::Hear<Protos::MoxFpsSync>("MoxWeaponUserSyncChange",
                                         &Tell<Protos::MoxFpsSync, &Ai::UpdataFps>);
    SharedKeys::Hear<Protos::MoxFpsFireSync>("PushFpsFire",
                                             &Tell<Protos::MoxFpsFireSync, &Ai::UpdataFpsFire>);
    SharedKeys::Hear<Protos::MoxFpsClipSync>("PushFpsClip",
                                             &Tell<Protos::MoxFpsClipSync, &Ai::UpdataFpsClip>);
    SharedKeys::Hear<Protos::FpsWeapon>("FpsWeapon", &Tell<Protos::FpsWeapon, &Ai::PushFpsWeapon>,
                                        Lasting::Along);
    SharedKeys::Hear<Protos::FpsAnimatorState>(
        "FpsAnimatorState", &Tell<Protos::FpsAnimatorState, &Ai::FpsAnimatorStateFun>,
        Lasting::Along);
    SharedKeys::Hear<Protos::FpsIKTarget>("FpsIKTarget", &Tell<Protos::FpsIKTarget, &Ai::FpsIKSet>);
    SharedKeys::Hear<Protos::BulletDirect>("FpsBulletTransform",
                                           &Tell<Protos::BulletDirect, &Ai::Fire>);
    SharedKeys::Hear<Protos::BulletHarm>("FpsBulletBloom", &Harm);
    SharedKeys::Hear<Protos::MoxFpsHitSync>("MoxWeaponHitUserSyncChange", &HitTheUser);
}
