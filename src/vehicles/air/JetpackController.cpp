/*
 * Steers a jetpack by setting its velocity outright at each physics step, instead of pushing it
 * with forces. While it is driven here, it first takes its heading from the camera, then turns the
 * body, then works out the speed. The upward speed is kept from step to step in vMove; the level
 * speed follows the stick at once.
 */
#include "vehicles/air/JetpackController.h"

#include "engine/draw/Camera.h"
#include "player/CameraController.h"

namespace Jetpack {

DESCRIBE(JetpackController, Vehicle::VehicleBase)

void JetpackController::FirstRun() {
    if (!mRigid)
        return;
    mRigid->mass = mRigMass;
    SetCentreOfMass();
    Drop();
}

void JetpackController::FixedStep() {
    constexpr float still = 0.01f;
    if (!mRigid)
        return;
    if (!IsDrivenHere())
        return Settle(mRigid->Velocity().Length() < still);
    SetMove(0, 1);
    RotateProcess();
    MoveProcess();
    SetFxShow(mPowerInput != 0 || mVerticalInput != 0 || mHorizontalInput != 0);
}

// Only the level part of the camera's axes counts, so looking up or down doesn't tilt the jetpack.
// Without a camera, or with (0, 0), the last heading stays.
void JetpackController::SetMove(float x, float y) {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (!camera || (x == 0 && y == 0))
        return;
    auto level = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    Vector2 way = Vector2(x, y).Normalised();
    const Node& eye = camera->ThisNode();
    Vector3 faces = level(eye.Right()) * way.x + level(eye.Forward()) * way.y;
    if (faces != Vector3::Zero) // seen from straight above there is no direction
        rotateAngle = faces;
}

void JetpackController::RotateProcess() { mRigid->TurnTo(Quaternion::LookAlong(rotateAngle)); }

void JetpackController::MoveProcess() {
    constexpr float fastest = 10, still = 0.01f;
    // From -10 with an upForce of 1, it would otherwise take 10 seconds of power to get back to 0.
    if (vMove < 0 && mRigid->Velocity().y > -still)
        vMove = 0; // standing on something, it begins to rise at once
    vMove += (mPowerInput > 0 ? upForce : -downForce) * Clock::FixedStep;
    vMove = std::clamp(vMove, -fastest, fastest);
    const Node& node = ThisNode();
    // A mass of 5 and a forwardForce of 1 give a speed of 5 at full stick.
    float speed = forwardForce * mRigid->mass;
    mRigid->SetVelocity(Vector3::Up * (node.Position().y > flyHeight ? 0 : vMove) +
                        node.Forward() * (speed * mVerticalInput) +
                        node.Right() * (speed * mHorizontalInput));
}

} // namespace Jetpack
