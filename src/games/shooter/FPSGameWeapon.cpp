/*
 * A gun in somebody's hand, from its settings to its darts. Init copies the numbers from
 * FPSWeaponData and, if there are saved settings, WearWeaponNode fixes the model to the right hand
 * and builds the muzzle. While isfire is set, OnUpdate fires through FireDone or asks for a
 * reload; the answer comes back through ReLoad. The user's own darts are sent to the server with
 * their direction, and SyncCreateProjectile makes darts from such directions.
 */
#include "games/shooter/FPSGameWeapon.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/physics/CharacterController.h"
#include "engine/templates/Template.h"
#include "games/shooter/Projectile.h"
#include "games/shooter/Spread.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "server/NetworkController.h"

#include <algorithm>

namespace FPSGame {

DESCRIBE(FPSWeaponData, Record,
         FIELDS(fpsdata, name, desc, icon, prefab, atktype, attack, atkspeed, atkdensity,
                bulletspeed, bulletnum, bulletcapacity, shakesize, weight))
DESCRIBE(FPSGameWeapon, ManagerBase)

using ObjComponentConfig::FPSWeaponComponentData;

// Any user may have written them.
FPSWeaponData::FPSWeaponData(const Shared<FPSWeaponComponentData>& settings) : fpsdata(settings) {
    if (!settings)
        return;
    constexpr int Fastest = 20, Most = 20;
    prefab = settings->prefab;
    atktype = settings->shootingMode;
    attack = settings->shootingDamage;
    // Rate and density are held to 0 to 20: a saved density of 500 would otherwise make 500 darts
    // with each shot.
    atkspeed = std::clamp(settings->shootingRate, 0, Fastest);
    atkdensity = std::clamp(settings->shootingDensity, 0, Most);
    bulletspeed = std::clamp(settings->launcherSpeed, 0.f, 200.f);
    bulletnum = std::max(settings->shootingCapacity, 0);
    bulletcapacity = std::max(settings->shootingCapacity, 0);
}

// -- Into the hand ---------------------------------------------------------------------------------------------------

Ref<FPSGameWeapon> FPSGameWeapon::CreateTest(const Ref<Node>& model,
                                             const Shared<FPSWeaponComponentData>& settings) {
    // The component sits on the model itself, so OnClear, which destroys its node, takes the gun
    // away with all that hangs on it.
    auto weapon = model->Add<FPSGameWeapon>();
    weapon->Init(Create<FPSWeaponData>(settings), model,
                 &PlayerController::GetInstance()->roles()->ThisNode(), true);
    Watcher::Dispatch(MoxEventType::ApplyFpsWeapon, weapon);
    return weapon;
}

void FPSGameWeapon::Init(const Shared<FPSWeaponData>& data, const Ref<Node>& model,
                         const Ref<Node>& player, bool) {
    weapondata = data;
    fireRate = data->atkspeed;
    bulletamount = data->bulletnum;
    bulletamountsize = float(data->bulletcapacity);
    // Without saved settings the model stays where it is and there is no muzzle; Make then starts
    // darts at the gun's own node.
    if (data->fpsdata)
        WearWeaponNode(model, player);
    Init();
}

void FPSGameWeapon::WearWeaponNode(const Ref<Node>& model, const Ref<Node>& player) {
    const auto& settings = *weapondata->fpsdata;
    auto set = player->Get<PlayerSet>();
    if (auto hand = set ? set->HandRightRoot() : nullptr)
        model->SetParent(hand);
    auto place = [](const Shared<ObjComponentConfig::FpsVector>& at, const Ref<Node>& node) {
        if (at)
            at->Place(*node);
    };
    place(settings.holdGunTransform, model);
    // The muzzle hangs on the model and the effect on the muzzle, so both follow the hand.
    muzzleTransform = Create<Node>("muzzle", model);
    place(settings.muzzleTransform, muzzleTransform);
    effectnode = Create<Node>("effectnode", muzzleTransform);
    place(settings.effectTransform, effectnode);
    // Inactive ones too: a part that is shown later mustn't bump into the player who holds it.
    for (const auto& collider : model->GetAllBelow<engine::Collider>(Inactive::Include))
        collider->SetEnabled(false);
    ShowEffect(settings.fxName);
}

void FPSGameWeapon::ShowEffect(const std::string& name) {
    if (name.empty())
        return;
    // The download can end much later or fail. Until a new effect has really loaded, the old one
    // stays.
    auto came = [=, this](bool isThere) {
        auto effect = isThere
                          ? ResourceManager::GetInstance()->LoadPrefab(name, effectnode, "", true)
                          : nullptr;
        if (!effect)
            return;
        Destroy(std::exchange(fireeffect, effect));
        effect->SetLocalPosition({});
        effect->SetLocalAngles({});
        effect->SetLocalScale(Vector3::One);
        effect->SetActive(false); // until the first shot
    };
    DownLoadController::GetInstance()->Download(name, {this, came}, DownType::Fx, true);
}

void FPSGameWeapon::OnClear() { Destroy(&ThisNode()); }

// -- The trigger -----------------------------------------------------------------------------------------------------

void FPSGameWeapon::StopFire() {
    isfire = false;
    if (fireeffect)
        fireeffect->SetActive(false);
}

void FPSGameWeapon::OnUpdate() {
    if (!isfire || IsReloading)
        return;
    if (hasbullet()) {
        // One shot at most for each update: after a slow frame, those that were missed aren't made
        // up for.
        if (Clock::Now() > fireTimer) {
            fireTimer = Clock::Now() + 1 / fireRate; // by 0: until the move is over
            FireDone();
        }
    } else if (bulletcapacityexist()) {
        // This repeats with every update while the trigger is held, until ReLoad(true) sets
        // IsReloading.
        Watcher::Dispatch(MoxEventType::FpsReload);
    }
}

void FPSGameWeapon::FireDone() {
    for (int i = 0; i < weapondata->atkdensity; ++i)
        CreateProjectile();
    // Type 1 fires single shots: the trigger lets go by itself, and isfire has to be set again for
    // the next.
    if (weapondata->atktype == 1)
        isfire = false;
    // A shot costs one bullet however many darts it has: with a density of 8, eight darts fly and
    // the count drops by 1.
    --bulletamount;
    Watcher::Dispatch(MoxEventType::FpsWeaponFire, weapondata);
    if (fireeffect)
        fireeffect->SetActive(true);
}

void FPSGameWeapon::ReLoad(bool reload) {
    IsReloading = reload;
    // Reloading takes two calls: true only blocks the trigger, and false, at the end, moves the
    // bullets.
    if (reload)
        return;
    // This has to come before the refill, which would make the difference 0. With bulletnum 30 and
    // 12 left, 18 are taken off, and then bulletamount is 30 again.
    bulletamountsize -= std::trunc(weapondata->bulletnum - bulletamount);
    bulletamount = weapondata->bulletnum;
}

// -- Darts -----------------------------------------------------------------------------------------------------------

Ref<FPSEngine::Projectile> FPSGameWeapon::Make(Vector3 direction) {
    auto node = engine::BuildTemplate("scene/fps/Projectile");
    node->SetPosition((muzzleTransform ? muzzleTransform : Ref<Node>(&ThisNode()))->Position());
    auto dart = node->Get<FPSEngine::Projectile>();
    dart->direction = direction;
    dart->speed = weapondata->bulletspeed;
    return dart;
}

void FPSGameWeapon::CreateProjectile() {
    auto camera = engine::Camera::Main();
    if (!camera)
        return;
    // Each dart gets a spread of its own around the middle of the view, so those of one shot part.
    auto dart = Make(Spread(camera->ThisNode().Forward()));
    auto player = PlayerController::GetInstance()->roles();
    if (auto body = player ? player->characterController() : nullptr)
        dart->shooterVelocity = body->Velocity();
    Vector3 way = dart->direction;
    // What is sent is the direction after the spread, so the others can draw the same path.
    NetworkController::GetInstance()->PushFpsFire(Format("{0},{1},{2}", way.x, way.y, way.z), "");
}

void FPSGameWeapon::SyncCreateProjectile(const std::string& dir) {
    // The direction is used as it came, without another spread, and isn't sent on, or shots would
    // go round in circles. Text that ReadShot can't read makes no dart.
    if (auto way = ReadShot(dir))
        Make(*way)->isSync = true;
}

} // namespace FPSGame
