// FPSWeaponView: which toy gun to take at the shooting range. Whoever asked hears EventType::GetStartWeapon.
#pragma once

#include "core/module/MoxForm.h"

namespace engine {
class Label;
class Picture;
class Progress;
class Toggle;
} // namespace engine

namespace FPSGame {
class FPSWeaponData;
class FPSWeaponView;
} // namespace FPSGame

class FPSWeaponItem final : public Behaviour {
    DESCRIBED(FPSWeaponItem)

    void Init(const Shared<FPSGame::FPSWeaponData>& gun);
    void OnSelected();
    void Select(); // as with a tap

private:
    Shared<FPSGame::FPSWeaponData> weapondata;
    Ref<engine::Label> Name;
    Ref<engine::Picture> Thing;
    Ref<engine::Toggle> toggle;
};

// What is to be known of one.
class FPSWeaponInfor final : public Behaviour {
    DESCRIBED(FPSWeaponInfor)

    void ShowInfor(const FPSGame::FPSWeaponData& gun);

private:
    Ref<engine::Label> nametext, desctext;
    Ref<engine::Progress> atkslider, atkspeedslider, bulletnumslider, shakeslider, weightslider;
};

namespace FPSGame {

class FPSWeaponView final : public MoxForm {
    DESCRIBED(FPSWeaponView)

    void OpenForm() override;
    void HideForm() override; // hands over what was chosen
    void Show(const Shared<FPSWeaponData>& gun);
    void Cancel(); // for the template

private:
    Ref<Node> item;
    Ref<FPSWeaponInfor> infor;
    Shared<FPSWeaponData> usedata; // chosen
};

} // namespace FPSGame
