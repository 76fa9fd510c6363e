// DANTPSPlayerController: somebody with a toy gun of the designers' table, seen from behind.
#pragma once

#include "player/guns/ToyGunController.h"

class MoxThirdCameraController;

namespace DANGame {

class DANTpsPlayer;
class TPSWeaponData;

class DANTPSPlayerController final : public ToyGunController {
    DESCRIBED(DANTPSPlayerController)

    void GetPlayer(const Ref<DANTpsPlayer>& player); // after Init; from now on it steers them
    const Ref<DANTpsPlayer>& MainPlayer() const { return mainplayer; }
    void SyncCreateProjectile(const std::string& dir); // somebody else's shot
    void BeHit();                                      // staggers, if it stands

    bool cancontrol = false;

protected:
    void OnInit() override;
    void OnUpdate() override { Walk(movevector, 3.5f); }
    void OnClear() override; // gives all of it back
    void Listen(bool on) override;
    Ref<ToyGun> Gun() const override;
    Ref<engine::Animator> Body() const override;
    void PutAway() override;

private:
    void PlayerMove(float x, float y);
    void StopMove();
    void Jump();
    void JumpDown();
    void OnMoxClipEnd(const std::string& clip);
    void OnFpsWeaponFire(const Shared<TPSWeaponData>& gun);

    Routine IDelayIdle();

    void Set(const std::string& parameter, float value); // here and for the others

    Ref<DANTpsPlayer> mainplayer;
    Ref<MoxThirdCameraController> m_tpsCameraController;
    bool isOwn_ = false;
    bool canmove = false;
    Vector2 movevector;
    Routine staggers_;
};

} // namespace DANGame
