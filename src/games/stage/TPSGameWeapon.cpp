/*
 * Puts a gun into an avatar's right hand, times its shots and sends its darts on their way. Init
 * comes first, since the shots and darts read weapondata. While the trigger is held, OnUpdate only
 * announces a shot through FireDone; the dart itself is made when StartFire calls
 * CreateProjectile. That one tells the room the dart's direction as text, and SyncCreateProjectile
 * turns such text into a dart again, both by way of Make. Models and effects load in the
 * background, so their nodes stay null until they have come.
 */
#include "games/stage/TPSGameWeapon.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoader.h"
#include "core/events/Watcher.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"
#include "engine/physics/CharacterController.h"
#include "engine/sound/SoundSource.h"
#include "engine/templates/Template.h"
#include "games/module/MoxPoolManager.h"
#include "games/shooter/Projectile.h"
#include "games/shooter/Spread.h"
#include "games/stage/DANAudioMananer.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "server/NetworkController.h"

namespace DANGame {

DESCRIBE(TPSGameWeapon, ManagerBase)

using engine::SoundSource, FPSEngine::Projectile;

constexpr float Magazine = 30, Reserve = 1000;

// -- Into the hand ---------------------------------------------------------------------------------------------------

Ref<TPSGameWeapon> TPSGameWeapon::CreateTest(const Ref<Node>& model, const Ref<Node>& holder,
                                             const Shared<TPSWeaponData>& data) {
    // The weapon sits on the gun's own model, so OnClear, which destroys the node it sits on,
    // takes the model away as well.
    auto weapon = model->Add<TPSGameWeapon>();
    weapon->Init(data, model, holder, true);
    return weapon;
}

void TPSGameWeapon::OnAwake() {
    poolmain = ThisNode().Add<Mox_HL::MoxPoolManager>();
    auto source = ThisNode().Add<SoundSource>();
    source->space = 1;
    source->nearest = 2;
    audiomanager = ThisNode().Add<DANAudioMananer>();
    audiomanager->Init({});
}

void TPSGameWeapon::Init(const Shared<TPSWeaponData>& data, const Ref<Node>& model,
                         const Ref<Node>& holder, bool) {
    // Has to be set before WearWeaponNode, which reads the places in the hand from it.
    weapondata = data;
    weaponmodel = model;
    fireRate = data->Pause();
    bulletamount = Magazine;
    bulletamountsize = Reserve;
    WearWeaponNode(model, holder);
    Fetch(data->bullet_model, &TPSGameWeapon::bulletmodel);
    Fetch(data->target_effect, &TPSGameWeapon::bulleteffect);
    DownLoadController::GetInstance()->DownLoadMusicByList({data->shoot_sound, data->target_sound},
                                                           {});
    if (!data->target_action.empty()) // or who is hit would laugh too late
        DownLoadController::GetInstance()->Download(data->target_action, {}, DownType::Action,
                                                    true);
    Init();
}

void TPSGameWeapon::WearWeaponNode(const Ref<Node>& model, const Ref<Node>& holder) {
    auto set = holder->Get<PlayerSet>();
    auto hand = set ? set->HandRightRoot() : nullptr;
    // Made before the hand is looked for, so that both nodes exist even when there is none and the
    // model is only hidden.
    muzzleTransform = Create<Node>("muzzle", model);
    effectnode = Create<Node>("effectnode", muzzleTransform);
    if (!hand)
        return model->SetActive(false);
    model->SetParent(hand);
    if (const auto& places = weapondata->modeldata) {
        FPSWeaponModelData::Place(places->model, *model);
        FPSWeaponModelData::Place(places->firepoint, *muzzleTransform);
        FPSWeaponModelData::Place(places->effect, *effectnode);
    }
    for (const auto& collider : model->GetAllBelow<engine::Collider>(Inactive::Include))
        collider->SetEnabled(false);
}

void TPSGameWeapon::Fetch(const std::string& name, Ref<Node> TPSGameWeapon::* into) {
    if (name.empty())
        return;
    // The name is copied, because the bundle may come when the caller's string is gone. One that
    // comes while `clear` is set builds nothing, and the field stays as it was.
    auto came = [=, this](const std::string&, const Ref<AssetBundle>& bundle) {
        auto made = bundle && !clear
                        ? ResourceManager::GetInstance()->LoadPrefab(name, &ThisNode(), "", true)
                        : nullptr;
        if (!made)
            return;
        made->SetName(name);
        // Only a pattern for the pool to work from, so it is not to be seen itself.
        made->SetActive(false);
        this->*into = made;
    };
    ABLoader::Start(name, ABLoader::Loaded(this, came));
}

void TPSGameWeapon::OnClear() {
    if (poolmain) // else they end together
        poolmain->ClearPool();
    if (audiomanager)
        audiomanager->Clear();
    // Comes last: the pool and the audio manager sit on this same node.
    Destroy(&ThisNode());
}

// -- The trigger -----------------------------------------------------------------------------------------------------

void TPSGameWeapon::StopFire() {
    isfire = false;
    if (fireeffect)
        fireeffect->SetActive(false);
}

void TPSGameWeapon::OnUpdate() {
    if (!isfire || IsReloading || !engine::Camera::Main())
        return;
    if (hasbullet()) {
        // With a fireRate of 0.5, a shot at 10.0 lets the next one go in the first frame after
        // 10.5. The wait counts from the frame that fired, so a slow frame is not made up for by
        // extra shots.
        if (Clock::Now() > fireTimer) {
            fireTimer = Clock::Now() + fireRate;
            FireDone();
        }
    } else if (bulletcapacityexist()) {
        // Sent again every frame while the trigger is held, until ReLoad(true) sets IsReloading.
        Watcher::Dispatch(MoxEventType::FpsReload);
    }
}

void TPSGameWeapon::FireDone() {
    Mox_HL::HEventMain::Send(Mox_HL::EventType::TPSWeaponFire, weapondata);
}

void TPSGameWeapon::ReLoad(bool reload) {
    IsReloading = reload;
    if (reload)
        return;
    // Counted when reloading is done, not when it begins. The reserve pays only for what the
    // magazine lacks: with 30 in it, it pays nothing.
    bulletamountsize -= std::trunc(Magazine - bulletamount);
    bulletamount = Magazine;
}

// -- Darts -----------------------------------------------------------------------------------------------------------

Ref<Projectile> TPSGameWeapon::Make(Vector3 direction) {
    auto node = engine::BuildTemplate("scene/fps/Projectile");
    node->SetPosition(muzzleTransform->Position());
    auto dart = node->Get<Projectile>();
    // The hit effect waits for the model: until bulletmodel has loaded, a dart gets none, even if
    // the effect is there already.
    dart->SetModel(this, poolmain->GetGameObject(bulletmodel),
                   bulletmodel ? poolmain->GetGameObject(bulleteffect) : nullptr);
    dart->direction = direction;
    dart->speed = weapondata->Speed();
    return dart;
}

Ref<Projectile> TPSGameWeapon::CreateProjectile() {
    float range = weapondata->Range() > 0 ? weapondata->Range() : 10;
    auto target = AimedAt(muzzleTransform->Position(), range);
    // Without a target there is no sound and no dart, and the room hears nothing.
    if (!target)
        return {};
    audiomanager->PlayClip(weapondata->shoot_sound);
    auto dart = Make(Spread((*target - muzzleTransform->Position()).Normalised()));
    auto player = PlayerController::GetInstance()->roles();
    if (auto body = player ? player->characterController() : nullptr)
        dart->shooterVelocity = body->Velocity();
    // Read back from the dart, so the others get the direction after Spread has changed it and see
    // the same flight.
    Vector3 way = dart->direction;
    NetworkController::GetInstance()->PushFpsFire(Format("{0},{1},{2}", way.x, way.y, way.z), "");
    return dart;
}

void TPSGameWeapon::SyncCreateProjectile(const std::string& dir) {
    // Text that gives no direction makes no dart. The dart starts at the muzzle of this copy of
    // the gun, as only the direction is sent.
    if (auto way = ReadShot(dir))
        Make(*way)->isSync = true;
}

void TPSGameWeapon::ShowEffect(const std::string& name) {
    if (name.empty())
        return;
    auto came = [=, this](bool isThere) {
        auto effect = isThere
                          ? ResourceManager::GetInstance()->LoadPrefab(name, effectnode, "", true)
                          : nullptr;
        if (!effect)
            return;
        // The old effect goes only now that the new one is built, so a failed download leaves it
        // in place.
        Destroy(std::exchange(fireeffect, effect));
        effect->SetLocalPosition({});
        effect->SetLocalAngles({});
        effect->SetLocalScale(Vector3::One);
        effect->SetActive(false);
    };
    DownLoadController::GetInstance()->Download(name, {this, came}, DownType::Fx, true);
}

} // namespace DANGame
