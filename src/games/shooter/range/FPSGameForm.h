// FPSGameForm: the page over the shooting range: how long until it opens, which gun to take, and the buttons for it.
#pragma once

#include "core/module/MoxForm.h"
#include "games/module/GameTypes.h"

class FPSGameMain;
namespace engine {
class Label;
}
namespace FPSGame {
class FPSInputView;
class FPSWeaponData;
class FPSWeaponView;
} // namespace FPSGame

class FPSGameForm final : public MoxForm {
    DESCRIBED(FPSGameForm)

    void ShowForm(const Any& args = {}) override;
    void CloseForm() override;
    void OnShowWeaponView(); // for the template

protected:
    void Listen(bool on) override;

private:
    void OnMoxGameState(Mox_HL::GameState state, const Any& args);
    void OnGameStart();
    void OnGamePlaying();
    void OnGameWaitTime(int counttime);
    void OnGameCountTime(int counttime);
    void OnGetStartWeapon(const Shared<FPSGame::FPSWeaponData>& gun);
    void ShowInputView(bool show);
    void OfferGuns();
    void TakeChosen();

    Ref<Node> toptip, getweaponbtn, counttimepan;
    Ref<engine::Label> gamewaittip, counttime;
    Ref<FPSGame::FPSInputView> inputview;
    Ref<FPSGame::FPSWeaponView> weaponview;
    Ref<FPSGameMain> m_gamemain;
    Shared<FPSGame::FPSWeaponData> curweapondata; // chosen, and not yet in the hand
};
