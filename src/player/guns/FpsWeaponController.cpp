/*
 * Puts a copy of a placed gun into a role's hand and shoots darts from it. Make copies the gun and
 * calls FpsEnter, which hangs the copy on the hand and creates the muzzle node that Fire starts
 * from. Fire launches the user's darts and reports each one, while AiFire launches one from a
 * given place. Both read the gun's data, so FpsEnter with a gun has to come first.
 */
#include "player/guns/FpsWeaponController.h"

#include "assets/download/Fetch.h"
#include "player/PlayerSet.h"
#include "player/RoleBase.h"
#include "player/guns/FPSControllerComponent.h"
#include "player/guns/ProjectileBullet.h"
#include "server/NetworkController.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

#include <algorithm>

namespace FpsController {

DESCRIBE(FpsWeaponController, Behaviour)

Ref<FpsWeaponController> FpsWeaponController::Make(const Ref<FPSControllerComponent>& gun,
                                                   const Ref<RoleBase>& role) {
    auto copy = ConstantUtils::CopyMeshGameobject(gun);
    auto weapon = copy->Add<FpsWeaponController>();
    weapon->FpsEnter(gun, role);
    return weapon;
}

void FpsWeaponController::FpsEnter(const Ref<FPSControllerComponent>& gun,
                                   const Ref<RoleBase>& role) {
    if (!gun)
        return;
    fpsComponent = gun;
    auto set = role->Get<PlayerSet>();
    // Without a hand the copy stays under the parent it has.
    if (auto hand = set ? set->HandRightRoot() : nullptr)
        ThisNode().SetParent(hand);
    if (const auto& place = gun->data->holdGunTransform)
        place->Place(ThisNode(), false);
    // Created even when the data has no place for it, so that Fire has a point to start from.
    muzzleTransform = Create<Node>("muzzle", &ThisNode());
    if (const auto& place = gun->data->muzzleTransform)
        place->Place(*muzzleTransform, false);
    ShowEffect(gun->data->fxDesc);
}

void FpsWeaponController::FpsExit() { Destroy(&ThisNode()); }

void FpsWeaponController::ShowEffect(const std::string& name) {
    if (name.empty())
        return;
    auto came = [this](const Ref<Node>& effect) {
        if (!effect)
            return;
        effect->SetLocalPosition({});
        muzzleTransform->SetActive(false);
    };
    FetchCopy(name, DownType::Fx, {this, came}, muzzleTransform);
}

// Around the muzzle, so that several can be told apart.
void FpsWeaponController::Fire(Vector3 target) {
    constexpr int Most = 20;
    constexpr float Aside = 0.1f;
    Vector3 muzzle = muzzleTransform->Position();
    Quaternion turn = Quaternion::LookAlong(target - muzzle);
    // 25 becomes 20, and zero or less shoots nothing.
    int count = std::clamp(fpsComponent->data->shootingDensity, 0, Most);
    for (int i = 0; i < count; ++i) {
        auto dart = ProjectileBullet::Take();
        Quaternion around = Quaternion::FromAxis(Vector3::Forward, GameTool::Random(0.f, 360.f));
        // A single dart leaves exactly at the muzzle. Several start 0.1 away from it, each at a
        // random angle around the line of aim, and fly parallel as they share one turn.
        Vector3 from = muzzle + turn * (around * Vector3::Up) * (count > 1 ? Aside : 0);
        dart->ThisNode().SetPosition(from);
        dart->ThisNode().SetRotation(turn);
        NetworkController::GetInstance()->FpsBulletTransform(from, turn);
        dart->Launch(fpsComponent->Speed(), false, fpsComponent->data->shootingDamage);
    }
}

// Marked as somebody else's and with no harm, as the shooter's side counts the hits.
void FpsWeaponController::AiFire(Vector3 position, Quaternion turn) {
    auto dart = ProjectileBullet::Take();
    dart->ThisNode().SetPosition(position);
    dart->ThisNode().SetRotation(turn);
    dart->Launch(fpsComponent->Speed(), true, 0);
}

} // namespace FpsController
