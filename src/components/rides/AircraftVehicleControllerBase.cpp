/*
 * Flies a rigid body by the keys held in each frame. PerFrame turns them into a direction, a
 * switch for moving and one for climbing; RotateProcess then turns the body and MoveProcess sets
 * its velocity. EnableControl takes the controls from the player or gives them back, which also
 * happens when the component is disabled.
 */
#include "components/rides/AircraftVehicleControllerBase.h"

#include "components/framework/UseInteractionState.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Keys.h"
#include "engine/physics/RigidBody.h"
#include "player/PlayerController.h"

#include <algorithm>

DESCRIBE(AircraftVehicleControllerBase, Behaviour,
         FIELDS(isStopMaintainHorizontal, turnForce, forwardForce, upForce, downForce, rotateFactor,
                m_rigibody))

using M = MessageTypes;
using engine::Key, engine::Keys;

void AircraftVehicleControllerBase::PerFrame() {
    auto axis = [](Key first, float one, Key second) {
        // The first key wins if both are held. For A and D, `one` is -1, so A gives -1 and D gives
        // 1.
        return Keys::IsHeld(first) ? one : Keys::IsHeld(second) ? -one : 0.f;
    };
    if (Keys::IsHeld(Key::L))
        isContinueJump = true;
    else if (Keys::IsHeld(Key::K))
        isContinueJump = false;
    SetMove(axis(Key::A, -1, Key::D), axis(Key::W, 1, Key::S));
    if (!m_rigibody)
        return;
    RotateProcess();
    MoveProcess();
}

void AircraftVehicleControllerBase::SetMove(float x, float y) {
    Vector2 way(x, y);
    // Only on or off, not an amount. Without a key rotateAngle keeps the last direction, and the
    // body goes on turning towards it.
    hMove = way.LengthSquared() < 1e-10f ? 0.f : 1.f;
    if (hMove > 0)
        rotateAngle = PlayerController::GetInstance()->WayOf(way);
}

void AircraftVehicleControllerBase::RotateProcess() {
    // A zero vector means no direction was chosen yet. With a factor of 5, a frame of 0.02 seconds
    // covers a tenth of the remaining turn; the limit of 1 keeps a long frame from turning too
    // far.
    if (rotateAngle != Vector3())
        m_rigibody->TurnTo(Quaternion::Slerp(m_rigibody->Rotation(),
                                             Quaternion::LookAlong(rotateAngle),
                                             std::min(rotateFactor * Clock::FrameTime(), 1.f)));
}

void AircraftVehicleControllerBase::MoveProcess() {
    constexpr float fastest = 10;
    float time = Clock::FrameTime();
    if (isStopMaintainHorizontal)
        m_rigibody->AddForce(m_rigibody->Rotation() * Vector3(0, m_rigibody->mass, 0));
    else
        vMove =
            std::clamp(vMove + time * (isContinueJump ? upForce : -downForce), -fastest, fastest);
    // Replaces the whole velocity, so the climbing speed has to be carried from frame to frame in
    // vMove. With hMove at 0 the forward part vanishes at once.
    m_rigibody->SetVelocity(Vector3(0, vMove, 0) +
                            ThisNode().Forward() * (forwardForce * m_rigibody->mass * hMove));
}

void AircraftVehicleControllerBase::EnableControl(bool enable) {
    if (enable)
        Watcher::Dispatch(M::movehandle, 0.f, 0.f);
    auto controller = PlayerController::GetInstance();
    const Callback<> end{this, &AircraftVehicleControllerBase::GetOff};
    enable ? controller->Take(end, UseInteractionState::Vehicle) : controller->GiveBack(end);
}
