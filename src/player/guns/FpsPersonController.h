// FpsPersonController: the placed gun that the user has taken: joystick, buttons and camera are for that now.
#pragma once

#include "core/events/Watcher.h"
#include "player/guns/FpsAnimatorController.h"

class MoxThirdCameraController;

namespace FpsController {

class FpsPersonController final : public FpsAnimatorController {
    DESCRIBED(FpsPersonController)

    static constexpr Event<int, int> BulletCount{"BulletCount"}; // in the magazine, and in all

    static Ref<FpsPersonController> InitController(bool state); // none without an avatar
    void ChangeWeapon(const Ref<FPSControllerComponent>& gun);  // none: puts it away

protected:
    void Enabled() override;
    void Disabled() override;
    void PerFrame() override;

private:
    void Listen(bool on);
    void PutAway() { ChangeWeapon(nullptr); }
    void PlayerMove(float x, float y);
    void PlayerJump();
    void Landed();
    void FireClickState(bool down);
    void Walk(float time);
    void Pull(float time);
    void LaunchBullet();
    void ChangeBullet(const std::string& clip);
    void UpdataSyncAnimatorState() override;
    void UpdataSyncGameStart(bool isused);
    void TellAgain(); // the user may be new to the room, after a long time without a link

    Ref<MoxThirdCameraController> camera_;
    int currentSingleMagazine = 0, currentTotalMagazine = 0;
    float m_shootRate = 0; // seconds until the next pull
};

} // namespace FpsController
