// DANTpsPlayer: an avatar that has a toy gun in its hand and moves as one does with it.
#pragma once

#include "player/playing/DANPlayer.h"

namespace FpsController {
class FpsPersonIKController;
}

// What it does; see MoxStateManager.
namespace Mox_HL {

class DANTps_Beh_Idle final : public MoxState {
    DESCRIBED(DANTps_Beh_Idle)
    void Enter(const Any& args) override;
};
class DANTps_Beh_ControlMove final : public MoxState {
    DESCRIBED(DANTps_Beh_ControlMove)
    void Enter(const Any& args) override;
};
class DANTps_Beh_BeHit final : public MoxState {
    DESCRIBED(DANTps_Beh_BeHit)
    void Enter(const Any& args) override;
};

} // namespace Mox_HL

namespace DANGame {

class TPSGameWeapon;
class TPSWeaponData;

class DANTpsPlayer final : public DANPlayer {
    DESCRIBED(DANTpsPlayer)
    DANTpsPlayer(const Ref<Player>& avatar, const Shared<Mox_HL::GamePlayerData>& record);
    DANTpsPlayer(const Ref<Ai>& avatar, const Shared<Mox_HL::GamePlayerData>& record);

    // The thing of a loaded bundle, or one that is there.
    void TryGetWeapon(const std::string& key, const Shared<TPSWeaponData>& data);
    void TryGetWeapon(const Ref<Node>& model, const Shared<TPSWeaponData>& data);
    void ReadyBehavior() override;
    void ToState(bool open) override; // the arms hold the gun

    Mox_HL::State Does() const; // nothing, without a gun
    void Change(Mox_HL::State state);
    void SetHit(bool hit); // the avatar staggers

    Ref<TPSGameWeapon> mweapon; // none until one is taken

protected:
    void OnClear() override;

private:
    void TakeGraph();
    Ref<FpsController::FpsPersonIKController> moves_;
};

} // namespace DANGame
