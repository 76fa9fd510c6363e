/*
 * Turns what the user wears, fires and plays into messages and shares them under fixed keys. A
 * method fills its message's fields and picks one of three helpers from Sharing, which adds the
 * user's id and serializes. SetMine is for what people who enter later must learn too, PushMine
 * for passing moments, and PushMineSurely for changes that must survive a broken link. Nothing is
 * kept here between calls.
 */
#include "server/commands/ShooterEvents.h"

#include "proto/clients.pb.h"
#include "server/commands/Sharing.h"

using namespace Sharing;

// -- What the user wears and holds -------------------------------------------------------------------

static Protos::MoxFpsSync Weapon(const std::string& key, int state, const std::string& args) {
    // Userid stays unset here, since SetMine fills it in on its own copy.
    Protos::MoxFpsSync weapon;
    weapon.Weaponkey = key;
    // The field is text, so a state of 2 travels as "2".
    weapon.State = ToText(state);
    weapon.Args = args;
    return weapon;
}

void ShooterEvents::PushWearFps(const std::string& weaponKey, int state, const std::string& args) {
    // The key differs from the one in PushWearTps although the message type is the same, so
    // listeners can tell the two apart.
    SetMine("MoxWeaponUserSyncChange", Weapon(weaponKey, state, args));
}

void ShooterEvents::PushWearTps(const std::string& weaponKey, int state, const std::string& args) {
    SetMine("MoxTpsWeaponUserSyncChange", Weapon(weaponKey, state, args));
}

void ShooterEvents::PushShapeShift(int type, const std::string& args) {
    Protos::ShapeShiftSync shape;
    shape.Propid = ToText(type);
    shape.Args = args;
    // Sent surely: a lost shift would leave the others seeing the former shape, with no later push
    // to correct it.
    PushMineSurely("PushShapeShift", shape);
}

void ShooterEvents::PushSetNodeGobj(const std::string& gobj, const std::string& node,
                                    const std::string& mes, const std::string& state) {
    Protos::HoldNodeGobjSync held;
    held.Gobj = gobj;
    held.Node = node;
    held.Mes = mes;
    held.State = state;
    // SetMine, so that somebody who enters afterwards also learns what is held.
    SetMine("MoxPropUserSyncChange", held);
}

// -- Shots and movements -----------------------------------------------------------------------------

void ShooterEvents::PushFpsFire(const std::string& direction, const std::string& args) {
    Protos::MoxFpsFireSync fire;
    fire.MoxFpsFireDir = direction;
    fire.Args = args;
    // A shot is over at once, so it goes only to those present and isn't sent again after a break.
    PushMine("PushFpsFire", fire);
}

void ShooterEvents::PushFpsClip(const std::string& playtype, const std::string& playkey,
                                const std::string& args) {
    Protos::MoxFpsClipSync clip;
    clip.Playtype = playtype;
    clip.Playkey = playkey;
    clip.Args = args;
    PushMine("PushFpsClip", clip);
}

void ShooterEvents::PushFpsHit(const std::string& hitUserId, const std::string& args) {
    Protos::MoxFpsHitSync hit;
    hit.Hitplayerid = hitUserId;
    hit.Args = args;
    // Unlike the other shots this uses SetMine, so the hit is also there for those who come later.
    SetMine("MoxWeaponHitUserSyncChange", hit);
}

void ShooterEvents::PushMoxPlayClip(const std::string& playkey, const std::string& cliptag,
                                    const std::string& clipkey, const std::string& clipevents,
                                    const std::string& args) {
    Protos::MoxClipSync clip;
    clip.Playkey = playkey;
    clip.Cliptag = cliptag;
    clip.Clipkey = clipkey;
    clip.Clipevents = clipevents;
    clip.Args = args;
    PushMine("PushMoxPlayClip", clip);
}

void ShooterEvents::PushMoxPlayEffect(const std::string& effectkey, float duration, Vector3 offset,
                                      const std::string& args) {
    Protos::MoxEffectSync effect;
    effect.Effectkey = effectkey;
    // Text again, as with the weapon's state; a listener has to turn it back into a number.
    effect.Duration = ToText(duration);
    // One string with commas and no spaces, x first: an offset of 1, 2, 3 becomes "1,2,3".
    // Listeners split on the comma, so the order and the separator have to stay.
    effect.Posoffest = Format("{0},{1},{2}", offset.x, offset.y, offset.z);
    effect.Args = args;
    PushMine("PushMoxPlayEffect", effect);
}

// -- The older shooter -------------------------------------------------------------------------------

void ShooterEvents::FpsGameStartOrEnd(bool used, const std::string& guid) {
    Log::Info(Format("fps 开始或者结束{0}  {1}", used, guid));
    Protos::FpsWeapon weapon;
    weapon.Used = used;
    weapon.Guid = guid;
    // Start and end share one key and are told apart by Used alone, so losing either would leave
    // the others in the wrong state.
    PushMineSurely("FpsWeapon", weapon);
}

void ShooterEvents::FpsAnimatorStateFun(bool ismove, bool isfire, bool isjump, bool isChangeBullet,
                                        Vector2 direction) {
    Protos::FpsAnimatorState state;
    state.Ismove = ismove;
    state.Isfire = isfire;
    state.Isjump = isjump;
    state.IsChangeBullet = isChangeBullet;
    // Two numbers, x before y, unlike the three that Floats gives for a Vector3.
    state.Direct = {direction.x, direction.y};
    PushMine("FpsAnimatorState", state);
}

void ShooterEvents::FpsIKSet(Vector3 target) {
    Protos::FpsIKTarget aim;
    aim.AimTarget = Floats(target);
    PushMine("FpsIKTarget", aim);
}

void ShooterEvents::FpsBulletTransform(Vector3 direction, Quaternion rotation) {
    Protos::BulletDirect bullet;
    // Pos carries the caller's direction as three numbers, and Rot below carries four with w last.
    bullet.Pos = Floats(direction);
    bullet.Rot = Floats(rotation);
    PushMine("FpsBulletTransform", bullet);
}

void ShooterEvents::FpsBulletBloom(float harmValue, const std::string& targetId) {
    Protos::BulletHarm harm;
    harm.HarmValue = harmValue;
    harm.AiTarget = targetId;
    PushMine("FpsBulletBloom", harm);
}
