// The toy guns of others: who has one, its shots, and how they move with it; and who is hit.
#include "assets/cache/ResourceManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "avatar/body/CustomRoleController.h"
#include "engine/animation/Animator.h"
#include "player/guns/DANTPSPlayerController.h"
#include "player/guns/DANTpsPlayer.h"
#include "player/guns/FPSGameWeapon.h"
#include "player/guns/FpsAi.h"
#include "player/guns/FpsPlayerController.h"
#include "player/guns/TPSGameWeapon.h"
#include "player/guns/TPSWeaponConfig.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/playing/AnimatorManager.h"
#include "player/playing/GamePlayerManager.h"
#include "proto/clients.pb.h"

using DANGame::TPSWeaponData, FpsController::FpsAi, Mox_HL::State,
    ObjComponentConfig::FPSWeaponComponentData;

// -- In the hand and away ----------------------------------------------------------------------------------------

// `came` gets the model that hangs there already, or a new one; nothing if the gun is put away meanwhile.
void Ai::FetchGun(Gun kind, const std::string& model, const Callback<Ref<Node>>& came) {
    if (model.empty())
        return;
    lastGun_ = kind;
    if (auto* held = nodegobjdic.Get(model); held && *held)
        return came(*held);
    gun_.Next();
    auto loaded = [=](const std::string&, const Ref<AssetBundle>& bundle) {
        auto made = bundle ? ResourceManager::GetInstance()->LoadPrefabByBundle(model) : nullptr;
        if (made)
            came(made);
    };
    ABLoader::Start(model, gun_.IfWanted(loaded));
}

template <class T>
static Shared<T> ReadGun(const std::string& text) {
    auto json = Json::Parse(text);
    auto gun = json ? engine::FromJson<T>(*json) : nullptr;
    if (!gun)
        Log::Warning("somebody's gun is damaged");
    return gun;
}

// Called again and again with the same gun; it may also have changed while the user had no link.
void Ai::UpdataTps(const Protos::MoxTpsSync& record) {
    if (record.State != "1")
        return ExitTPS();
    auto gun = ReadGun<TPSWeaponData>(record.Weaponkey);
    auto held = gettps ? tpsplayercontroller->MainPlayer()->mweapon : nullptr;
    if (gun && (!held || held->weapondata->gun_id != gun->gun_id))
        FetchGun(Gun::OverShoulder, gun->gun_model, {this, [=, this](const Ref<Node>& model) {
                                                         DropGuns();
                                                         PlayTPS(model, gun);
                                                     }});
}
void Ai::PlayTPS(const Ref<Node>& model, const Shared<TPSWeaponData>& data) {
    if (gettps)
        return;
    DropGuns();
    lastGun_ = Gun::OverShoulder;
    TakeGun(Create<DANGame::DANTpsPlayer>(Ref<Ai>(this), nullptr), model, data);
}

void Ai::UpdataFps(const Protos::MoxFpsSync& record) {
    if (record.State != "1")
        return ExitFPS();
    auto gun = ReadGun<FPSWeaponComponentData>(record.Weaponkey);
    auto held = getfps ? fpsplayercontroller->m_weapon() : nullptr;
    auto text = [](const auto& settings) { return engine::ToJson(settings).Write(); };
    if (gun && (!held || text(held->weapondata->fpsdata) != text(gun)))
        FetchGun(Gun::ThroughEyes, gun->prefab, {this, [=, this](const Ref<Node>& model) {
                                                     DropGuns();
                                                     PlayFPS(model, gun);
                                                 }});
}
void Ai::PlayFPS(const Ref<Node>& model, const Shared<FPSWeaponComponentData>& data) {
    if (getfps)
        return;
    DropGuns();
    lastGun_ = Gun::ThroughEyes;
    getfps = true;
    fpsplayercontroller = ThisNode().Add<FPSGame::FpsPlayerController>();
    auto weapon = model->Add<FPSGame::FPSGameWeapon>();
    weapon->Init(Create<FPSGame::FPSWeaponData>(data), model, &ThisNode(), false);
    fpsplayercontroller->OnApplyWeapon(weapon);
}

// Messages tell for both kinds that they were put away: a gun of the other kind stays.
void Ai::PutAway(Gun kind) {
    if (lastGun_ != kind)
        return;
    lastGun_ = Gun::None;
    gun_.Next();
    DropGuns();
}
void Ai::ExitTPS() { PutAway(Gun::OverShoulder); }
void Ai::ExitFPS() { PutAway(Gun::ThroughEyes); }

// -- In use ------------------------------------------------------------------------------------------------------

void Ai::UpdataFpsFire(const Protos::MoxFpsFireSync& record) {
    if (gettps)
        tpsplayercontroller->SyncCreateProjectile(record.MoxFpsFireDir);
    else if (auto weapon = getfps ? fpsplayercontroller->m_weapon() : nullptr)
        weapon->SyncCreateProjectile(record.MoxFpsFireDir);
}

