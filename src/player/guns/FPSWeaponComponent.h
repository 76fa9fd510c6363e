// FPSWeaponComponent: a toy gun that lies in a room. Who comes near sees an icon, and takes one with it.
#pragma once

#include "components/framework/GameObjComponent.h"
#include "player/guns/FPSWeaponComponentData.h"

class ScreenUIIconSet;

class FPSWeaponComponent final : public GameObjComponent {
    DESCRIBED(FPSWeaponComponent)

    void OnInit() override;
    void TriggerGObj(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void InSideLoopTrigger(const Ref<Node>& user, const Ref<Collider>& collider) override;
    void OnClear() override;

protected:
    void PerFrame() override;
    void Disabled() override { OnClear(); }

private:
    void OnClickComponent(bool);

    Shared<ObjComponentConfig::FPSWeaponComponentData> curdata;
    Ref<ScreenUIIconSet> screenui; // while it shows
    Vector3 triggerpos;            // where the user came near
    bool isOffered_ = false;       // not to whom has one
};
