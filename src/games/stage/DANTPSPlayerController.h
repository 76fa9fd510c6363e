// DANTPSPlayerController: somebody with a toy gun. The user's own takes the joystick, the buttons and the camera,
// and tells the room of each move; those of others only show what their users do.
#pragma once

#include "core/module/ManagerBase.h"

class MoxThirdCameraController;

namespace DANGame {

class DANTpsPlayer;
class TPSWeaponData;

class DANTPSPlayerController final : public ManagerBase {
    DESCRIBED(DANTPSPlayerController)

    void GetPlayer(const Ref<DANTpsPlayer>& player); // after Init; from now on it steers them
    const Ref<DANTpsPlayer>& MainPlayer() const { return mainplayer; }
    void SyncCreateProjectile(const std::string& dir); // somebody else's shot
    void BeHit();                                      // staggers, if it stands

    bool cancontrol = false;

protected:
    void OnInit() override;
    void OnRegEvent() override;
    void OnDisRegEvent() override;
    void OnUpdate() override;
    void OnClear() override; // gives all of it back
    void Destroyed() override { Clear(); }

private:
    bool IsOwn() const;
    void Listen(bool on);
    void PlayerMove(float x, float y);
    void StopMove();
    void SetMove();
    void Jump();
    void JumpDown();
    void FireClick(bool down);
    void ReLoad();
    void OnMoxClipEnd(const std::string& clip);
    void OnFpsWeaponFire(const Shared<TPSWeaponData>& gun);
    void PutAway(); // something else needs the hands

    Routine IDelayIdle();

    // Here and for the others.
    void Play(const std::string& state);
    void Set(const std::string& parameter, float value);

    Ref<DANTpsPlayer> mainplayer;
    Ref<MoxThirdCameraController> m_tpsCameraController;
    bool isOwn_ = false;
    bool canmove = false;
    Vector2 movevector;
    Map<std::string, float> told_;
};

} // namespace DANGame