static void Play(engine::Animator& animator, const std::string& state) {
    for (int layer = 0; layer < animator.LayerCount(); ++layer)
        if (animator.HasState(state, layer))
            return animator.Play(state, layer);
}

void Ai::UpdataFpsClip(const Protos::MoxFpsClipSync& record) {
    if ((!gettps && !getfps) || !animator)
        return;
    if (record.Playtype == "0")
        return Play(*animator, record.Playkey);
    if (record.Playtype != "1")
        return;
    float value = engine::ToFloat(record.Args);
    animator->SetFloat(record.Playkey, value);
    if (!gettps || record.Playkey != "normalWalk")
        return;
    const auto& player = tpsplayercontroller->MainPlayer();
    if (value)
        player->Change(State::ControlMove);
    else if (player->Does() ==
             // Told again and again, it mustn't end another state, such as a hit.
             State::ControlMove)
        player->Change(State::Idle);
}

void Ai::BeHitByBullet(const Shared<TPSWeaponData>& gun) {
    if (!gun)
        return;
    if (gettps)
        return tpsplayercontroller->BeHit();
    // Their own client decides by the same rule.
    if (curClipname != "idle" || IsAnimatorStopUpdata || mIsUseVehicle)
        return;
    SetSyncAniState(gun->target_action);
    // With a gun in the hand SetSyncAniState shows only the gun's own moves.
    if (animator && animator->GetClip(gun->target_action))
        AiController::GetInstance()->AiPlayAni(gun->target_action, {this, &Ai::ReservedLoadOk});
    // The controller runs it, as a hidden avatar's own routines rest.
    AiController::GetInstance()->StartRoutine(IDelayIdle(gun->target_action));
}
Routine Ai::IDelayIdle(std::string hit) {
    co_await Seconds(1.5f);
    if (curClipname == hit)
        SetSyncAniState("idle");
}

// -- Guns that stand in the room ---------------------------------------------------------------------------------

void Ai::PushFpsWeapon(const Protos::FpsWeapon& record) {
    const std::string guid = record.Used ? std::string(record.Guid) : "";
    roomGun_.Next();
    if (guid.empty()) {
        if (auto mirror = Get<FpsAi>())
            mirror->ChangeWeapon(nullptr);
        return;
    }
    ThisNode().GetOrAdd<FpsAi>();
    AiController::GetInstance()->StartRoutine(IETakeFromRoom(guid, roomGun_.StillWanted()));
}
// The scene may still be on its way.
Routine Ai::IETakeFromRoom(std::string guid, std::function<bool()> isWanted) {
    for (int tries = 0; tries < 20; ++tries) {
        co_await Seconds(1);
        auto mirror = isWanted() ? Get<FpsAi>() : nullptr;
        auto gun = FpsAi::GetFPSControllerComponent(guid);
        if (mirror && gun)
            mirror->ChangeWeapon(gun);
        if (!mirror || gun)
            co_return;
    }
    if (auto mirror = isWanted() ? Get<FpsAi>() : nullptr)
        mirror->ChangeWeapon(nullptr); // the room has no such gun
}

void Ai::FpsAnimatorStateFun(const Protos::FpsAnimatorState& record) {
    if (auto mirror = Get<FpsAi>())
        mirror->FpsAnimatorStateFun(record);
}
void Ai::FpsIKSet(const Protos::FpsIKTarget& record) {
    if (auto mirror = Get<FpsAi>())
        mirror->FpsIKSet(record);
}
void Ai::Fire(const Protos::BulletDirect& record) {
    if (auto mirror = Get<FpsAi>())
        mirror->FpsFire(record);
}
void Ai::BulletHarm(float harm) {
    if (auto mirror = Get<FpsAi>())
        mirror->FpsHarm(harm);
}
float Ai::GetResiduBloom() const {
    auto mirror = Get<FpsAi>();
    return mirror ? mirror->GetBloom() : 100;
}

// -- Party games -------------------------------------------------------------------------------------------------

void Ai::UpDataMoxClip(const Protos::MoxClipSync& record) {
    auto players = Mox_HL::GamePlayerManager::Instance();
    auto player = players ? players->Find(record.Userid) : nullptr;
    if (!player)
        return;
    // Clips are played without their events: these call methods by name, which is for their own client.
    const auto& clips = player->Clips();
    bool isIdle = record.Args == "1";
    if (record.Playkey == "playclip")
        clips->playclip(record.Cliptag, 1);
    else if (record.Playkey == "playanimationclip")
        clips->playanimationclip(record.Clipkey, record.Cliptag, 1, {}, "", isIdle);
    else if (record.Playkey == "crossanimationclip")
        clips->crossanimationclip(record.Clipkey, record.Cliptag, 0.15f, 1, {}, "", isIdle);
    if (animator)
        VantaClient::CustomRoleController::PutOnFeet(animator->ThisNode());
}
