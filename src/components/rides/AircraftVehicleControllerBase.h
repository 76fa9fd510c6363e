// AircraftVehicleControllerBase: flies a body by the keyboard: A, D, W and S lead it where the camera looks, L lets it
// climb until K.
#pragma once

namespace engine {
class RigidBody;
}

class AircraftVehicleControllerBase : public Behaviour {
    DESCRIBED(AircraftVehicleControllerBase)

    void SetMove(float x, float y);
    virtual void RotateProcess();
    virtual void MoveProcess();
    void EnableControl(bool enable); // the user steers it, or walks again
    void GetOff() { EnableControl(false); }
    void SetJumpEnter() { isContinueJump = true; }
    void SetJumpExit() { isContinueJump = false; }

protected:
    void PerFrame() override;
    void Disabled() override { GetOff(); } // it flies no more

    bool isStopMaintainHorizontal = false; // keeps its height
    float turnForce = 0, forwardForce = 1;
    float upForce = 1, downForce = -1; // how its climbing changes in a second
    float hMove = 0, vMove = 0, rotateFactor = 5;
    Ref<engine::RigidBody> m_rigibody;
    Vector3 rotateAngle;
    bool isContinueJump = false; // climbs
};
