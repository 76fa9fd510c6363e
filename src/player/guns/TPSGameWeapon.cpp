/*
 * Puts a toy gun of the designers' table into a hand and makes its darts. Init sets the numbers at
 * once, while the model and the effect of the darts come later through Fetch, so both may still be
 * none when a shot goes. Holding the trigger leads to FireDone, which only sends an event. The
 * dart itself comes from CreateProjectile, which aims, plays the sound and goes through
 * ToyGun::Send back to Make here.
 */
#include "player/guns/TPSGameWeapon.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoader.h"
#include "core/module/HEventMain.h"
#include "engine/sound/SoundSource.h"
#include "player/Belongings.h"
#include "player/guns/MoxPoolManager.h"
#include "player/guns/Projectile.h"
#include "player/guns/Spread.h"
#include "player/playing/DANAudioMananer.h"

namespace DANGame {

DESCRIBE(TPSGameWeapon, ManagerBase)

using engine::SoundSource;

constexpr float Magazine = 30, Reserve = 1000;

// -- Into the hand ---------------------------------------------------------------------------------------------------

Ref<TPSGameWeapon> TPSGameWeapon::CreateTest(const Ref<Node>& model, const Ref<Node>& holder,
                                             const Shared<TPSWeaponData>& data) {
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
    weapondata = data;
    pause = data->Pause();
    // Sets what is loaded and the reserve apart: the first reload of an empty gun leaves 1000 - 30
    // = 970.
    Fill(Magazine, Reserve);
    WearWeaponNode(model, holder);
    Fetch(data->bullet_model, &TPSGameWeapon::bulletmodel);
    Fetch(data->target_effect, &TPSGameWeapon::bulleteffect);
    DownLoadController::GetInstance()->DownLoadMusicByList({data->shoot_sound, data->target_sound},
                                                           {});
    if (!data->target_action.empty()) // in advance, so that who is hit laughs at once
        DownLoadController::GetInstance()->Download(data->target_action, {}, DownType::Action,
                                                    true);
    Init();
}

void TPSGameWeapon::WearWeaponNode(const Ref<Node>& model, const Ref<Node>& holder) {
    // Without a right hand the model is hidden and neither placed nor kept, though Wear has made
    // its muzzle by then.
    if (!Wear(model, holder))
        return model->SetActive(false);
    if (const auto& places = weapondata->modeldata) {
        FPSWeaponModelData::Place(places->model, *model);
        FPSWeaponModelData::Place(places->firepoint, *muzzleTransform);
        FPSWeaponModelData::Place(places->effect, *effectnode);
    }
    Belongings::Keep(model);
}

void TPSGameWeapon::Fetch(const std::string& name, Ref<Node> TPSGameWeapon::* into) {
    if (name.empty())
        return;
    // Runs when the bundle has come, which may be after the gun was cleared. The test of clear
    // keeps it from making a node for a gun that is going away.
    auto came = [=, this](const std::string&, const Ref<AssetBundle>& bundle) {
        auto made = bundle && !clear
                        ? ResourceManager::GetInstance()->LoadPrefabByBundle(name, &ThisNode())
                        : nullptr;
        if (!made)
            return;
        made->SetName(name);
        // It stays hidden, as it is not a dart itself: Make hands it to the pool for each dart.
        made->SetActive(false);
        this->*into = made;
    };
    ABLoader::Start(name, ABLoader::Loaded(this, came));
}

void TPSGameWeapon::OnClear() {
    if (poolmain) // gone when the room ends with it
        poolmain->ClearPool();
    if (audiomanager)
        audiomanager->Clear();
    Destroy(&ThisNode());
}

// -- Shooting ----------------------------------------------------------------------------------------------------------

void TPSGameWeapon::FireDone() {
    Mox_HL::HEventMain::Send(Mox_HL::EventType::TPSWeaponFire, weapondata);
}

TPSGameWeapon::Dart TPSGameWeapon::Make(Vector3 direction) {
    // The base sets the place, way and speed; only the looks are added here. Darts of other people
    // pass here too, by way of SyncCreateProjectile.
    auto dart = ToyGun::Make(direction);
    dart->SetModel(this, poolmain->GetGameObject(bulletmodel),
                   bulletmodel ? poolmain->GetGameObject(bulleteffect) : nullptr);
    return dart;
}

TPSGameWeapon::Dart TPSGameWeapon::CreateProjectile() {
    // Range() is 0 for a number of 0 or less, and such a gun reaches 10.
    float range = weapondata->Range() > 0 ? weapondata->Range() : 10;
    auto target = AimedAt(muzzleTransform->Position(), range);
    // Leaves before the sound and before Send, so without a camera nobody hears or is told of a
    // shot.
    if (!target)
        return {};
    audiomanager->PlayClip(weapondata->shoot_sound);
    return Send((*target - muzzleTransform->Position()).Normalised());
}

} // namespace DANGame
