#include "player/guns/FPSWeaponComponent.h"

#include "components/icons/ScreenUIIconSet.h"
#include "core/module/MoxEventType.h"
#include "player/PlayerController.h"

DESCRIBE(FPSWeaponComponent, GameObjComponent)

void FPSWeaponComponent::OnInit() {
    SetEnabled(true); // it has to take its icon away, even if its settings switch it off
    curdata = mdata<ObjComponentConfig::FPSWeaponComponentData>();
}

void FPSWeaponComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    triggerpos = PlayerController::GetInstance()->GetRolePosition();
    screenui =
        ScreenUIIconSet::Init(guid, "gunicon.png", ThisNode().Position() + Vector3::Up * 0.25f,
                              {this, &FPSWeaponComponent::OnClickComponent}, {.isNet = true});
    if (screenui)
        screenui->Group_Show();
    isOffered_ = true;
}

static bool IsNear(Vector3 place) {
    constexpr float Near = 1.5f;
    auto player = OwnPlayer();
    return player && (player->ThisNode().Position() - place).Length() <= Near;
}

// Offers the gun again to who comes back to it within its box, and so doesn't touch that anew.
void FPSWeaponComponent::InSideLoopTrigger(const Ref<Node>& user, const Ref<Collider>& collider) {
    if (!screenui && IsNear(ThisNode().Position()))
        TriggerGObj(user, collider);
}

void FPSWeaponComponent::PerFrame() {
    if (!screenui)
        return;
    if (!IsNear(triggerpos) && !IsNear(ThisNode().Position()))
        return OnClear();
    if (std::exchange(isOffered_, !OwnPlayer()->CurGetTPS()) == isOffered_)
        return;
    if (isOffered_)
        screenui->Group_Show();
    else
        screenui->Group_Hide(); // the user has a gun, and the icon would be in the way
}

void FPSWeaponComponent::OnClear() {
    if (auto icon = std::exchange(screenui, {}))
        icon->Group_Hide();
}

void FPSWeaponComponent::OnClickComponent(bool) {
    Watcher::Dispatch(MoxEventType::ShowWeaponProp, curdata);
}
