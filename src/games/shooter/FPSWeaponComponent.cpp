/*
 * Offers a gun lying in the room: touching its trigger shows an icon over it, walking off takes
 * the icon away, and a click sends the gun's settings to PropBtnView.
 */
#include "games/shooter/FPSWeaponComponent.h"

#include "components/icons/ScreenUIIconSet.h"
#include "player/PlayerController.h"
#include "player/hud/PropBtnView.h"

DESCRIBE(FPSWeaponComponent, GameObjComponent)

void FPSWeaponComponent::OnInit() { curdata = mdata<ObjComponentConfig::FPSWeaponComponentData>(); }

void FPSWeaponComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    triggerpos = PlayerController::GetInstance()->GetRolePosition();
    screenui = ScreenUIIconSet::Init(
        guid, "gunicon.png", ThisNode().Position() + Vector3::Up * 0.25f,
        {this, &FPSWeaponComponent::OnClickComponent}, "PopLayer", false, true, 0);
    if (screenui)
        screenui->Group_Show();
}

void FPSWeaponComponent::PerFrame() {
    constexpr float Near = 1.5f;
    // Measured from where the avatar stood when the icon appeared, not from the gun: 1.4 away
    // keeps it, 1.6 hides it.
    if (screenui &&
        (PlayerController::GetInstance()->GetRolePosition() - triggerpos).Length() > Near)
        OnClear();
}

void FPSWeaponComponent::OnClear() {
    if (auto icon = std::exchange(screenui, {}))
        icon->Group_Hide();
}

void FPSWeaponComponent::OnClickComponent(bool) {
    OnClear(); // it comes again with the user
    Watcher::Dispatch(PropBtnView::ShowWeaponProp, curdata);
}
